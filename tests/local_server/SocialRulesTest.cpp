/*
 * Runs the server's request handlers directly on one world and checks what they do to friends,
 * slaves, gangs, mails and line-ups. A test usually writes a starting state into the roles, moves
 * the world's clock forward instead of waiting, and then sends a request, because the server works
 * out what has happened in the meantime when a request arrives. The outcome is read from the
 * reply, field by field in the order in which it was written, or from the state of the roles. A
 * request that breaks a rule ends in a Refusal, whose text is compared with what the player would
 * read.
 */
#include <gmock/gmock.h>

#include <set>

#include "Armies.h"
#include "Lords.h"
#include "ShippedAssets.h"
#include "Troops.h"
#include "net/ActionType.h"
#include "net/NetReader.h"
#include "replies/Friends.h"
#include "replies/Gangs.h"
#include "replies/Mails.h"
#include "replies/Roles.h"
#include "replies/Slaves.h"
#include "replies/Stamina.h"

using namespace local_server;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::Gt;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;
using testing::SizeIs;
using testing::UnorderedElementsAre;

namespace {

// Rules for friends and gangs. Calls the handlers of requests directly, with the shipped tables.
class SocialRulesTest : public testing::Test {
protected:
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    // In seconds, like clockOffsetSeconds.
    static constexpr int Day = 86400, Hour = 3600;

    // Starts each test at noon, so that steps of a few hours stay within the same day. At 09:30
    // the offset is 9000 seconds, at 15:00 it is -10800.
    SocialRulesTest() { world.clockOffsetSeconds = world.Midnight() + 12 * Hour - world.Now(); }

    // Acts as the fixture's role and returns a reader at the start of the reply. A Refusal thrown
    // by the handler passes through to the caller.
    NetReader Send(ActionType action, const Pairs& pairs = {}) {
        const Parameters parameters{pairs};
        Request request{
            .world = world, .parameters = parameters, .address = address, .account = &account, .role = &role};
        SendDueMails(request);  // as the server does before each request
        Body body;
        Reply::Find(static_cast<int>(action))->handler(request, body);
        NetReader reader;
        reader.SetBuffer(body.bytes);
        return reader;
    }
    // An empty result means that the request was accepted. Other exceptions than Refusal are not
    // caught and fail the test.
    std::string RefusalOf(ActionType action, const Pairs& pairs) {
        try {
            Send(action, pairs);
        } catch (const Refusal& refusal) {
            return refusal.text;
        }
        return "";
    }
    // The request comes first because Send delivers the mails that are due by now. The texts keep
    // the order of the role's mails, so back() belongs to the latest one.
    std::vector<std::string> MailTexts() {
        Send(ActionType::MailInfo);
        std::vector<std::string> texts;
        // A mail without words still gets an entry, so that the positions match those in the list
        // of mails.
        for (const Mail& mail : role.Of<Mails>().mails) texts.push_back(mail.words.empty() ? "" : mail.words.front());
        return texts;
    }
    struct ListedGang {
        int id = 0, level = 0;
    };
    // Maps the name of each listed gang to its id and level. The level is the field right after
    // the name and must be read last; braces evaluate their values from left to right.
    std::map<std::string, ListedGang> Gangs() {
        std::map<std::string, ListedGang> gangs;
        NetReader reader = Send(ActionType::GangList);
        reader.Records([&] {
            const int id = reader.getInt();
            reader.readString();  // skips the badge
            const std::string name = reader.readString();
            gangs[name] = {id, reader.getInt()};
        });
        return gangs;
    }
    // The player must have joined a gang before, because the pointer to it is dereferenced without
    // a check. The result refers to the gang in the world, so tests can change it in place.
    Gang& OwnGang() {
        Send(ActionType::IsJoinedGang);  // simulates the gangs up to now
        return *FindMembership({world, {}, address, &account, &role}).gang;
    }

    const std::string address;
    // The order of the next three members matters: the account is created in the world, and the
    // role in that account. Tests keep these references while they add further accounts, so
    // world.accounts must leave its elements where they are.
    World world{ShippedAssets()};
    Account& account = world.accounts.emplace_back();
    Role& role = [this]() -> Role& {
        AddConquerorRole(world, account);
        return account.roles.back();
    }();
};

}  // namespace

