#include "replies/Charge.h"

#include <algorithm>

#include "replies/Heroes.h"
#include "replies/League.h"
#include "replies/Mails.h"
#include "replies/Stamina.h"
#include "replies/Survival.h"

namespace local_server {

namespace {

constexpr int FirstChargeMailType = 12;
constexpr int HeroBundleMailType = 19;
constexpr int VipMailType = 14;
constexpr int TopVipLevel = 16;
constexpr int VipExpRateParameter = 92;  // id of the game parameter: VIP experience per yuan
constexpr int HeroBundlePrice = 100;
constexpr int HeroBundleDiamonds = 200000;

struct Order {
    int amount = 0;
    int pollCount = 0;  // how often the client has asked whether the order is paid
    bool isCredited = false;
};

// A role's orders, and the amounts that it has paid before.
struct Charges {
    std::map<std::string, Order> orders;
    // Amounts whose first payment was doubled, with the seconds until a payment is doubled again.
    std::map<int, int> doublingCooldownByAmount;
};

struct DailyChargeData {
    int heroBundlePurchases = 0;
};

Order& FindOrder(const Request& request) {
    std::map<std::string, Order>& orders = request.role->Of<Charges>().orders;
    auto order = orders.find(request.Text("selfOrderId"));
    if (order == orders.end()) Refuse("订单不存在");
    return order->second;
}

int FindDiamondsForPrice(const World& world, int amount) {
    for (const auto& [typeId, product] : world.tables.Get("ChargeConfig", "typeId")) {
        if (product.Int("price") == amount) return product.Int("diamondGet");
    }
    return 0;
}

// Gives the role all heroes. For each hero that it already has, it gets soul stones by mail instead.
void GiveHeroBundle(const Request& request) {
    Role& role = *request.role;
    std::vector<std::pair<int, int>> soulStones;
    for (const auto& [typeId, hero] : request.world.tables.Get("newFighterConfig", "typeId")) {
        if (hero.Int("soulStoneID") <= 0) continue;
        if (role.HasHero(typeId)) {
            soulStones.emplace_back(hero.Int("soulStoneID"), hero.Int("soul2Fighter"));
        } else {
            AddHero(request.world, role, typeId);
        }
    }
    if (!soulStones.empty())
        SendMail(request.world, role, {.typeId = HeroBundleMailType, .attachments = std::move(soulStones)});
    role.GainItem(Diamond, HeroBundleDiamonds);
    ++request.Daily<DailyChargeData>().heroBundlePurchases;
}

void CreditOrder(const Request& request, Order& order) {
    if (std::exchange(order.isCredited, true)) return;
    if (order.amount == HeroBundlePrice) GiveHeroBundle(request);
    CreditPayment(request, order.amount);
}

void WriteDoublingCooldowns(const Request& request, Body& body) {
    body.List(request.role->Of<Charges>().doublingCooldownByAmount,
              [&](const auto& amount) { body.Int(amount.first).Int(amount.second); });
}

}  // namespace

static int VipExpToNextLevel(const World& world, const Role& role) {
    return world.tables.Find("VipInfoConfig", "VipID", role.vipLevel).Int("needChargeToNextLv");
}

bool HasMaxVipLevel(const World& world, const Role& role) {
    return role.vipLevel >= TopVipLevel || VipExpToNextLevel(world, role) <= 0;
}

void GainVipExp(World& world, Role& role, int exp) {
    constexpr int GoldPerVipLevel = 5000;
    role.vipExp += exp;
    while (!HasMaxVipLevel(world, role)) {
        const int neededExp = VipExpToNextLevel(world, role);
        if (role.vipExp < neededExp) break;
        role.vipExp -= neededExp;
        const int level = ++role.vipLevel;
        SendMail(world, role,
                 {.typeId = VipMailType,
                  .words = {level > 10 ? "SVIP" + std::to_string(level - 10) : "VIP" + std::to_string(level)},
                  .attachments = {{Gold, GoldPerVipLevel * level}}});
    }
}

std::set<int>& PaymentDays(const Request& request) {
    return request.role->Of<std::set<int>>();
}

// The first payment of each amount is doubled, and the very first payment also brings a gift by mail.
void CreditPayment(const Request& request, int amount) {
    Role& role = *request.role;
    const int diamonds = FindDiamondsForPrice(request.world, amount);
    const bool isFirstPayment = role.Of<Charges>().doublingCooldownByAmount.emplace(amount, 0).second;
    role.GainItem(Diamond, isFirstPayment ? 2 * diamonds : diamonds);
    if (role.payTotal == 0)
        SendMail(request.world, role, {.typeId = FirstChargeMailType, .attachments = {{Gold, 50000}}});
    role.payTotal += amount;
    PaymentDays(request).insert(request.world.Today());
    GainVipExp(request.world, role,
               amount * request.world.tables.FindGameParameter(VipExpRateParameter).Int("datanum"));
}

void WritePayments(const Request& request, Body& body) {
    const Role& role = *request.role;
    body.Int(role.vipLevel).Int(role.vipExp).Int(role.payTotal).Int(role.ItemCount(Diamond));
    WriteDoublingCooldowns(request, body);
    body.Int(StaminaPurchasesLeft(request)).Int(SurvivalResetsLeft(request)).Int(LeaguePurchasesLeft(request));
}

static const Reply vipInfo(1250, [](Request& request, Body& body) {
    const Role& role = *request.role;
    body.Int(role.vipLevel).Int(role.vipExp).Int(role.payTotal).Int(role.ItemCount(Diamond)).Short(role.payTotal > 0);
    WriteDoublingCooldowns(request, body);
});

// Payments are handled by this server as well, so it returns its own address.
static const Reply payCenterAddress(1252, [](Request& request, Body& body) { body.Text(request.address); });

static const Reply newOrder(1253, [](Request& request, Body& body) {
    const int amount = request.Int("payAmountStr");
    if (amount <= 0) Refuse("充值金额错误");
    const std::string id = "order" + std::to_string(request.world.NewId());
    request.role->Of<Charges>().orders[id] = {.amount = amount};
    body.Text(id);
});

static const Reply payForTest(1004, [](Request& request, Body& body) {
    CreditOrder(request, FindOrder(request));
    body.Int(0);
});

// No app store reports payments to this server: an order counts as paid when the client asks repeatedly. After a
// cancelled payment it only asks once.
static const Reply isOrderPaid(1251, [](Request& request, Body& body) {
    Order& order = FindOrder(request);
    if (++order.pollCount > 1) CreditOrder(request, order);
    body.Short(order.isCredited);
    if (order.isCredited) WritePayments(request, body);
});

static const Reply heroBundle(1254, [](Request& request, Body& body) {
    int bundlePurchases = request.Daily<DailyChargeData>().heroBundlePurchases;
    body.Int(bundlePurchases).Short(bundlePurchases == 0);
});

}  // namespace local_server
