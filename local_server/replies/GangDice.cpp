// Requests 1722 to 1725: the game of dice in a gang.
#include <algorithm>

#include "Json.h"
#include "Lords.h"
#include "replies/Gangs.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Runs the dice game of a gang: six dice are thrown, those that aren't sixes can be thrown again,
// and the number of sixes decides the prize. The numbers are kept in the role's GangDice, and a
// list that isn't empty means that a game is running. Request 1723 fills the list, 1724 replaces
// part of it, and 1725 pays the prize and clears it; EndDiceGame settles the game of a player who
// leaves. DailyGangData counts games and rethrows, while the gang keeps the day's record of
// all-six throws.
constexpr int DiceSides = 6;

const DailyTask gangDiceTask(TaskKind::GangDice);

int CountSixes(const std::vector<int>& numbers) {
    return static_cast<int>(std::ranges::count(numbers, DiceSides));
}

std::string FormatNumbers(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "[" : ",") + std::to_string(number);
    return text.empty() ? "[]" : text + "]";
}

std::vector<std::pair<int, int>> FindDiceAwards(const World& world, const GangDice& dice) {
    return ReadItems(world.tables.Find("DiceAwardConfig", "sixCount", CountSixes(dice.numbers)).Text("awards"));
}
std::vector<std::pair<int, int>> FindDiceAwards(const Request& request) {
    return FindDiceAwards(request.world, request.role->Of<GangDice>());
}

void WriteAwards(Body& body, const std::vector<std::pair<int, int>>& awards) {
    body.List(awards, [&](const auto& award) { body.Int(award.first).Int(award.second); });
}

enum DiceState { NoGame = 0, GameRunning = 1, NoGamesLeft = 2, LeftGangToday = 3, NoGang = 4 };
// The membership is checked first because GangLevelRow needs a gang. A running game is reported
// even if it is the day's last one. With diceTimes 3, a role that has finished two games gets
// NoGame and may throw; after the third it gets NoGamesLeft.
DiceState FindDiceState(const Request& request, const GangMembership& membership) {
    const DailyGangData& today = request.Daily<DailyGangData>();
    if (!membership) return NoGang;
    if (!request.role->Of<GangDice>().numbers.empty()) return GameRunning;
    if (today.hasLeftGang) return LeftGangToday;
    return today.diceGameCount < GangLevelRow(request.world, *membership.gang).Int("diceTimes") ? NoGame : NoGamesLeft;
}

// The price of throwing the dice again. It is 0 for the day's first rethrows, then depends on their number.
int RethrowPrice(const Request& request, const GangMembership& membership) {
    const int rethrowCount = request.Daily<DailyGangData>().diceRethrowCount;
    if (rethrowCount < GangLevelRow(request.world, *membership.gang).Int("diceChangeTimes")) return 0;
    const Table& prices = request.world.tables.Get("DiceChangeThrowConfig", "times");
    // The count is the one before this rethrow and adds up over all games of the day. With
    // diceChangeTimes 2, counts 0 and 1 are free and count 2 looks for the row with times 2. A
    // count without a row costs as much as the last row, so the table mustn't be empty.
    const auto price = prices.find(rethrowCount);
    return (price == prices.end() ? std::prev(prices.end()) : price)->second.Int("diamondCost");
}

}  // namespace

void UpdateBestThrow(World& world, Gang& gang) {
    const auto isNpcMember = [&](const Member& member) { return !IsPlayer(world, member.lordId); };
    // Stores today and tests the old day in one step, so the record is reset once a day and later
    // calls leave it alone.
    if (std::exchange(gang.bestThrowDay, world.Today()) == world.Today()) return;
    const auto luckyMember = std::ranges::find_if(gang.members, isNpcMember);
    gang.bestThrowerName =
        luckyMember == gang.members.end() ? "" : GetOrCreateLord(world, luckyMember->lordId).nickname;
    // An NPC member starts the day with one all-six throw, so a player needs two to take the
    // record. Without NPC members the count is 0 and one is enough.
    gang.bestThrowCount = luckyMember != gang.members.end();
}

