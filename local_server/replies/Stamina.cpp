/*
 * Keeps a role's stamina and sells more of it for diamonds. Reading, spending and gaining all go
 * through UpdateStamina, which first brings the regenerating count up to the present time.
 * Purchases are counted per day, and that count sets both the price and the number still allowed.
 */
#include "replies/Stamina.h"

#include <algorithm>

namespace local_server {

namespace {

constexpr int SecondsPerStamina = 360;
constexpr int StaminaPerPurchase = 120;

struct StaminaPurchases {
    int count = 0;
};

int MaxStamina(const Role& role) {
    return 119 + role.level;
}

int StaminaPrice(const Request& request) {
    // The integer division raises the price after every second purchase: 50, 50, 100, 100, 150.
    return 50 * (1 + request.Daily<StaminaPurchases>().count / 2);
}

Stamina& UpdateStamina(const Request& request) {
    Stamina& stamina = request.role->Of<Stamina>();
    stamina.UpdateCount(MaxStamina(*request.role), SecondsPerStamina, request.world.Now());
    return stamina;
}

}  // namespace

int StaminaPurchasesLeft(const Request& request) {
    return std::max(0, 1 + request.role->vipLevel - request.Daily<StaminaPurchases>().count);
}

int CurrentStamina(const Request& request) {
    return UpdateStamina(request).count;
}

void GainStamina(const Request& request, int count) {
    // The maximum isn't applied here, so a purchase can lift the count above it. PayStamina passes
    // a negative count.
    UpdateStamina(request).count += count;
}

void CheckStamina(const Request& request, int count) {
    if (CurrentStamina(request) < count) Refuse("体力不足");
}

void PayStamina(const Request& request, int count) {
    CheckStamina(request, count);
    GainStamina(request, -count);
}

void WriteStamina(const Request& request, Body& body) {
    const Stamina& stamina = UpdateStamina(request);
    int maximum = MaxStamina(*request.role);
    body.Short(stamina.count)
        .Short(maximum)
        .Int(stamina.SecondsUntilNextPoint(maximum, SecondsPerStamina, request.world.Now()));
}

void WriteStaminaPrice(const Request& request, Body& body) {
    body.Short(StaminaPurchasesLeft(request)).Short(Diamond).Int(StaminaPrice(request));
}

static const Reply staminaInfo(1154, [](Request& request, Body& body) { WriteStamina(request, body); });

static const Reply buyStamina(1155, [](Request& request, Body& body) {
    if (StaminaPurchasesLeft(request) == 0) Refuse("今天的购买次数已经用完了");
    // Paid before the count rises, since the price depends on it: the second purchase costs 50,
    // but would cost 100 with the count already at 2.
    ItemChange paid = request.role->PayItem(Diamond, StaminaPrice(request));
    ++request.Daily<StaminaPurchases>().count;
    GainStamina(request, StaminaPerPurchase);
    WriteStamina(request, body);
    WriteStaminaPrice(request, body);
    body.Int(paid.count);
});

}  // namespace local_server
