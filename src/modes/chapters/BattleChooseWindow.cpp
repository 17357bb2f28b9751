/*
 * Lets the player browse the campaign's chapters, with one tab for normal and one for elite
 * battles. The state is m_showsElite and m_config, the tab and chapter on the screen; the tab, the
 * arrows and the callers of Open change them, and UpdateDisplay draws the result. Progress() picks
 * the progress record of the current tab, which also limits how far the player can turn the pages.
 * Chapter maps are created on first use and kept in m_pagesByChapter. The star reward belongs to
 * the normal tab alone and is updated after a claim without redrawing the map.
 */
#include "modes/chapters/BattleChooseWindow.h"

#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/PageIndicator.h"
#include "app/ui/RewardChest.h"
#include "app/ui/RewardView.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "modes/chapters/ChapterUI.h"
#include "platform/ui/Fade.h"
#include "player/UserInfo.h"

void BattleChooseWindow::Init() {
    OnClick(awardBtn, {this, &BattleChooseWindow::ClickOnAward});
    OnClick(preBtn, {this, [this] { TurnPage(-1); }});
    OnClick(nextBtn, {this, [this] { TurnPage(1); }});
    tagMenu->Init({this, &BattleChooseWindow::OnTabChange});
    FullScreenWindow::Init();
}

void BattleChooseWindow::Show() {
    Open(Common);
}

void BattleChooseWindow::ShowElite() {
    Open(Elite);
}

void BattleChooseWindow::ShowBattles(BattleType type, int chapterId) {
    Open(type == BattleType::EliteBattle ? Elite : Common, chapterId);
}

// Without a chapter, opens the tab at the one with the next battle to win, even if it showed another one before.
void BattleChooseWindow::Open(Tab tab, int chapterId) {
    // The tab has to be chosen first: OnTabChange sets m_config to the chapter of the current
    // progress, which would otherwise overwrite the requested chapter.
    tagMenu->Show(tab);
    // An id without a configuration, such as the default 0, leaves the chapter that OnTabChange
    // has set.
    if (const ChapterConfig* chapter = ConfigManager::chapterInfoConfig.GetConfigByID(chapterId)) m_config = chapter;
    // Calls the base class directly, because this class's Show() leads back to Open.
    FullScreenWindow::Show();
    NotifyGuides();
}

const BattleProgressInfo& BattleChooseWindow::Progress() const {
    return m_showsElite ? *UserInfo::curEliteBattleProgressInfo : *UserInfo::curCommonBattleProgressInfo;
}

void BattleChooseWindow::OnTabChange(int chosen, int) {
    m_showsElite = chosen != Common;
    // The two tabs have separate progress, so changing the tab also jumps to that tab's own
    // current chapter.
    m_config = Progress().config;
    // When Open chooses the tab of a window that is still hidden, there is nothing to redraw yet.
    if (IsShown()) UpdateDisplay();
}

void BattleChooseWindow::TurnPage(int step) {
    // Stops at the chapter reached in this tab: with curChapterId = 4, a step from 4 to 5 is
    // refused. Going back from chapter 1 passes this check and ends at the lookup below, which
    // finds no chapter 0.
    if (!m_config || m_config->id + step > Progress().curChapterId) return;
    const ChapterConfig* other = ConfigManager::chapterInfoConfig.GetConfigByID(m_config->id + step);
    if (!other) return;
    m_config = other;
    Fade::FadeChange(gameObject);
    UpdateDisplay();
}

void BattleChooseWindow::UpdateDisplay() {
    if (!m_config) return;
    // A reference to the map's entry, which is created as null if it's missing. Assigning to page
    // below therefore stores the new map for the next visit; if creation fails, the entry stays
    // null and the next update tries again.
    ChapterUI*& page = m_pagesByChapter[m_config->id];
    if (!page) {
        page = GameFactory::CreateChapterUI(m_config->id);
        if (page) GameFactory::InitWithParentTransform(page->gameObject, pageParent);
    }
    // Hides the previous map only if it's a different one, so an update of the same chapter
    // doesn't make it disappear and come back.
    if (m_currentPage && m_currentPage != page) m_currentPage->Hide();
    m_currentPage = page;
    if (page) page->Show(m_config, m_showsElite, Progress());
    // The arrow to the next chapter and the page dots end at the chapter of this tab's progress.
    const int last = OrEmpty(Progress().config).id;
    pageIndicator->Show(m_config->id, last);
    preBtn->SetActive(m_config->id > 1);
    nextBtn->SetActive(m_config->id < last);
    ShowAward();
}

