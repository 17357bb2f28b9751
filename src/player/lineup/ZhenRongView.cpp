/*
 * Lets the player put heroes into a lineup and take them out, and shows the lineup as places from
 * front to back on a floor drawn in perspective. The hero list and the places point to the same
 * slot objects, so a change of isInZhen counts for both. A tap changes the slot, the sorted list
 * and the ZhenRongInfo at once, and Fly then animates the move. Loading a lineup or hiding the
 * view ends the flights through ClearLineup. A cast plan is optional; without one, the strategy
 * button is hidden.
 */
#include "player/lineup/ZhenRongView.h"

#include <cmath>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "battle/BattleStrategy.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/BeastConfig.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"
#include "platform/base/StableSort.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"
#include "player/formation/JiBanView.h"
#include "player/lineup/BeastChooseWindow.h"
#include "player/lineup/StrategyWindow.h"

// --- A hero in the list of available heroes

void FighterZhenrongSlot::Init(const std::shared_ptr<FighterSlotInfo>& info, ZhenRongView& editor) {
    m_slotInfo = info;
    m_manager = &editor;
    const FighterInfo& fighter = *info->fighterDetail;
    OnClick(gameObject, {this, &FighterZhenrongSlot::OnChoosed});
    item->Show(info->fighterDetail);
    NameLb->text = fighter.configInfo->name;
    NameLb->color = FighterConfig::GetFighterStageTextColor(static_cast<int>(fighter.stage));
    UpdateView();
}

void FighterZhenrongSlot::UpdateView() {
    // A hero on his way back has isInZhen false already but is still flying, so both conditions
    // are needed to keep the entry blank until he lands.
    const bool isHidden = m_slotInfo->isInZhen || m_manager->IsFlying(*m_slotInfo);
    // A tutorial step taps the hero by this name to add him. Heroes in the lineup get another name, so that the step
    // doesn't remove them.
    const int typeId = m_slotInfo->fighterDetail->configInfo->typeId;
    item->gameObject->name = isHidden ? "away" : Format("FighterBriefItem{0}", typeId);
    item->icon->isEmptySlot = isHidden;
    item->lvLb->gameObject->Parent()->SetActive(!isHidden);
    EliteBorder->SetActive(!isHidden && m_slotInfo->fighterDetail->configInfo->IsElite());
    inZhenObj->SetActive(m_slotInfo->isInZhen);
    inMineObj->SetActive(false);
    InZhenFaObj->SetActive(m_slotInfo->IsInZhenFa);
    m_manager->AddHeroMarks(*this, *m_slotInfo);
}

void FighterZhenrongSlot::OnChoosed() {
    m_manager->OnChooseFighter(ZhenRongView::Slot(m_slotInfo));
}

// --- One place of the lineup

void ShangZhenSlot::Init(ZhenRongView& editor) {
    m_manager = &editor;
    fighterItem->Init({this, &ShangZhenSlot::OnTap});
    UpdateView(nullptr);
}

void ShangZhenSlot::UpdateView(const std::shared_ptr<FighterSlotInfo>& info) {
    // The place remembers its hero even while he is flying, so that UpdateLineupSlots still finds
    // him here; just the picture stays empty.
    m_slotInfo = info;
    fighterItem->Show(info && !m_manager->IsFlying(*info) ? info->fighterDetail : nullptr);
}

void ShangZhenSlot::MoveInFrom(const ShangZhenSlot* previousSlot) {
    constexpr float AnimationSeconds = 0.2f;
    GameObject* piece = fighterItem->gameObject;
    piece->SetPosition((previousSlot ? previousSlot : this)->gameObject->Position());
    // The picture starts at the size it had in the place it comes from: moving from a place of 198
    // to one of 180, it starts at 198 / 180 = 1.1. Without a previous place it starts at its own
    // position with scale 1, so it doesn't seem to move.
    piece->localScale = glm::vec3((previousSlot ? previousSlot : this)->Get<Widget>()->size.y / Get<Widget>()->size.y);
    TweenPosition::Begin(piece, AnimationSeconds, glm::vec3(0));
    TweenScale::Begin(piece, AnimationSeconds, glm::vec3(1));
}