// With his strong line-up the player resists the first lord; with an empty one he is caught by the
// last lord. Ten raids for each case show that the result doesn't depend on luck.
TEST_F(SocialRulesTest, RaidsByFriendsAreDecidedByPower) {
    const Lineup strongLineup = role.lineup;
    for (const bool isPlayerStrong : {true, false}) {
        role.lineup = isPlayerStrong ? strongLineup : Lineup{};
        Role& lord = isPlayerStrong ? NpcLords(world).front() : NpcLords(world).back();
        role.Of<Friends>() = {.friendIds = {lord.id}, .hasInitialRequests = true};
        for (int raid = 0; raid < 10; ++raid) {
            // The time 1 is long past, so a raid is due at the next request. The new value also
            // removes the master from the previous round.
            role.Of<Slaves>() = {.nextRaidTime = 1};
            // A capture is stored on both sides, as masterId of the slave and as an entry in the
            // master's list, so both are reset.
            lord.Of<Slaves>() = {};
            Send(ActionType::FriendList);
            EXPECT_EQ(FindMaster(world, role) == nullptr, isPlayerStrong) << raid;
        }
    }
}

TEST_F(SocialRulesTest, BattlesThatAreNotFoughtFavourNeitherSide) {
    int wonByAttacker = 0;
    for (int i = 0; i < 10000; ++i) wonByAttacker += DoesAttackerWin(world, 5000, 5000);
    // A fair coin has a standard deviation of 50 in 10000 throws. The tolerance of 400 is eight
    // times that, so chance practically can't fail the test, but a side that wins 55 per cent
    // does.
    EXPECT_NEAR(wonByAttacker, 5000, 400);
}

// Takes the same two roles through the relations one after the other: strangers, friends, slave
// and master, and finally a player who has no free place for another slave.
TEST_F(SocialRulesTest, BattlesThatTheRelationDoesNotAllowAreRefused) {
    Role& lord = NpcLords(world).front();
    const auto prepare = [&](SlaveFight fight) {
        return RefusalOf(ActionType::PrepareFriendBattle,
                         {{"tUId", std::to_string(lord.id)}, {"type", std::to_string(static_cast<int>(fight))}});
    };
    EXPECT_EQ(prepare(SlaveFight::Catch), "对方已经不是您的好友了");
    role.Of<Friends>().friendIds = {lord.id};
    EXPECT_EQ(prepare(SlaveFight::Catch), "");
    EXPECT_EQ(prepare(SlaveFight::FightBack), "您已不是对方的奴隶");

    // Both sides of the capture have to agree, since the rules may look at either the slave or the
    // master.
    role.Of<Slaves>().masterId = lord.id;
    lord.Of<Slaves>().list = {{.roleId = role.id, .captureTime = world.Now()}};
    EXPECT_EQ(prepare(SlaveFight::Catch), "您正在为对方效力，请先斗地主");
    EXPECT_EQ(prepare(SlaveFight::FightBack), "");

    // Replacing the whole value also clears masterId, so the player serves nobody now. The ids 1
    // and 2 merely fill his two places.
    role.Of<Slaves>() = {
        .list = {{.roleId = 1, .captureTime = world.Now()}, {.roleId = 2, .captureTime = world.Now()}}};
    EXPECT_EQ(prepare(SlaveFight::Catch), "奴隶已满,不能抓捕");
    // Both slaves were caught at the same moment, so eight hours later both have served their time
    // and the places are free again.
    world.clockOffsetSeconds += 8 * Hour;
    EXPECT_EQ(prepare(SlaveFight::Catch), "");
}

