/*
 * Lets a gang member donate once a day and presents each donation as a tree with its rewards
 * hanging from it. RequestData fetches the day's state, ShowDone checks it, and UpdateDisplay
 * pairs the configured donations with the rows; a click goes through the same requirements again
 * before the request is sent. The scenery is painted from DonationTrees, and the template places
 * the widgets from the same table, so rewards and buttons stay with their trees.
 */
#include "social/gang/DonateListView.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "platform/scene/Time.h"
#include "platform/ui/Garden.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangTexts.h"

void DonateItem::Show(const GangDonateConfig& config, bool canDonate) {
    ShowRows(awardList, config.awardList,
             [](ItemAwardSlot& slot, const GangDonateAwardItem& award) { slot.ShowAward(award.itemId, award.count); });
    donationCost->Show(std::to_string(config.consumeType), config.consumeCount);
    donateBtnObj->Get<Button>()->SetReady(canDonate);
}

void DonateListView::RequestData() {
    UserInfo::gangManger->SendGangDonateInfoReq(UntilHidden(&DonateListView::ShowDone));
}

void DonateListView::ShowDone() {
    switch (UserInfo::gangManger->gangDonateInfo) {
        case GangDonateInfoState::NotDonateToday:
        case GangDonateInfoState::DonatedToday:
        case GangDonateInfoState::TodayExitSomeGang: UpdateDisplay(); break;
        default: HandleDataError(); break;
    }
}

void DonateListView::UpdateDisplay() {
    const GangDonateInfoState today = UserInfo::gangManger->gangDonateInfo;
    limitLb->text = today == GangDonateInfoState::DonatedToday        ? "今天已捐献，明天再来吧"
                    : today == GangDonateInfoState::TodayExitSomeGang ? "今天退出过帮派，明天再来捐献吧"
                                                                      : "每天可捐献一次";
    // Holds pointers into the config map, and the click handlers keep them too, so the map's
    // entries must stay in place while the rows are in use.
    std::vector<const GangDonateConfig*> donations;
    for (const auto& [level, config] : ConfigManager::gangDonateConfig.ConfigMap()) donations.push_back(&config);
    ShowRows(donateItemList, donations, [this](DonateItem& item, const GangDonateConfig* donation) {
        item.Show(*donation, DonationRequirements(*donation).AreMet());
        OnClick(item.donateBtnObj, {this, [this, donation] { OnDonateBtnClickInItem(*donation); }});
    });
}

// Used twice for one donation: UpdateDisplay asks AreMet for the button's state, and the click
// handler asks Check. The amounts are compared with >=, so 100 owned is enough for a price of 100.
Requirements DonateListView::DonationRequirements(const GangDonateConfig& donation) {
    const GangDonateInfoState today = UserInfo::gangManger->gangDonateInfo;
    return Requirements()
        .Time(today != GangDonateInfoState::TodayExitSomeGang, TextManger::NotAllowedJoinGangActivity)
        .Time(today != GangDonateInfoState::DonatedToday, "每天可捐献一次，明天再来吧")
        .Purchase(UserInfo::GetItemNum(donation.consumeType) >= donation.consumeCount,
                  donation.consumeType == ItemConfig::Gold ? TextManger::GoldNotEnough : TextManger::DiamondNotEnough);
}

void DonateListView::OnDonateBtnClickInItem(const GangDonateConfig& donation) {
    if (DonationRequirements(donation).Check())
        UserInfo::gangManger->SendGangDonateReq(donation.level, UntilHidden(&DonateListView::GangDonateDone));
}

void DonateListView::GangDonateDone(GangDonateState result) {
    // Comes before the refusal check, so the texts and buttons follow the manager's current state
    // after a refusal as well.
    UpdateDisplay();
    if (ShowRefusal(result)) return;
    SimpleTip::ShowTip(TextManger::DonateSuccess);
    // The petals must be set to full first: the template creates them with alpha 0, and an earlier
    // fade ends there too, so the tween alone would have nothing to fade.
    thankYouPetals->SetAlpha(1);
    TweenAlpha::Begin(thankYouPetals->gameObject, 6, 0);  // the petals that thank the donor fade out
}

