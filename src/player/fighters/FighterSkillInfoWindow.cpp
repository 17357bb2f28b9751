/*
 * Shows a hero's skills and lets the player raise them with gold and shared skill points. The
 * page's Show stores the hero, draws the four items and asks the server for points if needed;
 * change events for points, heroes or currency call UpdateDisplay again. It restarts the countdown
 * to the next point and passes the hero on to the items. A tap on an item's button checks the
 * requirements and sends a request. The reply only plays the effect, while new levels and prices
 * appear through the change events.
 */
#include "player/fighters/FighterSkillInfoWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "battle/GameFormula.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/ItemConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "player/FighterInfo.h"
#include "player/Funds.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/items/SkillToolTip.h"

namespace {

// The order counts: item i of the page shows SkillSlots[i], and Make builds the first item in the
// large form meant for the special skill.
constexpr SkillSlotType SkillSlots[] = {SkillSlotType::SpecialSkill, SkillSlotType::NormalSkill_1,
                                        SkillSlotType::NormalSkill_2, SkillSlotType::NormalSkill_3};

std::string UnlockText(SkillSlotType slot) {
    std::string stage;
    const auto coloredName = [](FighterStage color, const char* name) {
        return EngineUtils::ColorSurrondText(Skin::StageColor(static_cast<int>(color)), name);
    };
    if (slot == SkillSlotType::NormalSkill_1) stage = coloredName(FighterStage::Green, "绿色");
    if (slot == SkillSlotType::NormalSkill_2) stage = coloredName(FighterStage::Blue, "蓝色");
    if (slot == SkillSlotType::NormalSkill_3) stage = coloredName(FighterStage::Purple, "紫色");
    return "武将进阶至" + stage + "后开启";
}

int MaxSkillPoints() {
    return ConfigManager::gameConfig.GetIntByType(GameParamType::MaxSkillPoint);
}

// A time of 0 means that the number of points isn't known yet. The page then leaves the label
// blank and hides the buy button rather than showing 0 points.
bool ArePointsLoaded() {
    return UserInfo::recordUpdateSkillTime != 0;
}

// The points serve all heroes.
bool CanRaiseAnySkill() {
    // A skill can rise only while its level is below its hero's: with a hero of level 10, a skill
    // of level 9 counts and one of level 10 doesn't. Gold isn't considered here.
    return std::ranges::any_of(UserInfo::enableFighterList, [](const auto& hero) {
        return std::ranges::any_of(hero->skillMap, [&](const auto& entry) {
            const SkillInfo& skill = *entry.second;
            return skill.IsAvailable() && !skill.IsLock() && skill.level < hero->level;
        });
    });
}

}  // namespace

void FighterSkillInfoItem::OnCreate() {
    OnPress(gameObject, {this, &FighterSkillInfoItem::OnPressInfo});
    for (GameObject* touchArea : {upSprite->gameObject, unLockObj})
        OnClick(touchArea, {this, &FighterSkillInfoItem::OnUpBtn});
}

void FighterSkillInfoItem::Show(const std::shared_ptr<FighterInfo>& owner, SkillSlotType slot) {
    const auto* skill = owner->skillMap.Find(slot);
    m_owner = owner;
    // A skill that is missing, unavailable or without a config becomes null, which hides the item
    // and makes OnUpBtn return early.
    m_info = skill && (*skill)->IsAvailable() && (*skill)->config ? *skill : nullptr;
    gameObject->SetActive(m_info != nullptr);
    if (!m_info) return;
    const bool isLocked = m_info->IsLock(),
               isLastLevel = !isLocked && ConfigManager::fighterExpData.IsLastLevel(m_info->level);
    icon->name = m_info->config->iconName;
    icon->SetAlpha(isLocked ? 0.45f : 1);
    nameLb->text = m_info->config->name;
    lvLb->text = isLocked ? UnlockText(slot) : Format("等级 {0}{1}", m_info->level, isLastLevel ? "  已满级" : "");
    lockObj->SetActive(isLocked);
    unLockObj->SetActive(!isLocked && !isLastLevel);
    if (isLocked) return;
    upSprite->SetReady(UpgradeRequirements().AreMet());
    const int cost = GameFormula::GetSkillUpCost(m_info->level);
    goldLb->ShowPrice(IconData::GoldIcon, cost, UserInfo::EnoughGold(cost));
}

