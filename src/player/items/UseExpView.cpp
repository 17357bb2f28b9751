/*
 * Lets the player spend experience pills on one hero and animates the gain. UseExpLogic derives
 * the limit from the lord's level and the level table; the rows use it to enable their buttons, to
 * warn about waste and to send the request. Sending changes nothing in the view itself: it listens
 * for changes of the hero and of the bag, and redraws from the new data. The level shown last is
 * remembered, so that a rise can be told from an ordinary gain.
 */
#include "player/items/UseExpView.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "platform/scene/Time.h"
#include "platform/ui/Painting.h"
#include "player/ExpBar.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// --- Rules for experience pills

bool UseExpLogic::IsPill(const ItemConfig& config) {
    return config.type == ItemType::Consume && config.itemUseType == UseType::Exp;
}

bool UseExpLogic::IsFighterReachMaxLv(const FighterInfo& fighter) {
    const int lordLevel = UserInfo::lordInfo->level;
    // Experience matters only when both levels are equal. With a lord of level 30, a hero of level
    // 29 can still gain and one of level 31 can't.
    if (lordLevel != fighter.level) return lordLevel < fighter.level;
    // One more point would complete the level, so with a maxExp of 500 the hero is full at 499.
    // The last level of the table always counts as full.
    return ConfigManager::fighterExpData.IsLastLevel(fighter.level) || fighter.curExp >= fighter.maxExp - 1;
}

int64_t UseExpLogic::GetExpToLimit(const FighterInfo& fighter) {
    const int lordLevel = UserInfo::lordInfo->level;
    // One point below the level that the lord hasn't reached yet, unless there is no such level.
    int64_t neededExp = -int64_t{fighter.curExp} - (ConfigManager::fighterExpData.IsLastLevel(lordLevel) ? 0 : 1);
    // Sums the cost of each level from the hero's up to the lord's. For a hero of level 3 with 50
    // points, a lord of level 4 and costs of 100 and 200, the result is -50 - 1 + 300 = 249, which
    // leaves him at 199 of 200 on level 4. For a hero above the lord the loop doesn't run and the
    // result isn't positive.
    for (int level = fighter.level; level <= lordLevel; ++level) {
        const LevelExpConfig* levelConfig = ConfigManager::fighterExpData.GetConfigByID(level);
        if (levelConfig) neededExp += levelConfig->exp_toNextLv;
    }
    return neededExp;
}

int UseExpLogic::GetBatchCount(const FighterInfo& fighter, const ItemInfo& pill) {
    const int64_t expPerPill = pill.config->useValue;
    // Also avoids a division by zero below.
    if (expPerPill <= 0) return 0;
    // The division rounds down, so the batch wastes nothing: with 249 points left and 100 per pill
    // it is 2, or 1 if only one is owned. The clamp turns a negative limit into 0 and keeps the
    // result within the range of int.
    return static_cast<int>(std::clamp<int64_t>(GetExpToLimit(fighter) / expPerPill, 0, pill.curNum));
}

void UseExpLogic::OnUseExpCommond(int fighterId, int typeId, int useCount) {
    // The hero is looked up again by id, because the question in ClickOnUse may be answered some
    // time after the tap. A missing hero or a count of 0 is ignored without a message. Waste isn't
    // checked here; that is up to the buttons' handlers.
    const auto fighter = UserInfo::GetEnableFighter(fighterId);
    if (useCount <= 0 || !fighter) return;
    if (IsFighterReachMaxLv(*fighter)) {
        SimpleTip::ShowTip(TextManger::FighterLvOverFlow);
    } else if (!UserInfo::EnoughItemNum(typeId, useCount)) {
        SimpleTip::ShowTip("物品数量不足");
    } else {
        Net::Send(ActionType::UseExpItemToFighter, nullptr,
                  ActionParam().Short("useTypeId", typeId).Int("useNum", useCount).Int("fighterId", fighterId));
    }
}

// --- One type of experience pill, with its buttons

void UseExpItem::OnCreate() {
    OnClick(useBtn, {this, &UseExpItem::ClickOnUse});
    OnClick(batchUseBtn, {this, &UseExpItem::ClickOnBatchUse});
}