// The relation changes during the battle in which the player beats his friend.
TEST_F(SocialRulesTest, BeatenFriendIsNotCaughtIfTheRelationHasChanged) {
    Role &lord = NpcLords(world).front(), &other = NpcLords(world).back();
    // Writes both sides of a capture and replaces whatever slaves the master had before.
    const auto enslave = [this](Role& slave, Role& master) {
        slave.Of<Slaves>().masterId = master.id;
        master.Of<Slaves>().list = {{.roleId = slave.id, .captureTime = world.Now()}};
    };
    enum { Caught = 0, NotCaught = 2 };
    // The function meanwhile runs between the start and the end of the battle, and change names
    // the case in a failure message.
    struct Case {
        const char* change;
        std::function<void()> meanwhile;
        int result;
    };
    const Case cases[] = {{"none", [] {}, Caught},
                          {"caught by another lord", [&] { enslave(lord, other); }, NotCaught},
                          {"has caught the player", [&] { enslave(role, lord); }, NotCaught},
                          {"friendship has ended", [&] { role.Of<Friends>().friendIds.clear(); }, NotCaught}};
    for (const Case& one : cases) {
        // The cases change the same three roles, so each has to begin without masters and slaves,
        // and with the friendship restored.
        for (Role* changed : {&role, &lord, &other}) changed->Of<Slaves>() = {};
        role.Of<Friends>().friendIds = {lord.id};
        // The battle has to start before the change: the relation allows it at this point, and
        // must be checked again when the result arrives.
        StartSlaveFight({world, {}, address, &account, &role}, SlaveFight::Catch, lord.id);
        one.meanwhile();
        // The result "0" reports that the player has won. The reply begins with what became of the
        // friend.
        const int result = Send(ActionType::ArrestFriendEnd,
                                {{"friendId", std::to_string(lord.id)}, {"result", "0"}, {"prefabName", ""}})
                               .getInt();
        EXPECT_EQ(result, one.result) << one.change;
        // The comparison yields 1 for Caught and 0 otherwise, which is just the number of slaves
        // expected.
        EXPECT_EQ(role.Of<Slaves>().list.size(), one.result == Caught) << one.change;
    }
}

// A player frees himself from an NPC friend before another one would have rescued him. The next player who catches him
// keeps him.
TEST_F(SocialRulesTest, RescueFromTheLastMasterDoesNotFreeASlaveFromTheNextOne) {
    Role &npcMaster = NpcLords(world).back(), &rescuer = NpcLords(world).front();
    // Without a line-up the player loses to the raid that is due at the next request, as in
    // RaidsByFriendsAreDecidedByPower.
    role.lineup = {};
    role.Of<Friends>() = {.friendIds = {npcMaster.id}, .hasInitialRequests = true};
    role.Of<Slaves>() = {.nextRaidTime = 1};
    Send(ActionType::FriendList);
    ASSERT_EQ(FindMaster(world, role), &npcMaster);
    // Fights back and wins, which ends the first slavery early. Anything still planned for it must
    // not affect a later one.
    StartSlaveFight({world, {}, address, &account, &role}, SlaveFight::FightBack, npcMaster.id);
    Send(ActionType::FightFriendEnd, {{"friendId", std::to_string(npcMaster.id)}, {"result", "0"}});
    ASSERT_EQ(FindMaster(world, role), nullptr);

    // The second player needs an id of his own, because friends, masters and slaves refer to each
    // other by id, and the friendship that allows him to catch the role.
    Role& player = world.accounts.emplace_back().roles.emplace_back();
    player.id = world.NewId();
    player.Of<Friends>().friendIds = {role.id};
    const Request catching{world, {}, address, &account, &player};
    StartSlaveFight(catching, SlaveFight::Catch, role.id);
    const Parameters won{Pairs{{"friendId", std::to_string(role.id)}, {"result", "0"}, {"prefabName", ""}}};
    // Send speaks for the fixture's role, so the second player's request is put together by hand
    // and given to the handler directly.
    Request result{world, won, address, &account, &player};
    Body body;
    Reply::Find(static_cast<int>(ActionType::ArrestFriendEnd))->handler(result, body);
    ASSERT_EQ(FindMaster(world, role), &player);
    // The rescuer must be a friend at this point; otherwise the test would pass without a possible
    // rescue. The hour that follows gives him time to act.
    role.Of<Friends>().friendIds = {player.id, rescuer.id};
    world.clockOffsetSeconds += Hour;
    Send(ActionType::FriendList);
    EXPECT_EQ(FindMaster(world, role), &player);
}

