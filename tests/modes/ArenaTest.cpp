/*
 * Tests the arena at two levels. The first fixture builds both squads by hand, stores them in the
 * GameManager and loads a battle scene, then watches fighters and events there. The later fixtures
 * begin in the city with a role edited on the local server, open the arena window and tap through
 * it as a player would. To provoke trouble, these tests tell the server to delay, break, refuse or
 * replace a reply, and they do so before the step that sends the request. Results are read from
 * the client's shared state in UserInfo, from the visible texts and buttons, and from the requests
 * the server has received.
 */
#include "ReplaceReply.h"
#include "app/texts/TextManger.h"
#include "battle/Battle.h"
#include "battle/flow/BattleScene.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/lords/LordConfig.h"
#include "game/GameManager.h"
#include "modes/arena/ArenaBattleManager.h"
#include "modes/arena/ArenaInfo.h"
#include "modes/arena/ArenaWindow.h"
#include "net/ActionGeneralTranslate.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Clicks.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/items/ItemSlots.h"
#include "player/lineup/ZhenRongView.h"
#include "replies/Chapters.h"
#include "replies/Mails.h"
#include "skills/BaseSkill.h"

// Battles of two lords in the arena's real scene.
class ArenaBattleTest : public Battle {
protected:
    // Puts the lord first and the heroes behind him, then numbers all records from firstId in that
    // order. With four heroes and firstId 1, the lord gets id 1 and the heroes 2 to 5.
    static FighterAttributeList Squad(const std::vector<int>& heroes, int level, int beast, int firstId) {
        FighterAttributeList squad;
        squad.push_back(ConfigManager::lordData.GetLocalLordAttr(1, level, beast, 3, 8));
        for (const int hero : heroes) squad.push_back(Monster(hero, level));
        for (const auto& record : squad) record->id = firstId++;
        return squad;
    }
    // Both squads are numbered from 1, so an id identifies a fighter only together with his side.
    // The default strategies are derived from the squads and therefore have to be set after the
    // lists are filled.
    static std::shared_ptr<ArenaBattleInfo> Fight(int level, int enemyLevel, int beast = 11, int enemyBeast = 21) {
        auto info = std::make_shared<ArenaBattleInfo>();
        info->userFighterAtrrList = Squad({121, 122, 123, 125}, level, beast, 1);
        info->enemyFighterAttrList = Squad({111, 112, 113, 116}, enemyLevel, enemyBeast, 1);
        info->userStrategy = std::make_shared<BattleStrategy>();
        info->userStrategy->SetAsDefault(info->userFighterAtrrList);
        info->enemyStrategy = std::make_shared<BattleStrategy>();
        info->enemyStrategy->SetAsDefault(info->enemyFighterAttrList);
        return info;
    }
    // Clears the previous result first, since loops in the tests stop as soon as a result exists.
    // The squads must be in place before the scene changes. A failed assertion in here leaves only
    // this method, and the calling test goes on.
    void EnterArena(const std::shared_ptr<ArenaBattleInfo>& info, const std::string& scene = "ArenaBattle") {
        result.reset();
        GameManager::m_instance->arenaBattleInfo = info;
        GameManager::m_instance->GoScene(scene);
        Frames();
        ASSERT_TRUE(WaitForScene(scene));
    }
};

// Samples the fight every half second, for 30 seconds at most, and remembers whether each lord was
// ever seen transformed. Casts of the heroes are collected through an event instead, so none falls
// between two samples.
TEST_F(ArenaBattleTest, BothArenaSidesTransformAndCastAutomatically) {
    EnterArena(Fight(40, 40));
    auto* enemyLord = dynamic_cast<Lord*>(Manager().enemyLord);
    ASSERT_TRUE(enemyLord);
    ASSERT_TRUE(WaitForFight());
    Seconds(1);
    SavePicture("arena fight");
    bool ours = false, theirs = false;
    std::set<BattleSide> casting;
    // Declared after the set that the listener fills, so it is destroyed before it. Keep this
    // order when adding variables that a listener captures.
    Tracked owner;
    EventManager::AddEventListener(CustomEventType::Fighter_start_cast,
                                   {&owner, [&](BaseEventBody& info) {
                                        // The cast yields null for a sender that is no fighter.
                                        // Lords are left out, so two entries in the set mean that
                                        // heroes of both sides have cast on their own.
                                        const auto* caster = dynamic_cast<Fighter*>(info.dispather());
                                        if (caster && !caster->IsLord()) casting.insert(caster->initSide);
                                    }});
    for (int i = 0; i < 60 && !result; ++i) {
        UiDriver::Tap("SkillUIGuanYu");  // skill buttons are locked in the arena
        ours |= Manager().userLord && Manager().userLord->isInTransform();
        // The pointer was taken before the fight. It is compared with the manager's current lord
        // first, so that it is only followed while the manager still holds that same lord.
        theirs |= Manager().enemyLord == enemyLord && enemyLord->isInTransform();
        Seconds(0.5f);
        if (i == 12) SavePicture("arena beasts");
    }
    EXPECT_TRUE(ours);
    EXPECT_TRUE(theirs);
    EXPECT_EQ(casting.size(), 2u);
    EXPECT_TRUE(FightToTheEnd());
}

