/*
 * Lets a player choose a lord and a name, asks the server to create the role and then enters the
 * first battle. The scene template at the end builds the widgets and stores them in the manager's
 * fields, which Init connects to the handlers. OnCreateRole checks the name and sends it with the
 * lord's id; OnCreateSuccess copies the reply into UserInfo and starts the battle. CreateResult
 * handles a reply of type Rp_CreateRole and requests the battle from the server. The painting
 * functions draw the background, whose banner shows the input's current text.
 */
#include "login/accounts/RoleChooseManager.h"

#include <cmath>

#include "app/ui/TipPool.h"
#include "app/util/PlayerNames.h"
#include "config/ConfigManager.h"
#include "config/texts/DiasbleWord.h"
#include "config/texts/NickName.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "instruct_net/Requests.h"
#include "instruct_net/replies/Battles.h"
#include "instruct_net/replies/Login.h"
#include "login/accounts/RememberedAccount.h"
#include "login/accounts/scenery/LordPicture.h"
#include "login/channel/ISdk.h"
#include "login/payment/ChargeMgr.h"
#include "modes/demo/DemoBattleManager.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "platform/base/Text.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// The buttons are null until the scene template has filled them in, so this has to run after the
// template has built its layout, not when it creates the manager.
void RoleChooseManager::Init() {
    OnClick(MaleBtn, {this, &RoleChooseManager::OnChooseMale});
    OnClick(FemaleBtn, {this, &RoleChooseManager::OnChooseFemale});
    OnClick(createBtn, {this, &RoleChooseManager::OnCreateRole});
    OnClick(randomNameBtn, {this, &RoleChooseManager::OnRandomName});
    OnClick(returnBtn, {this, [] { UserInfo::LogOut(); }});
    const NickNameDataBase& names = ConfigManager::nickNameConfig;
    nameTool.Init(names.fistNameList, names.SecondNameManList, names.SecondNameWomanList);
}

void RoleChooseManager::OnStart() {
    TipPool::MoveToastsOffContent();  // toasts of the log-in would cover the name on the banner
    // The name is drawn from both lists, and choosing the other lord later leaves it as it is.
    SetRandomName(NickNameGenerater::NickNameStyle::Both);
    ChooseLord(MaleLordId);
}

void RoleChooseManager::SetRandomName(NickNameGenerater::NickNameStyle style) {
    // The background reads this text whenever it is painted, so the banner follows without another
    // call.
    nameInput->text = nameTool.GetRandomNickName(style);
}

void RoleChooseManager::ChooseLord(int lordID) {
    choosedLordID = lordID;
    for (LordPicture* lord : {MaleObj, FemaleObj}) {
        // Keeps the pictures in step with choosedLordID. For lord 2 the right side is true, which
        // selects the picture with isFemale set and deselects the other; for lord 1 it is the
        // reverse.
        lord->isSelected = lord->isFemale == (lordID == FemaleLordId);
    }
}

// The first check that fails shows its tip and ends the attempt. A name of 31 characters passes
// the length check and one of 32 doesn't. BeginEnteringGame comes last in the chain, so that it is
// called for an acceptable name only; if it returns false, nothing is sent.
void RoleChooseManager::OnCreateRole() {
    // The trimmed name is the one that is checked, sent and later stored, so spaces around the
    // input never count.
    const std::string nickName(Text::Trim(nameInput->text));
    if (nickName.empty() || nickName == nameInput->placeholder) {
        SimpleTip::ShowTip("请输入你要创建的角色名!");
    } else if (Text::Length(nickName) > MaxNickLen) {
        SimpleTip::ShowTip("角色名长度超出限制!");
    } else if (!PlayerNames::HasOnlyAllowedCharacters(nickName)) {
        SimpleTip::ShowTip(PlayerNames::InvalidCharactersMessage);
    } else if (!ConfigManager::DiasbleWord.Allows(nickName) || PlayerNames::IsForbidden(nickName)) {
        SimpleTip::ShowTip("角色名包含敏感词汇，请重新输入");
    } else if (GameManager::m_instance->BeginEnteringGame()) {
        // Keep the name that was sent: the input may have changed when the reply arrives.
        const auto onRoleCreated = [this, nickName, lordID = choosedLordID](ActionResult* result) {
            OnCreateSuccess(nickName, lordID, result);
        };
        // FinishEnteringGame goes along as the counterpart of BeginEnteringGame. The id sent here
        // equals the one the callback captured above, so a later tap on the other lord can't make
        // the stored lord differ from the requested one.
        Net::Send(ActionType::CreateRole, {this, onRoleCreated},
                  ActionParam().Text("nickName", nickName).Int("roleTypeId", choosedLordID),
                  {GameManager::m_instance, &GameManager::FinishEnteringGame});
    }
}

