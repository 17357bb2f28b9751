/*
 * Carries out the steps that the city tests share: log in a prepared player, load the city's
 * scene, and read windows, red dots, requests and items from client and server. Begin hands the
 * change of the role to the login and then enters the city; BeginAsConqueror builds a complete
 * role first and goes through Begin as well.
 */
#include "city/City.h"

#include <algorithm>

#include "app/NotifyManager.h"
#include "game/GameManager.h"
#include "platform/ui/Clicks.h"
#include "player/UserInfo.h"
#include "replies/Roles.h"

void City::Begin(const std::function<void(local_server::Role&)>& change) {
    StartLoggedIn(change);
    Enter();
}

void City::BeginAsConqueror() {
    local_server::Account account;
    server.EditWorld([&](local_server::World& world) { AddConquerorRole(world, account); });
    Begin([&](local_server::Role& role) {
        // The finished role replaces the new one but takes over its id and nickname, by which the
        // player is known. It is moved out of the account, so this function can do its work just
        // once.
        local_server::Role& grown = account.roles.front();
        grown.id = role.id;
        grown.nickname = role.nickname;
        for (auto& slot : grown.heroes[0].slots) slot.isWorn = true;
        role = std::move(grown);
    });
}

void City::Enter() {
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
    Frames(2);
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    Frames();
}

std::vector<UIType> City::OpenWindows() {
    std::vector<UIType> open;
    for (const WindowDefinition& window : WindowDefinitions()) {
        if (window.templateName.empty()) continue;  // this type has no window, or shares that of another row
        // A null window counts as closed.
        const auto* shown = Manager().Window(window.type);
        if (shown && shown->IsShown()) open.push_back(window.type);
    }
    return open;
}

int City::RedDotCount(std::string_view button) {
    NotifyManager::Instance().RecountPendingTypes();  // as before the next frame
    const GameObject* found = GameObject::Find(button);
    if (!found) found = UiDriver::Find(button);
    if (!found) {
        ADD_FAILURE() << "there is no " << button;
        return 0;
    }
    // The name may belong to a part inside the button, while the dot hangs on another part. The
    // search therefore climbs to the click listener and looks through everything below it.
    const auto* listener = found->FindInAncestors<ClickListener>();
    const NotifyView* view = (listener ? listener->gameObject : found)->FindInSubtree<NotifyView>();
    return !view ? 0 : view->notifyNum ? std::stoi(view->notifyNum->text) : 1;
}

int City::CountRequests(ActionType action) const {
    const auto requests = server.ReceivedRequests();
    return static_cast<int>(
        std::ranges::count(requests, static_cast<int>(action), &local_server::Server::ReceivedRequest::actionId));
}

void City::ExpectTheServersBag() {
    std::map<int, int> bag, there;
    // Replies may still be on their way, so both sides are read again until they agree. The result
    // isn't needed: the check below compares the last state and prints both maps if they differ.
    WaitFor(
        [&] {
            server.EditWorld(UserInfo::nickname, [&](const local_server::Role& role) { there = role.bag; });
            for (const auto& [id, count] : there) bag[id] = UserInfo::GetItemNum(id);
            return bag == there;
        },
        3);
    EXPECT_EQ(bag, there);
}

void City::GiveHeroes(local_server::Role& role, const std::vector<int>& types) {
    // This must be a copy, because the next line destroys the hero it is taken from.
    const local_server::Hero like = role.heroes[0];
    role.heroes.clear();
    role.lineup.heroes.clear();
    for (const int type : types) {
        local_server::Hero& hero = role.heroes.emplace_back(like);
        hero.typeId = type;
        hero.id = type * 10;
    }
}