// --- The trees: each donation is drawn as one, with its rewards as fruits

namespace {

struct DonationTree {
    glm::vec2 basePoint;
    glm::vec2 rewardOffsets[2];  // relative to basePoint
    float rewardSize;
};
// The rows go from the smallest tree to the largest, and their index also selects the limbs and
// the root scale in MakeDonationTree, so another row needs an entry in RootScales.
constexpr DonationTree DonationTrees[] = {{{-364, -152}, {{-54, 104}, {58, 116}}, 52},
                                          {{-40, -162}, {{-96, 190}, {100, 176}}, 62},
                                          {{378, -170}, {{-134, 286}, {136, 280}}, 74}};

Garden::PeachTree MakeDonationTree(size_t treeIndex) {
    const glm::vec2 basePoint = DonationTrees[treeIndex].basePoint;
    // Takes the path by value and turns its copy from tree to view coordinates: {4, 60} in the
    // first tree becomes -364 + 4 and -152 + 60, so (-360, -92).
    const auto treePath = [&](Ink::Polyline path, float size = 1) {
        for (glm::vec2& point : path) point = basePoint + point * size;
        return path;
    };
    using Limb = Garden::PeachTree::Limb;
    std::vector<Limb> limbs;
    if (treeIndex == 0) {
        limbs = {Limb{treePath({{0, -4}, {4, 60}, {-6, 120}, {6, 176}}), 11, 4, 3, 3, 0.62f, 0.45f},
                 Limb{treePath({{-2, 84}, {34, 118}, {78, 126}}), 6, 3, 2, 5, 0.6f, 0.5f},
                 Limb{treePath({{0, 62}, {-30, 98}, {-76, 104}}), 6, 3, 2, 6, 0.6f, 0.5f}};
    } else if (treeIndex == 1) {
        limbs = {Limb{treePath({{0, -4}, {-8, 70}, {10, 140}, {-4, 220}, {8, 290}}), 26, 7, 4, 11, 0.85f, 0.5f},
                 Limb{treePath({{4, 128}, {50, 176}, {106, 184}, {154, 206}}), 13, 4, 5, 12, 0.8f, 0.3f},
                 Limb{treePath({{4, 150}, {-46, 196}, {-100, 196}, {-148, 222}}), 13, 4, 5, 13, 0.8f, 0.3f}};
    } else {
        limbs = {
            Limb{treePath({{2, 10}, {-8, 90}, {16, 170}, {-10, 250}, {-2, 330}, {14, 400}}), 58, 14, 4, 1, 1, 0.6f},
            Limb{treePath({{4, 190}, {60, 262}, {140, 286}, {214, 330}}), 30, 6, 6, 23, 1, 0.25f},
            Limb{treePath({{0, 216}, {-70, 290}, {-150, 292}, {-226, 330}}), 30, 6, 6, 24, 1, 0.25f},
            Limb{treePath({{0, 300}, {60, 372}, {120, 408}}), 18, 5, 4, 25, 0.95f, 0.3f},
            Limb{treePath({{0, 310}, {-60, 380}, {-130, 420}}), 18, 5, 4, 26, 0.95f, 0.3f}};
    }
    // One root outline serves all three trees. At 0.2 its left tip at -128 lies 25.6 to the left
    // of the first tree's base; at 1 it lies the full 128 from the last one's.
    constexpr float RootScales[] = {0.2f, 0.45f, 1};
    const Ink::Polyline roots{{-20, 84}, {-34, 40}, {-66, 12}, {-128, 0}, {-70, -8}, {-34, -2}, {0, -14},
                              {36, -2},  {74, -8},  {130, 0},  {70, 12},  {32, 40},  {12, 84}};
    return Garden::PeachTree(
        limbs, [](glm::vec2 position) { return (position.x > 530 && position.y > 250) || position.x < -490; },
        treePath(roots, RootScales[treeIndex]));
}

void DrawTrees(Painter& painter) {
    // Built on the first call and kept, so later frames only draw the trees.
    static const std::array trees{MakeDonationTree(0), MakeDonationTree(1), MakeDonationTree(2)};
    Garden::DrawMeadow(painter, 6);
    for (size_t i = 0; i < trees.size(); ++i) {
        // Shadows grow with the rewards: 74 / 60 gives the last tree about 148 by 25. Each is
        // drawn before its tree so that the trunk covers it.
        const float scale = DonationTrees[i].rewardSize / 60;
        painter.Ellipse(DonationTrees[i].basePoint, glm::vec2(120, 20) * scale, Ink::Black.WithAlpha(0.35f),
                        Ink::Black.WithAlpha(0));
        trees[i].Draw(painter);
    }
    Garden::DrawFallingPetals(painter, 24, 31, Time::RealIdleAnimationTime());
}

// A reward that hangs on a thread, with its count below.
ItemAwardSlot* AddReward(Layout& ui, float size) {
    const float threadLength = size * 0.7f;
    auto* threadPainting = ui.Add<Painting>(size, threadLength);
    threadPainting->paint = [threadLength](Painter& painter) {
        painter.Line({0, threadLength / 2}, {0, -threadLength / 2}, 2.4f, 2.4f, Ink::Red);
    };
    auto* slot = threadPainting->gameObject->Add<ItemAwardSlot>();
    // Offsets count from the thread's middle: half the thread plus half the icon makes the icon's
    // top touch the thread's end. For size 52 that is 18.2 + 26 = 44.2 down.
    ui.InFrontOf(threadPainting->gameObject, 0, -(threadLength + size) / 2,
                 [&] { slot->icon = ui.Sprite(size, size); });
    ui.InFrontOf(threadPainting->gameObject, 0, -threadLength / 2 - size - 16,
                 [&] { slot->numLb = ui.CenteredLabel(24, size + 30); });
    slot->tipDisplay = slot->icon->gameObject->Add<ItemTipDisplay>();
    return slot;
}

}  // namespace

