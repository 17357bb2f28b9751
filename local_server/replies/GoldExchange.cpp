// Requests 1611 and 1612: gold exchange, with random bonuses.
#include <algorithm>

#include "Reply.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Sells gold for diamonds a limited number of times a day, at a price that rises with the day's
// count. The day's counter sets the price and the limit, while the streak of exchanges without a
// bonus is kept with the role rather than in the daily data. Both requests write the terms through
// the same function, so after an exchange the client already gets the price of the next one.
constexpr int MaxExchanges = 20;                    // maximum number of exchanges per day
constexpr int ExchangePrices[] = {10, 20, 30, 50};  // in diamonds; each price applies to five exchanges

struct ExchangesToday {
    int exchangeCount = 0;
};
struct ExchangeLuck {
    int exchangesWithoutBonus = 0;
};

int ExchangePrice(int exchangeCount) {
    // Counts 0 to 4 cost 10 and 5 to 9 cost 20. The terms are also written after the last
    // exchange, when 20 / 5 would index past the end, so 20 is read as 19 and gives 50.
    return ExchangePrices[std::min(exchangeCount, MaxExchanges - 1) / 5];
}
int GoldPerExchange(const Role& role) {
    return 10000 + 250 * role.level;
}

void WriteExchangeTerms(const Request& request, Body& body) {
    const int exchangeCount = request.Daily<ExchangesToday>().exchangeCount;
    body.Int(MaxExchanges - exchangeCount)
        .Int(MaxExchanges)
        .Int(ExchangePrice(exchangeCount))
        .Int(GoldPerExchange(*request.role));
}

// The chance for a bonus is one in four, and after four exchanges without one it is certain.
int RollGoldMultiplier(const Request& request) {
    std::mt19937& random = request.world.random;
    int& exchangesWithoutBonus = request.role->Of<ExchangeLuck>().exchangesWithoutBonus;
    if (exchangesWithoutBonus < 4 && random() % 4 != 0) {
        ++exchangesWithoutBonus;
        return 1;
    }
    exchangesWithoutBonus = 0;
    const unsigned roll = random() % 20;
    // Of the 20 rolls, 0 gives tenfold gold, 1 to 5 fivefold and the other 14 double.
    return roll == 0 ? 10 : roll < 6 ? 5 : 2;
}

}  // namespace

static const DailyTask exchangeGoldTask(TaskKind::ExchangeGold);

static const Reply exchangeInfo(1611, [](Request& request, Body& body) { WriteExchangeTerms(request, body); });

static const Reply exchangeGold(1612, [](Request& request, Body& body) {
    int& exchangeCount = request.Daily<ExchangesToday>().exchangeCount;
    if (exchangeCount >= MaxExchanges) Refuse("今日金币兑换次数用完了!");
    const ItemChange paid = request.role->PayItem(Diamond, ExchangePrice(exchangeCount));
    const int multiplier = RollGoldMultiplier(request);
    const ItemChange gold = request.role->GainItem(Gold, GoldPerExchange(*request.role) * multiplier);
    // The price above depends on the old count, the terms below on the new one.
    ++exchangeCount;
    AddTaskProgress(request, TaskKind::ExchangeGold);
    WriteExchangeTerms(request, body);
    body.Int(paid.count).Int(gold.count).Byte(multiplier > 1);
    if (multiplier > 1) body.Int(multiplier);
});

}  // namespace local_server