void RoleChooseManager::OnCreateSuccess(const std::string& nickName, int lordID, ActionResult* result) {
    // Disables the buttons: the role exists now, and the first battle is loading.
    for (GameObject* button : {createBtn, returnBtn}) OnClick(button, nullptr);
    // The role proves that the account's name was typed correctly, so a save that the login
    // postponed takes place now.
    RememberedAccount::OnRoleCreated();
    const int roleId = result->Int("userRoleId");
    UserInfo::nickname = nickName;
    NetWriter::setUserID(static_cast<uint64_t>(roleId));
    UserInfo::RoleId = roleId;
    // The nickname and the role's id, for both NetWriter and UserInfo, are set by now, so OnLogIn
    // and the requests after it can use them.
    UserInfo::OnLogIn();
    // Takes the id that was sent, not choosedLordID, which may have changed since.
    UserInfo::lordInfo->TypeId = lordID;
    UserInfo::chargeMgr->UpdateVipLv(result->Int("vipLv"));
    UserInfo::chargeMgr->UpdateChargeCnt(result->Int("payTotal"));
    UserInfo::CreateRoleTimeStamp = result->Int("createTime");
    // The first battle loads at the same time as the player's data. Data that fails to load here is requested again in
    // the main city.
    GameManager::m_instance->UpdateUserInfo([] { UserInfo::SendInfoToSdk(U8ExtraGameData::TYPE_CREATE_ROLE); },
                                            [] { PlayerStateLoader::Instance()->MarkStale(); });
    DemoBattleManager::Enter();
}

void RoleChooseManager::CreateResult(BaseResponse* response) {
    // The cast isn't checked at run time, so callers must pass an Rp_CreateRole. A status without
    // a case here does nothing.
    switch (static_cast<const Rp_CreateRole&>(*response).status) {
        case CreateRoleStatus::Success:
            // The name and the lord are read from the static fields of the request, not from the
            // reply.
            UserInfo::nickname = CreateRoleRequest::newNickName;
            UserInfo::lordInfo->TypeId = CreateRoleRequest::newLordID;
            GameManager::m_instance->SendGameRequest(
                DemoBattleRequest(), {UserInfo::Session(), [](BaseResponse* reply) {
                                          const auto& demoReply = static_cast<const Rp_DemoBattle&>(*reply);
                                          // The battle starts only from this second reply; with
                                          // another status the player stays in the scene.
                                          if (demoReply.status == StandardStatus::Success)
                                              DemoBattleManager::GoToDemoBattle(demoReply.newBattle);
                                      }});
            break;
        case CreateRoleStatus::RepeatNickName: SimpleTip::ShowTip("昵称重复！"); break;
        case CreateRoleStatus::NoSuchRole: SimpleTip::ShowTip("不要装了！你作弊了吧！没有这种职业"); break;
    }
}

// --- The background: an army behind a hill at sunset, and a banner with the typed name

static float HillHeight(float x) {
    // The first sine alone moves the crest between -102 and -82. The spears and the front hill
    // both use this function, so the spears stay rooted in the hill wherever it rises or falls.
    return -92 + 10 * std::sin(x * 0.006f + 1) + 3 * Ink::Wave(5, x * 0.02f);
}

