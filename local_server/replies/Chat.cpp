// Requests 1272 to 1275: chat and notices.
#include "replies/Chat.h"

#include <algorithm>
#include <iterator>

#include "Lords.h"

namespace local_server {

namespace {

constexpr size_t LinesKept = 200, LinesOfNewcomer = 20;
constexpr int64_t Minute = 60;

constexpr const char* Talk[] = {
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

Role& Somebody(World& world) {
    auto& lords = NpcLords(world);
    return *std::next(lords.begin(), static_cast<long>(world.random() % lords.size()));
}

// The name of a random hero of the lord.
std::string SomeHero(World& world, Role& lord) {
    const Hero& hero = lord.heroes[world.random() % lord.heroes.size()];
    return world.tables.Find("newFighterConfig", "typeId", hero.typeId).Text("name");
}

// NPC lords send a message now and then, and a notice every few minutes.
void HearOthers(World& world, Chat& chat) {
    if (chat.nextOthers == 0) {
        constexpr int saidBefore = 5;
        for (int i = 0; i < saidBefore; ++i) chat.Say(world, Somebody(world), Talk[i]);
    } else if (world.Now() >= chat.nextOthers) {
        chat.Say(world, Somebody(world), Talk[world.random() % std::size(Talk)]);
    } else {
        return;
    }
    chat.nextOthers = world.Now() + Minute + static_cast<int64_t>(world.random() % (3 * Minute));
}

void HearOthers(World& world, Notices& notices) {
    if (notices.nextOthers != 0 && world.Now() < notices.nextOthers) return;
    if (notices.nextOthers != 0) {
        constexpr int newHero = 3;
        Role& lord = Somebody(world);
        std::string text = world.tables.Find("TextConfig", "typeId", newHero).Text("textContent");
        const std::pair<const char*, std::string> words[] = {{"{0}", lord.nickname}, {"{1}", SomeHero(world, lord)}};
        for (const auto& [place, word] : words) {
            if (const size_t at = text.find(place); at != std::string::npos) text.replace(at, 3, word);
        }
        notices.Say(world, lord, text);
    }
    notices.nextOthers = world.Now() + 4 * Minute + static_cast<int64_t>(world.random() % (4 * Minute));
}

// Stores a chat message or notice. Its sender is always the request's own role, even if the fields name another one.
template <class T>
void Hear(Request& request, Body& body) {
    const std::string text = request.Text("content");
    if (text.empty()) Refuse("说点什么吧");
    request.world.Of<T>().Say(request.world, *request.role, text);
    body.Int(0);
}

void WriteLines(Body& body, const std::vector<Words>& lines) {
    body.List(lines, [&](const Words& line) {
        body.Int(line.roleId).Int(line.level).Int(line.vipLevel).Text(line.name).Text(line.text).Int(line.index);
    });
}

std::vector<Words> LinesAfter(const Channel& channel, int index) {
    std::vector<Words> lines;
    std::ranges::copy_if(channel.lines, std::back_inserter(lines),
                         [&](const Words& line) { return line.index > index; });
    return lines;
}

}  // namespace

void Channel::Say(const World& world, const Role& role, const std::string& text) {
    lines.push_back({++last, role.id, role.level, role.vipLevel, role.nickname, text, world.Now()});
    if (lines.size() > LinesKept) lines.erase(lines.begin());
}

static const Reply say(1272, Hear<Chat>);
static const Reply tellAll(1274, Hear<Notices>);

static const Reply chatLines(1273, [](Request& request, Body& body) {
    Chat& chat = request.world.Of<Chat>();
    HearOthers(request.world, chat);
    const int known = request.Int("lastChatIndex");
    WriteLines(body, LinesAfter(chat, known > 0 ? known : chat.last - static_cast<int>(LinesOfNewcomer)));
});

static const Reply noticeLines(1275, [](Request& request, Body& body) {
    Notices& notices = request.world.Of<Notices>();
    HearOthers(request.world, notices);
    const int known = request.Int("lastChatIndex");
    std::vector<Words> lines = LinesAfter(notices, known);
    if (known == 0) std::erase_if(lines, [&](const Words& line) { return line.time + Minute < request.world.Now(); });
    WriteLines(body, lines);
});

}  // namespace local_server