// A look at a lord's troops doesn't save them: they include the heroes that he gets later.
TEST_F(SocialRulesTest, TroopsAreArrangedAnewUntilTheyAreSaved) {
    const Request request{world, {}, address, &account, &role};
    for (const TroopPurpose purpose : {TroopPurpose::Friends, TroopPurpose::League}) {
        // A copy is needed because resize destroys the heroes after the third. Restoring it also
        // lets the second purpose start with the full set.
        const std::vector<Hero> allHeroes = role.heroes;
        // Asks for the troops anew each time and adds up the heroes in them, so a stored
        // arrangement would show as an unchanged number.
        const auto countHeroes = [&] {
            size_t count = 0;
            for (const auto& [index, troop] : GetAvailableTroops(request, purpose)) count += troop.lineup.heroes.size();
            return count;
        };
        // The first look finds 3 heroes. If it saved the troops, the second look would still find
        // 3 after the others have come back, rather than 12.
        role.lineup.heroes.clear();
        role.heroes.resize(3);
        EXPECT_EQ(countHeroes(), 3u);
        role.heroes = allHeroes;
        EXPECT_EQ(countHeroes(), 12u);
        const bool isFriendsPurpose = purpose == TroopPurpose::Friends;
        // Saves three troops with one hero in the first and none in the others. From then on the
        // count stays at 1, although many more heroes are available. The number after tfCnt says
        // how many ids follow for that troop, here just t0fId0.
        Send(isFriendsPurpose ? ActionType::ChangeFriendBattleZhenRong : ActionType::QunXiongSaveZhenRong,
             {{"tCnt", "3"},
              {"tIdx0", "1"},
              {"tfCnt0", "1"},
              {"tbId0", "0"},
              {"t0fId0", std::to_string(role.heroes[0].id)},
              {"tIdx1", "2"},
              {"tfCnt1", "0"},
              {"tbId1", "0"},
              {"tIdx2", "3"},
              {"tfCnt2", "0"},
              {"tbId2", "0"}});
        EXPECT_EQ(countHeroes(), 1u);
    }
}

// Only the suggestions leave out friends and lords with a pending request.
TEST_F(SocialRulesTest, SearchFindsEveryOtherLord) {
    auto lord = NpcLords(world).begin();
    Friends& friends = role.Of<Friends>();
    friends.hasInitialRequests = true;
    friends.friendIds = {lord->id};
    friends.applicants = {std::next(lord)->id};
    // The last value is the time of the answer. An hour ahead, it keeps the request pending during
    // the test.
    friends.sentRequests = {{std::next(lord, 2)->id, world.Now(), world.Now() + Hour}};
    // Type 2 searches by nickname, and the reply begins with the number of lords found.
    const auto countFound = [&](const std::string& name) {
        return Send(ActionType::AddFriendInfo, {{"type", "2"}, {"nickName", name}}).getInt();
    };
    // Covers a friend, an applicant, a lord with a pending request and a stranger, in this order.
    // The player himself is not found.
    for (int i = 0; i < 4; ++i, ++lord) EXPECT_EQ(countFound(lord->nickname), 1) << i;
    EXPECT_EQ(countFound(role.nickname), 0);
    EXPECT_EQ(countFound("无此人"), 0);
}

TEST_F(SocialRulesTest, UnansweredFriendRequestEndsAfterADay) {
    // Returns the first lord whose request is still open, or 0 if there is none.
    const auto findSilentLord = [this] {
        const auto& requests = role.Of<Friends>().sentRequests;
        return requests.empty() ? 0 : requests.front().id;
    };
    // The key lordId occurs once for each lord, which is why the parameters are a list of pairs
    // and not a map.
    Pairs everybody;
    for (const Role& lord : NpcLords(world)) everybody.emplace_back("lordId", std::to_string(lord.id));
    role.Of<Friends>() = {.hasInitialRequests = true};
    // There are more than 52 lords, as FriendRequestEndsAtAFullList asserts, so this cuts the list
    // and adds no empty pairs.
    everybody.resize(10);
    Send(ActionType::AddFriend, everybody);
    // A minute is enough for the lords who answer. Whoever is still in sentRequests afterwards is
    // one who stays silent.
    world.clockOffsetSeconds += 60;
    Send(ActionType::FriendList);
    const int silentLord = findSilentLord();
    ASSERT_NE(silentLord, 0);
    enum { Sent = 0, AlreadySent = 2 };
    const auto askAgain = [&] {
        return Send(ActionType::AddFriend, {{"lordId", std::to_string(silentLord)}}).getInt();
    };
    EXPECT_EQ(askAgain(), AlreadySent);
    // The old request has ended by now, so a new one can be sent, and that one blocks the next
    // attempt again.
    world.clockOffsetSeconds += Day;
    EXPECT_EQ(askAgain(), Sent);
    EXPECT_EQ(askAgain(), AlreadySent);
}

