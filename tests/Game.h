#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Names.h"
#include "Server.h"
#include "platform/ScratchFolder.h"
#include "platform/program/UiDriver.h"

class GameObject;

// Fixture that runs the real client without a window, with its own server and data folder:
//
//     class BagTest : public Game {};
//     TEST_F(BagTest, ...) {
//         Start();
//         EXPECT_TRUE(Tap("登录"));
//     }
//
// The rows of a table of cases are structs with named fields. Side effects can be checked with Log::Contains,
// Sound::PlayedNames and Device::OpenedAddresses. Random::SetNextResults sets random numbers, and
// Clock::Freeze the wall clock.
class Game : public ScratchFolder {
protected:
    Game();
    ~Game() override;

    void Start();  // starts the program with its logo scene
    // Starts with an empty scene: enough to test a single window. Loads all tables unless told otherwise.
    void StartEmpty(bool withTables = true);
    // Like StartEmpty, with a new player on the server. StartWithRole only sets his ids in the client, StartLoggedIn
    // also loads his state.
    void StartWithRole(const std::function<void(local_server::Role&)>& change = {});
    void StartLoggedIn(const std::function<void(local_server::Role&)>& change = {});
    // Logs in another player and loads his state. A nickname that was used before in the test brings back its player.
    void LogIn(const std::string& nickname, const std::function<void(local_server::Role&)>& change = {});

    // Runs frames of 1/60 s. A request that is sent in one frame is answered in the next, unless the server stalls it.
    void Frames(int count = 1);
    void Seconds(float seconds);            // game time; runs as fast as possible
    void SetClocks(int64_t sinceMidnight);  // sets client and server clock in seconds; 24 h or more: a later day
    // Runs frames until the condition is true, or the text or object is visible. Returns false after the given seconds
    // of game time. Sleeps between frames, so that other threads can finish their work.
    bool WaitFor(const std::function<bool()>& condition, float seconds = 20);
    bool WaitFor(const std::string& words, float seconds = 20);
    bool WaitForScene(const std::string& name);  // returns after the scene's first frame

    // Finds an object by its visible text or by its name.
    static bool Sees(std::string_view words) { return UiDriver::IsVisible(words); }
    // Waits until the object can be tapped, and scrolls lists to find it. UiDriver::Tap does neither.
    bool Tap(std::string_view words);
    // Taps the object's current position five times a second, even when something else has appeared there.
    void TapRepeatedly(std::string_view words, float seconds = 1.5f);
    void TapTwiceInPlace(std::string_view words);  // taps the object, and 0.5 s later its old position
    bool Type(std::string_view input, std::string_view text);
    static std::string TextOf(const GameObject* object);  // text of the first label in the object or its children

    void SavePicture(const std::string& name);  // only if the environment variable PICTURES names a folder

    local_server::Server server;
    std::vector<std::string> toasts;  // texts of all toasts so far, oldest first

private:
    void UseRole(const std::string& nickname, const std::function<void(local_server::Role&)>& change);
    void RecordToasts();
    void PollReplies();
    std::map<const void*, std::string> m_shownToasts;
};
