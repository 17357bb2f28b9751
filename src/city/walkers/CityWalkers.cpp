/*
 * Shows the player's slaves as figures walking in the city and lets a tap open a slave's window.
 * The tap stores the slave's id and starts the walker's animation; the window opens only from the
 * onTurnedToCamera callback, if that id is still the last one tapped. The friend manager's
 * OnSlaveLeft event removes a walker again.
 */
#include "city/walkers/CityWalkers.h"

#include "app/GameFactory.h"
#include "app/ui/UIManager.h"
#include "app/util/PlayerNames.h"
#include "city/walkers/MainCityTourist.h"
#include "platform/scene/Collisions.h"
#include "player/DisplayFighter.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/FriendSlaveWindow.h"

void CityWalkers::OnStart() {
    for (const Street& street : streets) street.nameTag->gameObject->SetActive(false);
    FriendManager& friendManager = *UserInfo::friendManager;
    friendManager.OnSlaveLeft.Add({this, &CityWalkers::RemoveSlaverInMainCity});
    int index = 0;
    for (const Slaver& slaver : friendManager.slaverListModel.slavers) AddSlaverInMainCity(slaver, index++);
}

// With more slaves than paths, several slaves share a path and its name label.
void CityWalkers::AddSlaverInMainCity(const Slaver& slaver, int index) {
    const int count = static_cast<int>(streets.size());
    const Street& street = streets[static_cast<size_t>(index < count ? index : (index - 1) % count)];
    DisplayFighter* displayFighter = GameFactory::CreateUIDisplayFighter(slaver.prefabName);
    GameObject* walkerObj = displayFighter->gameObject;
    walkerObj->name = "walker";
    walkerObj->localPosition = street.path.front();
    auto* collider = walkerObj->Add<Collider>();
    collider->shape = Collider::Shape::Box;
    collider->size = {2.4f, 2.6f, 1};
    // Half the height of 2.6, so the box stands on the walker's origin.
    collider->center = {0, 1.3f, 0};
    auto* walker = walkerObj->Add<MainCityTourist>();
    walker->figure = displayFighter;
    walker->slaveId = slaver.slaveId;
    walker->movePath = street.path;
    walker->onTurnedToCamera = {this, &CityWalkers::OpenSlaveWindow};
    OnClick(walkerObj, {walker, [this, walker] {
                            m_tappedSlaveId = walker->slaveId;
                            walker->ShowSlaverInfoAni();
                        }});
    street.nameLb->text = PlayerNames::Shorten(slaver.nickName);
    street.nameTag->gameObject->SetActive(true);
    // On a shared path the label passes to the walker added last.
    street.nameTag->Follow(walkerObj);
    touristGos.push_back(walker);
}

// Does nothing if the player has tapped another slave or opened a window while this one turned to the camera.
void CityWalkers::OpenSlaveWindow(int slaveId) {
    if (slaveId == m_tappedSlaveId && !UIManager::IsAnyWindowOpen()) FriendSlaveWindow::Open(slaveId);
}

void CityWalkers::RemoveSlaverInMainCity(int slaveId) {
    for (MainCityTourist* walker : touristGos) {
        // Removed walkers stay in touristGos, so a destroyed one must be skipped before its
        // slaveId is read.
        if (!Exists(walker) || walker->slaveId != slaveId) continue;
        for (const Street& street : streets) {
            // A shared label is hidden only along with the walker it follows; if another one on
            // that path leaves, it stays.
            if (street.nameTag->target == walker->gameObject) street.nameTag->gameObject->SetActive(false);
        }
        Destroy(walker->gameObject);
    }
}
