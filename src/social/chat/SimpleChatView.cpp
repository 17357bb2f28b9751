/*
 * Turns chat messages into lines of coloured text and keeps asking for more. PollChat queues an
 * UpdateChat event at a steady interval; when a NewChat event arrives, ShowNewMessages walks
 * through ChatLogic's queue and adds the messages that aren't in the list yet. _curChatIndex
 * remembers how far the list has got, so calling ShowNewMessages again does no harm.
 */
#include "social/chat/SimpleChatView.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/util/PlayerNames.h"
#include "config/economy/VipConfig.h"
#include "config/parameters/GameConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "social/chat/ChatLogic.h"

static constexpr Color ChannelCol = Color::Bytes(160, 106, 20), NameCol = Color::Bytes(46, 92, 140),
                       ContentCol = Theme::Text;

void SimpleChatView::OnCreate() {
    Log::Line("聊天刷新间隔:" + std::to_string(GameGlobalConfig::ChatRefreshInterval()));
    EventManager::AddEventListener(CustomEventType::NewChat, {this, &SimpleChatView::ShowNewMessages});
}

void SimpleChatView::OnStart() {
    // The queue may already hold messages whose NewChat event came before this view was listening.
    ShowNewMessages();
    StartRoutine(PollChat());
}

Routine SimpleChatView::PollChat() {
    while (true) {
        EventManager::QueueSimpleEvent(CustomEventType::UpdateChat);
        // The lower limit keeps an interval of 0 or less from polling without a pause: 0 becomes 1
        // second.
        co_await RealSeconds(static_cast<float>(std::max(1, GameGlobalConfig::ChatRefreshInterval())));
    }
}

void SimpleChatView::ShowNewMessages() {
    for (const ChatEntity& message : ChatLogic::ChatQueue()) {
        // Needs indexes above 0 that rise along the queue. With 7 shown last, a queue of 6, 7, 8
        // adds just 8; a lower index behind a higher one would be skipped.
        if (message.Index <= _curChatIndex) continue;
        _curChatIndex = message.Index;
        std::string vipText;
        if (message.FromUserVipLv > 0) {
            vipText = EngineUtils::ColorSurrondText(VipConfig::GetVipChatColor(message.FromUserVipLv),
                                                    Format("(VIP_{0})", message.FromUserVipLv));
        }
        const std::string channelName = Format("[{0}] ", TextManger::GetChatTypeName(message.curType));
        ChatList->Add(
            EngineUtils::ColorSurrondText(ChannelCol, channelName) +
            EngineUtils::ColorSurrondText(
                NameCol,
                "[") +  // the bracket is coloured separately, since a name like 888888 would be read as a colour tag
            EngineUtils::ColorSurrondText(NameCol, PlayerNames::Shorten(message.fromName)) +
            EngineUtils::ColorSurrondText(NameCol, "]" + vipText + ":") +
            EngineUtils::ColorSurrondText(ContentCol, message.content));
    }
}

static const Template<SimpleChatView> simpleChat("Prefabs/UI/SimpleChatView", [](SimpleChatView& view, Layout& ui) {
    ui.Size(560, 34);
    ui.Background(Skin::Card, {.width = 560, .height = 34, .padding = 3}, [&] {
        view.ChatList = ui.Add<TextList>(528, 28);
        view.ChatList->fontSize = 20;
    });
});
