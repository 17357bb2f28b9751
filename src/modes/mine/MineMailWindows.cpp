#include "modes/mine/MineMailWindows.h"

#include "app/GameFactory.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipPool.h"
#include "config/social/MailConfig.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineStore.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/mine/Rock.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"

// --- Reports

// A long phrase goes on in the next column.
static std::string Columns(const std::string& text) {
    constexpr size_t Longest = 11;
    std::string columns;
    for (const std::string& phrase : Text::Split(UprightText::Phrases(text), "\n")) {
        size_t count = 0;
        for (const char32_t character : Text::Characters(phrase)) {
            if (count++ == Longest) columns += '\n', count = 1;
            Text::Append(columns, character);
        }
        columns += '\n';
    }
    columns.pop_back();
    return columns;
}

void MineBattleMailView::Show(const std::shared_ptr<MineBattleMail>& mail) {
    const MailConfig* config = mail->config();
    const std::string enemy = mail->dynamicContent.empty() ? "" : "【" + mail->dynamicContent.front() + "】";
    titleLb->text = config ? config->title : "";
    contentLb->text =
        config ? Columns(Format(config->content, TextManger::GetMineTitle(mail->relatedMineType), enemy)) : "";
    resultSp->name = config && config->typeId == WinType ? IconData::WinLb : IconData::LoseLb;
    AwardObj::ShowAwardList(lostList, mail->lostItemList);
}

MineBattleMailView* GameFactory::CreateMineBattleMailItemView() {
    return CreateUIOBJ<MineBattleMailView>("MineBattleMailItem");
}

void MineBattleMailWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(deleteBtn, {this, &MineBattleMailWindow::OnDelete});
}

void MineBattleMailWindow::Show() {
    mails->Clear();
    noMailObj->SetActive(false);
    MineWorldInfo::Instance().GetMineBattleMail(UntilHidden(&MineBattleMailWindow::UpdateDiplay));
    FullScreenWindow::Show();
}

// All of them count as read, also those that are out of sight.
void MineBattleMailWindow::UpdateDiplay() {
    std::vector<std::shared_ptr<MineBattleMail>> shown;
    for (const auto& [id, mail] : MineWorldInfo::Instance().battleMailMap) {
        mail->UpdateState(MailState::Read);
        shown.push_back(mail);
    }
    noMailObj->SetActive(shown.empty());
    deleteBtn->SetActive(!shown.empty());
    mails->Show(shown, &MineBattleMailView::Show);
}

void MineBattleMailWindow::OnDelete(GameObject*) {
    const Handler<> redraw = UntilHidden(&MineBattleMailWindow::UpdateDiplay);
    MineWorldInfo::Instance().DeleteAllBattleMail({this, [redraw](StandardStatus status) {
                                                       if (status != StandardStatus::Success) return;
                                                       SimpleTip::ShowTip(TextManger::DeleteSuccess);
                                                       redraw();
                                                   }});
}

// --- Yields

void MineRewardMailView::OnCreate() {
    OnClick(getBtn, {this, &MineRewardMailView::GetAward});
}

void MineRewardMailView::Show(const std::shared_ptr<MineRewardMail>& mail, MineRewardMailWindow& window) {
    m_mail = mail;
    m_window = &window;
    icon->type = mail->relatedMineType;
    titleLb->text = TextManger::GetMineTitle(mail->relatedMineType);
    contentLb->text = mail->config() ? Format(mail->config()->content, mail->occupyHour) : "";
    AwardObj::ShowAwardList(awardList, mail->attachmentViewModel());
}

void MineRewardMailView::GetAward(GameObject*) {
    if (m_mail) m_window->Claim(m_mail);
}

MineRewardMailView* GameFactory::CreateMineRewardMailView() {
    return CreateUIOBJ<MineRewardMailView>("MineRewardMailItem");
}

void MineRewardMailWindow::Show() {
    MineWorldInfo::Instance().GetMineRewardMail(UntilHidden(&MineRewardMailWindow::UpdateDisplay));
}

void MineRewardMailWindow::UpdateDisplay() {
    std::vector<std::shared_ptr<MineRewardMail>> shown;
    for (const auto& [id, mail] : MineWorldInfo::Instance().awardMailMap) shown.push_back(mail);
    noMailObj->SetActive(shown.empty());
    FullScreenWindow::Show();
    mails->Show(
        shown, [this](MineRewardMailView& row, const std::shared_ptr<MineRewardMail>& mail) { row.Show(mail, *this); });
}