void ShangZhenSlot::OnTap(const std::shared_ptr<FighterInfo>&) {
    // Fly ends up in UpdateView, which replaces m_slotInfo while FighterXiaZhen is still using its
    // argument. The copy keeps that argument on the hero who was tapped.
    m_manager->FighterXiaZhen(ZhenRongView::Slot(m_slotInfo));
}

// --- The lineup editor

void ZhenRongView::Init() {
    OnClick(chooseBeastBtn, {this, &ZhenRongView::OnChooseBeastBtn});
    OnClick(JiBanBtn, {this, &ZhenRongView::OnJiBanBtn});
    OnClick(StrategyBtn, {this, &ZhenRongView::OnStrategyBtn});
    OnClick(confirmBtn, {this, &ZhenRongView::OnConfirmBtn});
    tagMenu->Init({this, &ZhenRongView::OnTagMenu});
    for (ShangZhenSlot* slot : shangzhenSlotList) slot->Init(*this);
    StrategyWindow->Init({this, &ZhenRongView::OnSaveStrategy});
    beastChooseWindow->Init({this, &ZhenRongView::UpdateChooseBeast});
    Hide();
}

void ZhenRongView::Show(const Lineup& lineup, Handler<> onConfirm, Handler<> onClose, bool showSetZhen) {
    // Clears the plan of an earlier ShowWithStrategy, so that Display hides the strategy button
    // and CheckCastPlan doesn't ask about it.
    battleStrategy = nullptr;
    onSaveStrategy = nullptr;
    ProcessZhenRongInfo(lineup);
    Display(std::move(onConfirm), std::move(onClose), showSetZhen);
    NotifyGuides();
}

void ZhenRongView::ShowStrategyResult(StandardStatus status, const Handler<>& onDone) {
    SimpleTip::ShowTip(status == StandardStatus::Success ? TextManger::SaveStrategyOK : TextManger::SaveStrategyFail);
    onDone();
}

void ZhenRongView::ShowWithStrategy(const Strategy& plan, const Lineup& lineup, SaveStrategy onSave,
                                    Handler<> onConfirm, Handler<> onClose, bool showSetZhen) {
    battleStrategy = plan;
    onSaveStrategy = std::move(onSave);
    ProcessZhenRongInfo(lineup);
    Display(std::move(onConfirm), std::move(onClose), showSetZhen);
}

void ZhenRongView::ProcessZhenRongInfo(const Lineup& lineup) {
    ClearLineup();
    // The view works on the caller's object and not on a copy: heroes moved in or out change it at
    // once, before the player confirms.
    zhenRongInfo = lineup;
    if (!lineup) return;
    const auto addFighter = [&](const std::shared_ptr<FighterInfo>& fighter, bool isInZhen) {
        const bool isInZhenFa = UserInfo::ZhenFaManager->IsFighterInZhenFa(fighter->id);
        AddFighterSlot(std::make_shared<FighterSlotInfo>(FighterSlotInfo{fighter, isInZhen, -1, isInZhenFa}));
    };
    // Heroes of the lineup go in first, so the check below skips them in the full map. Otherwise a
    // second slot with isInZhen false would replace theirs in allFighterSlot.
    for (const auto& fighter : lineup->shangzhenFighterList) addFighter(fighter, true);
    for (const auto& [id, fighter] : UserInfo::enableFighterMap) {
        if (!allFighterSlot.Contains(id)) addFighter(fighter, false);
    }
}

void ZhenRongView::AddFighterSlot(const Slot& slot) {
    if (slot->isInZhen) shangZhenInfoList.push_back(slot);
    allFighterSlot.Set(slot->fighterDetail->id, slot);
}

void ZhenRongView::Display(Handler<> onConfirm, Handler<> onClose, bool showSetZhen) {
    confirmAction = std::move(onConfirm);
    closeAction = std::move(onClose);
    confirmBtn->Get<Button>()->SetText(showSetZhen ? "保 存" : "出 战");
    StrategyBtn->SetActive(battleStrategy != nullptr);
    FullScreenWindow::Show();
    tagMenu->ResetToBegin();  // also fills the list of heroes
    UpdateChooseBeast();
}

void ZhenRongView::ClearLineup() {
    m_editingLifetime = std::make_shared<Tracked>();
    allFighterSlot.Clear();
    shangZhenInfoList.clear();
    // Pictures still in the air are hidden and kept in flyIconQueue for reuse. With m_flyingPieces
    // empty, a flight that reports its end later finds no entry in OnFlightFinished and changes
    // nothing.
    for (const auto& [id, icon] : m_flyingPieces) {
        icon->gameObject->SetActive(false);
        flyIconQueue.push_back(icon);
    }
    m_flyingPieces.clear();
}

