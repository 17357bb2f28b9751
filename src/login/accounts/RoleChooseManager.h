#pragma once

#include "app/BaseGameEntity.h"
#include "login/accounts/NickNameGenerater.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

class BaseResponse;
class LordPicture;

// The controller of the scene in which a new player chooses sex and name of the lord.
class RoleChooseManager : public BaseGameEntity {
public:
    static constexpr int MaleLordId = 1;
    static constexpr int FemaleLordId = 2;
    static constexpr int MaxNickLen = 31;  // in characters

    GameObject* MaleBtn = nullptr;
    GameObject* FemaleBtn = nullptr;
    LordPicture* MaleObj = nullptr;
    LordPicture* FemaleObj = nullptr;
    GameObject* createBtn = nullptr;
    GameObject* randomNameBtn = nullptr;
    GameObject* returnBtn = nullptr;  // returns to the login, such as after a login with a misspelt account
    TextInput* nameInput = nullptr;

    static void CreateResult(BaseResponse* response);  // handles the reply to a CreateRoleRequest

    void SetRandomName(NickNameGenerater::NickNameStyle style);

private:
    void Init() override;
    void OnStart() override;

    void OnChooseMale() { ChooseLord(MaleLordId); }
    void OnChooseFemale() { ChooseLord(FemaleLordId); }
    void OnRandomName() { SetRandomName(NickNameGenerater::NickNameStyle::Both); }
    void OnCreateRole();
    void OnCreateSuccess(const std::string& nickName, int lordID, ActionResult* result);
    void ChooseLord(int lordID);

    int choosedLordID = MaleLordId;
    NickNameGenerater nameTool;
};
