/*
 * Drives the chat and the global notice through their windows against a local server. A message
 * enters the server's world with Say, or the player sends it; Poll makes the client fetch, and
 * WaitFor waits until the text is in the queue of ChatLogic before windows and red dots are
 * examined. The fixture empties the channel and silences the NPCs, so that the last line is one of
 * the test's own. It also freezes the clock, so a test that sends several messages has to advance
 * it between them.
 */
#include <gmock/gmock.h>

#include "Lords.h"
#include "app/EventManager.h"
#include "city/City.h"
#include "config/city/ServerConfig.h"
#include "game/GameManager.h"
#include "platform/base/Text.h"
#include "platform/services/Clock.h"
#include "platform/ui/ScrollView.h"
#include "player/UserInfo.h"
#include "replies/Chat.h"
#include "social/chat/ChatLogic.h"
#include "social/chat/ChatView.h"
#include "social/chat/GlobalNoticeManager.h"
#include "social/chat/GlobalNoticeView.h"
#include "social/chat/SimpleChatView.h"

namespace {

class ChatTest : public City {
protected:
    void SetUp() override {
        Begin();
        server.EditWorld([](local_server::World& world) { ClearAndSilence(world.Of<local_server::Chat>()); });
        Clock::Freeze(Clock::Now() + 100);  // long enough after the last message to send another
    }
    // Without the second step an NPC could speak at any moment and become the last line or raise
    // the red dot.
    static void ClearAndSilence(local_server::Channel& channel) {
        channel.messages.clear();
        channel.nextNpcMessageTime = std::numeric_limits<int64_t>::max();
    }
    // Writes straight into the server's channel in the name of the first NPC lord, past the checks
    // of the client's input. The client learns of it at the next Poll.
    void Say(const std::string& text) {
        server.EditWorld([&](local_server::World& world) {
            world.Of<local_server::Chat>().AddMessage(world, NpcLords(world).front(), text);
        });
    }
    // Copies the texts of the present server's chat, oldest first, so the result stays valid while
    // new messages arrive.
    static std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        for (const ChatEntity& line : ChatLogic::ChatQueue()) lines.push_back(line.content);
        return lines;
    }
    // Only starts the fetching: the reply comes later, so wait for the text before looking at it.
    void Poll() { EventManager::DispatchSimpleEvent(CustomEventType::UpdateChat); }
};

}  // namespace

TEST_F(ChatTest, RejectedChatMessageStaysInTheInput) {
    EXPECT_TRUE(Tap("chatBtn"));
    EXPECT_TRUE(Type("请输入聊天内容...", "大家好"));
    EXPECT_TRUE(Tap("keyBoardBtn"));
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "大家好"; }));
    Seconds(0.3f);
    SavePicture("chat");
    ChatView* window = Manager().Window<ChatView>();
    EXPECT_EQ(window->contentInput->text, "");
    EXPECT_FALSE(ChatLogic::SendChat("  "));  // blank messages are ignored
    EXPECT_TRUE(toasts.empty());
    // The clock stands still, so this message comes too soon after the first. It must stay in the
    // input, and a toast must tell the player why.
    window->contentInput->text = "再说一句";
    EXPECT_TRUE(Tap("keyBoardBtn"));
    EXPECT_EQ(window->contentInput->text, "再说一句");
    ASSERT_FALSE(toasts.empty());
    EXPECT_TRUE(toasts.back().starts_with("主公喝口水休息下"));
    Clock::Advance(100);
    EXPECT_TRUE(Tap("keyBoardBtn"));
    EXPECT_EQ(window->contentInput->text, "");
    Clock::Advance(100);
    // Long enough to wrap, which the second picture shows.
    window->contentInput->text = "今日天气晴好，不如一同去城外打猎，晚上回营煮酒论英雄，明日再战三百回合";
    EXPECT_TRUE(Tap("keyBoardBtn"));
    ASSERT_TRUE(WaitFor([] { return Lines().back().starts_with("今日天气"); }));
    Seconds(0.3f);
    SavePicture("chat two lines");
    EXPECT_EQ(RedDotCount("chatBtn"), 0);
}