// Built anew for each use, so it tests the current level, gold and points. Show calls AreMet to
// set the look of the button, OnUpBtn calls Check before sending. Both m_info and m_owner must be
// set.
Requirements FighterSkillInfoItem::UpgradeRequirements() const {
    return Requirements()
        .Rule(m_info->level < m_owner->level, TextManger::SkillLvBeyondFighterLv)
        .Funds(CurrencyType::Gold, GameFormula::GetSkillUpCost(m_info->level))
        .Purchase(UserInfo::skillPoint() > 0, TextManger::NotEnougSkillPoint);
}

std::string FighterSkillInfoItem::GetToolTipString() const {
    std::string text = EngineUtils::ColorSurrondText(Theme::Text, m_info->config->desc);
    if (!m_info->IsLock()) text += "\n\n" + EngineUtils::ColorSurrondText(Theme::Good, m_info->GetComputedDesc());
    return text;
}

void FighterSkillInfoItem::OnPressInfo(GameObject*, bool press) {
    SkillToolTip::ShowTip(press && m_info ? GetToolTipString() : "", icon->gameObject);
}

void FighterSkillInfoItem::OnUpBtn() {
    if (!m_info || m_info->IsLock() || !UpgradeRequirements().Check()) return;
    // The callback holds its own reference to the skill, because m_info may belong to another hero
    // by the time the reply comes.
    m_owner->SendUpSkillReq(m_info->slotType, {this, [this, skill = m_info] { OnUpSkill(*skill); }});
}

void FighterSkillInfoItem::OnUpSkill(const SkillInfo& skill) {
    // The item is reused for other heroes, so the effect plays only if the item is still visible
    // with the same skill.
    if (!IsActive() || m_info.get() != &skill) return;
    upSkillEffect->Restart();
    const std::string& gainText = m_info->config->upLvDesc;
    upSkillHud->Add(gainText.empty() ? "升级" : gainText, Theme::Good);
}

void FighterSkillInfoWindow::OnCreate() {
    OnClick(buyBtn, {this, &FighterSkillInfoWindow::OnBuyBtn});
    for (const CustomEventType type : {CustomEventType::User_SkillPoint_Change, CustomEventType::Change_FighterInfo,
                                       CustomEventType::User_CurrencyNum_Change}) {
        // Added once here instead of in Show, so events can also arrive while the page is hidden.
        // UpdateDisplay ignores them then.
        EventManager::AddEventListener(type, {this, &FighterSkillInfoWindow::UpdateDisplay});
    }
}

void FighterSkillInfoWindow::Show(const std::shared_ptr<FighterInfo>& info) {
    m_info = info;
    // UpdateDisplay returns at once for an inactive object, so this has to come first.
    gameObject->SetActive(true);
    UpdateDisplay();
    UpdatePointInfo();
}

void FighterSkillInfoWindow::Hide() {
    m_info = nullptr;
    gameObject->SetActive(false);
}

void FighterSkillInfoWindow::UpdatePointInfo() {
    // Asks only when a point is due, not when the points are full or the countdown still has time
    // left.
    if (UserInfo::skillPoint() >= MaxSkillPoints() || UserInfo::GetSkillPointLeftCD() > 0) return;
    UserInfo::SendSkillPointReq(nullptr, !ArePointsLoaded());  // only blocks taps as long as nothing is known
}

void FighterSkillInfoWindow::UpdateDisplay() {
    if (!m_info || !IsActive()) return;
    const int points = UserInfo::skillPoint();
    buyBtn->SetActive(ArePointsLoaded() && points <= 0);
    pointLabel->text = ArePointsLoaded() ? std::to_string(points) : "";
    // The old countdown must end first, or each change event would leave one more running.
    m_skillPointCountdown.Stop();
    if (ArePointsLoaded() && points < MaxSkillPoints()) m_skillPointCountdown = StartRoutine(CountDown());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Show(m_info, SkillSlots[i]);
}

// Counts down to the next skill point. Then the server is asked for the new number until it replies, since a phone may
// have no network right after waking up.
Routine FighterSkillInfoWindow::CountDown() {
    constexpr float RetrySeconds = 5;
    // The loop has no end of its own; UpdateDisplay stops it through m_skillPointCountdown. With 3
    // points and 125 seconds left the label reads 3(02:05) and is rewritten each second. At 0 the
    // label stays as it is and UpdatePointInfo is called every 5 seconds, which sends a request as
    // long as the points are below the maximum.
    while (true) {
        const int secondsLeft = UserInfo::GetSkillPointLeftCD();
        if (secondsLeft > 0)
            pointLabel->text = Format("{0}({1:D2}:{2:D2})", UserInfo::skillPoint(), secondsLeft / 60, secondsLeft % 60);
        co_await Seconds(secondsLeft > 0 ? 1 : RetrySeconds);
        UpdatePointInfo();
    }
}

