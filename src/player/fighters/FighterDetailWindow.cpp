/*
 * Shows one hero with his equipment, experience, stage and stars, and sends the requests that
 * raise his stage or stars. UpdateNewInfo chooses the hero and fills what depends on his config,
 * including the figure; UpdateDisplay then redraws what changes during play, so it must come
 * second. Change events lead to a single delayed UpdateDisplay. Replies to requests open the
 * result windows, which are built with this window and hidden with it. StoneJump notes the hero in
 * GameManager, and Hide clears that note, while OnLeaveMainCity keeps it.
 */
#include "player/fighters/FighterDetailWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/GrowingNumber.h"
#include "app/ui/PageIndicator.h"
#include "app/ui/SideSheet.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/FighterEquipConfig.h"
#include "game/GameManager.h"
#include "player/DisplayFighter.h"
#include "player/EquipSlotInfo.h"
#include "player/ExpBar.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterAttrDisplay.h"
#include "player/fighters/FighterEquipSlot.h"
#include "player/fighters/FighterSkillInfoWindow.h"
#include "player/fighters/FighterUpStageWindow.h"
#include "player/fighters/SoulStoneProgressBar.h"
#include "player/fighters/StarUpWindow.h"
#include "player/fighters/StoneProduceWin.h"
#include "player/items/ProduceFromWindow.h"
#include "player/items/UseExpView.h"

namespace {

constexpr Color JiBanNameColor{0.411f, 0.098f, 0};
constexpr Color JiBanDescColor{0.082f, 0.545f, 0.004f};

// Tells whether the button for experience has anything to offer. A hero at the highest level can't
// use a pill, so the bag isn't searched for him; entries with a count of 0 are passed over.
bool HasUsablePill(const FighterInfo& fighter) {
    if (UseExpLogic::IsFighterReachMaxLv(fighter)) return false;
    return std::ranges::any_of(UserInfo::bagInfo, [](const auto& entry) {
        const ItemInfo& item = *entry.second;
        return item.curNum > 0 && UseExpLogic::IsPill(*item.config);
    });
}

// Holds the counts from the moment it was made. Make a new one for each decision, as UpdateStar
// and OnStarBtn do, since the bag changes in between.
struct SoulStoneCounts {
    // Without a starConfig the need is 0, so IsEnough is true even with an empty bag. Callers
    // therefore have to test the star limit separately.
    explicit SoulStoneCounts(const FighterInfo& fighter)
        : heroStoneCount(UserInfo::GetItemNum(fighter.configInfo->soulStoneID)),
          universalStoneCount(UserInfo::GetGeneralStoneNum()),
          neededStoneCount(fighter.starConfig ? fighter.starConfig->fighter2NextStar : 0) {}
    // Adds in 64 bits so that two large counts can't overflow an int. With 12 stones of the hero
    // and 8 universal ones, a need of 20 is just met.
    bool IsEnough() const { return int64_t{heroStoneCount} + universalStoneCount >= neededStoneCount; }
    int heroStoneCount, universalStoneCount, neededStoneCount;
};

}  // namespace

void FighterDetailWindow::Init() {
    pages->Init({this, &FighterDetailWindow::OnPageChange});
    OnClick(upStageBtn->gameObject, {this, &FighterDetailWindow::OnStageBtn});
    OnClick(upStarBtn->gameObject, {this, &FighterDetailWindow::OnStarBtn});
    OnClick(addExpBtn->gameObject, {this, &FighterDetailWindow::OnAddExp});
    OnClick(preFighterBtn, {this, [this] { ChangeCurrentFighter(-1); }});
    OnClick(nextFighterBtn, {this, [this] { ChangeCurrentFighter(1); }});
    upStageWindow->Init();
    starUpWindow->Init();
    stoneProduceWin->showStoneWin->Init(nullptr, {stoneProduceWin, &StoneProduceWin::Hide},
                                        {this, &FighterDetailWindow::StoneJump});
    stoneProduceWin->Init();
    FullScreenWindow::Init();
}

void FighterDetailWindow::Show(const Fighter& target, bool showSkill) {
    if (!target) return;
    // Sorts the shared list itself, highest level first, and the arrow buttons walk through it in
    // this order. The sort is stable, so heroes of equal level keep their places.
    std::ranges::stable_sort(UserInfo::enableFighterList, std::greater(), &FighterInfo::level);
    // The hero has to be set before the window and its pages are shown, since UpdateDisplay and
    // OnPageChange use curFighterInfo.
    UpdateNewInfo(target);
    Show();
    for (const CustomEventType type : {CustomEventType::Change_FighterInfo, CustomEventType::EquipSlotState_Change,
                                       CustomEventType::User_ItemNum_Change, CustomEventType::Change_LordInfo}) {
        Listen(type, &FighterDetailWindow::OnChange);
    }
    pages->Show(showSkill ? SkillPage : DetailPage);
    NotifyGuides();
}