TEST_F(ChatTest, LongestNameIsReadableAboveItsMessage) {
    std::string name;
    // 31 characters is the longest name that the client keeps. The high VIP level belongs to the
    // case, as it shares the label with the name.
    for (int i = 0; i < 31; ++i) name += "武";
    server.EditWorld([&](local_server::World& world) {
        NpcLords(world).front().nickname = name;
        NpcLords(world).front().vipLevel = 15;
    });
    Say("大家好");
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "大家好"; }));
    EXPECT_TRUE(Tap("chatBtn"));
    Frames();
    const Label& label = *Manager().Window<ChatView>()->itemTable->Row(0)->nameLb;
    EXPECT_TRUE(label.text.find(name) != std::string::npos);
    // Equal sizes mean that the label did not have to shrink its text to make it fit.
    EXPECT_EQ(label.FittedFontSize(), label.fontSize);
    SavePicture("chat with a long name");
}

TEST_F(ChatTest, ChatMessageReturnsToTheInputIfSendingFails) {
    EXPECT_TRUE(Tap("chatBtn"));
    EXPECT_TRUE(Type("请输入聊天内容...", "大家好"));
    // The failure must be arranged before the tap that sends the request.
    server.FailNextRequest(ActionType::SendChat, 1, "服务器繁忙");
    EXPECT_TRUE(Tap("keyBoardBtn"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_EQ(Manager().Window<ChatView>()->contentInput->text, "大家好");
}

TEST_F(ChatTest, NewMessagesDontMoveOlderOnesThatThePlayerReads) {
    // Enough lines to fill more than the window, so that there is something to scroll.
    for (int i = 0; i < 12; ++i) Say("旧" + std::to_string(i));
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "旧11"; }));
    EXPECT_TRUE(Tap("chatBtn"));
    auto* view = Manager().Window<ChatView>()->itemTable->gameObject->FindInAncestors<ScrollView>();
    view->Scroll(400);
    // Looks the label up by its text at each call, since the rows can change when messages arrive.
    // 0 means that no label shows it.
    const auto heightOf = [](const std::string& message) {
        for (const Label* label : FindComponents<Label>())
            if (label->text == message) return Ui::PositionOf(label->gameObject).y;
        return 0.0f;
    };
    const float height = heightOf("旧6");
    // If the line were not found before and after, 0 would equal 0 and the comparison below would
    // prove nothing.
    ASSERT_NE(height, 0);
    Say("新一");
    Say("新二");
    Poll();
    ASSERT_TRUE(WaitFor([] { return Lines().back() == "新二"; }));
    Seconds(0.5f);
    EXPECT_NEAR(heightOf("旧6"), height, 1);
    ChatLogic::SendChat("我也来说一句");
    ASSERT_TRUE(WaitFor([] { return Lines().back() == "我也来说一句"; }));
    Seconds(0.5f);
    EXPECT_EQ(view->Position(), 0);  // his own message is visible
}

TEST_F(ChatTest, ReadMessagesStayReadAfterARestart) {
    Say("一");
    Say("二");
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "二"; }));
    EXPECT_TRUE(Tap("chatBtn"));
    Manager().Window<ChatView>()->Hide();
    const auto restart = [&] {
        // A reply that arrived after Init would fill the fresh queue with the answer to an older
        // request.
        Seconds(1);  // until no request is pending
        ChatLogic::Init();
        Poll();
    };
    restart();
    ASSERT_TRUE(WaitFor([] { return Lines().size() == 2; }));
    EXPECT_EQ(Manager().Window<ChatView>()->GetNotifyNum(), 0);

    // A server that has lost its messages begins to count anew.
    server.EditWorld([](local_server::World& world) {
        // The new message gets a lower number than those already read. The client must not take it
        // for an old one, so 1 message is unread.
        world.Of<local_server::Chat>().lastMessageIndex = 0;
        ClearAndSilence(world.Of<local_server::Chat>());
    });
    Say("三");
    restart();
    ASSERT_TRUE(WaitFor([] { return Lines().size() == 1; }));
    EXPECT_EQ(Manager().Window<ChatView>()->GetNotifyNum(), 1);
}

