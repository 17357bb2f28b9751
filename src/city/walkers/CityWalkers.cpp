#include "city/walkers/CityWalkers.h"

#include "app/GameFactory.h"
#include "city/walkers/MainCityTourist.h"
#include "platform/scene/Collisions.h"
#include "platform/ui/Gestures.h"
#include "player/DisplayFighter.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/FriendSlaveWindow.h"

void CityWalkers::OnStart() {
    for (const Street& street : streets) street.hud->gameObject->SetActive(false);
    Gestures::Tap().Add({this, &CityWalkers::ClickOnMain});
    FriendManager& friends = *UserInfo::friendManager;
    friends.OnSlaveLeft.Add({this, &CityWalkers::RemoveSlaverInMainCity});
    int index = 0;
    for (const Slaver& slaver : friends.slaverListModel.slavers) AddSlaverInMainCity(slaver, index++);
}

// With more slaves than paths, several slaves share a path and its name label.
void CityWalkers::AddSlaverInMainCity(const Slaver& slaver, int index) {
    const int count = static_cast<int>(streets.size());
    const Street& street = streets[static_cast<size_t>(index < count ? index : (index - 1) % count)];
    DisplayFighter* figure = GameFactory::CreateUIDisplayFighter(slaver.prefabName);
    GameObject* body = figure->gameObject;
    body->name = "walker";
    body->localPosition = street.path.front();
    auto* touch = body->Add<Collider>();
    touch->shape = Collider::Shape::Box;
    touch->size = {2.4f, 2.6f, 1};
    touch->center = {0, 1.3f, 0};
    auto* walker = body->Add<MainCityTourist>();
    walker->figure = figure;
    walker->slaveId = slaver.slaveId;
    walker->movePath = street.path;
    walker->onTurned = {this, [](int slaveId) { FriendSlaveWindow::Open(slaveId); }};
    street.name->text = slaver.nickName;
    street.hud->gameObject->SetActive(true);
    street.hud->Follow(body);
    touristGos.push_back(walker);
}

void CityWalkers::ClickOnMain(const Gesture& tap) {
    for (MainCityTourist* walker : touristGos) {
        if (Exists(walker) && tap.object == walker->gameObject) return walker->ShowSlaverInfoAni();
    }
}

void CityWalkers::RemoveSlaverInMainCity(int slaveId) {
    for (MainCityTourist* walker : touristGos) {
        if (!Exists(walker) || walker->slaveId != slaveId) continue;
        for (const Street& street : streets) {
            if (street.hud->target == walker->gameObject) street.hud->gameObject->SetActive(false);
        }
        Destroy(walker->gameObject);
    }
}
