/*
 * Shows a hero with his sources of soul stones, skills and bonds, and summons him for stones. Show
 * stores the hero and his stone item, and the other methods work on this pair. ShowStoneCount and
 * OnRecruit apply the same rule: general stones may fill up what is missing. A confirmed summon
 * goes to the server, and its reply opens the result display in place of this window. Two fields
 * in GameManager remember the hero while the player visits a battle; closing the window clears
 * them, leaving the city does not.
 */
#include "city/lottery/SoulStoneWindow.h"

#include <array>

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/lottery/LotteryScene.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "config/skills/SkillConfig.h"
#include "game/GameManager.h"
#include "instruct_net/replies/Heroes.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "player/items/ProduceFromWindow.h"
#include "player/items/SkillItems.h"

void SoulStoneWindow::Init() {
    produceWindow->Init(nullptr, {this, &SoulStoneWindow::Hide}, {this, &SoulStoneWindow::JumpToBattle});
    pageTabs->Init({this, &SoulStoneWindow::OnPageChange});
    OnClick(recruitBtn->gameObject, {this, &SoulStoneWindow::OnRecruit});
    FullScreenWindow::Init();
}

// Finds the stone through the hero. If the config has no such item, the other overload returns
// without opening the window.
void SoulStoneWindow::Show(const FighterConfig* fighterInfo) {
    Show(ConfigManager::itemData.GetConfigByID(fighterInfo->soulStoneID), fighterInfo);
}

// Both configs are stored before the window is shown, because the display methods read them
// without checks of their own.
void SoulStoneWindow::Show(const ItemConfig* soulItem, const FighterConfig* fighterInfo) {
    if (!soulItem || !fighterInfo) return;
    _soulItemConfig = soulItem;
    _fighterConfig = fighterInfo;
    FullScreenWindow::Show();
    Listen(CustomEventType::User_ItemNum_Change, &SoulStoneWindow::ShowStoneCount);
    NotifyGuides();
}

// Exactly one page is visible for each of the three page numbers. The source list is shown again
// on every call for its page, so that it follows the current stone.
void SoulStoneWindow::OnPageChange(int page, int previousPage) {
    skillPageObj->SetActive(page == SkillPage);
    JiBanScroll->gameObject->SetActive(page == JiBanPage);
    if (page == StonePage) {
        produceWindow->Show(_soulItemConfig);
    } else {
        produceWindow->Hide();
    }
    // Only a real change of page returns the text to its top; a call with the page unchanged keeps
    // the place where the player was reading.
    if (page == JiBanPage && page != previousPage) JiBanScroll->ResetPosition();
}

void SoulStoneWindow::UpdateDisplay() {
    const FighterConfig& hero = *_fighterConfig;
    nameLb->text = hero.name;
    icon->name = hero.iconName;
    fighterDescLb->text = hero.desc;
    // The order here is the order of the rows: the special skill, then the three normal ones. The
    // loop runs over the rows, so there must be at least as many IDs as rows; both are four.
    const std::array skillIdList{hero.specialSkillID, hero.normalSkill1ID, hero.normalSkill2ID, hero.normalSkill3ID};
    for (size_t i = 0; i < skillItemList.size(); ++i) {
        skillItemList[i]->Hide();
        skillItemList[i]->Show(ConfigManager::skillData.GetDataByID(skillIdList[i]));
    }
    JiBanLb->text = hero.GetAllJiBanDesc(jiBanNameColor, jiBanDescColor);
    ShowStoneCount();
    pageTabs->ShowPage();
}