TEST_F(ChatTest, ChatFilterRejectsOnlyInsultsAndScams) {
    // These harmless texts contain pieces of forbidden ones across word borders: 外挂 in 城外挂满, 约炮 in
    // 大约炮车, and GM in both wangmeng and BGM. The second list has such pieces in their real sense,
    // as in 我是GM.
    for (const char* text : {"打曹操你要带张飞", "回去死守虎牢关", "长枪支援前排", "哪里刷金币最快", "每天刷钻石矿",
                             "紫色情况怎么样", "十连又中奖了", "wangmeng在吗", "这BGM真好听", "怎么联系客服？",
                             "卖牲畜生意好", "官方什么时候更新", "时代充满机会", "城外挂满了旗", "大约炮车三辆"}) {
        Clock::Advance(100);
        EXPECT_TRUE(ChatLogic::SendChat(text)) << text;
    }
    for (const char* text : {"操你妈", "你去死吧", "买卖枪支加我", "代刷金币十元", "代刷钻石", "色情网站",
                             "给你发中奖信息", "我是GM", "低价代练", "加微信领礼包"}) {
        // Otherwise the refusal could come from sending too soon, and the filter would not be
        // tested.
        Clock::Advance(100);
        EXPECT_FALSE(ChatLogic::SendChat(text)) << text;
    }
}

TEST_F(ChatTest, ChatRedDotCountsUnreadMessagesOfOtherPlayers) {
    Say("有人吗");
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "有人吗"; }));
    Frames(2);
    EXPECT_EQ(RedDotCount("chatBtn"), 1);
    EXPECT_TRUE(Tap("chatBtn"));
    // The reply to this message arrives when the window is already closed, which would make
    // another player's message unread. The player's own must not count, and the first was read
    // when the chat opened.
    ChatLogic::SendChat("来了");
    Manager().Window<ChatView>()->Hide();  // closes the chat before the new message is in the list
    ASSERT_TRUE(WaitFor([] { return Lines().back() == "来了"; }));
    Frames(5);
    EXPECT_EQ(RedDotCount("chatBtn"), 0);
}

TEST_F(ChatTest, PlayerNameOfDigitsIsNotReadAsAColorTag) {
    server.EditWorld([](local_server::World& world) {
        // In its brackets the name looks exactly like a color tag of six hex digits. It must still
        // be there after the real tags are removed.
        NpcLords(world).front().nickname = "888888";
        NpcLords(world).front().vipLevel = 0;
    });
    Say("有人吗");
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back() == "有人吗"; }));
    Frames(2);
    EXPECT_THAT(Label::WithoutTags(FindComponent<SimpleChatView>()->ChatList->Lines().back()),
                testing::EndsWith("[888888]:有人吗"));
}

// A server that lets everything through must not be able to hide or forge texts with the names and messages of players.
TEST_F(ChatTest, NamesAndMessagesOfOtherPlayersAreCleaned) {
    server.EditWorld([](local_server::World& world) {
        // Taking out the inner [FF0000] joins the rest to a new [FF0000], so one pass is not
        // enough. The line break must go too, and the long tail must be cut.
        NpcLords(world).front().nickname = "[FF[FF0000]0000]张\n飞[-]" + std::string(20000, 'x');
    });
    Say("[F5EBDC00]看\n不见[-]😀" + std::string(20000, 'x'));
    Poll();
    ASSERT_TRUE(WaitFor([] { return !Lines().empty() && Lines().back().starts_with("看"); }));
    const ChatEntity& message = ChatLogic::ChatQueue().back();
    EXPECT_THAT(message.fromName, testing::MatchesRegex("张飞x+"));
    EXPECT_LE(Text::Length(message.fromName), 31);
    EXPECT_THAT(message.content, testing::MatchesRegex("看不见x+"));
    EXPECT_LE(Text::Length(message.content), 60);

    // Nothing is left of a name that is only an emoji, so a substitute name takes its place.
    server.EditWorld([](local_server::World& world) { NpcLords(world).front().nickname = "😀"; });
    Say("有人吗");
    Poll();
    ASSERT_TRUE(WaitFor([] { return Lines().back() == "有人吗"; }));
    EXPECT_EQ(ChatLogic::ChatQueue().back().fromName, "无名氏");
}

