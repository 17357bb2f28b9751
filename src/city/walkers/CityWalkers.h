#pragma once

#include "platform/ui/Ui.h"

class MainCityTourist;
struct Slaver;

// The player's slaves, who walk in the city. A tap on one opens his window.
class CityWalkers : public Component {
public:
    // A path in the scene, with a label for the name of the slave on it.
    struct Street {
        std::vector<glm::vec3> path;  // the slave starts at its first point
        Follower* nameTag = nullptr;  // keeps the name beside the slave
        Label* nameLb = nullptr;
    };
    std::vector<Street> streets;

    const std::vector<MainCityTourist*>& GetTourists() const { return touristGos; }

private:
    void OnStart() override;
    void AddSlaverInMainCity(const Slaver& slaver, int index);
    void RemoveSlaverInMainCity(int slaveId);
    void OpenSlaveWindow(int slaveId);

    int m_tappedSlaveId = 0;                   // the slave who was tapped last
    std::vector<MainCityTourist*> touristGos;  // in the order in which they were added
};