// Both lords transform in the same frame, but only one cut-in can run at a time. The White Tiger's ultimate has none,
// and is tried in the same frame as his other skill.
TEST_F(ArenaBattleTest, UltimatesOfBothLordsReachTheirHit) {
    constexpr int ZhuQue = 12, BaiHu = 22;
    for (const auto& [beast, enemyBeast] : {std::pair(ZhuQue, ZhuQue), std::pair(BaiHu, BaiHu)}) {
        // Each round loads the scene again and has its own map, owner and listeners, so the hits
        // of the first pair can't count for the second.
        EnterArena(Fight(40, 40, beast, enemyBeast));
        ASSERT_TRUE(WaitForFight());
        for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
        std::map<BattleSide, int> ultimates;
        Tracked owner;
        // Counts an ultimate by one of two signs. The end of a cut-in counts by itself. A launched
        // skill counts only if the lord's current cast is his chooseTargetSkill, which leaves out
        // his other skill. Events sent by heroes fail the cast to Lord.
        const auto count = [&](BaseEventBody& info) {
            const auto* lord = dynamic_cast<Lord*>(info.dispather());
            const bool hasCutIn = info.type == CustomEventType::Lord_End_UltimateCast;
            if (lord && (hasCutIn || lord->CurrentCast() == lord->chooseTargetSkill)) ++ultimates[lord->initSide];
        };
        for (const auto hit : {CustomEventType::Lord_End_UltimateCast, CustomEventType::Fighter_lanuch_skill})
            EventManager::AddEventListener(hit, {&owner, count});
        Seconds(10);
        // The index operator adds a zero for a side without any hit, so a missing ultimate shows
        // up as a failed comparison.
        EXPECT_GT(ultimates[BattleSide::User], 0) << beast;
        EXPECT_GT(ultimates[BattleSide::Enemy], 0) << enemyBeast;
    }
}

// Otherwise a hero who shields or heals himself could never be beaten alone.
TEST_F(ArenaBattleTest, LastHeroCastsNoMoreOftenThanBefore) {
    // Leaves one enemy standing and counts how often he starts his special skill in a fixed span
    // of time.
    EnterArena(Fight(40, 40));
    ASSERT_TRUE(WaitForFight());
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    // A copy, so the loop below doesn't depend on how the manager's own list changes while enemies
    // fall.
    const std::vector<Fighter*> enemies = Manager().enemyFighterList;
    const Fighter* last = enemies.back();
    for (Fighter* enemy : enemies)
        if (enemy != last) enemy->BeenSeckill();
    // The listener is added only after this pause, so casts begun while the others were falling
    // aren't counted.
    Seconds(4);
    int casts = 0;
    Tracked owner;
    EventManager::AddEventListener(CustomEventType::Fighter_start_cast,
                                   {&owner, [&](BaseEventBody& info) {
                                        // Adds 1 only if the sender is the last hero and the skill
                                        // is his special one; his other casts add 0.
                                        casts += info.dispather() == last &&
                                                 info.eventData().Object<BaseSkill>() == last->specialSkill;
                                    }});
    Seconds(16);
    // Three or four casts in 16 seconds mean one about every four to five seconds. The lower bound
    // catches a hero who has stopped casting, the upper one a hero who casts faster once he is
    // alone.
    EXPECT_GE(casts, 3);
    EXPECT_LE(casts, 4);
}

// Repeats the fight three times on the same field, then sends the result.
class Rematch : public ArenaBattleManager {
    // The first two decisions leave the Fighting state, announce the completed stage and start the
    // next fight, without sending a result. Only the third decision sends one. The test relies on
    // this: it recognises the end of a fight by the state or by the result.
    void OnFightDecided(BattleResult result) override {
        if (++fights == 3) {
            SendBattleResult(result);
            return;
        }
        curState = BattleState::NoFight;
        EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Completed, this));
        StartRoutine(Again());
    }
    // Runs as a routine, so the half second passes without blocking the game. It prepares the
    // fight anew from the same _info, and sets up the magic manager before the start is shown,
    // because the next fight must begin with the initial mana.
    Routine Again() {
        co_await Seconds(0.5f);
        PrepareFight(_info);
        InitMagicManager();
        ShowStartBattle();
    }
    int fights = 0;
};
// Builds a battle scene with one stage and Rematch as its manager. The name is the one that the
// test below passes to EnterArena.
static const SceneTemplate rematch("Rematch", [] { BattleScene{.stages = 1}.Build<Rematch>(); });

