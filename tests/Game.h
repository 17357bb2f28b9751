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
#include "platform/program/Player.h"

class GameObject;

// The real client without its window, with a server and a writable folder of its own:
//
//     class BagTest : public Game {};
//     TEST_F(BagTest, ...) {
//         Start();
//         EXPECT_TRUE(Tap("登录"));
//     }
//
// A case of a table is a struct with named fields. What it did besides is read where it stands: Log::Contains,
// Sound::Played, Device::OpenedAddresses. Chance and the wall clock are set by Random::Script and Clock::Set.
class Game : public ScratchFolder {
protected:
    Game();
    ~Game() override;

    void Start();  // the program, from the logo on
    // The app root in an empty scene, with all tables unless told otherwise: enough for a window alone.
    void StartEmpty(bool withTables = true);
    // The same with a new player, whom the server knows and the client only by his ids; and with all of his state.
    void StartWithRole(const std::function<void(local_server::Role&)>& change = {});
    void StartLoggedIn(const std::function<void(local_server::Role&)>& change = {});
    // Another player with all of his state, in the place of one who has left; also one who was there before.
    void LogIn(const std::string& nickname, const std::function<void(local_server::Role&)>& change = {});

    // What the game asks in one frame is answered in the next, however busy the machine, unless the server stalls it.
    void Frames(int count = 1);
    void Seconds(float seconds);             // of the game, as fast as they go
    void TurnClocks(int64_t sinceMidnight);  // the server's and the player's, to this second of the day or a later day
    // Until it is so, or the text or name is seen, at most so many seconds of the game. Real time passes meanwhile.
    bool WaitFor(const std::function<bool()>& condition, float seconds = 20);
    bool WaitFor(const std::string& words, float seconds = 20);
    bool WaitForScene(const std::string& name);  // and for its first frame

    // As the player finds things: by the text that is read, or by the object's name.
    static bool Sees(std::string_view words) { return Player::Sees(words); }
    // Waits until it can be tapped, and moves the lists until it appears. Player::Tap does neither, as a player in
    // haste.
    bool Tap(std::string_view words);
    // With a finger that doesn't stop: five times a second, at the place where it is seen now.
    void TapOnAndOn(std::string_view words, float seconds = 1.5f);
    void TapOnceTooOften(std::string_view words);  // half a second later again, whatever lies there by then
    bool Type(std::string_view input, std::string_view text);
    static std::string TextOf(const GameObject* object);  // the first label on it or below

    void SavePicture(const std::string& name);  // into the folder PICTURES, if that variable is set

    local_server::Server server;
    std::vector<std::string> toasts;  // all that were shown, oldest first

private:
    void TakeRole(const std::string& nickname, const std::function<void(local_server::Role&)>& change);
    void Record();
    void LetServerAnswer();
    std::map<const void*, std::string> m_shownToasts;
};