// A friend request that was accepted while the list was full doesn't take the next free place.
TEST_F(SocialRulesTest, FriendRequestEndsAtAFullList) {
    std::vector<int> ids;
    for (const Role& lord : NpcLords(world)) ids.push_back(lord.id);
    // The first 50 lords fill the list of friends, and the two after them, at the indices 50 and
    // 51, play the other parts.
    ASSERT_GT(ids.size(), 52u);
    const int accepted = ids[50], applicant = ids[51];
    ids.resize(50);
    // The list is full with 50 friends, and the answer to the sent request was due five seconds
    // ago.
    role.Of<Friends>() = {.friendIds = ids,
                          .applicants = {applicant},
                          .sentRequests = {{accepted, world.Now() - 10, world.Now() - 5}},
                          .hasInitialRequests = true};
    // The request has to end before the friend is removed. Otherwise the accepted lord would move
    // into the free place, and the list would hold 50 friends instead of 49.
    Send(ActionType::DelFriend, {{"lordId", std::to_string(ids.front())}});
    Send(ActionType::FriendList);
    EXPECT_THAT(role.Of<Friends>().friendIds, SizeIs(49));
    // The place is still free, so the applicant gets it.
    Send(ActionType::AgreeAddFriend, {{"lordId", std::to_string(applicant)}});
    EXPECT_THAT(role.Of<Friends>().friendIds, Contains(applicant));
}

// All gangs reach the highest level, but only after months.
TEST_F(SocialRulesTest, GangsGrowForMonths) {
    constexpr int HighestLevel = 10;
    std::map<std::string, int> daysToTop;
    // Looks at the gangs every ten days and stops as soon as ten have reached the top, or after
    // 400 days.
    for (int day = 0; day < 400 && daysToTop.size() < 10; day += 10) {
        for (const auto& [name, gang] : Gangs()) {
            // The function emplace keeps an existing entry, so the day on which a gang was first
            // seen at the top is not overwritten.
            if (gang.level == HighestLevel) daysToTop.emplace(name, day);
        }
        world.clockOffsetSeconds += 10 * Day;
    }
    EXPECT_THAT(daysToTop, SizeIs(10));
    // The days are multiples of ten, so the earliest one accepted is day 70.
    EXPECT_THAT(daysToTop, Each(Pair(testing::_, Gt(60))));
}

TEST_F(SocialRulesTest, NpcMembersDonateOnceADayAndTakeTurnsWithFeasts) {
    Send(ActionType::QuickJoinGang);
    std::set<int> hosts, kinds;
    for (int day = 0; day < 10; ++day) {
        std::map<int, int> contributions;
        // Notes the contributions before the clock moves. A member who joins later has no entry
        // and counts from 0.
        for (const Member& member : OwnGang().members) contributions[member.lordId] = member.contribution;
        world.clockOffsetSeconds += Day;
        // The call of OwnGang simulates the day that has passed; without it the members would have
        // donated nothing yet.
        for (const Member& member : OwnGang().members)
            EXPECT_LE(member.contribution, contributions[member.lordId] + 60);
        ASSERT_THAT(OwnGang().parties, SizeIs(1));
        hosts.insert(OwnGang().parties.front().hostId);
        kinds.insert(OwnGang().parties.front().kind);
    }
    // Ten different hosts in ten days mean that nobody has had a second turn. The set of kinds is
    // sorted, so ElementsAre can rely on the order.
    EXPECT_THAT(hosts, SizeIs(10));
    EXPECT_THAT(kinds, ElementsAre(Party::Stamina, Party::Gold));
}

