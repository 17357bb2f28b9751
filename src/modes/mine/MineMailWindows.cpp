/*
 * Shows the two kinds of mail about mines: battle reports, and yields that the player collects.
 * Both windows load their mails through MineWorldInfo and draw their lists from its maps, so a
 * redraw after a deletion or a claim shows what the maps then hold. A row with a yield passes its
 * click to the window, which does the claiming. The templates at the end build the widgets that
 * the rows and windows rely on.
 */
#include "modes/mine/MineMailWindows.h"

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipPool.h"
#include "config/social/MailConfig.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/scenery/LampRoom.h"
#include "modes/mine/scenery/MineStore.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"

// --- Battle reports

void MineBattleMailView::Show(const std::shared_ptr<MineBattleMail>& mail) {
    // The config may be missing. The report then has neither title nor text and is shown as a
    // defeat.
    const MailConfig* config = mail->config();
    // The first entry is the enemy's name. Without one, the brackets are left out as well.
    const std::string enemy = mail->dynamicContent.empty() ? "" : "【" + mail->dynamicContent.front() + "】";
    titleLb->text = config ? config->title : "";
    // The mine's title and the enemy's name are put into the text before it is divided into
    // columns, so their length counts for the division.
    contentLb->text = config ? VerticalText::PhrasesInColumns(
                                   Format(config->content, TextManger::GetMineTitle(mail->relatedMineType), enemy))
                             : "";
    const bool isWon = config && config->typeId == WinType;
    resultIcon->name = isWon ? IconData::WinLb : IconData::LoseLb;
    reportSlip->sealColor = isWon ? Ink::Red : Color::Bytes(104, 92, 78);
    AwardObj::ShowAwardList(lostItemList, mail->lostItemList);
}

MineBattleMailView* GameFactory::CreateMineBattleMailItemView() {
    return CreateUIOBJ<MineBattleMailView>("MineBattleMailItem");
}

void MineBattleMailWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(deleteAllBtn, {this, &MineBattleMailWindow::OnDelete});
}

void MineBattleMailWindow::Show() {
    FullScreenWindow::Show();
    noMailObj->SetActive(false);  // hidden until the list is loaded
    RequestData();
}

void MineBattleMailWindow::RequestData() {
    MineWorldInfo::Instance().GetMineBattleMail(UntilHidden(&MineBattleMailWindow::UpdateDisplay));
}

// Shows the battle reports and marks all of them as read, including those that aren't scrolled into view.
void MineBattleMailWindow::UpdateDisplay() {
    MineWorldInfo::Instance().MarkBattleMailsRead();
    std::vector<std::shared_ptr<MineBattleMail>> mailList;
    for (const auto& [id, mail] : MineWorldInfo::Instance().battleMailMap) mailList.push_back(mail);
    noMailObj->SetActive(mailList.empty());
    deleteAllBtn->SetActive(!mailList.empty());
    // The list takes the mails and a method that fills one row with one mail.
    mails->Show(mailList, &MineBattleMailView::Show);
}

void MineBattleMailWindow::OnDelete() {
    // Made before the request, so that the redraw is dropped if the window is closed meanwhile.
    // The tip is tied to the window object and still appears.
    const Handler<> updateDisplay = UntilHidden(&MineBattleMailWindow::UpdateDisplay);
    MineWorldInfo::Instance().DeleteAllBattleMail(
        {this, [updateDisplay](StandardStatus status) {
             SimpleTip::ShowTip(status == StandardStatus::Success ? TextManger::DeleteSuccess : TextManger::DataError);
             // Also done after a failure, so that the list agrees with the stored mails in either
             // case.
             updateDisplay();
         }});
}

// --- Yields to collect

void MineRewardMailView::OnCreate() {
    OnClick(getBtn, {this, &MineRewardMailView::GetAward});
}

// Keeps the mail and the window for the later click. Another call replaces both, so a row can be
// used for a different mail.
void MineRewardMailView::Show(const std::shared_ptr<MineRewardMail>& mail, MineRewardMailWindow& window) {
    m_mail = mail;
    m_window = &window;
    icon->type = mail->relatedMineType;
    titleLb->text = TextManger::GetMineTitle(mail->relatedMineType);
    contentLb->text = mail->config() ? Format(mail->config()->content, mail->occupyHour) : "";
    AwardObj::ShowAwardList(awardList, mail->attachmentViewModel());
}

void MineRewardMailView::GetAward() {
    // The button exists before the row has been given a mail.
    if (m_mail) m_window->Claim(m_mail);
}

MineRewardMailView* GameFactory::CreateMineRewardMailView() {
    return CreateUIOBJ<MineRewardMailView>("MineRewardMailItem");
}

void MineRewardMailWindow::RequestData() {
    MineWorldInfo::Instance().GetMineRewardMail(UntilHidden(&MineRewardMailWindow::OnMailsLoaded));
}

// The window is shown when the reply has arrived, whereas the window for battle reports opens
// first and hides its empty text until then.
void MineRewardMailWindow::OnMailsLoaded() {
    FullScreenWindow::Show();
}

void MineRewardMailWindow::UpdateDisplay() {
    std::vector<std::shared_ptr<MineRewardMail>> mailList;
    for (const auto& [id, mail] : MineWorldInfo::Instance().awardMailMap) mailList.push_back(mail);
    noMailObj->SetActive(mailList.empty());
    // Each row also receives this window, since its button needs it to call Claim.
    mails->Show(mailList, [this](MineRewardMailView& row, const std::shared_ptr<MineRewardMail>& mail) {
        row.Show(mail, *this);
    });
}