void ZhenRongView::Hide() {
    ClearLineup();
    StrategyWindow->Hide();
    beastChooseWindow->Hide();
    FullScreenWindow::Hide();
}

void ZhenRongView::ClickOnClose(GameObject* go) {
    closeAction();
    FullScreenWindow::ClickOnClose(go);
}

void ZhenRongView::OnTagMenu(int cur, int) {
    // Tabs count from 1 and positions from 0, so the third tab gives position 2. Other numbers
    // keep the current filter.
    if (cur >= 1 && cur <= 4) curChoosePosition = static_cast<FighterPosition>(cur - 1);
    UpdateFighterDisplay();
    fighterGrid->ScrollTo(0);
}

void ZhenRongView::UpdateFighterDisplay() {
    std::vector<Slot> shownSlots;
    for (const auto& [id, slot] : allFighterSlot) {
        const FighterPosition position = slot->fighterDetail->configInfo->position;
        if (curChoosePosition == FighterPosition::All || curChoosePosition == position) shownSlots.push_back(slot);
    }
    fighterGrid->Show(shownSlots, [this](FighterZhenrongSlot& row, const Slot& slot) { row.Init(slot, *this); });
    noHeroesObj->SetActive(shownSlots.empty());
    UpdateLineupSlots();
}

void ZhenRongView::SortShangZhenInfo() {
    // Sorts from front to back. Ranges up to 0.5 apart count as equal: 1.0 and 1.4 are decided by
    // inFrontLineParam, the higher one first, while 1.0 goes before 3.0 whatever that value is.
    StableSort(shangZhenInfoList, [](const Slot& left, const Slot& right) {
        const FighterConfig& a = *left->fighterDetail->configInfo;
        const FighterConfig& b = *right->fighterDetail->configInfo;
        if (std::abs(a.attackRange - b.attackRange) > 0.5f) return a.attackRange < b.attackRange;
        return a.inFrontLineParam > b.inFrontLineParam;
    });
    // The index is the hero's place in shangzhenSlotList. Flights use it as their target or start,
    // so it must be renewed before a hero flies in.
    int index = 0;
    for (const Slot& slot : shangZhenInfoList) slot->inZhenRongIndex = index++;
}

// Updates the places of the lineup. Heroes whose place has changed move to the new one.
void ZhenRongView::UpdateLineupSlots() {
    SortShangZhenInfo();
    // Records who stood where before the loop below overwrites it. In a single loop, places
    // already updated would have lost their former hero.
    std::map<Slot, ShangZhenSlot*> previousSlots;
    for (ShangZhenSlot* lineupSlot : shangzhenSlotList) {
        if (lineupSlot->info()) previousSlots[lineupSlot->info()] = lineupSlot;
    }
    for (size_t i = 0; i < shangzhenSlotList.size(); ++i) {
        ShangZhenSlot* lineupSlot = shangzhenSlotList[i];
        lineupSlot->UpdateView(i < shangZhenInfoList.size() ? shangZhenInfoList[i] : nullptr);
        // If the first of three heroes leaves, the second is found at place 1 and slides to place
        // 0. A hero new to the lineup has no previous place, and neither has an empty place, since
        // null is never a key here; both appear where they are.
        const auto previousSlot = previousSlots.find(lineupSlot->info());
        if (previousSlot == previousSlots.end() || previousSlot->second != lineupSlot)
            lineupSlot->MoveInFrom(previousSlot == previousSlots.end() ? nullptr : previousSlot->second);
    }
    UpdatePowerNum();
}

void ZhenRongView::UpdatePowerNum() {
    powerNumLb->text = std::to_string(zhenRongInfo ? zhenRongInfo->curPower() : 0);
}

void ZhenRongView::UpdateChooseBeast() {
    const int typeId = zhenRongInfo ? zhenRongInfo->CurChooseBeastTypeId : 0;
    const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(typeId);
    const Seal seal = beast ? Skin::SealOf(std::to_string(beast->type)) : Seal{"＋", {}};
    sunBehindBeast->gameObject->SetActive(beast);
    emptyBeastPiece->gameObject->SetActive(!beast);
    sunBehindBeast->color = seal.color;
    beastIcon->text = seal.text;
    beastIcon->color = beast ? Theme::TextOnDark : Ink::Gold;
    UpdatePowerNum();
}

