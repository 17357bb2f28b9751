#pragma once
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"

class DiceWindow;
class GangFlag;
class GangMgrWindow;
class GangPartyWindow;

// The controller of the garden in which the player's gang meets. Whoever keeps something there opens his window.
class GangSceneManager : public BaseGameEntity {
public:
    static constexpr const char* SceneName = "Gang";
    static GangSceneManager* Instance();  // null outside the garden

    std::vector<GameObject*> areas;  // dice, management, feasts, shop, and two who only play
    DiceWindow* diceWindow = nullptr;
    GangMgrWindow* gangMgrWindow = nullptr;
    GangPartyWindow* gangPartyWindow = nullptr;
    ::RuleView* RuleView = nullptr;
    GangFlag* flag = nullptr;
    Label* gangName = nullptr;
    GameObject* toMainCityBtn = nullptr;

    void ShowFlag();
    // After something that only a member may ask for: who is none any more is led back to the city.
    void CheckMembership();
    // Tells that he has left, and leads back once he has read it.
    void Leave(const std::string& farewell);

private:
    void Init() override;
    void Despose() override;
    void OnStart() override;
    void ClickOnMain(GameObject* area);
    void OnToMainCityBtnClick(GameObject*);
    void OnMembership();
    std::vector<FullScreenWindow*> Windows() const;

    bool m_isLeaving = false;
};
