/*
 * Holds the rules and layout parts for league rewards: the state of a claim with its colour, the
 * text of a rank, and the rows of awards. The two row templates share BuildAwardRow and differ in
 * the widths of their amounts. The builders return or store the created slots, which get their
 * content later.
 */
#include "modes/league/LeagueRewards.h"

#include <array>

#include "app/ui/AwardRoleItem.h"

ClaimState GetClaimState(int current, int threshold, const OrderedMap<int, bool>& isClaimedByThreshold) {
    if (current < threshold) return ClaimState::NotReached;
    // The threshold is known to be reached here. A missing entry and one that is false both mean
    // that the reward can still be claimed.
    const bool* isClaimed = isClaimedByThreshold.Find(threshold);
    return isClaimed && *isClaimed ? ClaimState::Claimed : ClaimState::Claimable;
}

Color ClaimStateColor(ClaimState state) {
    switch (state) {
        case ClaimState::NotReached: return Color::Bytes(255, 158, 136);
        case ClaimState::Claimable: return Color::Bytes(150, 232, 176);
        // Covers Claimed, and any state added later until it gets a case of its own.
        default: return Theme::TextOnDark;
    }
}

std::string LeagueRankText(int rank) {
    // Rank 0 stands for a player who is not on the list.
    return rank == 0 ? "未上榜" : std::to_string(rank);
}

std::vector<AwardObj*> BuildAwards(Layout& ui, int count, float size) {
    constexpr float AwardWidth = 58;
    std::vector<AwardObj*> awards;
    ui.Row({.gap = 4}, [&] {
        awards = ui.Repeat(count, [&](int) {
            AwardObj* award = nullptr;
            ui.Column({.width = AwardWidth, .gap = 2, .crossAlign = Align::Middle}, [&] {
                award = ui.Here()->Add<AwardObj>();
                award->icon = ui.Sprite(size, size);
                award->numLb = ui.CenteredLabel(19, AwardWidth, Theme::TextOnDark);
            });
            return award;
        });
    });
    return awards;
}

static void BuildAwardRow(AwardRoleItem& item, Layout& ui, const std::array<float, 3>& amountWidths) {
    ui.Size(388, 50);
    ui.Row({.width = 388, .height = 50, .gap = 6}, [&] {
        item.rank = ui.Label(19, 122);
        item.awardItemList = ui.Repeat(3, [&](int i) {
            AwardObj* award = nullptr;
            ui.Row({.gap = 3}, [&] {
                award = ui.Here()->Add<AwardObj>();
                award->icon = ui.Sprite(25, 25);
                award->numLb = ui.Label(18, amountWidths[static_cast<size_t>(i)]);
            });
            return award;
        });
    });
}

// The column for gold is wider, since its amounts are large.
static const Template<AwardRoleItem> rankRow(LeagueRankRow, [](AwardRoleItem& item, Layout& ui) {
    BuildAwardRow(item, ui, {46, 46, 76});
});
static const Template<AwardRoleItem> salaryRow(LeagueSalaryRow, [](AwardRoleItem& item, Layout& ui) {
    // The widths add up to 168 as in the other row, but here the wide column comes first.
    BuildAwardRow(item, ui, {76, 46, 46});
});
