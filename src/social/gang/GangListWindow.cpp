/*
 * Lists the gangs as a row of flags where the player can apply, cancel an application or join at
 * once, and runs the dialog that founds a gang. Opening the window first requests the player's own
 * membership: a member goes straight to the gang's scene, anyone else sees the list. Requests go
 * through UserInfo::gangManger, and its gangListModel is what the list is drawn from. Each reply
 * leads to a redraw, a new request or the gang's scene. The dialog checks name, level and funds
 * itself and leaves the request to the window. The templates at the end build the widgets that the
 * methods use.
 */
#include "social/gang/GangListWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/util/PlayerNames.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/texts/DiasbleWord.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Garden.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangSceneManager.h"
#include "social/gang/GangTexts.h"

// Fills one flag of the list. If the level has no config, the limit is unknown: the member count
// is shown alone and the gang doesn't count as full. With a limit of 30 and 30 members the label
// reads "30/30" in the warning colour and the join button isn't ready.
void GangJoinItem::SetData(const Gang& gang) {
    const GangConfig* config = ConfigManager::gangConfig.GetConfigByLevel(gang.level);
    const bool isFull = config && gang.member >= config->maxMember;
    flag->badge = gang.icon;
    flag->nameLb->text = gang.gangName;
    level->text = std::to_string(gang.level) + "级";
    mgr->text = Text::Substring(gang.mgrName, 0, 1);
    mgrName->text = gang.mgrName;
    member->text = std::to_string(gang.member) + (config ? "/" + std::to_string(config->maxMember) : "");
    member->color = isFull ? Theme::Bad : Theme::Text;
    // The buttons are named after the gang, which tells the buttons of different flags apart.
    joinBtn->name = "join " + gang.gangName;
    cancelApplyBtn->name = "cancel " + gang.gangName;
    // Both states are set in full, so an item can be filled again for another gang. Fullness
    // affects only the join button, so an application to a gang that has filled up can still be
    // cancelled.
    const bool hasApplied = gang.applyState == ApplyState::Applyed;
    joinBtn->SetActive(!hasApplied);
    joinBtn->Get<Button>()->SetReady(!isFull);
    cancelApplyBtn->SetActive(hasApplied);
    applicationLetter->SetActive(hasApplied);
}

// --- List of gangs

void GangListWindow::Init() {
    OnClick(createGangBtn, {createGangMenu, [this] { createGangMenu->Show(); }});
    OnClick(quickJoinBtn, {this, &GangListWindow::OnQuickJoinBtnClick});
    SetRule(TextConfigType::GangRule);
    FullScreenWindow::Init();
}

// Only starts the request. The window itself appears in ShowMyGang, when it is known that the
// player has no gang.
void GangListWindow::Show() {
    if (NewFeatureOpenManager::CheckFeatureOpen(FeatureType::Gang)) RequestData();
}

void GangListWindow::RequestData() {
    UserInfo::gangManger->SendMyGangReq(UntilHidden(&GangListWindow::ShowMyGang));
}

// Also reached by a reload after a refusal, when the window is already open. A player who has
// become a member in the meantime then leaves for his gang.
void GangListWindow::ShowMyGang() {
    if (UserInfo::gangManger->IsInGang()) {
        GotoGang();
        return;
    }
    FullScreenWindow::Show();
    NotifyGuides();
}

// The dialog is closed along with the window, which also sets its badge back to the first.
void GangListWindow::Hide() {
    createGangMenu->Hide();
    FullScreenWindow::Hide();
}

void GangListWindow::GotoGang() {
    Hide();
    GameManager::m_instance->GoScene(GangSceneManager::SceneName);
}

// Draws the list as the manager holds it and requests nothing. The callers that use it after a
// reply rely on the manager having entered the new application state by then.
void GangListWindow::UpdateDisplay() {
    const std::vector<Gang>& gangs = UserInfo::gangManger->gangListModel.GangList;
    uiLable->gameObject->SetActive(gangs.empty());
    table->Show(gangs, [this](GangJoinItem& item, const Gang& gang) {
        item.SetData(gang);
        // The handlers keep the gang's number, not the reference, since the list may have been
        // replaced by the time of the click.
        OnClick(item.joinBtn, {this, [this, id = gang.gangId] { OnJoinBtnClickInItem(id); }});
        OnClick(item.cancelApplyBtn, {this, [this, id = gang.gangId] { OnCancelBtnClickInItem(id); }});
    });
}

void GangListWindow::OnJoinBtnClickInItem(int gangId) {
    UserInfo::gangManger->SendJoinGangRequest(gangId, UntilHidden(&GangListWindow::OnJoinGangResponse),
                                              UntilHidden(&GangListWindow::RequestData));
}

