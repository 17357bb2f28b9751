/*
 * Shows the benefits of one VIP level at a time and lets the player leaf through the levels. The
 * shown level, _vipLv, is separate from the player's own level in ChargeMgr, and UpdateDisplay
 * compares the two to mark the seals. Turning a page goes through Show, which limits the level and
 * redraws. Each line of the level's description becomes one VipBenefitItem with a seal and
 * coloured numbers. Build creates the page, and Init must follow before the arrows work.
 */
#include "login/payment/VipDescWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/ui/PageIndicator.h"
#include "config/ConfigManager.h"
#include "config/economy/VipConfig.h"
#include "config/texts/TextConfig.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/VipSeal.h"
#include "platform/base/Text.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Label.h"
#include "player/UserInfo.h"

void VipDescWindow::Init() {
    OnClick(preBtn, {this, [this] { TurnPage(-1); }});
    OnClick(nextBtn, {this, [this] { TurnPage(1); }});
}

void VipDescWindow::Show(int curVipLv) {
    // Keeps the level valid for both callers: a player below VipLvMin sees the first page, and
    // TurnPage may step past either end.
    _vipLv = std::clamp(curVipLv, VipConfig::VipLvMin, VipConfig::VipLvMax);
    gameObject->SetActive(true);
    UpdateDisplay();
}

void VipDescWindow::TurnPage(int step) {
    Fade::FadeChange(gameObject);
    Show(_vipLv + step);
}

// The keyword of a benefit, whose first character is drawn on its seal.
static std::string_view BenefitTitle(std::string_view benefit) {
    // The first match in this list wins, not the first in the text, so a benefit with both 体力 and
    // 充值 gets 充值.
    for (const char* subject : {"充值", "体力", "精英", "矿产", "奴隶", "签到", "加速", "基金"}) {
        if (benefit.find(subject) != std::string_view::npos) return subject;
    }
    // Points into the caller's text, so the result must not outlive it.
    return benefit;
}

// Colours each run of digits and copies the rest. In "+20%", the first round copies "+" and
// colours "20", and the second copies "%". When a search finds nothing, min turns the result into
// the end of the text. Chinese characters stay whole, since no byte of them in UTF-8 equals a
// digit.
static std::string HighlightNumbers(std::string_view text) {
    constexpr std::string_view Digits = "0123456789";
    std::string result;
    while (!text.empty()) {
        const size_t numberStart = std::min(text.find_first_of(Digits), text.size());
        const size_t numberEnd = std::min(text.find_first_not_of(Digits, numberStart), text.size());
        result += text.substr(0, numberStart);
        if (numberStart < numberEnd)
            result += EngineUtils::ColorSurrondText(Theme::Good, text.substr(numberStart, numberEnd - numberStart));
        text.remove_prefix(numberEnd);
    }
    return result;
}

void VipBenefitItem::Show(const std::string& benefit) {
    const std::string plainText = Label::WithoutTags(benefit);  // a tag may contain digits
    icon->name = BenefitTitle(plainText);
    text->text = HighlightNumbers(plainText);
}

void VipDescWindow::UpdateDisplay() {
    // The arrows are set before the config is looked up, so the player can still leave a level
    // without an entry.
    preBtn->SetActive(_vipLv > VipConfig::VipLvMin);
    nextBtn->SetActive(_vipLv < VipConfig::VipLvMax);
    const VipConfig* config = ConfigManager::vipConfig.GetConfigByID(_vipLv);
    if (!config) return;
    const int currentLevel = UserInfo::chargeMgr->VipLv;
    shownLevelSeal->level = _vipLv;
    // For a player at level 3, page 3 shows a reached, highlighted seal beside an unreached 4. On
    // page 2 both seals, 2 and 3, are reached.
    shownLevelSeal->isReached = _vipLv <= currentLevel;
    shownLevelSeal->isHighlighted = _vipLv == currentLevel;
    // The last level has no successor, so the second seal disappears there.
    nextLevelSeal->gameObject->SetActive(_vipLv < VipConfig::VipLvMax);
    nextLevelSeal->level = _vipLv + 1;
    nextLevelSeal->isReached = _vipLv < currentLevel;
    nameLb->text = EngineUtils::GetVipLvStr(config->lv);
    currentLevelMark->SetActive(_vipLv == currentLevel);
    benefits->Show(Text::Split(ConfigManager::textConfig.GetConfigByID(config->descId), "\n"), &VipBenefitItem::Show);
}

// Must fit the card in Build: a page of 1048 minus the box of 530 and the spacing of 22 leaves
// 496, and the padding of 22 on both sides leaves 452.
static constexpr float BenefitWidth = 452;

static const Template<VipBenefitItem> vipBenefit("Prefabs/UI/VipBenefitItem", [](VipBenefitItem& item, Layout& ui) {
    ui.Size(BenefitWidth, 46);
    ui.Row({.width = BenefitWidth, .gap = 12}, [&] {
        item.icon = ui.Sprite(46, 46);
        // The icon of 46 and the gap of 12 take the 58 that are subtracted.
        item.text = ui.Label(26, BenefitWidth - 58);
    });
});

VipDescWindow* VipDescWindow::Build(Layout& ui, float width, float height) {
    constexpr float BenefitsBoxWidth = 530, BoxSpacing = 22;
    const float cardWidth = width - BenefitsBoxWidth - BoxSpacing;
    VipDescWindow* page = nullptr;
    ui.Stack(width, height, [&] {
        // The component sits on the object that holds the whole page, so Hide also removes the
        // arrows.
        page = ui.Here()->Add<VipDescWindow>();
        // Positions count from the centre of the page. With a width of 1048, the box is centred at
        // -259 and the card at 276, which leaves 22 between them.
        ui.At((BenefitsBoxWidth - width) / 2, 0, [&] {
            ui.Lacquer({.width = BenefitsBoxWidth, .height = height}, [&] {
                ui.At(-117, 14, [&] { page->shownLevelSeal = ui.Add<VipSeal>(200, 200); });
                ui.At(131, 14, [&] { page->nextLevelSeal = ui.Add<VipSeal>(200, 200); });
                page->nextLevelSeal->isDimmed = true;
                ui.At(-117, -130, [&] { page->nameLb = ui.CenteredLabel(38, 230, Ink::Light); });
                ui.At(-117, -170, [&] {
                    page->currentLevelMark = ui.Text("当前等级", 25, Color::Bytes(134, 210, 178))->gameObject;
                });
            });
        });
        ui.At((width - cardWidth) / 2, 0, [&] {
            ui.Card({.width = cardWidth, .height = height, .padding = 22}, [&] {
                page->benefits = Repeater<VipBenefitItem>::Make(
                    ui, "Prefabs/UI/VipBenefitItem", {.width = BenefitWidth, .height = height - 44, .gap = 17});
            });
        });
        // The arrows stand outside the page, whose edges are 524 from the centre at that width.
        page->preBtn = PageIndicator::BuildArrow(ui, {-586, 0}, Skin::ArrowLeft, "preVipBtn");
        page->nextBtn = PageIndicator::BuildArrow(ui, {578, 0}, Skin::ArrowRight, "nextVipBtn");
    });
    return page;
}