void BattleChooseWindow::ShowAward() {
    const auto chapter = m_config ? UserInfo::GetChapterInfo(m_config->id) : nullptr;
    chapterAwardObj->SetActive(!m_showsElite && chapter && m_config->AnyChapterReward);
    // Past this line both m_config and chapter are known to be set, since the object is only
    // active if they are.
    if (!chapterAwardObj->ActiveSelf()) return;
    awardDescLb->text = m_config->ChapterAwardDesc;
    awardProgressLb->text = std::to_string(chapter->CurTotalStar) + "/" + std::to_string(chapter->MaxStar);
    awardProgress->Set(static_cast<float>(chapter->CurTotalStar), static_cast<float>(chapter->MaxStar));
    // The chest is drawn open once there is nothing left to claim, while the glow marks a reward
    // that can be claimed right now.
    awardIcon->isOpen = !chapter->AnyReward;
    awardGlow->enabled = chapter->CanGetReward();
}

void BattleChooseWindow::ClickOnAward() {
    const auto chapter = m_config ? UserInfo::GetChapterInfo(m_config->id) : nullptr;
    if (chapter && chapter->CanGetReward()) {
        UserInfo::GetChaterAward(m_config->id, {this, &BattleChooseWindow::OnAwardClaimed});
    } else {
        // Tells a reward that was already claimed from one that isn't available yet. A chapter
        // without any record counts as the latter.
        const bool isClaimed = chapter && !chapter->AnyReward;
        SimpleTip::ShowTip(isClaimed ? TextManger::ChapterAwardClaimed : TextManger::NoChapterAward);
    }
}

void BattleChooseWindow::OnAwardClaimed(const std::vector<NetChangeItemInfo>& awards) {
    MainCityManager::Open<RewardView>(TextManger::ChapterAward, awards);
    // Updates chest and glow at once, for the chapter that is on the screen by now.
    ShowAward();
}

static const Template<BattleChooseWindow> battleChooseWindow(
    "Prefabs/UI/ChooseBattleWindow", [](BattleChooseWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            // Created before the other widgets so that the chapter maps, which are attached to it
            // later, lie behind the buttons.
            window.pageParent = ui.Panel(0, [] {})->gameObject;
            ui.AtEdge(Align::Start, Align::Start, -575, 250, [&] {
                window.pageIndicator = ui.Here()->Add<PageIndicator>();
                window.pageIndicator->sortTable = ui.Table(0, {.width = 14, .height = 14, .gap = 8}, [] {});
            });
            window.preBtn = PageIndicator::BuildArrow(ui, {-596, 2}, Skin::ArrowLeft, "preChapterBtn", Align::Start);
            window.nextBtn = PageIndicator::BuildArrow(ui, {596, 2}, Skin::ArrowRight, "nextChapterBtn", Align::End);
            ui.Pin(
                Align::Start, Align::End,
                [&] { ui.Row({.gap = 10}, [&] {
                          // The order of the captions has to match the values of Tab, normal first
                          // and elite second.
                          window.tagMenu = TagMenu::Build(ui, {"普通", "精英"}, 110, 56);
                      }); },
                24);
            ui.Pin(
                Align::End, Align::End,
                [&] {
                    ui.Background(Skin::Card, {.width = 536, .height = 72}, [&] {
                        window.chapterAwardObj = ui.Here();
                        window.chapterAwardObj->name = "chapterAward";
                        // The whole card is the button, so hiding the reward in ShowAward also
                        // takes away its click area.
                        window.awardBtn = window.chapterAwardObj;
                        ClickListener::Of(window.awardBtn)->isButton = true;
                        window.awardGlow = ui.Glow(ui.Here());
                        ui.At(-224, 8, [&] { window.awardIcon = ui.Add<RewardChest>(78, 64); });
                        ui.At(44, 13, [&] {
                            ui.Row({.gap = 8}, [&] {
                                ui.Sprite(24, 24, Skin::Star);
                                window.awardProgressLb = ui.Label(22, 66);
                                window.awardProgress = ui.Bar(314, 13, Ink::Gold);
                            });
                        });
                        ui.At(44, -17, [&] { window.awardDescLb = ui.Label(18, 420); });
                    });
                },
                16);
            GameObject* closeBtnObj = ui.CornerButtons(window.closeBtn);
            closeBtnObj->name = "BattleChooseCloseBtn";  // the tutorial finds the button by this name
        });
    });
