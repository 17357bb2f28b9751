#include "social/chat/SimpleChatView.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "config/economy/VipConfig.h"
#include "config/parameters/GameConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "social/chat/ChatLogic.h"

static constexpr Color ChannelCol = Color::Bytes(160, 106, 20), NameCol = Color::Bytes(46, 92, 140),
                       ContentCol = Theme::Text;

void SimpleChatView::OnCreate() {
    Log::Line("聊天刷新间隔:" + std::to_string(GameGlobalConfig::ChatRefreshInterval()));
    EventManager::AddEventListener(CustomEventType::NewChat, {this, &SimpleChatView::OnNewChat});
}

void SimpleChatView::OnStart() {
    ShowNewLines();
    StartRoutine(AskAgain());
}

Routine SimpleChatView::AskAgain() {
    while (true) {
        EventManager::QueueSimpleEvent(CustomEventType::UpdateChat);
        co_await RealSeconds(static_cast<float>(std::max(1, GameGlobalConfig::ChatRefreshInterval())));
    }
}

void SimpleChatView::ShowNewLines() {
    for (const ChatEntity& line : ChatLogic::ChatQueue()) {
        if (line.Index <= _curChatIndex) continue;
        _curChatIndex = line.Index;
        std::string vip;
        if (line.FromUserVipLv > 0) {
            vip = EngineUtils::ColorSurrondText(VipConfig::GetVipChatColor(line.FromUserVipLv),
                                                Format("(VIP_{0})", line.FromUserVipLv));
        }
        const std::string channel = Format("[{0}] ", TextManger::GetChatTypeName(line.curType));
        ChatList->Add(
            EngineUtils::ColorSurrondText(ChannelCol, channel) +
            EngineUtils::ColorSurrondText(
                NameCol,
                "[") +  // the bracket is coloured separately, since a name like 888888 would be read as a colour tag
            EngineUtils::ColorSurrondText(NameCol, line.fromName) +
            EngineUtils::ColorSurrondText(NameCol, "]" + vip + ":") +
            EngineUtils::ColorSurrondText(ContentCol, line.content));
    }
}

static const Template<SimpleChatView> simpleChat("Prefabs/UI/SimpleChatView", [](SimpleChatView& view, Layout& ui) {
    ui.Size(560, 34);
    ui.Ground(Skin::Card, {.width = 560, .height = 34, .padding = 3}, [&] {
        view.ChatList = ui.Add<TextList>(528, 28);
        view.ChatList->fontSize = 20;
    });
});