void FighterSkillInfoWindow::OnBuyBtn() {
    // Points that no skill could use aren't sold.
    if (!CanRaiseAnySkill()) return SimpleTip::ShowTip(TextManger::SkillLvBeyondFighterLv);
    TipOption::Ask(TextManger::BuySkillPointTip + std::to_string(UserInfo::buyNextSkillPointCost),
                   [this] { OnConfirm(); });
}

void FighterSkillInfoWindow::OnConfirm() {
    // The cost is read again on confirmation, so the check applies to the price valid now, even if
    // it changed while the question was open.
    if (!CheckFunds(CurrencyType::Diamond, UserInfo::buyNextSkillPointCost)) return;
    UserInfo::SendBuySkillPointReq({this, [] { SimpleTip::ShowTip(TextManger::BuySkillPointSuccess); }});
}

FighterSkillInfoItem* FighterSkillInfoItem::Make(Layout& ui, int number, bool isSpecial) {
    const float size = isSpecial ? 92 : 72;
    FighterSkillInfoItem* item = nullptr;
    // ui.Here() is the object being built, so this must run inside the panel created below. Only
    // then is item set.
    const auto buildContent = [&] {
        item = ui.Here()->Add<FighterSkillInfoItem>();
        ui.Row({.gap = 18, .fill = true}, [&] {
            item->icon = ui.Sprite(size, size);
            item->upSkillEffect = item->icon->gameObject->Add<TweenScale>();
            item->upSkillEffect->from = glm::vec3(1.5f);
            ui.Column({.gap = 6, .fill = true}, [&] {
                item->nameLb = ui.Label(isSpecial ? 28 : 24);
                item->lvLb = ui.Label(19, Theme::SecondaryText);
            });
            // As high as the icon, since the price and the margins are part of the button's touch area.
            const Flow upgradeArea{
                .width = 106, .height = size + 8, .gap = 5, .align = Align::Middle, .crossAlign = Align::Middle};
            item->unLockObj = ui.Column(upgradeArea, [&] {
                GameObject* button = ui.Button("升级", 104, 50, Style::Jade);
                ui.Name("UpSkillBtn" + std::to_string(number));
                item->upSprite = button->Get<Button>();
                item->goldLb = ui.Amount(20, 18);
                item->goldLb->Show(IconData::GoldIcon, GameFormula::GetSkillUpCost(1));
            });
            item->lockObj = ui.Sprite(34, 34, Skin::Lock)->gameObject;
        });
        // The offset follows the icon's size: 92 - 56 = 36 for the special skill, 72 - 56 = 16 for
        // the others.
        ui.At(size - 56, -19, [&] { item->upSkillHud = ui.Add<FloatingText>(); });  // level-up text beside the icon
        item->upSkillHud->fontSize = 22;
        item->upSkillHud->riseHeight = 8;  // the text rises only a little, so that it stays beside the new level
    };
    if (isSpecial) {
        ui.Lacquer({.width = 412, .height = 132, .padding = 16}, buildContent);
    } else {
        ui.Column({.width = 412, .height = 112, .padding = 16}, buildContent);
    }
    return item;
}

FighterSkillInfoWindow* FighterSkillInfoWindow::Make(Layout& ui) {
    FighterSkillInfoWindow* page = nullptr;
    ui.Column({.width = 412, .height = 560, .gap = 10}, [&] {
        page = ui.Here()->Add<FighterSkillInfoWindow>();
        ui.Row({.height = 40, .gap = 12}, [&] {
            ui.Text("技能点", 20, Theme::SecondaryText);
            page->pointLabel = ui.Label(26, 200);
            page->buyBtn = ui.Button("购 买", 110, 46);
        });
        for (int i = 0; i < std::ssize(SkillSlots); ++i) {
            page->items.push_back(FighterSkillInfoItem::Make(ui, i + 1, i == 0));
            if (i == 1 || i == 2) ui.Line();
        }
    });
    return page;
}