void FighterDetailWindow::Hide() {
    // An ordinary close drops the hero noted by StoneJump, so he is no longer marked as the one to
    // come back to.
    GameManager::m_instance->JumpFromFighterDetail = false;
    GameManager::m_instance->CurChooseFighter = nullptr;
    OnLeaveMainCity();
}

// Closes the same windows as Hide but leaves GameManager alone: what StoneJump stored there has to
// outlast the departure to the battle.
void FighterDetailWindow::OnLeaveMainCity() {
    skillInfoWindow->Hide();
    upStageWindow->Hide();
    starUpWindow->Hide();
    stoneProduceWin->Hide();
    FullScreenWindow::Hide();
}

void FighterDetailWindow::StoneJump() {
    GameManager::m_instance->JumpFromFighterDetail = true;
    GameManager::m_instance->CurChooseFighter = curFighterInfo;
}

void FighterDetailWindow::OnPageChange(int page, int) {
    detailWindow->gameObject->SetActive(page == DetailPage);
    // The skill window is shown with the current hero each time its page opens, and hidden for the
    // other page, where the scroll view takes its place.
    if (page == SkillPage) {
        skillInfoWindow->Show(curFighterInfo);
    } else {
        skillInfoWindow->Hide();
    }
}

void FighterDetailWindow::ChangeCurrentFighter(int step) {
    const auto& heroes = UserInfo::enableFighterList;
    const int count = static_cast<int>(heroes.size());
    // An empty list would make the remainder below divide by zero.
    if (count == 0) return;
    const int index = static_cast<int>(std::ranges::find(heroes, curFighterInfo) - heroes.begin());
    // Adding count keeps the sum from going negative. With 3 heroes, a step of -1 from index 0
    // gives (0 - 1 + 3) % 3 = 2, and a step of 1 from index 2 gives 6 % 3 = 0. A hero missing from
    // the list gets index 3, which also ends inside the range.
    UpdateNewInfo(heroes[static_cast<size_t>((index + step + count) % count)]);
    UpdateDisplay();
    pages->Show(SkillPage);
}

// Expects a hero that is not null. The comparison must come before the assignment, or a change
// would never be noticed.
void FighterDetailWindow::UpdateNewInfo(const Fighter& info) {
    const bool hasFighterChanged = info != curFighterInfo;
    curFighterInfo = info;
    // A new hero's power is set directly, before UpdateDisplay passes the same number to Show. For
    // the same hero this is left out, so a gain in power reaches the number through Show alone.
    if (hasFighterChanged) animatedBattlePower->Set(info->curPower());
    UpdateFixedInfo();
}

// A level-up raises many change events: redraw once per frame.
void FighterDetailWindow::OnChange() {
    // The first event finds false and starts the routine; those that follow find true and return,
    // until UpdateDisplay clears the flag.
    if (std::exchange(m_isUpdateScheduled, true)) return;
    StartRoutine(EngineUtils::UntilNextFrameDo([this] { UpdateDisplay(); }));
}

void FighterDetailWindow::UpdateDisplay() {
    // Cleared here rather than in the routine, so a direct call resets it too. If it stayed true,
    // later change events would no longer cause a redraw.
    m_isUpdateScheduled = false;
    UpdateLvInfo();
    UpdateStage();
    UpdateStar();
    animatedBattlePower->Show(curFighterInfo->curPower());
    attrDisplay->ShowAttr(curFighterInfo->curAttrMap, curFighterInfo->curEquipAttrMap, curFighterInfo->level);
}