// Both outcomes are tied to MineWorldInfo and not to this window, so a reward is still credited if
// the player closes the window before the reply. Only the redraw depends on the window being open.
// After a failure, CheckIfRewardIsClaimed receives the redraw, because the mail's state has to be
// settled first.
void MineRewardMailWindow::Claim(const std::shared_ptr<MineRewardMail>& mail) {
    const Handler<> updateDisplay = UntilHidden(&MineRewardMailWindow::UpdateDisplay);
    MineWorldInfo& world = MineWorldInfo::Instance();
    mail->GetAttachment({&world,
                         [=, &world] {
                             // The lambda holds its own copy of the shared pointer, so the mail
                             // stays alive until the reply.
                             SimpleTip::ShowTip(TextManger::GetSuccess);
                             world.GetMineReward(*mail);
                             // Comes after GetMineReward, because the redraw reads the map of
                             // mails again.
                             updateDisplay();
                         }},
                        {&world, [=, &world] { world.CheckIfRewardIsClaimed(*mail, updateDisplay); }});
}

// --- Widget templates of both mail windows

constexpr Color TextOnRockColor = Color::Bytes(250, 226, 168);

// The common layout of both mail windows: a room with a lamp, and a horizontal list.
static void BuildMailWindow(FullScreenWindow& window, Layout& ui, const char* title, const char* emptyText, float lampX,
                            GameObject*& noMailObj, const Layout::Build& list) {
    // The lamp and the text for an empty list get the same x, so they stay in line in both
    // windows.
    ui.Add<LampRoom>(Screen::Full, Screen::Full)->lampX = lampX;
    ui.At(-574, 172, [&] { ui.VerticalText(title, 60, TextOnRockColor); });
    // The view is 1056 wide and as high as a row, 610. About two and a half battle reports of
    // width 416 fit into it, but just one yield of width 900.
    ui.At(112, -25, [&] { ui.Scroll({.width = 1056, .height = 610}, list)->isHorizontal = true; });
    ui.At(lampX, 10, [&] { noMailObj = ui.Text(emptyText, 30, Theme::TextOnDark)->gameObject; });
    ui.CornerButtons(window.closeBtn);
}

static const Template<MineBattleMailView> mineBattleMailItem(
    "Prefabs/UI/MineBattleMailItem", [](MineBattleMailView& row, Layout& ui) {
        ui.Size(416, 610);
        ui.At(0, 5, [&] { row.reportSlip = ui.Add<ReportSlip>(300, 516); });
        ui.At(104, 197, [&] { row.resultIcon = ui.Sprite(62, 62); });
        ui.At(104, 18, [&] { row.titleLb = ui.VerticalText(44, 270); });
        ui.At(-32, 16, [&] {
            row.contentLb = ui.Add<VerticalText>(190, 416);
            row.contentLb->fontSize = 23;
        });
        ui.At(-86, -80, [&] {
            ui.Column({.width = 120, .height = 220, .gap = 6, .align = Align::End}, [&] {
                // A report has two slots for lost items.
                row.lostItemList = ui.Repeat(2, [&](int) {
                    return ui.Add<AwardObj>({.width = 120, .gap = 2, .crossAlign = Align::Middle}, [&] {
                        // Add hasn't returned yet while this lambda runs, so the new AwardObj is
                        // fetched from the object being built.
                        auto* slot = ui.Here()->Get<AwardObj>();
                        slot->icon = ui.Sprite(68, 68);
                        slot->numLb = ui.CenteredLabel(26, 120);
                    });
                });
            });
        });
    });

static const Template<MineBattleMailWindow> mineBattleMailWindow(
    "Prefabs/UI/MineBattleMailWindow", [](MineBattleMailWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            BuildMailWindow(window, ui, "战报", "矿山平安无事", 0, window.noMailObj, [&] {
                window.mails = ui.List<MineBattleMailView>("Prefabs/UI/MineBattleMailItem", 0, {.gap = 0});
            });
            // Placed outside the scrolled list, so it stays put while the reports move.
            ui.At(-564, -250, [&] { window.deleteAllBtn = ui.Button("全部删除", 140, 66, Style::Dark); });
            window.deleteAllBtn->Get<Button>()->label->fontSize = 28;
        });
    });

static const Template<MineRewardMailView> mineRewardMailItem(
    "Prefabs/UI/MineRewardMailItem", [](MineRewardMailView& row, Layout& ui) {
        ui.Size(900, 610);
        ui.At(-222, -96, [&] { row.icon = ui.Add<OreBasket>(400, 290); });
        ui.At(232, -1, [&] {
            ui.Column({.width = 340, .height = 412, .gap = 26}, [&] {
                row.titleLb = ui.Label(42, 340, TextOnRockColor);
                ui.Row({.width = 340, .gap = 20}, [&] {
                    // A yield has a single slot. The row itself becomes the AwardObj, and its icon
                    // and number are created inside it.
                    row.awardList = {ui.Here()->Add<AwardObj>()};
                    row.awardList[0]->icon = ui.Sprite(84, 84);
                    row.awardList[0]->numLb = ui.Label(62, 236, Theme::TextOnDark);
                });
                row.contentLb = ui.Paragraph(26, 340, 76);
                ui.Space();
                row.getBtn = ui.Button("收 取", 320, 84);
                row.getBtn->Get<Button>()->label->fontSize = 36;
            });
        });
    });

static const Template<MineRewardMailWindow> mineRewardMailWindow(
    "Prefabs/UI/MineRewardMailWindow", [](MineRewardMailWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            BuildMailWindow(window, ui, "矿产", "矿产还在路上，过些时候再来看看", -188, window.noMailObj, [&] {
                window.mails = ui.List<MineRewardMailView>("Prefabs/UI/MineRewardMailItem", 0, {.gap = 0});
            });
        });
    });