void UseExpItem::Show(const std::shared_ptr<ItemInfo>& item, const std::shared_ptr<FighterInfo>& target) {
    curItem = item;
    targetFighter = target;
    // A null item leaves an empty place: the row's content is hidden, and nothing below may read
    // the item.
    itemRowObj->SetActive(item != nullptr);
    if (!item) return;
    icon->name = item->config->icon;
    nameLb->text = item->config->name;
    descLb->text = Format("经验+{0}", item->config->useValue);
    numLb->text = "X" + std::to_string(item->curNum);
    useBtn->name = "UseBtn" + std::to_string(item->config->typeID);
    batchUseBtn->name = "BatchUseBtn" + std::to_string(item->config->typeID);
    const bool isAtMaxLevel = UseExpLogic::IsFighterReachMaxLv(*target);
    useBtn->Get<Button>()->SetReady(!isAtMaxLevel);
    // The batch button needs at least one pill that fits completely. The single one stays ready
    // even if a pill would be partly wasted, since its handler asks first.
    batchUseBtn->Get<Button>()->SetReady(!isAtMaxLevel && UseExpLogic::GetBatchCount(*target, *item) > 0);
}

// Asks first if the hero can't take all experience of the pill.
void UseExpItem::ClickOnUse() {
    // Captures ids rather than the row's members, as the row may be bound to another pill while
    // the question is open.
    const auto use = [fighterId = targetFighter->id, typeId = curItem->config->typeID] {
        UseExpLogic::OnUseExpCommond(fighterId, typeId, 1);
    };
    const int64_t expToLimit = UseExpLogic::GetExpToLimit(*targetFighter);
    // At the limit the command is called without a question, because it refuses with its own
    // message. Otherwise a pill of 100 with 30 points left leads to a question that names 30 as
    // missing and 70 as wasted.
    if (curItem->config->useValue <= expToLimit || UseExpLogic::IsFighterReachMaxLv(*targetFighter)) {
        use();
    } else {
        TipOption::Ask(Format("离等级上限只差{0}经验，多出的{1}会浪费，仍要使用？", expToLimit,
                              curItem->config->useValue - expToLimit),
                       use);
    }
}

void UseExpItem::ClickOnBatchUse() {
    const int count = UseExpLogic::GetBatchCount(*targetFighter, *curItem);
    if (count > 0 || UseExpLogic::IsFighterReachMaxLv(*targetFighter)) {
        // At the limit the count can be 0, which the command would ignore silently. Raising it to
        // 1 makes the command show its message about the limit.
        UseExpLogic::OnUseExpCommond(targetFighter->id, curItem->config->typeID, std::max(count, 1));
    } else {
        SimpleTip::ShowTip("一颗就会超出等级上限，多出的经验会浪费");
    }
}

UseExpItem* GameFactory::CreateExpItem() {
    return CreateUIOBJ<UseExpItem>("UseExpItem");
}

// --- The window for experience pills, with the hero's experience ring

static constexpr size_t MinRowCount = 5;

// Animates towards the current experience. After a level-up, the ring becomes full first, and starts again from 0.
void ExpRing::OnAnimate() {
    // A full turn takes 1 / 1.6 = 0.625 seconds, and the full ring then stays for 0.3 / 1.6, about
    // 0.19 seconds.
    constexpr float FillPerSecond = 1.6f, EndOfFilling = 1.3f;  // beyond 1, so that the full ring stays for a moment
    if (m_animatedValue >= EndOfFilling) {
        m_isFilling = false;
        m_animatedValue = 1;
    }
    // The ring never runs backwards: a value below the animated one restarts it from 0. After a
    // level-up from 0.9 to 0.2 it fills to 1.3, is set to 1, drops to 0 here and grows to 0.2.
    if (!m_isFilling && m_animatedValue > Value()) m_animatedValue = 0;
    m_animatedValue =
        std::min(m_isFilling ? EndOfFilling : Value(), m_animatedValue + FillPerSecond * Time::UnscaledDelta());
}