// The player's squad has level 40 against level 10, so that it wins all three fights. What the
// test looks for are traces of the fight before: wounds, spent mana or fighters left in the scene.
TEST_F(ArenaBattleTest, RepeatedFightsInOneSceneStartWithFullHealth) {
    EnterArena(Fight(40, 10), "Rematch");
    for (int fight = 1; fight <= 3; ++fight) {
        ASSERT_TRUE(WaitForFight()) << fight;
        // Five fighters a side make ten. The first check counts the objects in the scene, the
        // second the manager's list, as a fighter could be gone from one and remain in the other.
        EXPECT_EQ(FindComponents<Fighter>().size(), 10u) << fight;
        EXPECT_EQ(Manager().allFighter.size(), 10u);
        EXPECT_EQ(Manager().userMagicManager->curMana(), 3);
        for (const Fighter* fighter : Manager().userFighterList)
            EXPECT_EQ(fighter->attribute->curHp, fighter->attribute->maxHp);
        if (fight == 2) SavePicture("second fight");
        // After fights one and two the state leaves Fighting, while no result exists yet. The
        // third fight may be noticed by its result.
        ASSERT_TRUE(WaitFor([&] { return result || Manager().curState != BattleState::Fighting; }, 200)) << fight;
    }
    EXPECT_EQ(result, BattleResult::Win);
}

TEST_F(ArenaBattleTest, LordStartsArenaBattleWithHisReducedHealth) {
    const auto info = Fight(40, 40);
    // Must happen before the scene is entered, as the fighters are created from these records. The
    // integer division can lose a fraction of a point, which the tolerance of 0.01 in the check
    // below covers.
    for (const auto& record : info->userFighterAtrrList) record->curHp /= 4;
    EnterArena(info);
    const FighterBattleAttribute& lord = *Manager().userLord->attribute;
    EXPECT_NEAR(static_cast<float>(lord.curHp) / static_cast<float>(lord.maxHp), 0.25f, 0.01f);
}

// The arena from its window to the battle's result, for a player who has won the first chapter.
class ArenaTest : public City {
protected:
    // Gives the role strong heroes and enough diamonds for the purchases in the tests. It returns
    // with the arena window open and three opponents loaded, and the tests below start from that
    // state.
    void SetUp() override {
        Begin([](local_server::Role& role) {
            role.level = 40;
            for (local_server::Hero& hero : role.heroes) {
                hero.level = 40;
                hero.star = 5;
                hero.stage = 8;
            }
            role.Of<local_server::Chapters>().common = {.chapter = 2, .index = 0};
            role.GainItem(local_server::Diamond, 1000);
        });
        MainCityManager::Open<ArenaWindow>();
        ASSERT_TRUE(WaitFor([] { return Arena().targetPlayerList.size() == 3; }));
        Frames(2);
    }
    static constexpr float LongWait = 11;  // seconds; longer than the loading mask blocks taps

    static ArenaInfo& Arena() { return *UserInfo::arenaInfo; }
    // Searches from the newest request backwards. At least one request of this type must have
    // arrived, as the result of the search is used without a check.
    local_server::Parameters Last(ActionType action) const {  // parameters of the last request of this type
        const auto requests = server.ReceivedRequests();
        return std::ranges::find(requests.rbegin(), requests.rend(), static_cast<int>(action),
                                 &local_server::Server::ReceivedRequest::actionId)
            ->parameters;
    }
    // Goes from the arena window through the opponent's view and the lineup editor, and gives up
    // at the first tap that fails. The window must be open with a fight left and no cooldown.
    bool Challenge() {  // returns once the fight has begun
        if (!Tap("fightBtn") || !Tap("confirmFightBtn") || !Tap("ZhenRongConfirmBtn")) return false;
        if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
        return WaitForScene("ArenaBattle") &&
               WaitFor([] { return BattleManager::instance()->curState == BattleState::Fighting; });
    }
    // Begins fights on the server, one a minute, without ending them.
    void StartFights(int fights) {
        // Each fight waits until the client's counter has dropped by one, so the requests can't
        // overtake each other. The opponents take turns: five fights go to the entries 0, 1, 2, 0
        // and 1. The minute added after each fight keeps the server from taking the next request
        // for a repetition of the last one.
        for (int i = 0; i < fights; ++i) {
            ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(Arena().defenceZhenRong.get());
            const int left = Arena().leftCnt, opponent = Arena().targetPlayerList[i % 3].playerId;
            Net::Send(ActionType::ArenaBattle, nullptr, lineup.Int("targetUserId", opponent));
            ASSERT_TRUE(WaitFor([&] { return Arena().leftCnt == left - 1; }));
            server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 60; });
        }
    }
    void KillAll(BattleSide side) {
        // The side's own fighters are meant, so BattleSide::Enemy brings a victory and
        // BattleSide::User a defeat. The list is held in a local variable while the fighters in it
        // fall.
        const auto all = BattleManager::instance()->GetFriendFighterList(side, FighterAttackType::None);
        for (Fighter* fighter : all) fighter->BeenSeckill();
    }
};

