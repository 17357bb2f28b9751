#pragma once
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"

class DiceWindow;
class GangFlag;
class GangMgrWindow;
class GangPartyWindow;

// The controller of the gang's garden. A tap on one of its NPCs opens the window for the dice game, the gang's
// management, the feasts or the shop.
class GangSceneManager : public BaseGameEntity {
public:
    static constexpr const char* SceneName = "Gang";
    static GangSceneManager* Instance();  // null outside the garden scene

    std::vector<GameObject*> tapAreas;  // places that can be tapped; ClickOnMain depends on their order
    DiceWindow* diceWindow = nullptr;
    GangMgrWindow* gangMgrWindow = nullptr;
    GangPartyWindow* gangPartyWindow = nullptr;
    ::RuleView* RuleView = nullptr;
    GangFlag* flag = nullptr;
    Label* gangName = nullptr;
    GameObject* toMainCityBtn = nullptr;

    void ShowFlag();
    // Call it after a refused request: reloads the gang, then shows the reason, or the player's new position if that
    // has changed. A player who isn't a member any more returns to the city.
    void ReloadGang(const std::string& reason = "");
    // Shows the message, then returns to the city.
    void Leave(const std::string& message);

private:
    void Init() override;
    void Despose() override;
    void OnStart() override;
    void ClickOnMain(GameObject* area);
    void OnToMainCityBtnClick();
    void CheckMembership();
    void OnMembershipLoaded();
    std::vector<FullScreenWindow*> Windows() const;

    bool m_isLeaving = false;
};