TEST_F(SocialRulesTest, GoldFeastSendsOneMailUntilTheHostReadsIt) {
    Send(ActionType::QuickJoinGang);
    OwnGang().parties.front().kind = Party::Stamina;  // two feasts of the same kind can't be open
    Send(ActionType::OpenGangParty, {{"type", "2"}});
    // One guest comes every five minutes. The unread mail is rewritten with the new total, so
    // exactly one mail has the current text.
    for (int guests = 1; guests <= 4; ++guests) {
        world.clockOffsetSeconds += 300;
        EXPECT_THAT(MailTexts(),
                    Contains(std::to_string(guests) + "位兄弟赴了主公的金币盛宴，谢礼随信附上。").Times(1));
        // Each guest brings 100 gold per level of the host: three guests at level 10 make 3000.
        EXPECT_EQ(role.Of<Mails>().mails.back().attachments.front(), std::pair(int{Gold}, guests * 100 * role.level));
    }
    const size_t mailCount = role.Of<Mails>().mails.size();
    // Reading closes the mail. Guests who come later go into a new one that counts from the start:
    // 600 seconds bring 2 guests, not 6.
    Send(ActionType::MailDetail, {{"id", std::to_string(role.Of<Mails>().mails.back().id)}});
    world.clockOffsetSeconds += 600;
    EXPECT_EQ(MailTexts().back(), "2位兄弟赴了主公的金币盛宴，谢礼随信附上。");
    EXPECT_THAT(role.Of<Mails>().mails, SizeIs(mailCount + 1));
}

TEST_F(SocialRulesTest, StaminaFeastMailTellsTheHostWhatHisGuestsHaveGiven) {
    Send(ActionType::QuickJoinGang);
    // Makes room for the player's stamina feast, as the previous test does for the gold feast.
    OwnGang().parties.front().kind = Party::Gold;
    Send(ActionType::OpenGangParty, {{"type", "1"}});
    const Request request{world, {}, address, &account, &role};
    const int stamina = CurrentStamina(request);
    // In 900 seconds three guests come, and each gives 2 points, which makes the 6 in the mail.
    world.clockOffsetSeconds += 900;
    EXPECT_THAT(MailTexts(), Contains("3位兄弟赴了主公的体力盛宴，为主公添了6点体力。").Times(1));
    // Stamina may also regenerate during this time, so the 6 points are only a lower bound.
    EXPECT_GE(CurrentStamina(request), stamina + 6);
}

