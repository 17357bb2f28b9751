#include "social/gang/DonateListView.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "platform/scene/Time.h"
#include "platform/ui/Garden.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangTexts.h"

void DonateItem::Show(const GangDonateConfig& config, bool canDonate) {
    ShowRows(awardList, config.awardList,
             [](ItemAwardSlot& slot, const GangDonateAwardItem& award) { slot.ShowAward(award.itemId, award.count); });
    consume->Show(std::to_string(config.consumeType), config.consumeCount);
    donateBtnObj->Get<Button>()->SetReady(canDonate);
}

void DonateListView::FetchAnew() {
    UserInfo::gangManger->SendGangDonateInfoReq(UntilHidden(&DonateListView::ShowDone));
}

void DonateListView::ShowDone() {
    if (UserInfo::gangManger->gangDonateInfo == GangDonateInfoState::DataError) {
        TellDataError();
    } else {
        UpdateDisplay();
    }
}

void DonateListView::UpdateDisplay() {
    const bool canDonate = UserInfo::gangManger->gangDonateInfo != GangDonateInfoState::DonatedToday;
    std::vector<const GangDonateConfig*> gifts;
    for (const auto& [level, config] : ConfigManager::gangDonateConfig.ConfigMap()) gifts.push_back(&config);
    ShowRows(donateItemList, gifts, [this, canDonate](DonateItem& item, const GangDonateConfig* gift) {
        item.Show(*gift, canDonate);
        OnClick(item.donateBtnObj, {this, [this, gift](GameObject*) { OnDonateBtnClickInItem(*gift); }});
    });
}

void DonateListView::OnDonateBtnClickInItem(const GangDonateConfig& config) {
    if (UserInfo::gangManger->gangDonateInfo == GangDonateInfoState::DonatedToday) {
        SimpleTip::ShowTip("每天可捐献一次，明天再来吧");
    } else if (UserInfo::GetItemNum(config.consumeType) < config.consumeCount) {
        const bool isGold = config.consumeType == ItemConfig::Gold;
        SimpleTip::ShowTip(isGold ? TextManger::GoldNotEnough : TextManger::DiamondNotEnough);
    } else {
        UserInfo::gangManger->SendGangDonateReq(config.level, UntilHidden(&DonateListView::GangDonateDone));
    }
}

void DonateListView::GangDonateDone(GangDonateState result) {
    UpdateDisplay();
    if (TellRefusal(result)) return;
    SimpleTip::ShowTip(TextManger::DonateSuccess);
    petals->SetAlpha(1);
    TweenAlpha::Begin(petals->gameObject, 6, 0);  // the petals that thank the donor fade out
}

// --- The trees: each donation is drawn as one, with its rewards as fruits