// The order by rank differs from the order by power on purpose. Entry 1 has rank 9 and must stand
// highest, then entry 2 with rank 25, then entry 0 with rank 40. Sorted by power, entry 2 would be
// on top.
TEST_F(ArenaTest, BestRankedArenaOpponentIsShownHighest) {
    constexpr int Ranks[] = {40, 9, 25};  // ranks of three opponents, by ascending power
    for (int i = 0; i < 3; ++i) {
        Arena().targetPlayerList[i].power = 100 * (i + 1);
        Arena().targetPlayerList[i].rank = Ranks[i];
        Arena().targetPlayerList[i].nickName = "诸葛南宫慕容司马欧阳上官";
    }
    MainCityManager::Open<ArenaWindow>();
    Seconds(0.3f);
    SavePicture("arena posts");
    const auto height = [](int i) {
        return MainCityManager::Window<ArenaWindow>()->playerItemList[i]->icon->gameObject->localPosition.y;
    };
    EXPECT_GT(height(1), height(2));
    EXPECT_GT(height(2), height(0));
}

// Follows one victory from the lobby to the new opponents, with a lost reply on the way. Rank,
// diamonds and remaining fights together show that the result was counted once.
TEST_F(ArenaTest, ArenaVictoryImprovesTheRankAndRewardsANewRecord) {
    const int before = Arena().curRank, diamonds = UserInfo::diamondNum();
    SavePicture("arena lobby");
    std::shared_ptr<ArenaRankUpInfo> news;
    Tracked owner;
    EventManager::AddEventListener(CustomEventType::ArenaRankUp, {&owner, [&](BaseEventBody& info) {
                                                                      news = info.eventData().Record<ArenaRankUpInfo>();
                                                                  }});
    ASSERT_TRUE(Tap("fightBtn"));
    ASSERT_TRUE(WaitFor("confirmFightBtn"));
    Seconds(0.3f);
    SavePicture("arena opponent");
    // Challenge begins with a tap in the arena window, so the opponent's view has to be closed
    // again.
    ASSERT_TRUE(Tap("close"));
    ASSERT_TRUE(Challenge());
    SavePicture("arena fight in its place");

    // The reply to the result is lost. The client sends the result again, and the server counts it once.
    server.BreakNextReply(ActionType::ArenaBattleResult);
    // Deciding the fight makes the client send the result, so the broken reply had to be arranged
    // before.
    KillAll(BattleSide::Enemy);
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([] { return FindComponent<ItemAwardSlot>() != nullptr; }));
    EXPECT_EQ(FindComponent<ItemAwardSlot>()->icon->name, "1003");  // the arena's currency
    Seconds(1.5f);
    SavePicture("arena result");
    ASSERT_TRUE(WaitFor("名次新高", 10));
    Seconds(1.5f);
    SavePicture("arena rank rise");
    ASSERT_TRUE(news);
    EXPECT_EQ(news->oldMaxRank, before);
    EXPECT_LT(news->newRank, before);
    EXPECT_FALSE(news->targetName.empty());
    // A new record pays one diamond for each rank gained, up to 100. A rise by 60 ranks gives 60
    // diamonds, a rise by 300 gives 100.
    EXPECT_EQ(UserInfo::diamondNum(), diamonds + std::min(100, before - news->newRank));

    ASSERT_TRUE(Tap("点击屏幕离开"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    ASSERT_TRUE(WaitFor([&] { return Arena().curRank == news->newRank; }));
    // One of the day's five fights is used up, although the result was sent twice.
    EXPECT_EQ(Arena().leftCnt, 4);
    EXPECT_TRUE(WaitFor(
        [&] { return CountRequests(ActionType::ArenaRefreshTarget) == 2; }));  // opponents are chosen anew after a win
}

// Opens no session in a SetUp of its own, unlike ArenaTest, because each test needs a role of
// another level and calls Begin itself.
class NewPlayerArenaTest : public City {
protected:
    // Expects three other opponents after each refresh. The level decides the rank at which the player begins.
    void RefreshOpponents(int level, int expectedRank) {
        Begin([&](local_server::Role& role) {
            role.level = level;
            role.Of<local_server::Chapters>().common = {.chapter = 3, .index = 0};
        });
        MainCityManager::Open<ArenaWindow>();
        // A reference to the client's live list, so each refresh is visible through it.
        const auto& lords = UserInfo::arenaInfo->targetPlayerList;
        ASSERT_TRUE(WaitFor([&] { return lords.size() == 3; }));
        EXPECT_EQ(UserInfo::arenaInfo->curRank, expectedRank);
        std::vector<int> previousRanks;
        // The first round compares with an empty list and can't fail. The other 29 rounds each
        // compare the result of a refresh with the opponents before it.
        for (int i = 0; i < 30; ++i) {
            std::vector<int> ranks;
            for (const NetArenaPlayerInfo& lord : lords) ranks.push_back(lord.rank);
            EXPECT_NE(ranks, previousRanks);
            previousRanks = ranks;
            bool isRefreshed = false;
            Net::Send(ActionType::ArenaRefreshTarget, {UserInfo::Session(), [&](ActionResult*) { isRefreshed = true; }},
                      ActionParam().Short("targetNum", 3));
            // The callback writes to a variable of this round, so the round has to last until the
            // reply is there.
            ASSERT_TRUE(WaitFor([&] { return isRefreshed; }));
        }
    }
};

TEST_F(NewPlayerArenaTest, NewPlayerFindsAWeakOpponentInTheArena) {
    Begin([](local_server::Role& role) {
        role.level = 8;
        role.Of<local_server::Chapters>().common = {.chapter = 1, .index = 9};
    });
    MainCityManager::Open<ArenaWindow>();
    const auto& lords = UserInfo::arenaInfo->targetPlayerList;
    ASSERT_TRUE(WaitFor([&] { return lords.size() == 3; }));
    constexpr int powerByThen = 1850;
    // Finds the weakest of the opponents by power. The list must not be empty here, which the wait
    // above ensures.
    EXPECT_LT(std::ranges::min(lords, {}, &NetArenaPlayerInfo::power).power, powerByThen);
    Frames(2);
    EXPECT_TRUE(Tap("fightBtn") && Tap("confirmFightBtn") && WaitFor("ZhenRongConfirmBtn"));
}

// At rank 2 there is a single lord above the player, so three opponents can't all come from the
// better ranks.
TEST_F(NewPlayerArenaTest, LordAtTheTopOfTheArenaGetsOtherOpponentsAfterARefresh) {
    RefreshOpponents(99, 2);
}

// Only three lords are above the player.
TEST_F(NewPlayerArenaTest, FourthLordOfTheArenaGetsOtherOpponentsAfterARefresh) {
    RefreshOpponents(75, 4);
}

// The opponents come from narrow ranges, with two lords in each.
TEST_F(NewPlayerArenaTest, RefreshNeverShowsTheSameArenaOpponents) {
    RefreshOpponents(62, 19);
}

// Covers the whole cooldown: the return to the city after a defeat, the refusal of another fight,
// the closed window and the purchase that ends the wait.
TEST_F(ArenaTest, ArenaDefeatStartsACooldownThatDiamondsCanEnd) {
    ASSERT_TRUE(Challenge());
    KillAll(BattleSide::User);
    ASSERT_TRUE(WaitFor("点击屏幕离开"));
    Seconds(1);
    // Holds the arena's state back for two seconds after the return. Half a second in, the loading
    // screen must still cover the city. A second later it must be gone, while the window stays
    // hidden until the reply arrives.
    server.DelayNextReply(ActionType::ArenaInfo, 2);
    ASSERT_TRUE(Tap("点击屏幕离开"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    Seconds(0.5f);
    EXPECT_TRUE(GameObject::Find("LoadingScene")) << "the city would appear for a moment before the arena";
    Seconds(1);
    EXPECT_FALSE(GameObject::Find("LoadingScene"));
    EXPECT_FALSE(Manager().Window<ArenaWindow>()->IsShown()) << "it would show the state before the fight";
    ASSERT_TRUE(WaitFor("后再次挑战"));
    EXPECT_TRUE(Sees("fightBtn"));
    Seconds(1);
    SavePicture("arena waiting");
    const int fights = CountRequests(ActionType::ArenaBattle);
    ASSERT_TRUE(Tap("fightBtn"));
    ASSERT_TRUE(Tap("confirmFightBtn"));
    EXPECT_TRUE(WaitFor(TextManger::ArenaInCd));
    // The client itself refuses the fight during the cooldown, so the server isn't asked.
    EXPECT_EQ(CountRequests(ActionType::ArenaBattle), fights);

    // Once the window is closed, the end of the countdown sends no request.
    const int asked = CountRequests(ActionType::ArenaInfo);
    ASSERT_TRUE(Tap("close"));
    Seconds(320);
    EXPECT_EQ(CountRequests(ActionType::ArenaInfo), asked);

    MainCityManager::Open<ArenaWindow>();
    // Reopening the window asks the server exactly once, which also shows that the count stood
    // still because the window was closed.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ArenaInfo) == asked + 1; }));
    const int diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("resetCdBtn"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor(TextManger::ResetArenaSuccess));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 50);
    EXPECT_EQ(Arena().leftCd(), 0);
    EXPECT_TRUE(WaitFor("refreshBtn"));
}

TEST_F(ArenaTest, ArenaWindowOpensIfTheReplyWithOpponentsIsLost) {
    // SetUp has already loaded opponents. Hiding the window and clearing the list makes the next
    // opening request them again, and that is the reply to be lost. The break applies to one
    // reply, so the tap on the refresh button succeeds.
    Manager().Window<ArenaWindow>()->Hide();
    Arena().targetPlayerList.clear();
    server.BreakNextReply(ActionType::ArenaRefreshTarget);
    MainCityManager::Open<ArenaWindow>();
    EXPECT_TRUE(WaitFor("refreshBtn"));
    EXPECT_FALSE(Sees("fightBtn"));
    EXPECT_TRUE(Tap("refreshBtn"));
    EXPECT_TRUE(WaitFor("fightBtn"));
}

TEST_F(ArenaTest, ArenaCooldownAlsoRunsWhileThePhoneSleeps) {
    constexpr int64_t Afternoon = 13 * 3600;
    SetClocks(Afternoon);
    // Two replies are delayed, since the window may ask once when it opens and again when the
    // countdown ends. Neither can arrive during the two seconds of this test, so the server can't
    // be what ends the cooldown.
    server.DelayNextReply(ActionType::ArenaInfo, 5);
    server.DelayNextReply(ActionType::ArenaInfo, 5);
    Arena().SetRemainingCooldown(300);
    MainCityManager::Open<ArenaWindow>();
    Seconds(1);
    EXPECT_TRUE(Sees("后再次挑战"));
    // The clock jumps by 1200 seconds, well past the 300 of the cooldown, while little more than a
    // second of play follows.
    SetClocks(Afternoon + 1200);
    Seconds(1.1f);
    EXPECT_FALSE(Sees("后再次挑战"));  // the client's clock has ended the cooldown, though no reply has arrived
}

TEST_F(ArenaTest, ArenaCooldownEndsOnceAndIsCheckedInTheBackground) {
    // With the clock frozen, only the calls of Advance below move the cooldown, one second at a
    // time.
    Clock::Freeze(Clock::Now());
    Arena().SetRemainingCooldown(3);
    MainCityManager::Window<ArenaWindow>()->UpdateDisplay();
    const int asked = CountRequests(ActionType::ArenaInfo);
    // The remaining time is 3, 2, 1 and 0 seconds in these four steps. The last one still shows
    // 00:01, as the display waits one second longer than the client's own calculation.
    for (const char* text : {"00:03", "00:02", "00:01", "00:01"}) {
        EXPECT_TRUE(Sees(text));
        Clock::Advance(1);
        Seconds(1);
    }
    Frames(2);
    EXPECT_TRUE(Sees("refreshBtn"));
    EXPECT_EQ(CountRequests(ActionType::ArenaInfo), asked) << "the server's cooldown may end up to a second later";
    // Keeps the reply away for a second, so that the checks below run while the request is still
    // open.
    server.DelayNextReply(ActionType::ArenaInfo, 1);
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ArenaInfo) == asked + 1; }, 3));
    EXPECT_FALSE(Net::Instance()->IsWaitingForReply()) << "it would block the tap on an opponent";
    EXPECT_TRUE(Sees("refreshBtn"));
}