// --- Moving heroes into and out of the lineup

void ZhenRongView::OnChooseFighter(const Slot& slot) {
    if (!slot) return;
    if (slot->IsInZhenFa) {
        SimpleTip::ShowTip(TextManger::FighterInZhenFa);
    } else if (slot->isInZhen) {
        FighterXiaZhen(slot);
    } else {
        FighterShangZhen(slot);
    }
}

void ZhenRongView::FighterShangZhen(const Slot& slot) {
    if (std::ssize(shangZhenInfoList) >= MaxInZhen) {
        SimpleTip::ShowTip(Format(TextManger::ZhenRongFull, MaxInZhen));
        return;
    }
    // The order matters: the hero joins the list before the sort, and the sort sets
    // inZhenRongIndex, which picks the target of the flight. Until then the index is -1 or left
    // from an earlier stay.
    slot->isInZhen = true;
    shangZhenInfoList.push_back(slot);
    SortShangZhenInfo();
    zhenRongInfo->UpFighter(slot->fighterDetail);
    Fly(slot, FindHeroListEntry(slot), shangzhenSlotList[static_cast<size_t>(slot->inZhenRongIndex)]->gameObject);
    OnFighterShangZhen(slot->fighterDetail);
}

void ZhenRongView::FighterXiaZhen(const Slot& slot) {
    if (!slot || !slot->isInZhen) return;
    slot->isInZhen = false;
    std::erase(shangZhenInfoList, slot);
    zhenRongInfo->DownFighter(slot->fighterDetail);
    // He is no longer in the list, so sorting doesn't renumber him, and inZhenRongIndex still
    // names the place he is leaving.
    Fly(slot, shangzhenSlotList[static_cast<size_t>(slot->inZhenRongIndex)]->gameObject, FindHeroListEntry(slot));
    OnFighterXiaZhen(slot->fighterDetail);
}

// The hero's entry in the list of available heroes, or the list itself if the entry is scrolled out of sight.
GameObject* ZhenRongView::FindHeroListEntry(const Slot& slot) const {
    for (int i = 0; i < fighterGrid->Count(); ++i) {
        const auto* row = fighterGrid->Row(i);
        if (row && row->item->info() == slot->fighterDetail) return row->item->gameObject;
    }
    return fighterGrid->gameObject->FindInAncestors<ScrollView>()->gameObject;
}

// Moves a hero's picture between the hero list and the lineup. The hero is hidden in both until the picture arrives. If
// he is sent back on the way, the picture turns around at its current position, so that he is never visible twice.
void ZhenRongView::Fly(const Slot& slot, const GameObject* from, const GameObject* to) {
    constexpr float AnimationSeconds = 0.3f;
    // The entry is created as null for a new flight. If he is already on the way, it holds his
    // picture, so the setup below is skipped and just the tweens get a new target.
    PieceWidget*& icon = m_flyingPieces[slot->fighterDetail->id];
    const auto scaleAt = [](const GameObject* slotObj) {
        // Pictures have size 100, so a height of 92 gives 0.92 and the front place, at 198, gives
        // 1.98. The cap of 200 limits the picture when FindHeroListEntry falls back to the whole
        // scroll view.
        return std::min(slotObj->Get<Widget>()->size.y, 200.0f) / 100;
    };
    if (!icon) {
        if (flyIconQueue.empty()) {
            icon = GameObject::CreateWith<PieceWidget>("flyIcon", flyingPieceLayer->gameObject);
            icon->size = glm::vec2(100);
        } else {
            icon = flyIconQueue.back();
            flyIconQueue.pop_back();
        }
        icon->gameObject->localPosition = flyingPieceLayer->gameObject->ToLocal(from->Position());
        icon->gameObject->localScale = glm::vec3(scaleAt(from));
        icon->name = slot->fighterDetail->configInfo->iconName;
        icon->stage = static_cast<int>(slot->fighterDetail->stage);
        icon->gameObject->SetActive(true);
    }
    TweenScale::Begin(icon->gameObject, AnimationSeconds, glm::vec3(scaleAt(to)));
    TweenPosition::Begin(icon->gameObject, AnimationSeconds, flyingPieceLayer->gameObject->ToLocal(to->Position()))
        ->onFinished.Add({this, [this, id = slot->fighterDetail->id] { OnFlightFinished(id); }});
    fighterGrid->Refresh();
    UpdateLineupSlots();
}