// Called with the result of a request to join a gang. After a refusal the player's membership is reloaded, since the
// leader of another gang may have accepted him in the meantime.
void GangListWindow::OnJoinGangResponse(JoinGangState result) {
    // There are three outcomes. An application that now waits for the leader only needs a redraw,
    // which swaps the buttons and hangs up the letter. A refusal leads to a reload. Whatever
    // remains means that the player is a member already.
    if (result == JoinGangState::ApplySuccess) return UpdateDisplay();
    if (ShowRefusal(result)) return RequestData();
    TipOption::ShowMessage(TextManger::JoinSucc, [this] { GotoGang(); });
}

void GangListWindow::OnCancelBtnClickInItem(int gangId) {
    UserInfo::gangManger->SendCancelGangApplyReq(gangId, UntilHidden(&GangListWindow::OnCancelGangApplyDone, gangId));
}

// There is no application to cancel if the leader has answered it in the meantime.
void GangListWindow::OnCancelGangApplyDone(CancelGangApplyState result, int gangId) {
    if (result == CancelGangApplyState::CencelSuccess) return UpdateDisplay();
    // The reply to the cancellation doesn't tell what the leader decided, so the membership is
    // requested again and the gang's number is passed on to find it in the new list.
    UserInfo::gangManger->SendMyGangReq(UntilHidden(&GangListWindow::OnApplicationAnswered, gangId));
}

// Works out the leader's answer from the reloaded data. A player in a gang was accepted. Otherwise
// a gang that is no longer listed was disbanded, one that still shows the application contradicts
// the failed cancellation and is reported as a data error, and any other has declined.
void GangListWindow::OnApplicationAnswered(int gangId) {
    const GangManager& manager = *UserInfo::gangManger;
    if (manager.IsInGang()) {
        TipOption::ShowMessage("帮主已同意主公的入帮申请，进入帮派", [this] { GotoGang(); });
        return;
    }
    const std::vector<Gang>& gangs = manager.gangListModel.GangList;
    const auto gang = std::ranges::find(gangs, gangId, &Gang::gangId);
    SimpleTip::ShowTip(gang == gangs.end()                       ? "这个帮派已经解散了"
                       : gang->applyState == ApplyState::Applyed ? TextManger::DataError
                                                                 : "帮主已婉拒主公的入帮申请");
    // The reload may have changed any of the gangs, not just this one.
    UpdateDisplay();
}

void GangListWindow::OnQuickJoinBtnClick() {
    UserInfo::gangManger->SendQuickJoinGangRequest(UntilHidden(&GangListWindow::OnQuickJoinGangResponse));
}

// A quick join has no waiting state: without a refusal the player is a member. After a refusal the
// list stays as it is, unlike after a refused application.
void GangListWindow::OnQuickJoinGangResponse(QuickJoinGangState result) {
    if (!ShowRefusal(result)) TipOption::ShowMessage(TextManger::QuickJoinSuc, [this] { GotoGang(); });
}

// Called by CreateGangMenu once its requirements are met. Nothing is checked again here.
void GangListWindow::CreateGang(const std::string& name, const std::string& badge) {
    UserInfo::gangManger->SendCreateGangRequest(name, badge, UntilHidden(&GangListWindow::OnCreateGangDone));
}

void GangListWindow::OnCreateGangDone(CreateGangState result) {
    // The reload takes the player to his gang if he turns out to belong to one by now.
    if (ShowRefusal(result)) return RequestData();
    GotoGang();
}

// --- Founding a gang

void CreateGangMenu::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(confirmBtn, {this, &CreateGangMenu::OnConfirmBtnClick});
    gangNameInput->onChange.Add({this, &CreateGangMenu::OnGangNameChange});
}

// The price is read anew at each opening and shown as 0 if the rules are missing.
void CreateGangMenu::Show() {
    const GangBaseConfig* rules = ConfigManager::gangBaseConfig.GetConfigById(1);
    diamondNum->Show(IconData::DiamondIcon, rules ? rules->createGangCost : 0);
    // Called by hand because the name is kept from the last time and opening the dialog doesn't
    // edit it.
    OnGangNameChange();
    FullScreenWindow::Show();
}

// Closing the dialog resets the badge, but keeps the typed name.
void CreateGangMenu::Hide() {
    badgeChoice->Show(1);
    FullScreenWindow::Hide();
}