static Mesh PaintEveningSky() {
    // The last two stops share a colour, so the sky no longer changes below -90, about where the
    // front hill begins.
    Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(54, 46, 62)},
                                         {180, Color::Bytes(104, 70, 78)},
                                         {20, Color::Bytes(204, 116, 82)},
                                         {-90, Color::Bytes(252, 190, 116)},
                                         {-360, Color::Bytes(252, 190, 116)}});
    for (int i = 0; i < 9; ++i) {  // clouds
        // The loop index is the seed, combined with a different first number for each property, so
        // that a cloud's place, width and thickness vary independently.
        const glm::vec2 cloudStart(-600 + 1200 * Ink::SeededRandom(3, i), 90 + 230 * Ink::SeededRandom(4, i));
        const float cloudWidth = 200 + 260 * Ink::SeededRandom(5, i);
        const Ink::Polyline cloudPath{cloudStart, cloudStart + glm::vec2(cloudWidth * 0.5f, 8),
                                      cloudStart + glm::vec2(cloudWidth, 2)};
        const Ink::Stroke cloudStroke{.width = 10 + 14 * Ink::SeededRandom(6, i),
                                      .wetFraction = 0.25f,
                                      .startWidthScale = 0.15f,
                                      .hasPointedEnds = true,
                                      .seed = i};
        // An alpha of 80 out of 255 lets about two thirds of the sky's colour show through the
        // cloud.
        mesh.Add(Ink::Recolored(Ink::PaintStroke(cloudPath, cloudStroke), Color::Bytes(46, 36, 50, 80)));
    }
    return mesh;
}

static Mesh PaintArmy() {
    const auto farHillHeight = [](float x) {
        // The sines add up to 34 at most, which keeps the far crest between -74 and -6.
        return -40 + 24 * std::sin(x * 0.007f + 2.6f) + 10 * std::sin(x * 0.017f);
    };
    constexpr Color SilhouetteColor = Color::Bytes(64, 40, 42, 220);
    Mesh mesh = Ink::PaintHillRange(farHillHeight, 90, Color::Bytes(150, 88, 78), Color::Bytes(214, 130, 88));
    // These are 167 positions, 10 apart, from x = -830 to 830 before the random shift, so the army
    // is centred on the screen.
    for (int i = -18; i < 149; ++i) {  // spears and flags of an army behind the hill
        const float x = -650 + 10.0f * static_cast<float>(i) + 6 * Ink::SeededRandom(7, i);
        // The foot lies 4 below the crest, where the front hill covers it.
        const glm::vec2 basePoint(x, HillHeight(x) - 4),
            spearTip = basePoint + glm::vec2(4 * (Ink::SeededRandom(9, i) - 0.5f), 34 + 30 * Ink::SeededRandom(8, i));
        mesh.Add(Ink::Line({basePoint, spearTip}, 1.8f, SilhouetteColor));
        // Every ninth spear carries a flag. Adding 18 makes the count start at 0, since the
        // remainder of a negative number would not be positive: i = -14 gives 4 and gets the first
        // flag, followed by -5 and 4.
        if ((i + 18) % 9 == 4) {
            const glm::vec2 flagTop = spearTip + glm::vec2(0, 16);
            mesh.Add(Ink::Line({basePoint, flagTop}, 2.4f, SilhouetteColor));
            mesh.Add(Ink::Shape(Ink::Polyline{flagTop, flagTop + glm::vec2(20, -4), flagTop + glm::vec2(38, -13),
                                              flagTop + glm::vec2(19, -18), flagTop + glm::vec2(0, -24)},
                                Color::Bytes(120, 36, 36)));
        } else {
            mesh.Add(Ink::Shape(Ink::Polyline{spearTip + glm::vec2(0, 9), spearTip + glm::vec2(2.4f, 0),
                                              spearTip + glm::vec2(-2.4f, 0)},
                                SilhouetteColor));
        }
    }
    // Has to be added after the spears to hide their lower ends.
    mesh.Add(Ink::PaintHillRange(HillHeight, 280, Color::Bytes(82, 54, 50), Color::Bytes(34, 27, 27)));
    Ink::AddMist(mesh, {0, -130}, {520, 60}, Color::Bytes(255, 186, 110, 90));
    return mesh;
}

