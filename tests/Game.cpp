/*
 * Runs the client frame by frame against a local server, with repeatable random numbers and a
 * clock that starts at noon. Game time passes in Frames, on which the waits and taps are built: it
 * runs one client frame, records the toasts, moves the server's clock by the same step and then
 * takes in the replies. The start methods differ in how much they set up; those with a player
 * share UseRole, which creates or finds him on the server and copies his ids to the client.
 */
#include "Game.h"

#include <cmath>
#include <thread>

#include "ShippedAssets.h"
#include "app/GameFactory.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "game/GameManager.h"
#include "net/NetWriter.h"
#include "platform/base/Random.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/sdl/Snapshot.h"
#include "platform/services/Clock.h"
#include "platform/services/Http.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "replies/Guides.h"
#include "replies/Roles.h"

static constexpr float FrameTime = 1 / 60.0f;

static const SceneTemplate empty("Empty", [] { UIRoot::Create(); });

Game::Game() : server(ShippedAssets()) {
    Program::SetServer("127.0.0.1:" + std::to_string(server.Port()));
    Random::Seed(1);
    // Now() already contains the offset, which turns the start time into noon: at 09:00 it becomes
    // 3 h, or 10800 s.
    server.EditWorld([](local_server::World& world) {
        world.random.seed(1);
        world.clockOffsetSeconds =
            world.Midnight() + 12 * 60 * 60 - world.Now();  // noon: tests must not cross midnight
    });
}

Game::~Game() {
    // A destructor's body runs before the members are destroyed, so the program ends while its
    // server still exists.
    Program::End();
}

void Game::Start() {
    Program::Start(ShippedAssets(), folder);
    Frames();
}

void Game::StartEmpty(bool withTables) {
    Program::Start(ShippedAssets(), folder);
    Scenes::Load("Empty");
    Frames();
    if (withTables) ConfigManager::InitAllData([] {}, false);
    GameFactory::CreateGameManager()->InitGameNet();  // blocks taps while a request is pending
    Frames();
}

void Game::StartWithRole(const std::function<void(local_server::Role&)>& change) {
    StartEmpty();
    UserInfo::Init();
    UseRole("云长", change);
}

void Game::StartLoggedIn(const std::function<void(local_server::Role&)>& change) {
    StartEmpty();
    UserInfo::Init();
    LogIn("云长", change);
}

void Game::LogIn(const std::string& nickname, const std::function<void(local_server::Role&)>& change) {
    UseRole(nickname, change);
    bool fetched = false;
    GameManager::m_instance->UpdateUserInfo([&] { fetched = true; });
    // A failed assertion leaves just this method. The caller goes on, in a test that already
    // counts as failed.
    ASSERT_TRUE(WaitFor([&] { return fetched; }));
}

void Game::UseRole(const std::string& nickname, const std::function<void(local_server::Role&)>& change) {
    server.EditWorld([&](local_server::World& world) {
        // The session is derived from the nickname, so a second login with the same nickname finds
        // the account of the first instead of creating another.
        const std::string session = "session of " + nickname;
        local_server::Account* known = world.FindSession(session);
        local_server::Account& account = known ? *known : world.accounts.emplace_back();
        if (!known) {
            account.userId = world.NewId();
            account.sessionId = session;
            local_server::Role& role = AddRole(world, account, nickname, 1);
            role.Of<local_server::Guides>().startedGuides = local_server::AllGuides();  // skips all tutorials
        }
        local_server::Role& role = account.roles.front();
        // Runs for known players too, and after the defaults are set, so a test can undo them,
        // such as the skipped tutorials.
        if (change) change(role);
        NetWriter::setSessionID(account.sessionId);
        NetWriter::setUserID(role.id);
        UserInfo::nickname = role.nickname;
        UserInfo::UserId = static_cast<int>(account.userId);  // the account's id, as after creating a role
        UserInfo::RoleId = role.id;
    });
    UserInfo::SetCurUrl(server.ActionAddress());
    UserInfo::OnLogIn();
}

void Game::Frames(int count) {
    for (; count > 0; --count) {
        Program::Frame(FrameTime);
        // Looks after each frame, so that a toast is recorded even if it is gone by the time the
        // test checks.
        RecordToasts();
        server.AdvanceClock(FrameTime);
        PollReplies();
    }
}

// Waits in real time for the server's threads, while game time stands still. Replies that the
// server holds back on purpose don't count: with three requests pending and one of them delayed,
// the loop ends when one is left. After 10 s it gives up without a failure, and the test's own
// checks have to notice.
void Game::PollReplies() {
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + std::chrono::seconds(10);
         Http::PendingRequestCount() > server.DelayedReplyCount();) {
        if (Clock::now() > end) return;
        std::this_thread::sleep_for(std::chrono::microseconds(100));
        Http::Poll();
    }
}