void MineRewardMailWindow::Claim(const std::shared_ptr<MineRewardMail>& mail) {
    const Handler<> redraw = UntilHidden(&MineRewardMailWindow::UpdateDisplay);
    MineWorldInfo& world = MineWorldInfo::Instance();
    mail->GetAttachment({&world,
                         [=, &world] {
                             SimpleTip::ShowTip(TextManger::GetSuccess);
                             world.GetMineReward(*mail);
                             redraw();
                         }},
                        {&world, [=, &world] { world.DoubtMineReward(*mail, redraw); }});
}

// --- How they look

static void BuildStore(FullScreenWindow& window, Layout& ui, const char* title, const char* nothing,
                       GameObject*& noMailObj, const Layout::Build& list) {
    ui.Screen(window, [&] {
        ui.At(0, 0, [&] { ui.Add<DeepRock>(1280, 720); });
        ui.At(0, -12, [&] { ui.Add<StoreRoom>(1250, 700); });
        ui.At(0, 262, [&] { ui.Text(title, 46, Color::Bytes(250, 226, 168)); });
        ui.At(0, -20, list);
        ui.At(0, 10, [&] { noMailObj = ui.Text(nothing, 28, Theme::OnDark)->gameObject; });
        ui.Corner(window.closeBtn);
    });
}

static const Template<MineBattleMailView> mineBattleMailItem(
    "Prefabs/UI/MineBattleMailItem", [](MineBattleMailView& row, Layout& ui) {
        ui.Size(236, 440);
        ui.At(0, 0, [&] { ui.Add<ReportSlip>(226, 430); });
        ui.At(82, 172, [&] { row.resultSp = ui.Sprite(42, 42); });
        ui.At(84, 20, [&] { row.titleLb = ui.UprightText(30, 240); });
        ui.At(-26, 66, [&] { row.contentLb = ui.UprightText(21, 262); });
        ui.At(-26, -116, [&] {
            ui.Row({.gap = 4},
                   [&] { row.lostList = ui.Repeat(2, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); }); });
        });
    });

static const Template<MineBattleMailWindow> mineBattleMailWindow(
    "Prefabs/UI/MineBattleMailWindow", [](MineBattleMailWindow& window, Layout& ui) {
        BuildStore(window, ui, "战报", "矿山平安无事", window.noMailObj, [&] {
            ui.Scroll({.width = 1010, .height = 470}, [&] {
                window.mails = ui.List<MineBattleMailView>("Prefabs/UI/MineBattleMailItem", 4,
                                                           {.gap = 14, .align = Align::Middle});
            });
            ui.At(-440, 282, [&] { window.deleteBtn = ui.Button("全部删除", 140, 50, Style::Dark); });
        });
    });

static const Template<MineRewardMailView> mineRewardMailItem(
    "Prefabs/UI/MineRewardMailItem", [](MineRewardMailView& row, Layout& ui) {
        ui.Size(250, 400);
        ui.At(0, 128, [&] { row.icon = ui.Add<OreBasket>(190, 140); });
        row.icon->isGlowing = true;
        ui.At(0, 44, [&] { row.titleLb = ui.Centred(24, 240, Color::Bytes(250, 226, 168)); });
        ui.At(0, -24,
              [&] { row.awardList = ui.Repeat(1, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); }); });
        ui.At(0, -100, [&] { row.contentLb = ui.Paragraph(16, 220, 50); });
        ui.At(0, -162, [&] { row.getBtn = ui.Button("收 取", 170, 56); });
    });

static const Template<MineRewardMailWindow> mineRewardMailWindow(
    "Prefabs/UI/MineRewardMailWindow", [](MineRewardMailWindow& window, Layout& ui) {
        BuildStore(window, ui, "矿产", "矿产还在路上，过些时候再来看看", window.noMailObj, [&] {
            ui.Scroll({.width = 1010, .height = 470}, [&] {
                window.mails =
                    ui.List<MineRewardMailView>("Prefabs/UI/MineRewardMailItem", 4, {.gap = 2, .align = Align::Middle});
            });
        });
    });
