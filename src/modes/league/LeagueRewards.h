#pragma once
#include "app/ui/AwardObj.h"
#include "platform/base/OrderedMap.h"

// Shared parts of the league's reward pages.

// The state of a reward: its threshold isn't reached, it can be claimed, or it was claimed already.
enum class ClaimState { NotReached, Claimable, Claimed };
ClaimState GetClaimState(int current, int threshold, const OrderedMap<int, bool>& isClaimedByThreshold);
Color ClaimStateColor(ClaimState state);  // red: not reached; green: claimable; white: claimed

// "未上榜" if the rank is 0, as for a player without a score.
std::string LeagueRankText(int rank);

// Creates slots for rewards. Each shows an item as a seal, with the count below.
std::vector<AwardObj*> BuildAwards(Layout& ui, int count, float size);

// Templates of list rows: the rewards of a rank, and the salary of an office in the league. The component of both rows
// is AwardRoleItem: ui.List<AwardRoleItem>(LeagueRankRow).
constexpr const char* LeagueRankRow = "Prefabs/UI/LeagueRankRow";
constexpr const char* LeagueSalaryRow = "Prefabs/UI/LeagueSalaryRow";
