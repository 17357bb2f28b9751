#pragma once
#include "app/ui/AwardObj.h"
#include "platform/base/OrderedMap.h"

// What the league's pages with rewards share.

// Whether a reward can be taken: its threshold isn't reached, it waits, or it was taken.
enum class ClaimState { NotReached, Waiting, Taken };
ClaimState ClaimOf(int current, int threshold, const OrderedMap<int, bool>& taken);
Color ColorOf(ClaimState state);  // red, green, white

// Places for so many rewards, each a seal with its count below.
std::vector<AwardObj*> MakeAwards(Layout& ui, int count, float size);

// The rows of paper scrolls that say what a rank or an office earns; each an AwardRoleItem.
constexpr const char* LeagueRankRow = "Prefabs/UI/LeagueRankRow";
constexpr const char* LeagueSalaryRow = "Prefabs/UI/LeagueSalaryRow";