// A hero in the formation is left out when a line-up is loaded, but his place in it isn't
// forgotten. This holds for three kinds of line-up, which differ in their request and reply
// formats.
TEST_F(SocialRulesTest, HeroReturnsToHisLineupsWhenHeLeavesTheFormation) {
    const int hero = role.heroes[0].id, other = role.heroes[1].id;
    const auto changeFormation = [&](bool isEmpty) {
        Send(ActionType::ZhenFa_ChangeFighter,
             {{"slotIndex", "1"}, {"empty", isEmpty ? "1" : "0"}, {"fighterId", std::to_string(hero)}});
    };
    struct Case {
        ActionType load, save;
        bool isTroop;
    };
    for (const auto& [load, save, isTroop] :
         {Case{ActionType::QunXiongGetZhenRong, ActionType::QunXiongSaveZhenRong, true},
          Case{ActionType::GetFriendBattleZhenRong, ActionType::ChangeFriendBattleZhenRong, true},
          Case{ActionType::ArenaZhenRong, ActionType::ArenaSaveZhenRong, false}}) {
        SCOPED_TRACE(static_cast<int>(load));
        const auto saveHeroes = [&](const std::vector<int>& heroes) {
            const std::string count = std::to_string(heroes.size());
            // Two heroes are sent as tfCnt0=2, t0fId0 and t0fId1 if the line-up consists of
            // troops, otherwise as fCnt=2, fId0 and fId1.
            Pairs pairs = isTroop ? Pairs{{"tCnt", "1"}, {"tIdx0", "1"}, {"tfCnt0", count}, {"tbId0", "0"}}
                                  : Pairs{{"zhenRongType", "1"}, {"fCnt", count}, {"bId", "0"}};
            for (size_t i = 0; i < heroes.size(); ++i)
                pairs.emplace_back((isTroop ? "t0fId" : "fId") + std::to_string(i), std::to_string(heroes[i]));
            Send(save, pairs);
        };
        const auto loadHeroes = [&] {
            NetReader reader = Send(load, {{"zhenRongType", "1"}});
            std::vector<int> heroes;
            const auto readHeroes = [&] { reader.Records([&] { heroes.push_back(reader.getInt()); }); };
            if (!isTroop) {
                reader.getShort();  // skips the type of the lineup
                readHeroes();
                return heroes;
            }
            // Each record holds the number of a troop and a nested list of heroes. Only troop 1 is
            // read, so Records has to find the next record by itself when the rest of one is left
            // unread.
            reader.Records([&] {
                if (reader.getInt() == 1) readHeroes();
            });
            return heroes;
        };
        saveHeroes({hero, other});
        changeFormation(false);
        EXPECT_THAT(loadHeroes(), ElementsAre(other));
        // Saves what the player sees while the hero is away. This must not remove the hero for
        // good: he is back once he leaves the formation, though perhaps in another place.
        saveHeroes({other});
        changeFormation(true);
        EXPECT_THAT(loadHeroes(), UnorderedElementsAre(hero, other));
    }
}

// A lord without a defence loses his rank in each attack, which happens on every third night.
TEST_F(SocialRulesTest, MailNamesTheLordWhoHasTakenThePlayersRank) {
    const auto rank = [this] { return Send(ActionType::ArenaInfo).getInt(); };
    const int hero = role.heroes[0].id, initialRank = rank();
    Send(ActionType::ArenaSaveZhenRong,
         {{"zhenRongType", "1"}, {"fCnt", "1"}, {"fId0", std::to_string(hero)}, {"bId", "0"}});
    // The only defender moves into the formation, which empties the arena line-up, as the previous
    // test shows.
    Send(ActionType::ZhenFa_ChangeFighter, {{"slotIndex", "1"}, {"empty", "0"}, {"fighterId", std::to_string(hero)}});
    // Stops at the first loss, so that the latest mail belongs to the current rank. The limit ends
    // the test if nobody attacks.
    for (int night = 0; night < 60 && rank() == initialRank; ++night) world.clockOffsetSeconds += Day;
    ASSERT_GT(rank(), initialRank);
    const Mail& mail = role.Of<Mails>().mails.back();
    EXPECT_EQ(mail.typeId, 21);
    // The first word is the lord's name, which the test can't predict, and the second is the new
    // rank.
    EXPECT_THAT(mail.words, ElementsAre(Not(IsEmpty()), std::to_string(rank())));
}

TEST_F(SocialRulesTest, LeavingAGangPaysOutTheOpenDice) {
    Send(ActionType::QuickJoinGang);
    // A game is open as long as it has numbers. Leaving the gang must clear them, or the same
    // prize could be paid again.
    role.Of<GangDice>().numbers = {6, 6, 1, 2, 3, 4};
    Send(ActionType::ExitGang);
    EXPECT_EQ(MailTexts().back(), "主公离帮时还有一局骰子，奖品随信附上。");
    EXPECT_THAT(role.Of<Mails>().mails.back().attachments, ElementsAre(Pair(Gold, 6000), Pair(4122, 2)));
    EXPECT_THAT(role.Of<GangDice>().numbers, IsEmpty());
}