// Without a fight left, the end of the cooldown isn't for sale, and without a purchase left no price is named.
TEST_F(ArenaTest, ArenaSellsNothingThatDoesNotLeadToAFight) {
    Arena().SetRemainingCooldown(300);
    Arena().leftCnt = 0;
    MainCityManager::Window<ArenaWindow>()->UpdateDisplay();
    EXPECT_FALSE(Sees("后再次挑战"));
    EXPECT_FALSE(Sees("resetCdBtn"));
    EXPECT_TRUE(Sees("buyCntBtn"));
    Arena().todayCanBuyCnt = 0;
    MainCityManager::Window<ArenaWindow>()->UpdateDisplay();
    SavePicture("arena without fights");
    ASSERT_TRUE(Tap("buyCntBtn"));
    EXPECT_TRUE(WaitFor(TextManger::NoBuyCount));
    EXPECT_FALSE(Sees("确定"));
}

// The player has fought on another device meanwhile.
TEST_F(ArenaTest, RefusedArenaFightClosesTheEditorAndUpdatesTheWindow) {
    // Uses up the day's fights on the server. The extra minute makes the last one too old to be
    // resumed, and the counter set to 1 gives the client an outdated view, in which it still
    // offers a fight.
    StartFights(5);
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 60; });
    Arena().leftCnt = 1;
    MainCityManager::Window<ArenaWindow>()->UpdateDisplay();
    ASSERT_TRUE(Tap("fightBtn") && Tap("confirmFightBtn") && Tap("ZhenRongConfirmBtn"));
    if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
    EXPECT_TRUE(WaitFor(TextManger::ArenaNotEnoughCnt));
    EXPECT_FALSE(Manager().Window<ZhenRongView>()->IsShown());
    // The button for buying fights appears only if the window has replaced the outdated 1 with the
    // server's count.
    EXPECT_TRUE(WaitFor("buyCntBtn"));
}