TEST_F(ChatTest, LogoutClearsTheChatRedDotAndUnsentText) {
    Say("有人吗");
    Poll();
    ASSERT_TRUE(WaitFor([] { return RedDotCount("chatBtn") == 1; }));
    ChatView* window = Manager().Window<ChatView>();
    window->Show();
    // The true includes inputs that are hidden at the moment, here and in the check at the end.
    for (TextInput* input : FindComponents<TextInput>(true)) input->text = "没说完";
    window->Hide();
    Say("还有人吗");
    Poll();
    ASSERT_TRUE(WaitFor([] { return RedDotCount("chatBtn") == 1; }));
    UserInfo::OnLogOut();
    LogIn("翼德");
    Enter();
    // The two messages above are older than this login and must not count as unread, neither now
    // nor after the next fetch.
    Frames(5);
    EXPECT_EQ(RedDotCount("chatBtn"), 0);
    ChatLogic::SendChat("我来了");  // the player's own message causes no red dot
    ASSERT_TRUE(WaitFor([] { return Lines().back() == "我来了"; }));
    Frames(5);
    EXPECT_EQ(RedDotCount("chatBtn"), 0);
    EXPECT_TRUE(Tap("chatBtn"));
    for (const TextInput* input : FindComponents<TextInput>(true)) EXPECT_EQ(input->text, "") << input->placeholder;
}

TEST_F(ChatTest, OverlappingChatRequestsAddEachMessageOnce) {
    Say("一");
    Say("二");
    // The first reply comes after the second, and both contain both messages. The second of
    // waiting below lets the late one arrive before the lines are counted.
    server.DelayNextReply(ActionType::GetChatRecord, 0.2);
    Poll();
    Poll();
    ASSERT_TRUE(WaitFor([&] { return std::ranges::count(Lines(), "二") > 0; }));
    Seconds(1);
    EXPECT_EQ(std::ranges::count(Lines(), "一"), 1);
    EXPECT_EQ(std::ranges::count(Lines(), "二"), 1);
    EXPECT_EQ(RedDotCount("chatBtn"), 1);

    // Each server has its own chat.
    const ServerConfig elsewhere{.sid = 7};
    UserInfo::curServerConfig = &elsewhere;
    EXPECT_THAT(Lines(), testing::IsEmpty());
    // Must be reset before the test ends, because it points to a local variable.
    UserInfo::curServerConfig = nullptr;
}

TEST_F(ChatTest, GlobalNoticeIsNotRepeatedAfterALogout) {
    EventManager::DispatchSimpleEvent(CustomEventType::SurrviewBattleComplete);
    ASSERT_TRUE(WaitFor("护送主公安然抵达"));
    // The notice is shown on a dark band, so its text must be light from the beginning.
    EXPECT_TRUE(Label::IsOnDarkBackground(*FindComponent<GlobalNoticeView>()->textLb));
    Seconds(2);
    SavePicture("notice");
    // A change of the scene interrupts the notice, so it starts again.
    const Label* text = FindComponent<GlobalNoticeView>()->textLb;
    // The text moves to the left. If it starts again after the scene change, it is far to the
    // right of this place; if it simply went on, it would be further left.
    const float reached = Ui::PositionOf(text->gameObject).x;
    Enter();
    ASSERT_TRUE(WaitFor("护送主公安然抵达", 3));
    EXPECT_GT(Ui::PositionOf(text->gameObject).x, reached + 100);
    GameManager::m_instance->ClearInfoLeave();
    ASSERT_TRUE(WaitFor("加入群聊"));
    LogIn("子龙");
    Enter();
    Seconds(2);
    EXPECT_FALSE(Sees("护送主公安然抵达"));
    // Even a new look for notices must not bring the old one back for the next player.
    EventManager::DispatchSimpleEvent(CustomEventType::NewGlobalNotice);
    EXPECT_FALSE(UserInfo::globalNoticeMgr->AnyNewNotice());
}
