#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "Game.h"
#include "game/GameManager.h"
#include "net/ActionType.h"
#include "platform/scene/Scenes.h"

// Fixture that starts at the login. The local server creates an account for every new name.
class LoginFixture : public Game {
protected:
    // Tries to tap the object until it works, since pending requests block taps.
    bool Press(const std::string& words) {
        return WaitFor([&] { return Tap(words); });
    }
    bool Enter(const std::string& input, const std::string& text) {
        return WaitFor([&] { return Type(input, text); });
    }
    bool WaitForToast(const std::string& text) {
        return WaitFor([&] { return std::ranges::find(toasts, text) != toasts.end(); });
    }
    // Waits for the login scene, closes the announcement and waits for the start button.
    void ReachLogin() {
        ASSERT_TRUE(WaitForScene(GameManager::LoginSceneName));
        ASSERT_TRUE(WaitFor("加入群聊"));
        ASSERT_TRUE(Press("close"));
        ASSERT_TRUE(WaitFor("开始游戏"));
    }
    void StartAtLogin() {
        Start();
        ReachLogin();
    }
    // Logs in with a new account that the client generates.
    void LogInAsGuest() {
        ASSERT_TRUE(Press("开始游戏"));
        ASSERT_TRUE(WaitFor("随机账号:"));
        ASSERT_TRUE(Press("确定"));
    }
    // Creates the account's first role, leaves the first battle and waits for the city.
    void CreateRole(const std::string& nickName) {
        ASSERT_TRUE(WaitForScene("RoleChoose"));
        ASSERT_TRUE(Enter("角色名（定下不可改）", nickName));
        ASSERT_TRUE(Press("进入乱世"));
        ASSERT_TRUE(WaitForScene("DemoBattle"));
        ASSERT_TRUE(Press("离开战场"));
        ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    }

    std::vector<local_server::Parameters> Sent(ActionType action) const {
        std::vector<local_server::Parameters> sent;
        for (const auto& request : server.ReceivedRequests())
            if (request.actionId == static_cast<int>(action)) sent.push_back(request.parameters);
        return sent;
    }
};