// The conditions are evaluated while the chain is built, not when it is checked, so it has to be
// built anew for each attempt. All of them are evaluated even if an earlier one fails, so the name
// checks must cope with an empty name.
Requirements CreateGangMenu::FoundingRequirements(const GangBaseConfig& rules) const {
    const std::string& name = gangNameInput->text;
    // Copies the level instead of referring to the rules, since the handler is returned with the
    // requirements and outlives this call.
    const auto showNeededLevel = [level = rules.createGangUserLevel] {
        MessageBox::ShowMessage(TextManger::UserLevelNotEnough + std::to_string(level),
                                TextManger::GetTextByType(TextConfigType::NotEnoughLordLv), false, nullptr);
    };
    return Requirements()
        .Rule(UserInfo::lordInfo->level >= rules.createGangUserLevel, showNeededLevel)
        .Rule(!Text::IsBlank(name), TextManger::EmptyGangName)
        .Rule(PlayerNames::HasOnlyAllowedCharacters(name), PlayerNames::InvalidCharactersMessage)
        .Rule(ConfigManager::DiasbleWord.Allows(name) && !PlayerNames::IsForbidden(name),
              TextManger::ContainsDiableWord)
        .Funds(CurrencyType::Diamond, rules.createGangCost);
}

void CreateGangMenu::OnConfirmBtnClick() {
    // The trimmed name is written back first, so that the checks, the input field and the request
    // all use the same text: " Wolves " is founded as "Wolves".
    gangNameInput->text = std::string(Text::Trim(gangNameInput->text));
    const GangBaseConfig* rules = ConfigManager::gangBaseConfig.GetConfigById(1);
    // Without rules there is no price or level to check against, and the button does nothing.
    if (rules && FoundingRequirements(*rules).Check())
        window->CreateGang(gangNameInput->text, GangFlag::BadgeName(badgeChoice->Index()));
}

// --- The row of flags, and the dialog that founds a gang

namespace {

// FlagBottomY is the foot of the poles in the list. It results from the flag in GangJoinItem: 77 -
// 306 / 2 - 70 = -146. If that flag's place, height or extension changes, this value has to
// follow, or the empty pole in the background no longer stands level with the others.
constexpr float FlagBottomY = -146, GangWidth = 196;
constexpr float FlagsHeight = 562, FlagsCenterY = 0;

void DrawLetter(Painter& painter) {  // a letter on a gang's flagpole: the player has applied to this gang
    // The letter is slightly turned. Its string runs from the upper edge of the painting, at 50,
    // to the upper edge of the paper, at 28, where the seal painted last covers the knot.
    painter.Push({0, 0}, 6);
    painter.Line({0, 50}, {0, 28}, 2, 2, Ink::Red);
    painter.Shadow({2, -3}, {40, 56}, 2, 5, Ink::Black.Faded(0.5f));
    painter.Box({0, 0}, {40, 56}, 2, Color::Bytes(255, 248, 230), Color::Bytes(240, 224, 190));
    painter.Frame({0, -4}, {20, 34}, 1, 2, Ink::Red);
    painter.Ellipse({0, 22}, {7, 7}, Color::Bytes(214, 62, 50), Color::Bytes(160, 30, 26));
    painter.Pop();
}

void DrawGangsBackground(Painter& painter) {
    static const Garden::PeachTree peachTree(
        {{.path = {{480, 390}, {420, 330}, {320, 302}, {210, 318}, {100, 298}, {-30, 320}, {-160, 310}},
          .startWidth = 22,
          .endWidth = 4,
          .twigCount = 11,
          .seed = 3,
          .size = 0.8f,
          .bareFraction = 0.05f,
          .extension = {{488, 513}, {495, 465}, {495, 430}}}},
        [](glm::vec2 position) {
            // Leaves out the title's corner, the right edge and everything below 240. The cloths
            // in the list reach up to 77 + 153 = 230, so the twigs stay above them.
            return (position.x < -380 && position.y > 244) || position.x > 500 || position.y < 240;
        });
    Garden::DrawMeadow(painter, 4);
    peachTree.Draw(painter);
    Garden::DrawFallingPetals(painter, 24, 5, Time::RealIdleAnimationTime());
    // A free place with an empty flagpole, where the player can found a gang.
    Garden::DrawEmptySlot(painter, {-526, FlagBottomY}, {58, 17});
    Garden::DrawPole(painter, {-526, FlagBottomY}, 350, 9);
}

// One size for joining, cancelling and founding, so the button under the empty pole matches those
// under the flags. All of them are centred at y = -243.
GameObject* AddGangButton(Layout& ui, std::string_view text, Style style, const char* name) {
    GameObject* button = ui.Button(text, 148, 50, style);
    button->Get<Button>()->label->fontSize = 23;
    button->name = name;
    return button;
}

}  // namespace