namespace {

struct Gift {
    glm::vec2 foot;   // lower end of the tree
    glm::vec2 at[2];  // positions of the two rewards in the tree, relative to foot
    float fruit;      // size of the two rewards
};
constexpr Gift Gifts[] = {{{-364, -152}, {{-54, 104}, {58, 116}}, 52},
                          {{-40, -162}, {{-96, 190}, {100, 176}}, 62},
                          {{378, -170}, {{-134, 286}, {136, 280}}, 74}};

Garden::PeachTree GrowTree(size_t kind) {
    const glm::vec2 foot = Gifts[kind].foot;
    const auto from = [&](Ink::Polyline way, float size = 1) {
        for (glm::vec2& point : way) point = foot + point * size;
        return way;
    };
    using Limb = Garden::PeachTree::Limb;
    std::vector<Limb> limbs;
    if (kind == 0) {
        limbs = {Limb{from({{0, -4}, {4, 60}, {-6, 120}, {6, 176}}), 11, 4, 3, 3, 0.62f, 0.45f},
                 Limb{from({{-2, 84}, {34, 118}, {78, 126}}), 6, 3, 2, 5, 0.6f, 0.5f},
                 Limb{from({{0, 62}, {-30, 98}, {-76, 104}}), 6, 3, 2, 6, 0.6f, 0.5f}};
    } else if (kind == 1) {
        limbs = {Limb{from({{0, -4}, {-8, 70}, {10, 140}, {-4, 220}, {8, 290}}), 26, 7, 4, 11, 0.85f, 0.5f},
                 Limb{from({{4, 128}, {50, 176}, {106, 184}, {154, 206}}), 13, 4, 5, 12, 0.8f, 0.3f},
                 Limb{from({{4, 150}, {-46, 196}, {-100, 196}, {-148, 222}}), 13, 4, 5, 13, 0.8f, 0.3f}};
    } else {
        limbs = {Limb{from({{2, 10}, {-8, 90}, {16, 170}, {-10, 250}, {-2, 330}, {14, 400}}), 58, 14, 4, 1, 1, 0.6f},
                 Limb{from({{4, 190}, {60, 262}, {140, 286}, {214, 330}}), 30, 6, 6, 23, 1, 0.25f},
                 Limb{from({{0, 216}, {-70, 290}, {-150, 292}, {-226, 330}}), 30, 6, 6, 24, 1, 0.25f},
                 Limb{from({{0, 300}, {60, 372}, {120, 408}}), 18, 5, 4, 25, 0.95f, 0.3f},
                 Limb{from({{0, 310}, {-60, 380}, {-130, 420}}), 18, 5, 4, 26, 0.95f, 0.3f}};
    }
    constexpr float Thick[] = {0.2f, 0.45f, 1};
    const Ink::Polyline roots{{-20, 84}, {-34, 40}, {-66, 12}, {-128, 0}, {-70, -8}, {-34, -2}, {0, -14},
                              {36, -2},  {74, -8},  {130, 0},  {70, 12},  {32, 40},  {12, 84}};
    return Garden::PeachTree(
        limbs, [](glm::vec2 place) { return (place.x > 530 && place.y > 250) || place.x < -490; },
        from(roots, Thick[kind]));
}

void PaintTrees(Painter& painter) {
    static const std::array trees{GrowTree(0), GrowTree(1), GrowTree(2)};
    Garden::DrawMeadow(painter, 6);
    for (size_t i = 0; i < trees.size(); ++i) {
        const float size = Gifts[i].fruit / 60;
        painter.Ellipse(Gifts[i].foot, glm::vec2(120, 20) * size, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
        trees[i].Draw(painter);
    }
    Garden::DrawFallingPetals(painter, 24, 31, Time::RealIdleTime());
}

// A reward that hangs on a thread, with its count below.
ItemAwardSlot* AddFruit(Layout& ui, float size) {
    const float thread = size * 0.7f;
    auto* string = ui.Add<Painting>(size, thread);
    string->paint = [thread](Painter& painter) {
        painter.Line({0, thread / 2}, {0, -thread / 2}, 2.4f, 2.4f, Ink::Red);
    };
    auto* slot = string->gameObject->Add<ItemAwardSlot>();
    ui.On(string->gameObject, 0, -(thread + size) / 2, [&] { slot->icon = ui.Sprite(size, size); });
    ui.On(string->gameObject, 0, -thread / 2 - size - 16, [&] { slot->numLb = ui.Centred(24, size + 30); });
    slot->tipDisplay = slot->icon->gameObject->Add<ItemTipDisplay>();
    return slot;
}

}  // namespace

static const Template<DonateListView> donateListView("Prefabs/UI/DonateListView", [](DonateListView& view, Layout& ui) {
    ui.Screen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = PaintTrees; });
    for (const Gift& gift : Gifts) {
        ui.At(0, 0, [&] {
            ui.Stack(1, 1, [&] {
                auto* item = ui.Here()->Add<DonateItem>();
                view.donateItemList.push_back(item);
                for (const glm::vec2 at : gift.at) {
                    const glm::vec2 place = gift.foot + at - glm::vec2(0, gift.fruit * 0.35f);
                    ui.At(place.x, place.y, [&] { item->awardList.push_back(AddFruit(ui, gift.fruit)); });
                }
                ui.At(gift.foot.x, -258, [&] { item->donateBtnObj = ui.Button("", 200 + gift.fruit * 0.6f, 92); });
                item->donateBtnObj->name = "donateBtn" + std::to_string(view.donateItemList.size());
                ui.On(item->donateBtnObj, 0, 19, [&] { ui.Text("捐献", 30); });
                ui.On(item->donateBtnObj, 0, -20, [&] { item->consume = ui.Amount(28, 25); });
            });
        });
    }
    ui.At(0, 0, [&] {
        auto* petals = ui.Add<Painting>(1, 1);
        petals->paint = [](Painter& painter) { Garden::DrawFallingPetals(painter, 260, 41, 3 * Time::RealIdleTime()); };
        petals->SetAlpha(0);
        view.petals = petals;
    });
});