void ZhenRongView::OnFlightFinished(int fighterId) {
    const auto flight = m_flyingPieces.find(fighterId);
    if (flight == m_flyingPieces.end()) return;
    flight->second->gameObject->SetActive(false);
    flyIconQueue.push_back(flight->second);
    // The entry goes before the refresh; otherwise the hero would still count as flying and stay
    // hidden at his destination.
    m_flyingPieces.erase(flight);
    fighterGrid->Refresh();
    UpdateLineupSlots();
}

// --- Buttons of the editor

void ZhenRongView::OnChooseBeastBtn() {
    if (zhenRongInfo) beastChooseWindow->Show(zhenRongInfo);
}

void ZhenRongView::OnJiBanBtn() {
    if (zhenRongInfo) MainCityManager::Open<JiBanView>(zhenRongInfo);
}

void ZhenRongView::OnStrategyBtn() {
    if (!battleStrategy || !BattleStrategy::CanSetStrategy()) {
        SimpleTip::ShowTip(Format(TextManger::CantSetStrategy, BattleStrategy::SetStrategyLv()));
    } else if (shangZhenInfoList.empty()) {
        // StrategyWindow::Show would silently do nothing for an empty lineup, so the player is
        // told here.
        SimpleTip::ShowTip(TextManger::EmptyLineup);
    } else {
        StrategyWindow->Show(battleStrategy, zhenRongInfo);
    }
}

void ZhenRongView::CheckCastPlan(const Handler<>& onConfirmed) {
    // Cases without a plan, a lineup or CanSetStrategy count as complete, so the player isn't
    // asked about something he can't change. The order of the conditions also keeps
    // IsStrategyComplete from getting a null plan or lineup.
    const bool isPlanComplete =
        !battleStrategy || !zhenRongInfo || !BattleStrategy::CanSetStrategy() ||
        BattleStrategy::IsStrategyComplete(zhenRongInfo->shangzhenFighterList, battleStrategy.get());
    if (isPlanComplete) {
        onConfirmed();
        return;
    }
    // The first answer fills in the plan, saves it and passes onConfirmed along. The second opens
    // the strategy window and drops onConfirmed, so the player has to confirm again afterwards.
    TipOption::Ask(TextManger::StrategyNotComplete, UntilHidden(&ZhenRongView::OnFillStrategy, onConfirmed),
                   UntilHidden(&ZhenRongView::OnStrategyBtn));
}

void ZhenRongView::OnFillStrategy(const Handler<>& onConfirmed) {
    battleStrategy->UpdateWithFighter(zhenRongInfo->shangzhenFighterList);
    onSaveStrategy(battleStrategy, onConfirmed);
}

void ZhenRongView::OnSaveStrategy(const Strategy& plan) {
    onSaveStrategy(plan, nullptr);
}

// --- Widgets of the lineup editor

