// Requests 1611 and 1612: gold exchange, with random bonuses.
#include <algorithm>

#include "Reply.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int Most = 20;                    // maximum number of exchanges per day
constexpr int Prices[] = {10, 20, 30, 50};  // in diamonds; each price applies to five exchanges

struct ExchangesToday {
    int done = 0;
};
struct Luck {
    int without = 0;  // exchanges since the last bonus
};

int PriceOf(int done) {
    return Prices[std::min(done, Most - 1) / 5];
}
int GoldFor(const Role& role) {
    return 10000 + 250 * role.level;
}

void WriteTerms(const Request& request, Body& body) {
    const int done = request.Daily<ExchangesToday>().done;
    body.Int(Most - done).Int(Most).Int(PriceOf(done)).Int(GoldFor(*request.role));
}

// The chance for a bonus is one in four, and after four exchanges without one it is certain.
int DrawTimes(const Request& request) {
    std::mt19937& random = request.world.random;
    int& without = request.role->Of<Luck>().without;
    if (without < 4 && random() % 4 != 0) {
        ++without;
        return 1;
    }
    without = 0;
    const unsigned size = random() % 20;
    return size == 0 ? 10 : size < 6 ? 5 : 2;
}

}  // namespace

static const DailyTask exchanges(TaskKind::ExchangeGold);

static const Reply exchangeInfo(1611, [](Request& request, Body& body) { WriteTerms(request, body); });

static const Reply exchangeGold(1612, [](Request& request, Body& body) {
    int& done = request.Daily<ExchangesToday>().done;
    if (done >= Most) Refuse("今日金币兑换次数用完了!");
    const Change paid = request.role->Pay(Diamond, PriceOf(done));
    const int times = DrawTimes(request);
    const Change gold = request.role->Gain(Gold, GoldFor(*request.role) * times);
    ++done;
    CountTask(request, TaskKind::ExchangeGold);
    WriteTerms(request, body);
    body.Int(paid.count).Int(gold.count).Byte(times > 1);
    if (times > 1) body.Int(times);
});

}  // namespace local_server