void FighterDetailWindow::UpdateFixedInfo() {
    const FighterConfig& config = *curFighterInfo->configInfo;
    nameLb->text = config.name;
    jobTag->name = IconData::GetJobTag(config.profession);
    soulStoneIcon->name = IconData::GetAwardIcon(config.soulStoneID);
    descLb->text = config.desc;
    jibanLb->text = config.GetAllJiBanDesc(JiBanNameColor, JiBanDescColor);
    // A new figure is created on every call, even when the same hero is opened again, so the
    // previous one has to be destroyed or both would stand in the circle.
    if (curDisplayFighter) Destroy(curDisplayFighter->gameObject);
    curDisplayFighter = GameFactory::CreateUIDisplayFighter(config.prefabName);
    GameFactory::InitWithParentTransform(curDisplayFighter->gameObject, displayFighterPosition);
    displayFighterControl->SetCurDisplayFighter(curDisplayFighter.Get());
    // With a single hero the arrows would only lead back to him.
    preFighterBtn->SetActive(UserInfo::enableFighterList.size() > 1);
    nextFighterBtn->SetActive(UserInfo::enableFighterList.size() > 1);
    detailWindow->ResetPosition();
}

void FighterDetailWindow::UpdateLvInfo() {
    const FighterInfo& fighter = *curFighterInfo;
    lvLb->text = std::to_string(fighter.level) + "级";
    // ShowExp fills the bar and the label and also reports whether the hero can gain experience.
    // The button needs that as well as a usable pill in the bag.
    const bool canGainExp = ShowExp(*expBar, *expLb, fighter.curExp, fighter.maxExp);
    addExpBtn->SetReady(canGainExp && HasUsablePill(fighter));
}

// Shows the hero's stage: the ink circle around him gets the stage's colour, and one stroke for each equipped item.
void FighterDetailWindow::UpdateStage() {
    const int stage = static_cast<int>(curFighterInfo->stage);
    stageBorder->name = IconData::GetStageIcon(stage);
    heroStageCircle->color = Color::Mix(Skin::StageColor(stage), Ink::Black, 0.35f);
    // Uses the figure that UpdateFixedInfo created, one reason why UpdateNewInfo must run before
    // the first redraw.
    curDisplayFighter->ShowStage(stage);
    for (size_t i = 0; i < equipSlotList.size(); ++i) {
        // The equipment map counts from 1 and the list from 0, so list entry 0 reads key 1. A
        // position missing from the map is shown as null and gets no stroke.
        const auto* slot = curFighterInfo->curEquipMap.Find(static_cast<int>(i) + 1);
        equipSlotList[i]->Show(slot ? *slot : nullptr);
        heroStageCircle->SetPainted(static_cast<int>(i), slot && (*slot)->isFull);
    }
    // The glow and the button depend on the same rules that OnStageBtn checks on a tap, so what is
    // offered and what is accepted agree.
    const bool canUpStage = StageUpRequirements().AreMet();
    canUpStageEffect->enabled = canUpStage;
    upStageBtn->SetReady(canUpStage);
}

void FighterDetailWindow::UpdateStar() {
    const SoulStoneCounts stones(*curFighterInfo);
    const bool isMaxStar = curFighterInfo->star >= FighterConfig::MaxStar;
    starObj->ShowCurStar(curFighterInfo->star);
    if (isMaxStar) {
        soulStoneProgressBar->ShowComplete("已满星");
    } else {
        soulStoneProgressBar->ShowCurProgress(stones.heroStoneCount, stones.universalStoneCount,
                                              stones.neededStoneCount);
    }
    // Below the highest star, a lack of stones turns the button into a way to their sources. With
    // 12 hero stones, 5 universal ones and a need of 20, the total of 17 is too small and the text
    // changes.
    const bool opensStoneSources = !isMaxStar && !stones.IsEnough();
    upStarBtn->SetText(opensStoneSources ? TextManger::btn_getFrom : "升 星");
    upStarBtn->style = opensStoneSources ? Style::Plain : Style::Main;
    canUpStarObj->enabled = curFighterInfo->CanUpStar();
    // Stays ready when stones are lacking, since a tap then opens the sources; otherwise CanUpStar
    // decides.
    upStarBtn->SetReady(opensStoneSources || curFighterInfo->CanUpStar());
}

// Called after an item was put on. The slot refers to its owner weakly, so the owner is locked and
// compared with the hero shown here; a slot of another hero changes nothing.
void FighterDetailWindow::ShowPutOnEquip(const EquipSlotInfo& slot) {
    if (slot.owner.lock() != curFighterInfo || !slot.config) return;
    // The slot's index counts from 1: index 3 restarts the tween of list entry 2. The range is
    // tested before the cast, as 0 would otherwise wrap to a huge index.
    if (slot.index >= 1 && slot.index <= std::ssize(equipSlotList)) {
        equipSlotList[static_cast<size_t>(slot.index) - 1]->equipTween->Restart();
    }
    equipAttrDisplay->Show(slot.config->attrValueMap);
    pages->Show(DetailPage);
    // Redraws at once instead of waiting for the scheduled update, so the new stroke is there
    // before the event below is sent.
    UpdateDisplay();
    if (curFighterInfo->EquipFull()) {
        EventManager::DispatchSimpleEvent(CustomEventType::FighterPutOnAllEquip, curFighterInfo->configInfo->typeId);
    }
}

