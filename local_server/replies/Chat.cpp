// Requests 1272 to 1275: chat and notices.
#include "replies/Chat.h"

#include <algorithm>
#include <iterator>

#include "Lords.h"

namespace local_server {

namespace {

constexpr size_t MaxStoredMessages = 200, MessagesForNewcomer = 20;
constexpr int64_t Minute = 60;

constexpr const char* NpcMessages[] = {
    "虎牢关要带张飞和典韦，站前排！",
    "求帮派收留，每天都捐献",
    "新人报到，请多指教",
    "刚招到吕布，今天运气真好",
    "谁有多余的体力送我一点，必回",
    "竞技场的对手越来越强了",
    "徐州城防怎么守？",
    "先练一个治疗，再练输出，好打",
    "神秘商人又来了，快去看看",
    "护送主公到夏口，全军只剩两人",
};

Role& PickNpcLord(World& world) {
    auto& lords = NpcLords(world);
    return *std::next(lords.begin(), static_cast<long>(world.random() % lords.size()));
}

// The name of a random hero of the lord.
std::string PickHeroName(World& world, Role& lord) {
    const Hero& hero = lord.heroes[world.random() % lord.heroes.size()];
    return world.tables.Find("newFighterConfig", "typeId", hero.typeId).Text("name");
}

// NPC lords send a message now and then, and a notice every few minutes.
void AddNpcMessages(World& world, Chat& chat) {
    if (chat.nextNpcMessageTime == 0) {
        constexpr int initialMessageCount = 5;
        for (int i = 0; i < initialMessageCount; ++i) chat.AddMessage(world, PickNpcLord(world), NpcMessages[i]);
    } else if (world.Now() >= chat.nextNpcMessageTime) {
        chat.AddMessage(world, PickNpcLord(world), NpcMessages[world.random() % std::size(NpcMessages)]);
    } else {
        return;
    }
    chat.nextNpcMessageTime = world.Now() + Minute + static_cast<int64_t>(world.random() % (3 * Minute));
}

void AddNpcMessages(World& world, Notices& notices) {
    if (notices.nextNpcMessageTime != 0 && world.Now() < notices.nextNpcMessageTime) return;
    if (notices.nextNpcMessageTime != 0) {
        constexpr int newHeroTextId = 3;
        Role& lord = PickNpcLord(world);
        std::string text = world.tables.Find("TextConfig", "typeId", newHeroTextId).Text("textContent");
        const std::pair<const char*, std::string> replacements[] = {{"{0}", lord.nickname},
                                                                    {"{1}", PickHeroName(world, lord)}};
        for (const auto& [placeholder, replacement] : replacements) {
            if (const size_t position = text.find(placeholder); position != std::string::npos)
                text.replace(position, 3, replacement);
        }
        notices.AddMessage(world, lord, text);
    }
    notices.nextNpcMessageTime = world.Now() + 4 * Minute + static_cast<int64_t>(world.random() % (4 * Minute));
}

// Stores a chat message or notice. Its sender is always the request's own role, even if the fields name another one.
template <class T>
void StoreMessage(Request& request, Body& body) {
    const std::string text = request.Text("content");
    if (text.empty()) Refuse("说点什么吧");
    request.world.Of<T>().AddMessage(request.world, *request.role, text);
    body.Int(0);
}

void WriteMessages(Body& body, const std::vector<ChatMessage>& messages) {
    body.List(messages, [&](const ChatMessage& message) {
        body.Int(message.roleId)
            .Int(message.level)
            .Int(message.vipLevel)
            .Text(message.name)
            .Text(message.text)
            .Int(message.index);
    });
}

std::vector<ChatMessage> MessagesAfter(const Channel& channel, int index) {
    std::vector<ChatMessage> messages;
    std::ranges::copy_if(channel.messages, std::back_inserter(messages),
                         [&](const ChatMessage& message) { return message.index > index; });
    return messages;
}

}  // namespace

void Channel::AddMessage(const World& world, const Role& role, const std::string& text) {
    messages.push_back({++lastMessageIndex, role.id, role.level, role.vipLevel, role.nickname, text, world.Now()});
    if (messages.size() > MaxStoredMessages) messages.erase(messages.begin());
}

static const Reply sendChatMessage(1272, StoreMessage<Chat>);
static const Reply sendNotice(1274, StoreMessage<Notices>);

static const Reply newChatMessages(1273, [](Request& request, Body& body) {
    Chat& chat = request.world.Of<Chat>();
    AddNpcMessages(request.world, chat);
    const int lastReceivedIndex = request.Int("lastChatIndex");
    WriteMessages(body, MessagesAfter(chat, lastReceivedIndex > 0
                                                ? lastReceivedIndex
                                                : chat.lastMessageIndex - static_cast<int>(MessagesForNewcomer)));
});

static const Reply newNotices(1275, [](Request& request, Body& body) {
    Notices& notices = request.world.Of<Notices>();
    AddNpcMessages(request.world, notices);
    const int lastReceivedIndex = request.Int("lastChatIndex");
    std::vector<ChatMessage> messages = MessagesAfter(notices, lastReceivedIndex);
    if (lastReceivedIndex == 0)
        std::erase_if(messages,
                      [&](const ChatMessage& message) { return message.time + Minute < request.world.Now(); });
    WriteMessages(body, messages);
});

}  // namespace local_server