static void DrawArmyCamp(Painter& painter, const std::string& name) {
    // Both meshes are painted at the first call and kept, so a frame only computes the light, the
    // sun and the banner.
    static const Mesh sky = PaintEveningSky(), army = PaintArmy();
    const glm::vec2 sunPosition(0, -36);
    painter.Draw(sky);
    Ink::DrawLight(painter, sunPosition, glm::vec2(520), Color::Bytes(255, 190, 110, 170));
    painter.Ellipse(sunPosition, glm::vec2(196), Color::Bytes(255, 236, 180), Color::Bytes(255, 206, 128));
    // Drawn after the sun, so that the far hills cover its lower part.
    painter.Draw(army);
    DrawNameBanner(painter, {0, 250}, {176, 330}, Color::Bytes(176, 36, 32), name, -150, Time::RealIdleAnimationTime());
}

// --- The scene

// The lord who isn't chosen stands in the shade and is the button that chooses him; the chosen one stands in the light.
static GameObject* BuildLordButton(Layout& ui, float x, bool isFemale, std::string_view title,
                                   LordPicture*& lordPicture) {
    // The button reaches from the name to the top of the helmet, and is narrow enough for taps beside the name's input.
    constexpr float Width = 182, Height = 380, LordCenterY = -Height / 2 + 70;
    // The button and lordPicture are assigned inside the nested callbacks, which therefore have to
    // run before this function returns.
    GameObject* button = nullptr;
    ui.At(x, -40, [&] {
        button = ui.Stack(Width, Height, [&] {
            // LordCenterY is -380 / 2 + 70 = -120, which puts the picture's centre 70 above the
            // button's lower edge. At 330 the picture is wider than the button's 182 and sticks
            // out by 74 on both sides.
            ui.At(0, LordCenterY, [&] { lordPicture = ui.Add<LordPicture>(330, 320); });
            // ChooseLord goes by this flag, so it has to agree with the id that the button's
            // handler passes.
            lordPicture->isFemale = isFemale;
            lordPicture->radius = 108;
            ui.At(0, -Height / 2 + 18, [&] {
                ui.Background(Skin::Note, {.padding = 6}, [&] { ui.Text(title, 25, Color::Bytes(255, 226, 158)); });
            });
        });
    });
    return button;
}

static const SceneTemplate roleChoose("RoleChoose", [] {
    GameObject::CreateWith<Camera>("Main Camera");
    UIRoot* root = UIRoot::Create();
    // Created before the layout, because the callbacks below store the widgets in it and the
    // background keeps a pointer to it.
    auto* manager = GameObject::CreateWith<RoleChooseManager>("RoleChooseManager");
    Layout ui(*GameObject::Create("roleChoose", root->gameObject));
    ui.FullScreen();
    ui.At(0, 0, [&] {
        auto* background = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        background->isDark = true;
        // Reads the input anew at each painting. nameInput is still null at this point and is
        // assigned further down, so the first painting must come after the template has finished.
        background->paint = [manager](Painter& painter) { DrawArmyCamp(painter, manager->nameInput->text); };
    });
    // With its centre at 85 and a height of 330 it reaches from 250 down to -80, which is where
    // DrawArmyCamp hangs the banner. Move or resize both together.
    ui.At(0, 85, [&] { ui.Add<Painting>(176, 330)->isDark = true; });  // the banner with the typed name
    manager->MaleBtn = BuildLordButton(ui, -340, false, "男主公", manager->MaleObj);
    manager->FemaleBtn = BuildLordButton(ui, 340, true, "女主公", manager->FemaleObj);
    ui.At(-590, 200, [&] { ui.VerticalText("报上名来", 56, Color::Bytes(250, 240, 222)); });
    // The row is 330 + 12 + 84 = 426 wide and reaches 213 to either side. The lords' buttons begin
    // at 340 - 91 = 249, which leaves 36 between them and the row.
    ui.At(0, -212, [&] {
        ui.Row({.gap = 12}, [&] {
            manager->nameInput = ui.Input("角色名（定下不可改）", 330, 58);
            manager->randomNameBtn = ui.Button("随机", 84, 58, Style::Plain);
        });
    });
    // Away from the input: a tap that misses it must not create the lord under a random name.
    ui.At(0, -312, [&] { manager->createBtn = ui.Button("进入乱世", 310, 68); });
    ui.AtEdge(Align::Start, Align::End, -550, -312,
              [&] { manager->returnBtn = ui.Button("返回登录", 140, 52, Style::Plain); });
});