namespace {

// Used both for the rings on the floor and for the places themselves, so that the two stay
// aligned.
struct LineupSlot {
    glm::vec2 center;
    float size;
};
// Centre and size of the lineup's four places, from front to back.
constexpr LineupSlot LineupSlots[] = {{{258, 72}, 198}, {{20, 92}, 180}, {{-188, 108}, 164}, {{-368, 122}, 150}};

// The ground below the lineup in perspective, with a ring for each hero. It reaches the box of heroes, which is lower
// on tablets, and fades out beside it.
class PerspectiveFloor : public Widget {
public:
    void Draw(Painter& painter) override {
        constexpr float HorizonY = 92, FloorHeight = 132;  // on a 16:9 screen, where the depth of the box is 1
        const Color lineColor = Ink::Black.Faded(0.35f);
        // Extra height below the 16:9 area extends the floor: 66 units more give 1 + 66 / 132 =
        // 1.5, so the line at depth 1.16 is drawn and the one at 1.54 isn't. The depths must stay
        // in ascending order for the break.
        const float screenEdgeX = Screen::HalfSize().x, maxDepth = 1 + Screen::ExtraEdgeDistance().y / FloorHeight;
        for (const float depth : {0.0f, 0.09f, 0.21f, 0.37f, 0.58f, 0.84f, 1.16f, 1.54f}) {
            if (depth > maxDepth) break;
            const float y = HorizonY - FloorHeight * depth;
            painter.Line({-screenEdgeX, y}, {screenEdgeX, y}, 1 + depth, 1 + depth, lineColor);
        }
        // A half width of 640 gives 640 / 128 + 1 = 6, so 13 lines are drawn, from column -6 to 6.
        const int columnsPerSide = static_cast<int>(screenEdgeX / 128) + 1;  // to each side
        for (int column = -columnsPerSide; column <= columnsPerSide; ++column) {
            const auto pointAt = [&](float depth) {
                // Columns spread toward the viewer: column 2 is at x = 256 at the horizon and at
                // 256 + 204 = 460 at depth 1, where y is 92 - 132 = -40.
                return glm::vec2(static_cast<float>(column) * (128 + 102 * depth), HorizonY - FloorHeight * depth);
            };
            const auto drawLine = [&](float from, float to, Color color) {
                painter.Line(pointAt(from), pointAt(to), 1 + from, 1 + to, color);
            };
            // Beside the box, the lines fade out before they reach the texts there.
            constexpr float BoxLeft = -634, BoxRight = 390, FadeLength = 0.35f, FadeStep = 0.07f;
            // At a maximum depth of 1, column 1 ends at 230, behind the box, and is drawn at full
            // strength; column 2 ends at 460 and fades from depth 0.65 on.
            const bool endsBehindBox = pointAt(maxDepth).x > BoxLeft && pointAt(maxDepth).x < BoxRight;
            const float fadeStart = endsBehindBox ? maxDepth : maxDepth - FadeLength;
            drawLine(0, fadeStart, lineColor);
            // Draws five pieces of 0.07 with strengths 0.9, 0.7, 0.5, 0.3 and 0.1, each taken at
            // the middle of its piece. The half step in the limit keeps rounding errors from
            // adding a sixth.
            for (float fadeOffset = 0; fadeOffset < FadeLength - FadeStep / 2 && !endsBehindBox;
                 fadeOffset += FadeStep) {
                drawLine(fadeStart + fadeOffset, fadeStart + fadeOffset + FadeStep,
                         lineColor.Faded(1 - (fadeOffset + FadeStep / 2) / FadeLength));
            }
        }
        for (const LineupSlot& lineupSlot : LineupSlots) {
            // The ring lies near the lower edge of the place: the front one has its centre at y =
            // 72, so its base is at 72 - 198 * 0.46, about -19.
            const glm::vec2 basePoint = lineupSlot.center - glm::vec2(0, lineupSlot.size * 0.46f);
            painter.Ellipse(basePoint, glm::vec2(0.5f, 0.13f) * lineupSlot.size, Ink::Black.Faded(0.3f),
                            Ink::Black.Faded(0));
            painter.Ring(basePoint, glm::vec2(0.53f, 0.14f) * lineupSlot.size, 1.6f, Ink::Black.Faded(0.5f));
        }
    }
};

}  // namespace

void FighterZhenrongSlot::Build(FighterZhenrongSlot& row, Layout& ui) {
    ui.Size(104, 136);
    ui.Column({.width = 104, .gap = 1, .crossAlign = Align::Middle}, [&] {
        row.item = FighterBriefItem::Make(ui, 92);
        row.EliteBorder = EliteRim::AddTo(row.item->icon, ui)->gameObject;
        row.inZhenObj = ui.InFrontOf(row.item->gameObject, 0, 0, [&] { ui.Text("上阵", 22, Ink::Gold); });
        const auto addNote = [&](const char* text) {
            return ui.InFrontOf(row.item->gameObject, -24, -34, [&] {  // below the character, beside the level
                ui.Background(Skin::Note, {.width = 46, .height = 24, .padding = 1, .crossAlign = Align::Middle},
                              [&] { ui.Text(text, 18); });
            });
        };
        row.InZhenFaObj = addNote("站阵");
        row.inMineObj = addNote("驻矿");
        row.NameLb = ui.Label(18, 102);
        row.item->star = ui.Stars<StarObj>(5, 14);
        row.item->star->sortTable->align = Align::Middle;
    });
}

static const Template<FighterZhenrongSlot> fighterSlotTemplate("Prefabs/UI/FighterZhenRongSlot",
                                                               FighterZhenrongSlot::Build);

