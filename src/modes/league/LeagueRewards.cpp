#include "modes/league/LeagueRewards.h"

#include <array>

#include "app/ui/AwardRoleItem.h"

ClaimState ClaimOf(int current, int threshold, const OrderedMap<int, bool>& taken) {
    if (current < threshold) return ClaimState::NotReached;
    const bool* isTaken = taken.Find(threshold);
    return isTaken && *isTaken ? ClaimState::Taken : ClaimState::Waiting;
}

Color ColorOf(ClaimState state) {
    switch (state) {
        case ClaimState::NotReached: return Color::Bytes(255, 158, 136);
        case ClaimState::Waiting: return Color::Bytes(150, 232, 176);
        default: return Theme::OnDark;
    }
}

std::vector<AwardObj*> MakeAwards(Layout& ui, int count, float size) {
    constexpr float Room = 58;
    std::vector<AwardObj*> awards;
    ui.Row({.gap = 4}, [&] {
        awards = ui.Repeat(count, [&](int) {
            AwardObj* award = nullptr;
            ui.Column({.width = Room, .gap = 2, .across = Align::Middle}, [&] {
                award = ui.Here()->Add<AwardObj>();
                award->icon = ui.Sprite(size, size);
                award->numLb = ui.Centred(19, Room, Theme::OnDark);
            });
            return award;
        });
    });
    return awards;
}

static void BuildRow(AwardRoleItem& item, Layout& ui, const std::array<float, 3>& rooms) {
    ui.Size(388, 50);
    ui.Row({.width = 388, .height = 50, .gap = 6}, [&] {
        item.rank = ui.Label(19, 122);
        item.awardItemList = ui.Repeat(3, [&](int i) {
            AwardObj* award = nullptr;
            ui.Row({.gap = 3}, [&] {
                award = ui.Here()->Add<AwardObj>();
                award->icon = ui.Sprite(25, 25);
                award->numLb = ui.Label(18, rooms[static_cast<size_t>(i)]);
            });
            return award;
        });
    });
}

// The column for gold is wider, since its amounts are large.
static const Template<AwardRoleItem> rankRow(LeagueRankRow, [](AwardRoleItem& item, Layout& ui) {
    BuildRow(item, ui, {46, 46, 76});
});
static const Template<AwardRoleItem> salaryRow(LeagueSalaryRow, [](AwardRoleItem& item, Layout& ui) {
    BuildRow(item, ui, {76, 46, 46});
});