void ExpRing::Draw(Painter& painter) {
    constexpr float TopDegrees = 90;
    // The radius runs to the middle of the track, so its outer edge meets the widget's: for a size
    // of 488 the width is about 38 and the radius 225, and 225 + 19 = 244.
    const float width = size.x * 0.078f, radius = (size.x - width) / 2;
    if (m_paintedSize != size.x) {
        m_paintedSize = size.x;
        // No real value is -1, so the stroke is painted again for the new size as well.
        m_paintedValue = -1;
        m_trackMesh = Ink::PaintArc({0, 0}, radius, TopDegrees, TopDegrees - 358,
                                    {.width = width, .wetFraction = 0.9f, .seed = 3});
    }
    // Values up to 1.3 occur while the full ring is held; they are drawn as a full ring.
    const float value = std::min(m_animatedValue, 1.0f);
    // Stores the new value and compares the old one in a single step, so the mesh is rebuilt only
    // when the ring has moved.
    if (std::exchange(m_paintedValue, value) != value) {
        // The stroke runs 3 degrees past its value: 0.5 ends at 90 - 180 - 3 = -93. At 1 it
        // overlaps its own start, which closes the ring.
        m_strokeMesh = Ink::PaintArc({0, 0}, radius, TopDegrees, TopDegrees - 360 * value - 3,
                                     {.width = width * 1.1f, .wetFraction = value < 1 ? 0.72f : 1, .seed = 5});
    }
    painter.Draw(m_trackMesh, Ink::Black.Faded(0.12f));
    // Without this check, the extra 3 degrees would show a stub at 0.
    if (value > 0) painter.Draw(m_strokeMesh, Tint());
}

void UseExpView::Show(const std::shared_ptr<FighterInfo>& targetFighter) {
    if (!targetFighter) return;
    curFighter = targetFighter;
    Listen(CustomEventType::Change_FighterInfo, &UseExpView::OnFighterChange);
    Listen(CustomEventType::User_ItemNum_Change, &UseExpView::ShowItems);
    // Set before the window is displayed, otherwise the level of a hero shown earlier would be
    // compared with this one's and could start the level-up animation.
    m_shownLevel = curFighter->level;
    Show();
    NotifyGuides();
}

void UseExpView::UpdateDisplay() {
    piece->name = curFighter->configInfo->iconName;
    piece->stage = static_cast<int>(curFighter->stage);
    nameLb->text = curFighter->configInfo->name;
    ShowLevel();
    ShowItems();
}

void UseExpView::ShowLevel() {
    heroLevelLb->text = TextManger::Lv + std::to_string(curFighter->level);
    lordLvLb->text = Format("主公等级:{0}", UserInfo::lordInfo->level);
    ShowExp(*expBar, *expLb, curFighter->curExp, curFighter->maxExp);
    // The exchange remembers the new level while the old one is compared, so each rise is animated
    // once. A jump from 10 to 13 fills the ring a single time.
    if (std::exchange(m_shownLevel, curFighter->level) < curFighter->level) {
        levelTween->Restart();
        expBar->FillForLevelUp();
    }
}

void UseExpView::ShowItems() {
    std::vector<std::shared_ptr<ItemInfo>> pills;
    for (const auto& [typeId, item] : UserInfo::bagInfo) {
        if (UseExpLogic::IsPill(*item->config) && item->curNum > 0) pills.push_back(item);
    }
    noPillsObj->SetActive(pills.empty());
    // At least five rows are kept, which fill the visible area of 5 * 116 = 580; those without a
    // pill are shown as empty places.
    itemList->Show(
        pills, [this](UseExpItem& row, const std::shared_ptr<ItemInfo>& pill) { row.Show(pill, curFighter); },
        MinRowCount);
}

void UseExpView::OnFighterChange(BaseEventBody& info) {
    // Compares the objects themselves, so changes of other heroes are ignored.
    if (info.eventData().Record<FighterInfo>() != curFighter) return;
    ShowLevel();
    itemList->Refresh();  // the number of pills that the hero can still use has changed
}

static constexpr float RowWidth = 566, RowHeight = 116, IconSlotSize = 90;

