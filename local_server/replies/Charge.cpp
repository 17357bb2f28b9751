#include "replies/Charge.h"

#include <algorithm>

#include "replies/Heroes.h"
#include "replies/League.h"
#include "replies/Mails.h"
#include "replies/Stamina.h"
#include "replies/Survival.h"

namespace local_server {

namespace {

constexpr int FirstChargeMail = 12;
constexpr int HeroBundleMail = 19;
constexpr int VipMail = 14;
constexpr int TopVipLevel = 16;
constexpr int VipExpRate = 92;  // id of the game parameter: VIP experience per yuan
constexpr int HeroBundlePrice = 100;
constexpr int HeroBundleDiamonds = 200000;

struct Order {
    int amount = 0;
    int questions = 0;  // how often the client has asked whether the order is paid
    bool booked = false;
};

// A role's orders, and the amounts that it has paid before.
struct Charges {
    std::map<std::string, Order> orders;
    // Amounts whose first payment was doubled, with the seconds until a payment is doubled again.
    std::map<int, int> doubledAmounts;
};

struct ChargesDay {
    int heroBundles = 0;
};

Order& FindOrder(const Request& request) {
    std::map<std::string, Order>& orders = request.role->Of<Charges>().orders;
    auto order = orders.find(request.Text("selfOrderId"));
    if (order == orders.end()) Refuse("订单不存在");
    return order->second;
}

int DiamondsFor(const World& world, int amount) {
    for (const auto& [typeId, product] : world.tables.Get("ChargeConfig", "typeId")) {
        if (product.Int("price") == amount) return product.Int("diamondGet");
    }
    return 0;
}

// Gives the role all heroes. For each hero that it already has, it gets soul stones by mail instead.
void GiveHeroBundle(const Request& request) {
    Role& role = *request.role;
    std::vector<std::pair<int, int>> stones;
    for (const auto& [typeId, hero] : request.world.tables.Get("newFighterConfig", "typeId")) {
        if (hero.Int("soulStoneID") <= 0) continue;
        if (role.HasHero(typeId)) {
            stones.emplace_back(hero.Int("soulStoneID"), hero.Int("soul2Fighter"));
        } else {
            AddHero(request.world, role, typeId);
        }
    }
    if (!stones.empty()) SendMail(request.world, role, {.typeId = HeroBundleMail, .attachments = std::move(stones)});
    role.Gain(Diamond, HeroBundleDiamonds);
    ++request.Daily<ChargesDay>().heroBundles;
}

void Book(const Request& request, Order& order) {
    if (std::exchange(order.booked, true)) return;
    if (order.amount == HeroBundlePrice) GiveHeroBundle(request);
    BookPayment(request, order.amount);
}

void WriteDoubledAmounts(const Request& request, Body& body) {
    body.List(request.role->Of<Charges>().doubledAmounts,
              [&](const auto& amount) { body.Int(amount.first).Int(amount.second); });
}

}  // namespace

static int VipExpToNextLevel(const World& world, const Role& role) {
    return world.tables.Find("VipInfoConfig", "VipID", role.vipLevel).Int("needChargeToNextLv");
}

bool HasTopVipLevel(const World& world, const Role& role) {
    return role.vipLevel >= TopVipLevel || VipExpToNextLevel(world, role) <= 0;
}

void GainVipExp(World& world, Role& role, int exp) {
    constexpr int goldOfLevel = 5000;
    role.vipExp += exp;
    while (!HasTopVipLevel(world, role)) {
        const int needed = VipExpToNextLevel(world, role);
        if (role.vipExp < needed) break;
        role.vipExp -= needed;
        const int level = ++role.vipLevel;
        SendMail(world, role,
                 {.typeId = VipMail, .words = {std::to_string(level)}, .attachments = {{Gold, goldOfLevel * level}}});
    }
}

std::set<int>& PaidOn(const Request& request) {
    return request.role->Of<std::set<int>>();
}

// The first payment of each amount is doubled, and the very first payment also brings a gift by mail.
void BookPayment(const Request& request, int amount) {
    Role& role = *request.role;
    const int diamonds = DiamondsFor(request.world, amount);
    const bool first = role.Of<Charges>().doubledAmounts.emplace(amount, 0).second;
    role.Gain(Diamond, first ? 2 * diamonds : diamonds);
    if (role.payTotal == 0) SendMail(request.world, role, {.typeId = FirstChargeMail, .attachments = {{Gold, 50000}}});
    role.payTotal += amount;
    PaidOn(request).insert(request.world.Today());
    GainVipExp(request.world, role, amount * request.world.tables.Parameter(VipExpRate).Int("datanum"));
}

void WritePayments(const Request& request, Body& body) {
    const Role& role = *request.role;
    body.Int(role.vipLevel).Int(role.vipExp).Int(role.payTotal).Int(role.Count(Diamond));
    WriteDoubledAmounts(request, body);
    body.Int(StaminaPurchasesLeft(request)).Int(SurvivalResetsLeft(request)).Int(LeaguePurchasesLeft(request));
}

static const Reply vipInfo(1250, [](Request& request, Body& body) {
    const Role& role = *request.role;
    body.Int(role.vipLevel).Int(role.vipExp).Int(role.payTotal).Int(role.Count(Diamond)).Short(role.payTotal > 0);
    WriteDoubledAmounts(request, body);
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
    Book(request, FindOrder(request));
    body.Int(0);
});

// No app store reports payments to this server: an order counts as paid when the client asks repeatedly. After a
// cancelled payment it only asks once.
static const Reply isOrderPaid(1251, [](Request& request, Body& body) {
    Order& order = FindOrder(request);
    if (++order.questions > 1) Book(request, order);
    body.Short(order.booked);
    if (order.booked) WritePayments(request, body);
});

static const Reply heroBundle(1254, [](Request& request, Body& body) {
    int bought = request.Daily<ChargesDay>().heroBundles;
    body.Int(bought).Short(bought == 0);
});

}  // namespace local_server
