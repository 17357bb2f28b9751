#pragma once
#include <map>

#include "app/ui/FullScreenWindow.h"
#include "player/FighterInfo.h"

class BattleStrategy;
class BeastChooseWindow;
class FighterBriefItem;
class StrategyWindow;
enum class StandardStatus;
class TagMenu;
class ZhenRongInfo;
class ZhenRongView;
enum class FighterPosition;

// A hero's place in the box of the lineup editor. It is hollow while he stands on the board.
class FighterZhenrongSlot : public Component {
public:
    FighterBriefItem* item = nullptr;
    Label* NameLb = nullptr;
    GameObject* EliteBorder = nullptr;
    // Why he isn't there: on the field, in a mine, in the formation.
    GameObject* inZhenObj = nullptr;
    GameObject* inMineObj = nullptr;
    GameObject* InZhenFaObj = nullptr;

    void Init(const std::shared_ptr<FighterSlotInfo>& info, ZhenRongView& editor);
    virtual void UpdateView();
    static void Build(FighterZhenrongSlot& row, Layout& ui);

protected:
    std::shared_ptr<FighterSlotInfo> m_slotInfo;
    ZhenRongView* m_manager = nullptr;

private:
    void OnChoosed(GameObject*);
};

// One of the places on the board.
class ShangZhenSlot : public Component {
public:
    FighterBriefItem* fighterItem = nullptr;

    void Init(ZhenRongView& editor);
    virtual void UpdateView(const std::shared_ptr<FighterSlotInfo>& info);  // none: it is empty
    void ComeFrom(const ShangZhenSlot* before);  // its piece moves here from another place, or just stands here
    const std::shared_ptr<FighterSlotInfo>& info() const { return m_slotInfo; }

protected:
    std::shared_ptr<FighterSlotInfo> m_slotInfo;
    ZhenRongView* m_manager = nullptr;

private:
    void OnTap(const std::shared_ptr<FighterInfo>&);
};

// The lineup editor: heroes are taken out of their box and set on the board. It changes the given lineup in place and
// asks the server nothing; whoever opens it says what its button does.
//
//     MainCityManager::Open<ZhenRongView>(arena.defence, Handler<>{this, &ArenaWindow::OnSetDefence}, nullptr, true);
//
// Editors with rules of their own derive from it and look the same:
//     static const Template<SurviveZhenRongView> view("Prefabs/UI/SurviveZhenRongView", ZhenRongView::Build);
class ZhenRongView : public FullScreenWindow {
public:
    static constexpr int MaxInZhen = 4;

    using Lineup = std::shared_ptr<ZhenRongInfo>;
    using Strategy = std::shared_ptr<BattleStrategy>;
    using Slot = std::shared_ptr<FighterSlotInfo>;
    // Saves a cast plan, and then calls what it is given.
    using SaveStrategy = Handler<const Strategy&, const Handler<>&>;

    TagMenu* tagMenu = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* JiBanBtn = nullptr;
    GameObject* StrategyBtn = nullptr;
    GameObject* chooseBeastBtn = nullptr;
    Sprite* beastSun = nullptr;
    Carving* noBeast = nullptr;  // the hollow in its place
    Label* beastIcon = nullptr;
    Label* powerNumLb = nullptr;
    List<FighterZhenrongSlot>* fighterGrid = nullptr;
    std::vector<ShangZhenSlot*> shangzhenSlotList;  // from the front to the back
    Widget* sky = nullptr;                          // what flies between box and board
    ::StrategyWindow* StrategyWindow = nullptr;
    BeastChooseWindow* beastChooseWindow = nullptr;

    static void Build(ZhenRongView& view, Layout& ui) { BuildWith(view, ui, {}); }
    // With more than the others have, which then lies below the windows that open over the editor.
    static void BuildWith(ZhenRongView& view, Layout& ui, const Layout::Build& more);

    using FullScreenWindow::Show;
    // "showSetZhen": the lineup is being set for later, else its battle begins.
    void Show(const Lineup& lineup, Handler<> onConfirm, Handler<> onClose, bool showSetZhen);
    void ShowWithStrategy(const Strategy& plan, const Lineup& lineup, SaveStrategy onSave, Handler<> onConfirm,
                          Handler<> onClose, bool showSetZhen);
    // For who saves a cast plan: says whether it was, and goes on.
    static void TellStrategySaved(StandardStatus status, const Handler<>& then);
    void ClickOnClose(GameObject* go) override;
    void Hide() override;
    void Init() override;

    // For replies to its owner: it ends when this lineup is left or another one comes.
    Tracked* Editing() const { return m_editing.get(); }

    void UpdateChooseBeast();
    void FighterXiaZhen(const Slot& slot);
    bool IsFlying(const FighterSlotInfo& slot) const { return m_flights.contains(slot.fighterDetail->id); }

    virtual void OnChooseFighter(const Slot& slot);
    virtual void MarkInBox(FighterZhenrongSlot&, const FighterSlotInfo&) {}  // what else is to be seen of a hero there

protected:
    virtual void ProcessZhenRongInfo(const Lineup& lineup);
    virtual void OnFighterXiaZhen(const std::shared_ptr<FighterInfo>&) {}
    virtual void OnFighterShangZhen(const std::shared_ptr<FighterInfo>&) {}

    void AddSlot(const Slot& slot);
    void Display(Handler<> onConfirm, Handler<> onClose, bool showSetZhen);
    void UpdateFighterDisplay();
    void FighterShangZhen(const Slot& slot);
    void Forget();  // who stands where
    // Goes on once the cast plan names everybody who goes along; the player may have it filled for him.
    void CheckPlan(const Handler<>& goOn);

    OrderedMap<int, Slot> allFighterSlot;  // by the hero's id, as the box shows them
    std::vector<Slot> shangZhenInfoList;   // those on the field, from the front to the back
    Lineup zhenRongInfo;
    Strategy battleStrategy;

private:
    void OnTagMenu(int cur, int pre);
    void SortShangZhenInfo();
    void UpdateField();
    void UpdatePowerNum();

    void Fly(const Slot& slot, const GameObject* from, const GameObject* to);
    void OnArrive(int fighterId);
    GameObject* PlaceInBox(const Slot& slot) const;

    void OnChooseBeastBtn(GameObject*);
    void OnJiBanBtn(GameObject*);
    void OnStrategyBtn(GameObject*);
    void OnConfirmBtn(GameObject*) { CheckPlan(UntilHidden(&ZhenRongView::Confirm)); }
    void OnFillStrategy(const Handler<>& goOn);
    void OnSaveStrategy(const Strategy& plan);
    void Confirm() { confirmAction(); }

    std::shared_ptr<Tracked> m_editing;
    FighterPosition curChoosePosition{};
    Handler<> confirmAction;
    Handler<> closeAction;
    SaveStrategy onSaveStrategy;
    std::map<int, Carving*> m_flights;   // the heroes who are on their way between box and board
    std::vector<Carving*> flyIconQueue;  // idle ones
};
