#pragma once
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"

class DiceWindow;
class GangFlag;
class GangMgrWindow;
class GangPartyWindow;

// The controller of the gang's garden. A tap on a keeper opens his window.
class GangSceneManager : public BaseGameEntity {
public:
    static constexpr const char* SceneName = "Gang";
    static GangSceneManager* Instance();  // null outside the garden scene

    std::vector<GameObject*> areas;  // places to tap: dice, management, feasts, shop, two players without a function
    DiceWindow* diceWindow = nullptr;
    GangMgrWindow* gangMgrWindow = nullptr;
    GangPartyWindow* gangPartyWindow = nullptr;
    ::RuleView* RuleView = nullptr;
    GangFlag* flag = nullptr;
    Label* gangName = nullptr;
    GameObject* toMainCityBtn = nullptr;

    void ShowFlag();
    // Call it after a refused request: a player who isn't a member any more is led back to the city.
    void CheckMembership();
    // Shows the message, then returns to the city.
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
