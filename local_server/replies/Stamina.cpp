#include "replies/Stamina.h"

#include <algorithm>

namespace local_server {

namespace {

constexpr int RefillSeconds = 360;
constexpr int BoughtAtOnce = 120;

struct StaminaPurchases {
    int count = 0;
};

int Maximum(const Role& role) {
    return 119 + role.level;
}

int Price(const Request& request) {
    return 50 * (1 + request.Daily<StaminaPurchases>().count / 2);
}

Stamina& Recount(const Request& request) {
    Stamina& stamina = request.role->Of<Stamina>();
    stamina.Recount(Maximum(*request.role), RefillSeconds, request.world.Now());
    return stamina;
}

}  // namespace

int StaminaPurchasesLeft(const Request& request) {
    return std::max(0, 1 + request.role->vipLevel - request.Daily<StaminaPurchases>().count);
}

int CountStamina(const Request& request) {
    return Recount(request).count;
}

void GainStamina(const Request& request, int count) {
    Recount(request).count += count;
}

void CheckStamina(const Request& request, int count) {
    if (CountStamina(request) < count) Refuse("体力不足");
}

void PayStamina(const Request& request, int count) {
    CheckStamina(request, count);
    GainStamina(request, -count);
}

void WriteStamina(const Request& request, Body& body) {
    const Stamina& stamina = Recount(request);
    int maximum = Maximum(*request.role);
    body.Short(stamina.count).Short(maximum).Int(stamina.SecondsLeft(maximum, RefillSeconds, request.world.Now()));
}

void WriteStaminaPrice(const Request& request, Body& body) {
    body.Short(StaminaPurchasesLeft(request)).Short(Diamond).Int(Price(request));
}

static const Reply staminaInfo(1154, [](Request& request, Body& body) { WriteStamina(request, body); });

static const Reply buyStamina(1155, [](Request& request, Body& body) {
    if (StaminaPurchasesLeft(request) == 0) Refuse("今天的购买次数已经用完了");
    Change paid = request.role->Pay(Diamond, Price(request));
    ++request.Daily<StaminaPurchases>().count;
    GainStamina(request, BoughtAtOnce);
    WriteStamina(request, body);
    WriteStaminaPrice(request, body);
    body.Int(paid.count);
});

}  // namespace local_server
