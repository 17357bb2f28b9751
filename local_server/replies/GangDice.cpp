// Requests 1722 to 1725: the game of dice in a gang.
#include <algorithm>

#include "Json.h"
#include "Lords.h"
#include "replies/Gangs.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int Sides = 6;

const DailyTask gangDice(TaskKind::GangDice);

int CountSixes(const std::vector<int>& numbers) {
    return static_cast<int>(std::ranges::count(numbers, Sides));
}

std::string TextOf(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "[" : ",") + std::to_string(number);
    return text.empty() ? "[]" : text + "]";
}

std::vector<std::pair<int, int>> DiceAwards(const Request& request) {
    const int sixes = CountSixes(request.role->Of<GangDice>().numbers);
    return ReadItems(request.world.tables.Find("DiceAwardConfig", "sixCount", sixes).Text("awards"));
}

void WriteAwards(Body& body, const std::vector<std::pair<int, int>>& awards) {
    body.List(awards, [&](const auto& award) { body.Int(award.first).Int(award.second); });
}

enum DiceState { NoGame = 0, GameOpen = 1, NoGamesLeft = 2, LeftToday = 3, NoGang = 4 };
DiceState StateOfDice(const Request& request, const Seat& seat) {
    const GangDay& today = request.Daily<GangDay>();
    if (!seat) return NoGang;
    if (!request.role->Of<GangDice>().numbers.empty()) return GameOpen;
    if (today.left) return LeftToday;
    return today.games < LevelRow(request.world, *seat.gang).Int("diceTimes") ? NoGame : NoGamesLeft;
}

// The price of throwing the dice again. It is 0 for the day's first rethrows, then depends on their number.
int PriceOfChange(const Request& request, const Seat& seat) {
    const int changes = request.Daily<GangDay>().changes;
    if (changes < LevelRow(request.world, *seat.gang).Int("diceChangeTimes")) return 0;
    const Table& prices = request.world.tables.Get("DiceChangeThrowConfig", "times");
    const auto price = prices.find(changes);
    return (price == prices.end() ? std::prev(prices.end()) : price)->second.Int("diamondCost");
}

}  // namespace

void KeepBest(World& world, Gang& gang) {
    const auto isOther = [&](const Member& one) { return !IsPlayed(world, one.lordId); };
    if (std::exchange(gang.bestDay, world.Today()) == world.Today()) return;
    const auto lucky = std::ranges::find_if(gang.members, isOther);
    gang.bestName = lucky == gang.members.end() ? "" : LordOf(world, lucky->lordId).nickname;
    gang.bestCount = lucky != gang.members.end();
}

static const Reply diceInfo(1722, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    const DiceState state = StateOfDice(request, seat);
    body.Int(state);
    if (state == NoGang) return;
    const GangDay& today = request.Daily<GangDay>();
    body.Byte(seat.gang->bestCount > 0).Text(seat.gang->bestName).Int(seat.gang->bestCount);
    body.Int(today.games).Int(today.changes).Int(LevelOf(request.world, *seat.gang));
    if (state != GameOpen) return;
    body.Text(TextOf(request.role->Of<GangDice>().numbers));
    WriteAwards(body, DiceAwards(request));
});

static const Reply throwDice(1723, [](Request& request, Body& body) {
    const Seat seat = SeatOf(request);
    const DiceState state = StateOfDice(request, seat);
    body.Int(state);
    if (state != NoGame) return;
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    for (int i = 0; i < 6; ++i) numbers.push_back(1 + static_cast<int>(request.world.random() % Sides));
    ++request.Daily<GangDay>().games;
    CountTask(request, TaskKind::GangDice);
    body.Text(TextOf(numbers));
    WriteAwards(body, DiceAwards(request));
});

// Throws all dice again except the sixes, which are moved to the front.
static const Reply throwOthersAgain(1724, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, TooFewDiamonds = 2, LeftToday = 3, AllSixes = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    std::vector<int>& numbers = request.role->Of<GangDice>().numbers;
    const int sixes = CountSixes(numbers), price = seat ? PriceOfChange(request, seat) : 0;
    const auto answer = [&] {
        if (!seat) return DataError;
        if (numbers.empty()) return NoGame;
        if (sixes == std::ssize(numbers)) return AllSixes;
        return request.role->Count(Diamond) < price ? TooFewDiamonds : Done;
    }();
    body.Int(answer);
    if (answer != Done) return;
    request.role->Pay(Diamond, price);
    ++request.Daily<GangDay>().changes;
    std::vector<int> fallen;
    for (auto i = sixes; i < std::ssize(numbers); ++i) {
        fallen.push_back(1 + static_cast<int>(request.world.random() % Sides));
    }
    numbers.assign(static_cast<size_t>(sixes), Sides);
    numbers.insert(numbers.end(), fallen.begin(), fallen.end());
    body.Text(TextOf(fallen)).Text(TextOf(numbers)).Int(price);
    WriteAwards(body, DiceAwards(request));
});

static const Reply takeDiceAward(1725, [](Request& request, Body& body) {
    enum { Done = 0, NoGame = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    GangDice& dice = request.role->Of<GangDice>();
    body.Int(!seat ? DataError : dice.numbers.empty() ? NoGame : Done);
    if (!seat || dice.numbers.empty()) return;
    const auto awards = DiceAwards(request);
    for (const auto& [item, count] : awards) {
        if (item == Contribution) {
            seat.member->given += count;
        } else {
            request.role->Gain(item, count);
        }
    }
    if (CountSixes(dice.numbers) == std::ssize(dice.numbers)) {
        const int count = ++request.Daily<GangDay>().allSixes;
        if (count > seat.gang->bestCount) seat.gang->bestName = request.role->nickname, seat.gang->bestCount = count;
    }
    dice.numbers.clear();
    WriteAwards(body, awards);
});

}  // namespace local_server
