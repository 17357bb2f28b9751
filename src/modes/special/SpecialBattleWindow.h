#pragma once

#include "app/ui/FullScreenWindow.h"
#include "config/battle/SpecialBattleConfig.h"
#include "modes/special/scenery/Scenery.h"
#include "platform/ui/Repeater.h"

class ActionResult;
class BattleAwardItem;
struct BattleConfig;
enum class BattleType;

// One of today's battles on a panel of the folding screen, with its enemy or its reward.
class SpecialBattleItem : public Widget {
public:
    VerticalText* descLb = nullptr;  // the battle's description, with a seal that names the type of battle
    Repeater<BattleAwardItem>* awardList = nullptr;

    void Show(const SpecialBattleConfig& config, BattleType type, int index);
    const SpecialBattleConfig* config() const { return m_config; }

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void DrawGuard(Painter& painter) const;

    const SpecialBattleConfig* m_config = nullptr;
    const Scenery::Parts* m_scenery = nullptr;
    std::string m_enemySignText;
    bool m_isShadowOnRight = false;
};

// Today's weapon battles (for forging materials) or boss battles, each on a panel of a folding screen. More than five
// panels scroll.
class SpecialBattleWindow : public FullScreenWindow {
public:
    Repeater<SpecialBattleItem>* itemList = nullptr;
    GameObject* weaponShopBtn = nullptr;

    void Init() override;
    using FullScreenWindow::Show;
    void Show(BattleType type);
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void OnBattlesLoaded(ActionResult* result);
    void CloseChosenBattle();
    void OnChooseBattle(const SpecialBattleConfig* config);
    void OnChooseDiffculty(BattleDiffculty diffculty);
    void SweepBattle(const BattleConfig* battle);
    void OnSwipeEnd() { ShowAttemptsLeft(leftCnt - 1); }
    void ShowAttemptsLeft(int count);

    BattleType curChooseType{};
    int leftCnt = 0;  // attempts left today, for all battles of this type together
    std::vector<int> bossTypeList;
    const SpecialBattleConfig* curChooseBattle = nullptr;
    int curChooseBattleId = 0;
};