void FighterDetailWindow::OnAddExp() {
    MainCityManager::Open<UseExpView>(curFighterInfo);
}

// The one place for the conditions of a stage-up, each with the text for its failure. UpdateStage
// asks AreMet, OnStageBtn calls Check.
Requirements FighterDetailWindow::StageUpRequirements() const {
    return Requirements()
        .Rule(!curFighterInfo->StageMax(), TextManger::FighterReachMaxStage)
        .Rule(curFighterInfo->EquipFull(), TextManger::Cannot_upStage_noEquip);
}

void FighterDetailWindow::OnStageBtn() {
    if (StageUpRequirements().Check()) curFighterInfo->SendUpStageReq(UntilHidden(&FighterDetailWindow::OnStageUp));
}

void FighterDetailWindow::OnStageUp(const FighterStageUp& stageUp) {
    // Turns the page before the result window opens, so the skills are already in place behind it.
    if (stageUp.newSkill) pages->Show(SkillPage);
    upStageWindow->Show(stageUp);
}

// Takes the first case that fits. For a need of 20: 20 hero stones raise the star directly, 12
// with 8 universal ones ask first, and 12 with 5 open the sources. The star limit comes before the
// counts because a need of 0 would pass as enough.
void FighterDetailWindow::OnStarBtn() {
    const SoulStoneCounts stones(*curFighterInfo);
    if (curFighterInfo->star >= FighterConfig::MaxStar) {
        SimpleTip::ShowTip("主公,这个武将已经是最高星级了!");
    } else if (!stones.IsEnough()) {
        stoneProduceWin->Show(ConfigManager::itemData.GetConfigByID(curFighterInfo->configInfo->soulStoneID));
    } else if (stones.heroStoneCount >= stones.neededStoneCount) {
        UpStar(false);
    } else {
        // Asks only for the missing part: a need of 20 with 12 hero stones names 8 universal ones.
        TipOption::Ask(Format(TextManger::UseGeneralStoneUpStar, stones.neededStoneCount - stones.heroStoneCount),
                       [this, asked = curFighterInfo] {
                           // The answer comes later, when the window may be closed or the arrows
                           // may have chosen another hero. The captured pointer makes sure that
                           // universal stones are spent only on the hero the question was about.
                           if (IsShown() && asked == curFighterInfo) UpStar(true);
                       });
    }
}

void FighterDetailWindow::UpStar(bool useGeneral) {
    // The hero goes along with the callback, so OnStarUp works with the hero it is given and
    // doesn't read curFighterInfo, which may have changed by then.
    curFighterInfo->SendUpStarReq(useGeneral, UntilHidden(&FighterDetailWindow::OnStarUp, curFighterInfo));
}

void FighterDetailWindow::OnStarUp(const Fighter& hero) {
    // Expects the star to be raised already: a hero now at 4 is shown going from 3 to 4.
    starUpWindow->Show(hero->star - 1, hero->star, *hero);
}