// With all five fights used, the first purchase costs 20 diamonds. It raises the remaining fights
// from 0 to 1 and lowers the purchases left from 5 to 4.
TEST_F(ArenaTest, AdditionalArenaFightsCanBeBoughtWithDiamonds) {
    StartFights(5);
    server.EditWorld(
        [](local_server::World& world) { world.clockOffsetSeconds += 60; });  // too late to resume the last fight
    MainCityManager::Open<ArenaWindow>();
    ASSERT_TRUE(Tap("buyCntBtn"));
    ASSERT_TRUE(WaitFor("需要花费20钻石，今日可购买次数5"));
    const int diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([] { return Arena().leftCnt == 1; }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 20);
    EXPECT_EQ(Arena().todayCanBuyCnt, 4);
    EXPECT_TRUE(WaitFor("refreshBtn"));
}

// A server may give a player no rank before his first win.
TEST_F(ArenaTest, UnrankedPlayerSeesHisRemainingArenaFights) {
    Arena().curRank = Arena().leftCnt = 0;
    MainCityManager::Window<ArenaWindow>()->UpdateDisplay();
    EXPECT_TRUE(Sees("0/5"));
    EXPECT_TRUE(Sees("buyCntBtn"));
}

// The reply to the start of the day's last fight is lost, so the client may start it again.
TEST_F(ArenaTest, ArenaFightCanBeStartedAgainAfterALostReply) {
    // Leaves one fight. The server counts it with the first request, whose reply is lost, so a
    // second start succeeds only if the server resumes that fight instead of counting a new one.
    StartFights(4);
    server.BreakNextReply(ActionType::ArenaBattle);
    ASSERT_TRUE(Tap("fightBtn"));
    ASSERT_TRUE(Tap("confirmFightBtn"));
    ASSERT_TRUE(Tap("ZhenRongConfirmBtn"));
    if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
    ASSERT_TRUE(WaitFor([&] { return !toasts.empty() && !Net::Instance()->IsWaitingForReply(); }));
    // The editor is still open after the failed start, and Challenge has to begin in the arena
    // window.
    Manager().Window<ZhenRongView>()->Hide();
    ASSERT_TRUE(Challenge());
    EXPECT_EQ(Arena().leftCnt, 0);
}

