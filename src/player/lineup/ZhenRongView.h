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

// A hero in the list of available heroes. Drawn as an empty place while he is in the lineup.
class FighterZhenrongSlot : public Component {
public:
    FighterBriefItem* item = nullptr;
    Label* NameLb = nullptr;
    GameObject* EliteBorder = nullptr;
    // Marks on heroes who are unavailable: already in the lineup, in a mine, or in the formation.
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
    void OnChoosed();
};

// One of the four places for heroes in the lineup.
class ShangZhenSlot : public Component {
public:
    FighterBriefItem* fighterItem = nullptr;

    void Init(ZhenRongView& editor);
    virtual void UpdateView(const std::shared_ptr<FighterSlotInfo>& info);  // shows an empty place if info is null
    void MoveInFrom(const ShangZhenSlot* previousSlot);  // animates the hero from his former place; null: no animation
    const std::shared_ptr<FighterSlotInfo>& info() const { return m_slotInfo; }

protected:
    std::shared_ptr<FighterSlotInfo> m_slotInfo;
    ZhenRongView* m_manager = nullptr;

private:
    void OnTap(const std::shared_ptr<FighterInfo>&);
};

// The lineup editor: the player moves heroes from a list of all available ones to the four places of the lineup. It
// changes the given lineup in place and sends nothing; the caller's handler decides what the confirm button does.
//
//     MainCityManager::Open<ZhenRongView>(arena.defence, Handler<>{this, &ArenaWindow::OnSetDefence}, nullptr, true);
//
// Editors with additional rules derive from it and use the same template:
//     static const Template<SurviveZhenRongView> view("Prefabs/UI/SurviveZhenRongView", ZhenRongView::Build);
class ZhenRongView : public FullScreenWindow {
public:
    static constexpr int MaxInZhen = 4;

    using Lineup = std::shared_ptr<ZhenRongInfo>;
    using Strategy = std::shared_ptr<BattleStrategy>;
    using Slot = std::shared_ptr<FighterSlotInfo>;
    // saves a cast plan, then calls the given handler
    using SaveStrategy = Handler<const Strategy&, const Handler<>&>;

    TagMenu* tagMenu = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* JiBanBtn = nullptr;
    GameObject* StrategyBtn = nullptr;
    GameObject* chooseBeastBtn = nullptr;
    Sprite* sunBehindBeast = nullptr;
    PieceWidget* emptyBeastPiece = nullptr;  // shown when no beast is chosen
    Label* beastIcon = nullptr;
    Label* powerNumLb = nullptr;
    List<FighterZhenrongSlot>* fighterGrid = nullptr;
    GameObject* noHeroesObj = nullptr;              // text instead of an empty hero list
    std::vector<ShangZhenSlot*> shangzhenSlotList;  // places of the lineup, from front to back
    Widget* flyingPieceLayer = nullptr;             // parent of hero pictures that fly between hero list and lineup
    ::StrategyWindow* StrategyWindow = nullptr;
    BeastChooseWindow* beastChooseWindow = nullptr;

    static void Build(ZhenRongView& view, Layout& ui) { BuildWithExtraContent(view, ui, {}); }
    // Like Build, with additional widgets that stay behind dialogs opened in front of the editor.
    static void BuildWithExtraContent(ZhenRongView& view, Layout& ui, const Layout::Build& buildMore);

    using FullScreenWindow::Show;
    // showSetZhen: true if confirming saves the lineup for later use, false if it starts a battle.
    void Show(const Lineup& lineup, Handler<> onConfirm, Handler<> onClose, bool showSetZhen);
    void ShowWithStrategy(const Strategy& plan, const Lineup& lineup, SaveStrategy onSave, Handler<> onConfirm,
                          Handler<> onClose, bool showSetZhen);
    // For callers that save a cast plan: shows whether it was saved, then calls the handler.
    static void ShowStrategyResult(StandardStatus status, const Handler<>& onDone);
    void ClickOnClose(GameObject* go) override;
    void Hide() override;
    void Init() override;

    // Target for callbacks to the caller: destroyed when the editor is closed or gets another lineup.
    Tracked* EditingLifetime() const { return m_editingLifetime.get(); }
    // Closes the editor, unless it is closed or shows another lineup by the time of the call.
    Handler<> HideLater() {
        return {EditingLifetime(), [this] { Hide(); }};
    }

    void UpdateChooseBeast();
    void FighterXiaZhen(const Slot& slot);
    bool IsFlying(const FighterSlotInfo& slot) const { return m_flyingPieces.contains(slot.fighterDetail->id); }

    virtual void OnChooseFighter(const Slot& slot);
    virtual void AddHeroMarks(FighterZhenrongSlot&, const FighterSlotInfo&) {}  // adds marks to a hero in the hero list

protected:
    virtual void ProcessZhenRongInfo(const Lineup& lineup);
    virtual void OnFighterXiaZhen(const std::shared_ptr<FighterInfo>&) {}
    virtual void OnFighterShangZhen(const std::shared_ptr<FighterInfo>&) {}

    void AddFighterSlot(const Slot& slot);
    void Display(Handler<> onConfirm, Handler<> onClose, bool showSetZhen);
    void UpdateFighterDisplay();
    void FighterShangZhen(const Slot& slot);
    void ClearLineup();  // drops all heroes, animations and pending callbacks
    // Calls onConfirmed if the cast plan (the order of automatic casting) contains every hero of the lineup. Otherwise
    // asks the player first whether to add the missing ones.
    void CheckCastPlan(const Handler<>& onConfirmed);

    OrderedMap<int, Slot> allFighterSlot;  // available heroes by id, in the order of the hero list
    std::vector<Slot> shangZhenInfoList;   // heroes in the lineup, from front to back
    Lineup zhenRongInfo;
    Strategy battleStrategy;

private:
    void OnTagMenu(int cur, int pre);
    void SortShangZhenInfo();
    void UpdateLineupSlots();
    void UpdatePowerNum();

    void Fly(const Slot& slot, const GameObject* from, const GameObject* to);
    void OnFlightFinished(int fighterId);
    GameObject* FindHeroListEntry(const Slot& slot) const;

    void OnChooseBeastBtn();
    void OnJiBanBtn();
    void OnStrategyBtn();
    void OnConfirmBtn() { CheckCastPlan(UntilHidden(&ZhenRongView::Confirm)); }
    void OnFillStrategy(const Handler<>& onConfirmed);
    void OnSaveStrategy(const Strategy& plan);
    void Confirm() { confirmAction(); }

    std::shared_ptr<Tracked> m_editingLifetime;
    FighterPosition curChoosePosition{};
    Handler<> confirmAction;
    Handler<> closeAction;
    SaveStrategy onSaveStrategy;
    std::map<int, PieceWidget*> m_flyingPieces;  // hero pictures that fly between hero list and lineup, by hero id
    std::vector<PieceWidget*> flyIconQueue;      // hero pictures that aren't flying, kept for reuse
};