TEST_F(SocialRulesTest, GangMemberSeenBeforeMidnightWasSeenYesterday) {
    Send(ActionType::QuickJoinGang);
    world.clockOffsetSeconds += 12 * Hour + 120;  // two minutes after midnight
    // The lord was seen at 23:58 and it is 00:02 now. Four minutes have passed, but calendar days
    // count, so he gets 1. The player, who is sending the request, gets 0.
    OwnGang().members = {{.lordId = role.id, .position = Member::Leader},
                         {.lordId = NpcLords(world).front().id, .lastActiveTime = world.Now() - 240}};
    NetReader reader = Send(ActionType::GangMemberList);
    reader.getInt();  // skips the gang's own fields
    // The skipped fields must match the order of the reply. The comma operator keeps it, since it
    // evaluates from left to right, unlike the arguments of a function.
    reader.readString(), reader.readString(), reader.getInt(), reader.readString(), reader.readString();
    reader.getInt(), reader.getInt(), reader.getInt();
    std::vector<int> daysSinceLogin;
    reader.Records([&] {
        reader.getInt(), reader.readString(), reader.readString(), reader.getInt(), reader.getInt();
        daysSinceLogin.push_back(reader.getInt());
    });
    EXPECT_THAT(daysSinceLogin, ElementsAre(0, 1));
}

// The player logs in daily, but doesn't visit his gang, and its leader has stopped playing.
TEST_F(SocialRulesTest, AbsentGangLeaderIsReplacedByAMemberWhoPlays) {
    Account& otherAccount = world.accounts.emplace_back();
    AddConquerorRole(world, otherAccount);
    Role& leader = otherAccount.roles.back();
    Send(ActionType::QuickJoinGang);
    Gang& gang = OwnGang();
    // The deputy is an NPC lord. His higher position doesn't make him the successor, since the
    // player comes first.
    gang.members = {{.lordId = leader.id, .position = Member::Leader, .lastActiveTime = world.Now()},
                    {.lordId = NpcLords(world).front().id, .position = Member::Deputy, .lastActiveTime = world.Now()},
                    {.lordId = role.id}};
    // The check precedes each step, so the old leader is still in office after six days and is
    // replaced after the seventh.
    for (int day = 1; day <= 7; ++day) {
        EXPECT_EQ(gang.Find(leader.id)->position, Member::Leader) << day;
        world.clockOffsetSeconds += Day;
        // Any request shows that the player is active, even one that has nothing to do with his
        // gang.
        Send(ActionType::MailInfo);
    }
    EXPECT_EQ(gang.Find(role.id)->position, Member::Leader);
    EXPECT_GT(gang.Find(role.id)->lastActiveTime, world.Now() - Hour);
    EXPECT_EQ(gang.Find(leader.id)->position, Member::Common);
    EXPECT_THAT(MailTexts(), Contains("帮主久未回帮，大汉天下的众兄弟推举主公接任帮主。"));

    // The new leader's decisions are mailed to the players concerned.
    const auto lastMail = [&] { return leader.Of<Mails>().mails.back().words.front(); };
    const std::string leaderId = std::to_string(leader.id);
    Send(ActionType::CancelGangDeputyMgr, {{"deputyMgrId", std::to_string(gang.members[1].lordId)}});
    Send(ActionType::AppointGangDeputyMgr, {{"deputyMgrId", leaderId}});
    EXPECT_EQ(lastMail(), role.nickname + "已任命主公为大汉天下的副帮主。");
    Send(ActionType::CancelGangDeputyMgr, {{"deputyMgrId", leaderId}});
    EXPECT_EQ(lastMail(), role.nickname + "已免去主公在大汉天下的副帮主之职。");
    Send(ActionType::KikOutGang, {{"memberId", leaderId}});
    // He was expelled just before, so he is no member now and can be an applicant whom the end of
    // the gang concerns.
    gang.applications = {{.id = world.NewId(), .lordId = leader.id}};
    Send(ActionType::DissolveGang);
    EXPECT_EQ(lastMail(), "大汉天下已经解散，主公的入帮申请不再有效。");
}

TEST_F(SocialRulesTest, GangStatesTheLevelThatItRequires) {
    role.level = 40;
    // Level 40 is below the 50 that this gang demands. If no gang has this name, at() throws and
    // the test fails.
    const std::string id = std::to_string(Gangs().at("杏林春满").id);
    EXPECT_EQ(RefusalOf(ActionType::JoinGang, {{"gangId", id}}), "主公等级不足，需要50级");
}