// Also runs whenever an item count changes while the window listens, so stones won or spent show
// up without a full update.
void SoulStoneWindow::ShowStoneCount() {
    const int ownedStoneCount = UserInfo::GetItemNum(_soulItemConfig->typeID),
              neededStoneCount = _fighterConfig->soul2Fighter;
    // Paints arcs in proportion to the hero's own stones. With 8 arcs and 20 of 30 stones, 20 * 8
    // = 160 reaches 30 * 5 = 150 but not 30 * 6 = 180, so 5 arcs are painted. Multiplying both
    // sides avoids a division, with its rounding and a possible zero divisor, and 64 bits keep the
    // products from overflowing.
    for (int arcIndex = 0; arcIndex < InkCircle::ArcCount; ++arcIndex)
        progressCircle->SetPainted(
            arcIndex, int64_t{ownedStoneCount} * InkCircle::ArcCount >= int64_t{neededStoneCount} * (arcIndex + 1));
    // General stones count for the summon but not for the circle or the number. With 20 own
    // stones, 15 general ones and 30 needed, the label says (20/30), yet the button is ready.
    const bool isEnough = int64_t{ownedStoneCount} + UserInfo::GetGeneralStoneNum() >= neededStoneCount;
    numLb->text = "(" +
                  EngineUtils::ColorSurrondText(isEnough ? curNumColor : Theme::Bad, std::to_string(ownedStoneCount)) +
                  "/" + std::to_string(neededStoneCount) + ")";
    icon->SetAlpha(isEnough ? 1 : 0.42f);
    canRecruitGlow->enabled = isEnough;
    recruitBtn->SetReady(isEnough);
}

// Sorts the tap into three cases. With 30 stones needed, 30 own ones summon at once; 20 own and 5
// general ones give only a tip; 20 own and 15 general ones lead to a question, so that general
// stones are not spent without consent.
void SoulStoneWindow::OnRecruit() {
    if (!_soulItemConfig || !_fighterConfig) return;
    const int ownedStoneCount = UserInfo::GetItemNum(_soulItemConfig->typeID),
              neededStoneCount = _fighterConfig->soul2Fighter;
    if (ownedStoneCount >= neededStoneCount) {
        SoulStoneSummon(false);
    } else if (int64_t{ownedStoneCount} + UserInfo::GetGeneralStoneNum() < neededStoneCount) {
        SimpleTip::ShowTip(TextManger::NotEnoughItem + _soulItemConfig->name);
    } else {
        // The question names only the missing part, 30 - 20 = 10 in that example. The hero is
        // remembered with it, because the window may be closed or show another hero by the time
        // the player answers.
        TipOption::Ask(Format(TextManger::UseGeneralStoneSummon, neededStoneCount - ownedStoneCount),
                       [this, requestedHero = _fighterConfig] {
                           if (IsShown() && requestedHero == _fighterConfig) SoulStoneSummon(true);
                       });
    }
}

// Reads _fighterConfig without a check, so callers must have made sure that a hero is set. The
// flag tells the server whether general stones may be used.
void SoulStoneWindow::SoulStoneSummon(bool useGeneral) {
    Net::Send(ActionType::FighterSummon, UntilHidden(&SoulStoneWindow::On_Summon_Success),
              ActionParam().Short("typeID", _fighterConfig->typeId).Byte("useGeneralStone", useGeneral ? 1 : 0));
}

// The hero to show is taken from the reply and not from the window.
void SoulStoneWindow::On_Summon_Success(ActionResult* result) {
    if (auto* display = MainCityManager::Window<LotteryDisplayWindow>())
        display->ShowSoulStoneSummon(result->Short("typeID"));
    Hide();
}

void SoulStoneWindow::OnSummonResult(BaseResponse* response) {
    const auto& summon = static_cast<const Rp_SoulStoneSummon&>(*response);
    if (summon.status != StandardStatus::Success) return SimpleTip::ShowTip("召唤失败");
    GameManager& manager = *GameManager::m_instance;
    // The hero and the flag must be set before the change of scene, since LotteryScene::OnStart
    // reads both to decide what to show.
    manager.curSummonFighterTypeId = summon.newFighter.typeId;
    manager.leaveWithSoulStoneSummon = true;
    manager.GoScene(LotteryScene::SceneName);
}

// Called when the player looks at a battle that drops soul stones. Its window opens above this one. If he fights it,
// the city reopens this window afterwards.
void SoulStoneWindow::JumpToBattle() {
    // These two fields belong together: Hide resets both, so they last only until the player
    // closes this window himself.
    GameManager::m_instance->JumpFromSoulStone = true;
    GameManager::m_instance->CurChooseSoulFighterConfig = _fighterConfig;
}