void Game::Seconds(float seconds) {
    // Rounds, because the quotient of two floats can lie just below a whole number: 0.7 s are 42
    // frames, but cutting off the fraction could give 41.
    Frames(static_cast<int>(std::lround(seconds / FrameTime)));
}

void Game::SetClocks(int64_t sinceMidnight) {
    server.EditWorld([&](local_server::World& world) {
        const int64_t then = world.Midnight() + sinceMidnight;
        // The offset is added to, not replaced, because Now() contains the old one. At noon, 25 h
        // since midnight add 13 h, and both clocks show 01:00 of the next day.
        world.clockOffsetSeconds += then - world.Now();
        Clock::Freeze(then);
    });
}

bool Game::WaitFor(const std::function<bool()>& condition, float seconds) {
    // The condition is checked before the first frame and then once per frame, so one that is
    // already true costs no time. The limit counts frames, not real time: 20 s are about 1200
    // frames.
    for (float waited = 0; !condition(); waited += FrameTime) {
        if (waited > seconds) return false;
        Frames();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

bool Game::WaitFor(const std::string& words, float seconds) {
    return WaitFor([&] { return Sees(words); }, seconds);
}

bool Game::WaitForScene(const std::string& name) {
    const bool loaded = WaitFor([&] { return Scenes::Current() == name; });
    Frames();
    return loaded;
}

bool Game::Tap(std::string_view words) {
    constexpr float Patience = 8;
    // The condition itself does the tap. It is tried once per frame until it succeeds, which ends
    // the wait, so there is one tap at most.
    const bool tapped = WaitFor([&] { return UiDriver::FindAndTap(words); }, Patience);
    Frames();
    return tapped;
}

void Game::TapRepeatedly(std::string_view words, float seconds) {
    Seconds(0.4f);  // a window that has just opened ignores taps
    const GameObject* object = UiDriver::Find(words);
    ASSERT_TRUE(object) << words;
    const glm::vec2 position = Ui::PositionOf(object);
    // As if all widgets had appeared 1 s ago: taps on newer ones are ignored.
    ImpatientTaps::OnDrawn(Time::RealNow() - 1, Ui::VisibleWidgets());
    for (const double end = Time::RealNow() + seconds; Time::RealNow() < end; Frames()) {
        // Reports the widgets in every frame, so that one that appears between two taps counts as
        // new from that moment, not from the start.
        ImpatientTaps::OnDrawn(Time::RealNow(), Ui::VisibleWidgets());
        // Twelve frames of 1/60 s are 0.2 s, hence five taps a second.
        if (Time::Frame() % 12 != 0) continue;
        Input::Press(position, Time::RealNow());
        Input::Release(position);
    }
}

void Game::TapTwiceInPlace(std::string_view words) {
    ASSERT_TRUE(WaitFor(std::string(words)));
    Seconds(0.4f);  // a window that has just opened ignores taps
    // Taken once, before the first tap: the second one must hit this place even if the object has
    // moved or gone.
    const glm::vec2 position = Ui::PositionOf(UiDriver::Find(words));
    // As if all widgets had appeared 1 s ago: taps on newer ones are ignored.
    ImpatientTaps::OnDrawn(Time::RealNow() - 1, Ui::VisibleWidgets());
    for (int tap = 0; tap < 2; ++tap) {
        Input::Press(position, Time::RealNow());
        Input::Release(position);
        for (const double end = Time::RealNow() + 0.5; Time::RealNow() < end; Frames())
            ImpatientTaps::OnDrawn(Time::RealNow(), Ui::VisibleWidgets());
    }
}

bool Game::Type(std::string_view input, std::string_view text) {
    const bool typed = UiDriver::Type(input, text);
    Frames();
    return typed;
}

std::string Game::TextOf(const GameObject* object) {
    const auto* label = object ? object->FindInSubtree<Label>(true) : nullptr;
    return label ? Label::WithoutTags(label->text) : "";
}

void Game::SavePicture(const std::string& name) {
    const char* pictures = std::getenv("PICTURES");
    if (!pictures) return;
    std::filesystem::create_directories(pictures);
    EXPECT_TRUE(Snapshot::Save(std::string(pictures) + "/" + name + ".png", Program::Draw)) << name;
}

// Compares the toasts on screen with those of the last frame. A toast counts as new if its object
// wasn't there or had another text, so one that stays for 90 frames is recorded once, and an
// object that is used again with a new text is recorded again. Objects that have gone are
// forgotten, so the same text can be recorded again later.
void Game::RecordToasts() {
    std::map<const void*, std::string> shown;
    for (const TipObj* toast : FindComponents<TipObj>()) {
        const std::string& text = shown[toast] = toast->label->text;
        const auto before = m_shownToasts.find(toast);
        if (before == m_shownToasts.end() || before->second != text) toasts.push_back(text);
    }
    m_shownToasts = std::move(shown);
}