static const Template<DonateListView> donateListView("Prefabs/UI/DonateListView", [](DonateListView& view, Layout& ui) {
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = DrawTrees; });
    for (const DonationTree& tree : DonationTrees) {
        ui.At(0, 0, [&] {
            ui.Stack(1, 1, [&] {
                auto* item = ui.Here()->Add<DonateItem>();
                view.donateItemList.push_back(item);
                for (const glm::vec2 rewardOffset : tree.rewardOffsets) {
                    // The thread is 0.7 sizes long and placed by its middle, so going down 0.35
                    // sizes hangs its upper end on the offset point. For the first reward 104 -
                    // 18.2 puts the middle 85.8 above the base.
                    const glm::vec2 position = tree.basePoint + rewardOffset - glm::vec2(0, tree.rewardSize * 0.35f);
                    ui.At(position.x, position.y, [&] { item->awardList.push_back(AddReward(ui, tree.rewardSize)); });
                }
                ui.At(tree.basePoint.x, -258,
                      [&] { item->donateBtnObj = ui.Button("", 200 + tree.rewardSize * 0.6f, 92); });
                // The item is already in the list, so the count starts at 1: donateBtn1 to
                // donateBtn3.
                item->donateBtnObj->name = "donateBtn" + std::to_string(view.donateItemList.size());
                ui.InFrontOf(item->donateBtnObj, 0, 19, [&] { ui.Text("捐献", 30); });
                ui.InFrontOf(item->donateBtnObj, 0, -20, [&] { item->donationCost = ui.Amount(28, 25); });
            });
        });
    }
    ui.At(0, -332, [&] { view.limitLb = ui.CenteredLabel(22, 400); });
    ui.At(0, 0, [&] {
        auto* petalPainting = ui.Add<Painting>(1, 1);
        petalPainting->paint = [](Painter& painter) {
            Garden::DrawFallingPetals(painter, 260, 41, 3 * Time::RealIdleAnimationTime());
        };
        petalPainting->SetAlpha(0);
        view.thankYouPetals = petalPainting;
    });
});