// The list in GangListWindow finds this template by its path, so both must use the same text.
static const Template<GangJoinItem> gangJoinItem("Prefabs/UI/GangJoinItem", [](GangJoinItem& item, Layout& ui) {
    ui.Size(GangWidth, FlagsHeight);
    // Takes y in the window's coordinates and converts it to the item's, whose origin is at
    // FlagsCenterY. With 0 both agree; with 10, a y of 77 would become 67.
    const auto addAt = [&](float x, float y, const Layout::Build& build) { ui.At(x, y - FlagsCenterY, build); };
    addAt(7, 77, [&] { item.flag = GangFlag::Make(ui, {130, 306}, 70); });
    addAt(44, 152, [&] {
        ui.Background(Skin::Note, {.padding = 4}, [&] { item.level = ui.Text("10级", 18, Theme::TextOnDark); });
    });
    addAt(2, -116, [&] { item.mgr = ui.Piece(78); });
    addAt(0, -176, [&] { item.mgrName = ui.CenteredLabel(21, 180); });
    addAt(0, -202, [&] { item.member = ui.CenteredLabel(21, 120); });
    // Hangs the letter on the pole: the cloth's left edge is at 7 - 65 = -58, and half the pole's
    // width of 8.8 further left gives about -62. It is added after the flag to lie in front of it.
    addAt(-62, -40, [&] {
        auto* letter = ui.Add<Painting>(44, 100);
        letter->paint = DrawLetter;
        item.applicationLetter = letter->gameObject;
    });
    addAt(0, -243, [&] {
        // The two buttons share one place, as SetData activates exactly one of them.
        ui.Stack(148, 50, [&] {
            item.joinBtn = AddGangButton(ui, "加入", Style::Jade, "join");
            item.cancelApplyBtn = AddGangButton(ui, "取消申请", Style::Plain, "cancel");
        });
    });
});

static const Template<CreateGangMenu> createGangMenu("Prefabs/UI/CreateGangMenu", [](CreateGangMenu& menu, Layout& ui) {
    ui.FullScreen();
    // The badge row fills the whole screen with its background, so it is added before the paper.
    // Its right arrow is centred at 178, and the paper starts at 412 - 192 = 220.
    menu.badgeChoice = BadgeChoice::Make(ui, -210, -290);
    ui.At(412, 10, [&] {
        ui.Background(Skin::Paper, {.width = 384, .height = 430, .gap = 20, .padding = 28, .crossAlign = Align::Middle},
                      [&] {
                          ui.Title("创建帮派", 38);
                          ui.Space();
                          menu.gangNameInput = ui.Input("帮派名", 328, 58);
                          menu.gangNameInput->fontSize = 28;
                          menu.gangNameInput->maxLength = Gang::MaxNameLength;
                          menu.diamondNum = ui.Amount(46, 36);
                          ui.Space();
                          menu.confirmBtn = ui.Button("创建", 328, 80);
                          menu.confirmBtn->Get<Button>()->label->fontSize = 34;
                      });
    });
    ui.CornerButtons(menu.closeBtn);
});

static const Template<GangListWindow> gangListWindow("Prefabs/UI/GangListWindow", [](GangListWindow& window,
                                                                                     Layout& ui) {
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = DrawGangsBackground; });
    ui.At(-520, 298, [&] { ui.Text("帮派", 62); });
    // Starts at -420 to leave the strip on the left to the empty pole and its button, which don't
    // scroll with the flags. The height is that of one item, so the list only needs to scroll
    // sideways.
    ui.Area({-420, FlagsCenterY - FlagsHeight / 2}, {Screen::Edge, FlagsCenterY + FlagsHeight / 2}, [&] {
        auto* flagScroll =
            ui.Scroll([&] { window.table = ui.List<GangJoinItem>("Prefabs/UI/GangJoinItem", 0, {.gap = 0}); });
        window.table->cutsLastVisibleRow = true;
        flagScroll->isHorizontal = true;
    });
    ui.At(110, 60, [&] { window.uiLable = ui.Text("天下还没有帮派，主公不妨先立一面旗。", 28); });
    ui.At(-526, -243, [&] { window.createGangBtn = AddGangButton(ui, "创建帮派", Style::Plain, "createGangBtn"); });
    ui.At(-300, 306, [&] {  // not below the flags, where it would be hit instead of a gang's button
        window.quickJoinBtn = ui.Button("快速加入", 200, 54);
        window.quickJoinBtn->Get<Button>()->label->fontSize = 28;
    });
    ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);

    // Window and dialog point to each other: the window opens and closes the dialog, and the
    // dialog hands the checked name and badge to the window's CreateGang. Without the second link
    // confirming would have no window to call.
    window.createGangMenu = ui.Use<CreateGangMenu>("Prefabs/UI/CreateGangMenu");
    window.createGangMenu->window = &window;
});