// Builds the widgets and fills the window's pointers. The methods above use these pointers without
// testing for null, so a widget removed here must be removed there too.
static const Template<FighterDetailWindow> fighterDetailWindow(
    "Prefabs/UI/FighterDetailWindow", [](FighterDetailWindow& window, Layout& ui) {
        constexpr float CircleX = -225, CircleY = 42,
                        CircleSize = 400;  // centre and size of the ink circle around the hero
        ui.FullScreen();
        ui.Land();

        ui.At(-566, 190, [&] {
            ui.Column({.width = 90, .height = 290, .gap = 16, .crossAlign = Align::Middle}, [&] {
                window.nameLb = ui.VerticalText(74, 226);
                window.jobTag = ui.Sprite(48, 48);
            });
        });

        ui.At(CircleX, CircleY, [&] { window.heroStageCircle = ui.InkCircle(CircleSize); });
        ui.At(CircleX, CircleY, [&] {
            ui.Stack(270, 270, [&] {
                window.canUpStageEffect = ui.Glow(ui.Here(), true);
                window.displayFighterControl = ui.Here()->Add<UIDisplayFighterControl>();
                window.displayFighterPosition = GameObject::Create("fighter", ui.Here());
                window.displayFighterPosition->localPosition = {0.1f, -1.85f, 0};  // in metres
                window.displayFighterPosition->localScale = glm::vec3(1.72f);
                window.displayFighterControl->targetTrans = window.displayFighterPosition;
            });
        });
        for (int i = 0; i < InkCircle::ArcCount; ++i) {
            // PositionBeside is called while the window is still being built, so the circle gets
            // its size by hand first. The result is relative to the circle's centre, which is why
            // the centre is added.
            window.heroStageCircle->size = {CircleSize, CircleSize};
            const glm::vec2 slotPosition = window.heroStageCircle->PositionBeside(i) + glm::vec2(CircleX, CircleY);
            // Slots are added in the order of the arcs and numbered from 1, which matches the keys
            // and strokes in UpdateStage.
            ui.At(slotPosition.x, slotPosition.y,
                  [&] { window.equipSlotList.push_back(FighterEquipSlot::Make(ui, i + 1)); });
        }
        ui.At(CircleX, CircleY + 194, [&] { window.stageBorder = ui.Sprite(100, 44); });
        ui.At(CircleX, CircleY - 206, [&] {
            window.starObj = ui.Stars<StarObj>(5, 38);
            window.starObj->sortTable->align = Align::Middle;
        });
        ui.At(CircleX, CircleY + 60, [&] { window.equipAttrDisplay = AttrHudDisplay::Make(ui); });
        window.preFighterBtn = PageIndicator::BuildArrow(ui, {-596, 0}, Skin::ArrowLeft, "preFighterBtn");
        window.nextFighterBtn = PageIndicator::BuildArrow(ui, {122, 0}, Skin::ArrowRight, "nextFighterBtn");

        ui.At(-445, -213, [&] {
            ui.Row({.width = 270, .gap = 12}, [&] {
                ui.Text("战斗力", 20, Theme::SecondaryText);
                window.battlePowerLb = ui.Label(38, 190);
                // Attaches to the widget made last, so this line has to follow directly after the
                // label of the battle power.
                window.animatedBattlePower = ui.Last()->Add<GrowingNumber>();
            });
        });
        ui.At(-445, -250, [&] {
            ui.Row({.width = 270, .gap = 10}, [&] {
                window.lvLb = ui.Label(22, 60);
                window.expBar = ui.Bar(70);
                window.expLb = ui.Label(18, 120, Theme::SecondaryText);
            });
        });
        ui.At(22, -250, [&] {
            ui.Row({.width = 216, .gap = 8}, [&] {
                window.soulStoneIcon = ui.Sprite(26, 26);
                window.soulStoneProgressBar = SoulStoneProgressBar::Make(ui, 80);
                window.soulStoneProgressBar->numLabel = ui.Label(18);
            });
        });
        // The three buttons stand 247 apart and are 216 wide, which leaves 31 between neighbours.
        const auto buildButton = [&](float x, const char* text, const char* name) {
            GameObject* object = nullptr;
            ui.At(x, -304, [&] {
                object = ui.Button(text, 216, 66);
                ui.Name(name);
            });
            return object->Get<Button>();
        };
        window.addExpBtn = buildButton(-472, "升 级", "AddExpBtn");
        window.upStageBtn = buildButton(-225, "进 阶", "UpStageBtn");
        window.upStarBtn = buildButton(22, "升 星", "UpStarBtn");
        window.canUpStarObj = ui.Glow(window.upStarBtn->gameObject);

        // The order of the titles must match the Page enum: the first is SkillPage with 1, the
        // second DetailPage with 2.
        window.pages = SideSheet::Build(ui, window, {"技能", "详情"}, [&] {
            window.skillInfoWindow = FighterSkillInfoWindow::Make(ui);
            window.detailWindow = ui.Scroll({.width = SideSheet::Width, .height = SideSheet::Height, .gap = 14}, [&] {
                window.descLb = ui.Label(21, 404);
                window.descLb->maxLines = 0;
                ui.Line();
                window.attrDisplay = FighterAttrDisplay::Make(ui, 404);
                ui.Line();
                window.jibanLb = ui.Label(20, 404);
                window.jibanLb->maxLines = 0;
            });
        });

        window.upStageWindow = ui.Use<FighterUpStageWindow>("Prefabs/UI/FighterUpStageWindow");
        window.starUpWindow = ui.Use<StarUpWindow>("Prefabs/UI/StarUpWindow");
        window.stoneProduceWin = ui.Use<StoneProduceWin>("Prefabs/UI/StoneProduceWin");
    });
