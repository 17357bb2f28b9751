#include "social/chat/GlobalNoticeView.h"

#include <utility>

#include "app/EventManager.h"
#include "city/MainCityManager.h"
#include "city/lottery/LotteryDisplayWindow.h"
#include "config/parameters/GameConfig.h"
#include "game/GameManager.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Painting.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "social/chat/GlobalNoticeManager.h"

static constexpr float StripWidth = 560, StripHeight = 22;
static constexpr float TextWidth = StripWidth - StripHeight;  // the text is clipped before the strip's round ends
static constexpr float QueueCheckSeconds = 0.5f;

void GlobalNoticeView::OnCreate() {
    gameObject->KeepAcrossScenes();
    viewObj->SetActive(false);
}

// False until the player has entered the city, and in loading screens: no notices are shown then.
static bool CanShowNotices() {
    constexpr std::string_view scenesWithoutNotices[] = {GameManager::LoginSceneName, "RoleChoose", "DemoBattle",
                                                         "Loading"};
    return UserInfo::RoleId != 0 && !GameManager::m_instance->IsEnteringGame() &&
           std::ranges::find(scenesWithoutNotices, Scenes::Current()) == std::end(scenesWithoutNotices);
}

void GlobalNoticeView::OnFrame() {
    const float frameSeconds = Time::UnscaledDelta();
    if (viewObj->ActiveSelf()) {
        m_textLeftX -= tweenSpeed * frameSeconds;
        textLb->gameObject->localPosition.x = m_textLeftX + textLb->size.x / 2;
        if (m_textLeftX + textLb->size.x < -TextWidth / 2) OnTweenFinish();
    }
    if (!CanShowNotices()) {
        m_isInterrupted =
            (m_isInterrupted || viewObj->ActiveSelf()) && Scenes::Current() != GameManager::LoginSceneName;
        viewObj->SetActive(false);
        return;
    }
    if ((m_secondsUntilServerPoll -= frameSeconds) <= 0) {
        if (!std::exchange(m_hasPolledServer, true))  // logs the polling interval once, when the login has loaded it
            Log::Line("通知刷新间隔:" + std::to_string(GameGlobalConfig::NoticeRefreshInterval()));
        m_secondsUntilServerPoll = static_cast<float>(std::max(1, GameGlobalConfig::NoticeRefreshInterval()));
        EventManager::QueueSimpleEvent(CustomEventType::UpdateGlobalNotice);
    }
    if ((m_secondsUntilQueueCheck -= frameSeconds) > 0) return;
    m_secondsUntilQueueCheck = QueueCheckSeconds;
    // During a draw, the notices would name its heroes before they appear.
    const auto* draw = MainCityManager::Window<LotteryDisplayWindow>();
    if (viewObj->ActiveSelf() || (draw && draw->IsRevealing())) return;
    ShowNewNotice(std::exchange(m_isInterrupted, false) ? textLb->text : UserInfo::globalNoticeMgr->GetNextNotice());
}

void GlobalNoticeView::ShowNewNotice(const std::string& content) {
    if (content.empty()) return;
    textLb->text = content;
    textLb->size = textLb->TextSize();
    m_textLeftX = TextWidth / 2;
    textLb->gameObject->localPosition.x = m_textLeftX + textLb->size.x / 2;
    viewObj->SetActive(true);
}

void GlobalNoticeView::OnTweenFinish() {
    viewObj->SetActive(false);
}

static const Template<GlobalNoticeView> globalNotice("Prefabs/UI/GlobalNoticeView", [](GlobalNoticeView& view,
                                                                                       Layout& ui) {
    ui.FullScreen(1500);
    // At the upper edge of the screen, higher than the titles of most windows.
    ui.Pin(
        Align::Middle, Align::Start,
        [&] {
            ui.Stack(StripWidth, StripHeight, [&] {
                view.viewObj = ui.Here();
                auto* strip = ui.Sprite(StripWidth, StripHeight, Skin::Note);
                strip->SetAlpha(0.75f);
                ui.Stack(TextWidth, StripHeight, [&] {
                    ui.Panel(0, [&] {
                          // An invisible dark background, which gives the scrolling text a light colour. It is wider
                          // than the strip, since the text's centre is outside the strip at first.
                          ui.Add<Painting>(2 * StripWidth, StripHeight)->isDark = true;
                          view.textLb = ui.IgnoreLayout(ui.Label(18, Theme::TextOnDark));
                      })->clipsContents = true;
                });
            });
        },
        0);
});