void ZhenRongView::BuildWithExtraContent(ZhenRongView& view, Layout& ui, const Layout::Build& buildMore) {
    ui.FullScreen();
    ui.Land();
    ui.At(0, 0, [&] { ui.Add<PerspectiveFloor>(); });
    ui.At(-565, 256, [&] { ui.VerticalText("阵容", 58); });
    ui.CornerButtons(view.closeBtn);
    ui.At(440, 232, [&] {
        // The sun and the empty piece share one spot, and UpdateChooseBeast shows one of them. The
        // label serves both as the beast's seal and as the plus sign.
        view.chooseBeastBtn = ui.Stack(136, 136, [&] {
            view.sunBehindBeast = ui.Sprite(128, 128, Skin::Sun);
            view.emptyBeastPiece = ui.Piece(136);
            view.emptyBeastPiece->isEmptySlot = true;
            view.beastIcon = ui.Label(70, 110, Theme::TextOnDark);
            ui.At(0, -66, [&] { ui.Background(Skin::Note, {.padding = 5}, [&] { ui.Text("神兽", 18); }); });
        });
    });

    // Places are added from front to back, in the order of inZhenRongIndex. ShangZhenSlot sits on
    // the sized stack because MoveInFrom and Fly read the size of the widget on its object.
    for (const LineupSlot& lineupSlot : LineupSlots) {
        ui.At(lineupSlot.center.x, lineupSlot.center.y, [&] {
            ui.Stack(lineupSlot.size, lineupSlot.size, [&] {
                auto* slot = ui.Here()->Add<ShangZhenSlot>();
                slot->fighterItem = FighterBriefItem::Make(ui, lineupSlot.size);
                view.shangzhenSlotList.push_back(slot);
            });
        });
    }

    ui.AtEdge(Align::Middle, Align::End, -115, -198, [&] {
        ui.Lacquer({.width = 1010, .height = 305, .padding = 14}, [&] {
            ui.Row({.gap = 14, .crossAlign = Align::Stretch, .fill = true}, [&] {
                ui.Column({.width = 88, .gap = 8}, [&] {
                    // The order of the tabs must match the FighterPosition values, as OnTagMenu
                    // casts the tab number.
                    view.tagMenu = TagMenu::Build(ui, {"全部", "前排", "中排", "后排"}, 88, 62, Skin::Lacquer);
                });
                const ScrollView* heroList = ui.Scroll([&] {
                    view.fighterGrid = ui.List<FighterZhenrongSlot>("Prefabs/UI/FighterZhenRongSlot", 8, {.gap = 5});
                });
                view.noHeroesObj = ui.InFrontOf(heroList->gameObject, 0, 0,
                                                [&] { ui.Text("这里还没有武将", 26, Theme::SecondaryText); });
            });
        });
    });

    ui.AtEdge(Align::Middle, Align::End, 515, -198, [&] {
        ui.Column({.width = 220, .height = 305, .gap = 8, .align = Align::End, .crossAlign = Align::Middle}, [&] {
            ui.Text("战斗力", 20, Theme::SecondaryText);
            view.powerNumLb = ui.Label(44, 220);
            view.JiBanBtn = ui.Button("羁绊", 210, 50, Style::Plain);
            view.StrategyBtn = ui.Button("技能顺序", 210, 50, Style::Plain);
            ui.Space(16);
            view.confirmBtn = ui.Button("出 战", 210, 66);
            ui.Name("ZhenRongConfirmBtn");
        });
    });
    if (buildMore) buildMore();
    // Added after the places, the list and the extra content, so that flying pictures pass in
    // front of them.
    ui.At(0, 0, [&] { view.flyingPieceLayer = ui.Add<Widget>(); });
    // The :: is needed, since the member StrategyWindow hides the class of that name inside
    // ZhenRongView.
    view.StrategyWindow = ui.Use<::StrategyWindow>("Prefabs/UI/StrategyWindow");
    view.beastChooseWindow = ui.Use<BeastChooseWindow>("Prefabs/UI/BeastChooseWindow");
    view.StrategyWindow->viewObj->SetActive(false);
    view.beastChooseWindow->viewObj->SetActive(false);
}

static const Template<ZhenRongView> zhenRongView("Prefabs/UI/ZhenRongView", ZhenRongView::Build);