static const Template<UseExpItem> useExpItem("Prefabs/UI/UseExpItem", [](UseExpItem& item, Layout& ui) {
    ui.Size(RowWidth, RowHeight);
    ui.Stack(RowWidth, RowHeight, [&] {
        ui.At(0, RowHeight / 2, [&] { ui.Sprite(RowWidth, 1, Skin::Edge)->color = Ink::Gold.Faded(0.3f); });
        // The offset (90 - 566) / 2 = -238 puts the slot at the row's left end, behind the icon.
        // It lies outside itemRowObj, so the frame remains visible in an empty place.
        ui.At((IconSlotSize - RowWidth) / 2, 0, [&] {
            ui.Add<Painting>(IconSlotSize, IconSlotSize)->paint = [](Painter& painter) {
                const glm::vec2 slotSize(IconSlotSize);
                painter.Box({0, 0}, slotSize, 14, Color::Bytes(22, 18, 16), Color::Bytes(40, 34, 31));
                painter.Frame({0, 0}, slotSize, 14, 1.2f, Color::Bytes(120, 108, 98, 120));
            };
        });
        item.itemRowObj = ui.Row({.width = RowWidth, .gap = 14}, [&] {
            ui.Stack(IconSlotSize, IconSlotSize, [&] { item.icon = ui.Sprite(76, 76); });
            ui.Column({.gap = 8, .align = Align::Middle, .fill = true}, [&] {
                ui.Row({.gap = 8}, [&] {
                    item.nameLb = ui.Label(26, 106, Theme::TextOnDark);
                    item.numLb = ui.Label(22, Ink::Wash);
                });
                item.descLb = ui.Label(22, Color::Bytes(134, 210, 178));
            });
            item.useBtn = ui.Button("使用", 92, 60, Style::Dark);
            item.batchUseBtn = ui.Button("批量使用", 140, 60);
        });
    });
});

static const Template<UseExpView> useExpView("Prefabs/UI/UseExpWindow", [](UseExpView& window, Layout& ui) {
    constexpr float PieceX = -318;
    ui.FullScreen(window, [&] {
        ui.Land();
        ui.At(-576, 216, [&] { window.nameLb = ui.VerticalText(66, 220); });
        ui.At(PieceX, 64, [&] { window.expBar = ui.Add<ExpRing>(488, 488); });
        ui.At(PieceX, 64, [&] { window.piece = ui.Piece(352); });
        ui.At(PieceX, -224, [&] {
            // The tween sits on a stack of its own, so it scales the level and not the labels
            // below.
            ui.Stack(400, 56, [&] {
                window.levelTween = ui.Here()->Add<TweenScale>();
                window.heroLevelLb = ui.CenteredLabel(46, 400);
            });
        });
        ui.At(PieceX, -274, [&] { window.expLb = ui.CenteredLabel(30, 400, Theme::Good); });
        ui.At(PieceX, -318, [&] { window.lordLvLb = ui.CenteredLabel(22, 400, Theme::SecondaryText); });

        ui.AtEdge(Align::End, Align::Middle, 311, 0, [&] {
            ui.Lacquer({.width = 622, .height = 684, .padding = 0}, [&] {
                ui.At(-200, 298, [&] { ui.Text("武将升级", 36, Ink::Light); });
                ui.At(264, 298, [&] { window.closeBtn = ui.CloseButton(52); });
                ui.At(0, -40, [&] {
                    ui.Stack(RowWidth, 5 * RowHeight, [&] {
                        ui.Scroll(
                            [&] { window.itemList = ui.List<UseExpItem>("Prefabs/UI/UseExpItem", 1, {.gap = 0}); });
                        window.noPillsObj = ui.Column({.gap = 12, .crossAlign = Align::Middle}, [&] {
                            ui.Text("没有经验丹", 28, Theme::TextOnDark);
                            ui.Text("征战关卡与任务可以得到", 22, Ink::Wash);
                        });
                    });
                });
            });
        });
    });
    window.levelTween->from = glm::vec3(1.7f);
    window.levelTween->ease = Tween::Ease::Overshoot;
});