void SoulStoneWindow::Hide() {
    GameManager::m_instance->JumpFromSoulStone = false;
    GameManager::m_instance->CurChooseSoulFighterConfig = nullptr;
    FullScreenWindow::Hide();
}

// Calls the base class directly, because Hide of this class would clear the fields set by
// JumpToBattle, and the city could not reopen the window for the hero after the battle.
void SoulStoneWindow::OnLeaveMainCity() {
    FullScreenWindow::Hide();
}

static const Template<SoulStoneWindow> soulStoneWindow("Prefabs/UI/SoulStoneWindow", [](SoulStoneWindow& window,
                                                                                        Layout& ui) {
    // ContentWidth is SheetWidth less the padding on both sides: 484 - 2 * 22 = 440. The two must
    // change together.
    constexpr float HeroX = -250, HeroY = 92, CircleSize = 380, SheetWidth = 484, ContentWidth = 440;
    ui.FullScreen(window, [&] {
        ui.Land();
        ui.At(-566, 222, [&] { window.nameLb = ui.VerticalText(74, 226); });
        ui.At(HeroX, HeroY, [&] { window.progressCircle = ui.InkCircle(CircleSize); });
        ui.At(HeroX, HeroY, [&] {
            ui.Stack(240, 240, [&] {
                window.canRecruitGlow = ui.Glow(ui.Here(), true);
                window.icon = ui.Piece(240);
            });
        });
        ui.At(HeroX, -178, [&] {
            window.fighterDescLb = ui.Paragraph(21, 560, 90);
            window.fighterDescLb->alignment = Label::Alignment::Middle;
        });
        ui.At(HeroX, -288, [&] {
            ui.Row({.gap = 20}, [&] {
                ui.Text("魂石", 22, Theme::SecondaryText);
                window.numLb = ui.Label(30, 130);
                GameObject* button = ui.Button("召 唤", 230, 72);
                ui.Name("RecruitBtn");
                // Keeps the Button component and not just its object, since ShowStoneCount calls
                // SetReady on it.
                window.recruitBtn = button->Get<Button>();
            });
        });
        ui.AtEdge(Align::End, Align::Middle, 380, 0, [&] {
            ui.Background(Skin::Paper, {.width = SheetWidth, .height = 680, .gap = 14, .padding = 22}, [&] {
                ClickListener::Of(ui.Here());
                ui.Row({.width = ContentWidth, .height = 52, .gap = 8}, [&] {
                    // The order of the labels must agree with the page numbers that OnPageChange
                    // compares.
                    window.pageTabs = TagMenu::Build(ui, {"来源", "技能", "羁绊"}, 108, 52);
                    ui.Space();
                    window.closeBtn = ui.CloseButton(44);
                });
                // The three pages lie in the same place, and OnPageChange switches between them.
                ui.Stack(ContentWidth, 560, [&] {
                    window.produceWindow = ProduceFromWindow::Build(ui, ContentWidth, 560);
                    window.skillPageObj = ui.Column({.width = ContentWidth, .height = 560, .gap = 12}, [&] {
                        // One row for each entry of skillIdList in UpdateDisplay; more rows than
                        // IDs would read past the end of that array.
                        window.skillItemList = ui.Repeat(4, [&](int) {
                            SkillDescItem* item = nullptr;
                            ui.Row({.width = ContentWidth, .height = 112, .gap = 14, .crossAlign = Align::Start}, [&] {
                                item = ui.Here()->Add<SkillDescItem>();
                                item->icon = ui.Sprite(64, 64);
                                ui.Column({.gap = 4}, [&] {
                                    // The text gets 440 - 80 = 360, which is the row without the
                                    // icon of 64 and the gap of 14, with 2 to spare.
                                    item->nameLb = ui.Label(22, ContentWidth - 80);
                                    item->descLb = ui.Paragraph(21, ContentWidth - 80, 76);
                                });
                            });
                            return item;
                        });
                    });
                    window.JiBanScroll = ui.Scroll({.width = ContentWidth, .height = 560}, [&] {
                        window.JiBanLb = ui.Label(20, ContentWidth - 8);
                        window.JiBanLb->maxLines = 0;
                    });
                });
            });
        });
    });
});
