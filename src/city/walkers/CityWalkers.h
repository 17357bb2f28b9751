#pragma once

#include "platform/ui/Ui.h"

class MainCityTourist;
struct Gesture;
struct Slaver;

// The player's slaves walk in the streets of the city. A tap on one opens his window.
class CityWalkers : public Component {
public:
    // A street of the scene, and the label for the name of whoever walks there.
    struct Street {
        std::vector<glm::vec3> path;  // its first place is where he starts
        Follower* hud = nullptr;
        Label* name = nullptr;
    };
    std::vector<Street> streets;

    const std::vector<MainCityTourist*>& TouristGos() const { return touristGos; }

private:
    void OnStart() override;
    void AddSlaverInMainCity(const Slaver& slaver, int index);
    void ClickOnMain(const Gesture& tap);
    void RemoveSlaverInMainCity(int slaveId);

    std::vector<MainCityTourist*> touristGos;  // in the order of the streets' first guests
};
