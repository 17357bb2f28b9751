// Messages 1002 and 1107: roles.
#include "net/GameAction.h"

// Sends the chosen role, or the name and type of a new one. Only the reply to the creation of a
// role is decoded here, field by field in the order of the message.
class Action1002 : public GameAction {  // chooses the role to play
    void SendParameter() override { SendInt("roleId"); }
};
static const Registered<Action1002> chooseRole(ActionType::ChooseRole, LoginQuery);

class Action1107 : public GameAction {  // creates a role
    void SendParameter() override {
        SendText("nickName");
        SendInt("roleTypeId");
    }
    void DecodePackage() override {
        ReadInt("vipLv");
        ReadInt("payTotal");
        ReadInt("createTime");
        ReadInt("userRoleId");
    }
};
static const Registered<Action1107> createRole(ActionType::CreateRole);