TEST_F(ArenaTest, DelayedStartReplyStillOpensTheArenaBattle) {
    ASSERT_TRUE(Tap("fightBtn"));
    ASSERT_TRUE(Tap("confirmFightBtn"));
    server.DelayNextReply(ActionType::ArenaBattle, LongWait);
    ASSERT_TRUE(Tap("ZhenRongConfirmBtn"));
    if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
    // The request must have been sent before the windows are hidden. Its reply then arrives with
    // both of them closed and must open the battle all the same.
    ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::ArenaBattle) == 1; }));
    Manager().Window<ZhenRongView>()->Hide();
    Manager().Window<ArenaWindow>()->Hide();
    EXPECT_TRUE(WaitForScene("ArenaBattle"));
}

TEST_F(ArenaTest, RefusedArenaDefenceRestoresTheSavedLineup) {
    const size_t saved = Arena().defenceZhenRong->shangzhenFighterList.size();
    ASSERT_TRUE(Tap("setZhenRongBtn"));
    // The tap takes the hero out of the lineup. The client changes its own copy at once, before
    // anything is saved, so a refusal has to undo it.
    ASSERT_TRUE(Tap("张飞"));
    EXPECT_EQ(Arena().defenceZhenRong->shangzhenFighterList.size(), saved - 1);
    server.FailNextRequest(ActionType::ArenaSaveZhenRong, 1, "阵容信息错误");
    ASSERT_TRUE(Tap("close"));
    EXPECT_TRUE(WaitFor([&] { return Arena().defenceZhenRong->shangzhenFighterList.size() == saved; }));

    // A server can also refuse the lineup by the result in its reply.
    ASSERT_TRUE(Tap("setZhenRongBtn"));
    ASSERT_TRUE(Tap("张飞"));
    // Unlike the refusal above, this reply counts as a successful request, and only the value in
    // its body says that the lineup wasn't saved. The client has to notice both.
    ReplaceNextReply(ActionType::ArenaSaveZhenRong, local_server::Body().Short(1));
    ASSERT_TRUE(Tap("close"));
    EXPECT_TRUE(WaitFor(TextManger::SaveZhenRongFail));
}

