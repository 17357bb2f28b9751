#include "login/accounts/RoleChooseManager.h"

#include "app/GameManager.h"
#include "app/scenes/Scenery.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/texts/DiasbleWord.h"
#include "config/texts/NickName.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "modes/demo/DemoBattleManager.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

void RoleChooseManager::Init() {
    OnClick(MaleBtn, {this, &RoleChooseManager::OnChooseMale});
    OnClick(FemaleBtn, {this, &RoleChooseManager::OnChooseFemale});
    OnClick(createBtn, {this, &RoleChooseManager::OnCreateRole});
    OnClick(randomNameBtn, {this, &RoleChooseManager::OnRandomName});
    const NickNameDataBase& names = ConfigManager::nickNameConfig;
    nameTool.Init(names.fistNameList, names.SecondNameManList, names.SecondNameWomanList);
}

void RoleChooseManager::OnStart() {
    SetRandomName(NickNameGenerater::NickNameStyle::Both);
    Choose(MaleLordId);
}

void RoleChooseManager::SetRandomName(NickNameGenerater::NickNameStyle style) {
    nameInput->text = nameTool.GetRandomNickName(style);
}

void RoleChooseManager::Choose(int lordID) {
    choosedLordID = lordID;
    const bool male = lordID == MaleLordId;
    MaleBtn->Get<Button>()->style = male ? Style::Main : Style::Plain;
    FemaleBtn->Get<Button>()->style = male ? Style::Plain : Style::Main;
    MaleObj->SetActive(male);
    FemaleObj->SetActive(!male);
}

void RoleChooseManager::OnCreateRole(GameObject*) {
    const std::string nickName = nameInput->text;
    if (nickName.empty() || nickName == nameInput->placeholder) {
        SimpleTip::ShowTip("请输入你要创建的角色名!");
    } else if (Text::Length(nickName) > MaxNickLen) {
        SimpleTip::ShowTip("角色名长度超出限制!");
    } else if (ConfigManager::DiasbleWord.ContainsDiableWord(nickName)) {
        SimpleTip::ShowTip("角色名包含敏感词汇，请重新输入");
    } else if (GameManager::m_instance->BeginEntering()) {
        // The name that was sent is the role's name, whatever the input holds when the reply comes.
        const auto onCreate = [this, nickName, lordID = choosedLordID](ActionResult* result) {
            OnCreateSuccess(nickName, lordID, result);
        };
        Net::Send(ActionType::CreateRole, {this, onCreate},
                  ActionParam().Text("nickName", nickName).Int("roleTypeId", choosedLordID), true,
                  {GameManager::m_instance, &GameManager::EndEntering});
    }
}

void RoleChooseManager::OnCreateSuccess(const std::string& nickName, int lordID, ActionResult* result) {
    const int roleId = result->Int("userRoleId");
    UserInfo::nickname = nickName;
    NetWriter::setUserID(static_cast<uint64_t>(roleId));
    UserInfo::RoleId = roleId;
    UserInfo::OnLogIn();
    UserInfo::lordInfo->TypeId = lordID;
    UserInfo::chargeMgr->UpdateVipLv(result->Int("vipLv"));
    UserInfo::chargeMgr->UpdateChargeCnt(result->Int("payTotal"));
    UserInfo::CreateRoleTimeStamp = result->Int("createTime");
    GameManager::m_instance->UpdateUserInfo([] {
        UserInfo::SendInfoToSdk(U8ExtraGameData::TYPE_CREATE_ROLE);
        DemoBattleManager::Enter();
    });
}

static const SceneTemplate roleChoose("RoleChoose", [] {
    AddScenery(3);
    UIRoot* root = UIRoot::Create();
    auto* manager = GameObject::With<RoleChooseManager>("RoleChooseManager");
    Layout ui(*GameObject::Create("roleChoose", root->gameObject));
    ui.Screen();
    ui.At(0, 290, [&] { ui.Title("择主入世", 40); });
    ui.At(-240, -10, [&] { ui.Picture(380, 400, "龙"); });
    manager->MaleObj = ui.Last();
    ui.At(-240, -10, [&] { ui.Picture(380, 400, "凤"); });
    manager->FemaleObj = ui.Last();
    ui.At(250, -10, [&] {
        ui.Card({.width = 480, .gap = 24, .padding = 30, .across = Align::Middle}, [&] {
            ui.Row({.gap = 20}, [&] {
                manager->MaleBtn = ui.Button("男主公", 180, 60);
                manager->FemaleBtn = ui.Button("女主公", 180, 60, Style::Plain);
            });
            ui.Row({.gap = 12}, [&] {
                manager->nameInput = ui.Input("请输入角色名", 300);
                manager->randomNameBtn = ui.Button("随机", 96, 46, Style::Plain);
            });
            manager->createBtn = ui.Button("进入乱世", 260, 68);
        });
    });
});