// The contribution in the prize is left out: it belongs to the membership, which ends.
void EndDiceGame(World& world, int lordId) {
    Role* player = FindPlayer(world, lordId);
    if (!player) return;
    // Takes the game out of the role, so a second call finds no dice and sends no second prize.
    const GangDice dice = std::exchange(player->Of<GangDice>(), {});
    if (dice.numbers.empty()) return;
    auto awards = FindDiceAwards(world, dice);
    std::erase_if(awards, [](const auto& award) { return award.first == Contribution; });
    SendGangMail(world, lordId, "主公离帮时还有一局骰子，奖品随信附上。", std::move(awards));
}

static const Reply diceInfo(1722, [](Request& request, Body& body) {
    const GangMembership membership = FindMembership(request);
    const DiceState state = FindDiceState(request, membership);
    body.Int(state);
    if (state == NoGang) return;
    const DailyGangData& today = request.Daily<DailyGangData>();
    body.Byte(membership.gang->bestThrowCount > 0)
        .Text(membership.gang->bestThrowerName)
        .Int(membership.gang->bestThrowCount);
    body.Int(today.diceGameCount).Int(today.diceRethrowCount).Int(GangLevel(request.world, *membership.gang));
    if (state != GameRunning) return;
    body.Text(FormatNumbers(request.role->Of<GangDice>().numbers));
    WriteAwards(body, FindDiceAwards(request));
});

static const Reply throwDice(1723, [](Request& request, Body& body) {
    const GangMembership membership = FindMembership(request);
    const DiceState state = FindDiceState(request, membership);
    body.Int(state);
    if (state != NoGame) return;
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    for (int i = 0; i < 6; ++i) numbers.push_back(1 + static_cast<int>(request.world.random() % DiceSides));
    // The game counts from its first throw. The awards written below show what the dice are worth
    // now; they are paid by request 1725.
    ++request.Daily<DailyGangData>().diceGameCount;
    AddTaskProgress(request, TaskKind::GangDice);
    body.Text(FormatNumbers(numbers));
    WriteAwards(body, FindDiceAwards(request));
});

// Throws all dice again except the sixes, which are moved to the front.
static const Reply rethrowDice(1724, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, TooFewDiamonds = 2, LeftGangToday = 3, AllSixes = 4, DataError = 5 };
    const GangMembership membership = FindMembership(request);
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    const int sixes = CountSixes(numbers), price = membership ? RethrowPrice(request, membership) : 0;
    const auto result = [&] {
        if (!membership) return DataError;
        // Must come before the next check: without dice, 0 sixes would equal 0 numbers and look
        // like AllSixes.
        if (numbers.empty()) return NoGame;
        if (sixes == std::ssize(numbers)) return AllSixes;
        return request.role->ItemCount(Diamond) < price ? TooFewDiamonds : Done;
    }();
    body.Int(result);
    if (result != Done) return;
    request.role->PayItem(Diamond, price);
    ++request.Daily<DailyGangData>().diceRethrowCount;
    std::vector<int> newNumbers;
    for (auto i = sixes; i < std::ssize(numbers); ++i) {
        newNumbers.push_back(1 + static_cast<int>(request.world.random() % DiceSides));
    }
    // For {6,2,6,3,1,4} there are two sixes and four new numbers. If those are 5,6,1,2, the dice
    // become {6,6,5,6,1,2}.
    numbers.assign(static_cast<size_t>(sixes), DiceSides);
    numbers.insert(numbers.end(), newNumbers.begin(), newNumbers.end());
    body.Text(FormatNumbers(newNumbers)).Text(FormatNumbers(numbers)).Int(price);
    WriteAwards(body, FindDiceAwards(request));
});

static const Reply claimDiceAward(1725, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    GangDice& dice = request.role->Of<GangDice>();
    body.Int(!membership ? DataError : dice.numbers.empty() ? NoGame : Done);
    if (!membership || dice.numbers.empty()) return;
    const auto awards = FindDiceAwards(request);
    for (const auto& [item, count] : awards) {
        if (item == Contribution) {
            membership.member->contribution += count;
        } else {
            request.role->GainItem(item, count);
        }
    }
    if (CountSixes(dice.numbers) == std::ssize(dice.numbers)) {
        const int count = ++request.Daily<DailyGangData>().allSixesCount;
        // A tie leaves the record with the one who reached the count first.
        if (count > membership.gang->bestThrowCount)
            membership.gang->bestThrowerName = request.role->nickname, membership.gang->bestThrowCount = count;
    }
    dice.numbers.clear();
    WriteAwards(body, awards);
});

}  // namespace local_server