TEST_F(ArenaTest, ArenaWindowShowsRankingAndRewards) {
    ASSERT_TRUE(Tap("arenaRankBtn"));
    ASSERT_TRUE(WaitFor("FirstRankItem"));
    EXPECT_TRUE(Sees("战斗力:"));  // the first ranks don't show this text, the rows below them do
    Seconds(0.5f);
    SavePicture("arena ranks");
    ASSERT_TRUE(Tap("FirstRankItem"));
    ASSERT_TRUE(WaitFor("战斗力"));
    // The first tap closes the details of the lord, the second the ranking beneath them.
    ASSERT_TRUE(Tap("close"));
    ASSERT_TRUE(Tap("close"));
    ASSERT_TRUE(Tap("awardRoleBtn"));
    ASSERT_TRUE(WaitFor("当前排名奖励"));
    Seconds(0.5f);
    SavePicture("arena awards");
}

TEST_F(ArenaTest, ClosingTheDefenceEditorSavesTheLineup) {
    ASSERT_TRUE(Tap("setZhenRongBtn"));
    ASSERT_TRUE(Tap("张飞"));
    Manager().Window<ArenaWindow>()->Show();  // a refresh, as after a countdown, must keep unsaved changes
    Seconds(1);
    server.DelayNextReply(ActionType::ArenaSaveZhenRong, LongWait);
    ASSERT_TRUE(Tap("close"));
    // Waits 10.5 of the 11 seconds. By then the loading mask no longer blocks taps, and half a
    // second is left to open the editor again before the reply comes.
    Seconds(LongWait - 0.5f);
    EXPECT_EQ(Last(ActionType::ArenaSaveZhenRong).Int("fCnt"), 2);

    // The late reply must not close the editor that was opened again meanwhile.
    ASSERT_TRUE(Tap("setZhenRongBtn"));
    EXPECT_TRUE(WaitFor(TextManger::SaveZhenRongSuccess));
    EXPECT_TRUE(Manager().Window<ZhenRongView>()->IsShown());
}

// Two requests for an opponent's lineup are open at once, and the older reply arrives last. It
// replaces the opponent on display, so the challenge must go to him and not to the one tapped
// last.
TEST_F(ArenaTest, ArenaChallengeGoesToTheDisplayedOpponent) {
    server.DelayNextReply(ActionType::ArenaTargetZhenRong, LongWait);
    ASSERT_TRUE(Tap("fightBtn"));
    const int late = Last(ActionType::ArenaTargetZhenRong).Int("targetId");
    Seconds(LongWait - 0.5f);
    ClickListener::Of(Manager().Window<ArenaWindow>()->playerItemList[1]->fightBtn)->Click();
    ASSERT_TRUE(WaitFor("confirmFightBtn"));
    EXPECT_NE(Last(ActionType::ArenaTargetZhenRong).Int("targetId"), late);
    // The delayed reply is due half a second after the second tap, so it has arrived by the end of
    // this pause.
    Seconds(1);
    ASSERT_TRUE(Tap("confirmFightBtn"));
    ASSERT_TRUE(Tap("ZhenRongConfirmBtn"));
    if (WaitFor("确定", 1)) Tap("确定");  // accepts if the game offers to fill the automatic cast order
    ASSERT_TRUE(WaitForScene("ArenaBattle"));
    EXPECT_EQ(Last(ActionType::ArenaBattle).Int("targetUserId"), late);
}

// Moves the server two days ahead. Any span of 48 hours contains two evenings, whatever the hour
// at the start, so exactly two reward mails are expected.
TEST_F(ArenaTest, ArenaRankRewardIsMailedEveryEvening) {
    const int rank = Arena().curRank;
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 2 * 86400; });
    bool hasCome = false;
    Tracked owner;
    Net::Send(ActionType::MailInfo, {&owner, [&](ActionResult*) { hasCome = true; }});
    // The mails are examined on the server only after it has answered a request for them.
    ASSERT_TRUE(WaitFor([&] { return hasCome; }));
    server.EditWorld(UserInfo::nickname, [&](local_server::Role& role) {
        const auto& mails = role.Of<local_server::Mails>().mails;
        EXPECT_EQ(std::ranges::count(mails, 11, &local_server::Mail::typeId), 2);
        const auto first = std::ranges::find(mails, 11, &local_server::Mail::typeId);
        // The mail names the rank as its only word. The player hasn't fought, so it is still the
        // one read at the start.
        EXPECT_EQ(first->words, std::vector{std::to_string(rank)});
        EXPECT_EQ(first->attachments.size(), 3u);
    });
}
