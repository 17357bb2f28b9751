#include "Reply.h"

namespace local_server {

namespace {

// What a role has paid for so far.
struct Charges {
    std::map<int, int> doubledAmounts;  // amounts whose first purchase was doubled, and seconds until it is again
};

struct ChargesDay {
    int heroBundles = 0;
};

}  // namespace

static const Reply vipInfo(1250, [](Request& request, Body& body) {
    const Role& role = *request.role;
    body.Int(role.vipLevel).Int(role.vipExp).Int(role.payTotal).Int(role.Count(Diamond)).Short(role.payTotal > 0);
    body.List(request.role->Of<Charges>().doubledAmounts,
              [&](const auto& amount) { body.Int(amount.first).Int(amount.second); });
});

// This server takes the orders itself.
static const Reply payCenterAddress(1252, [](Request& request, Body& body) { body.Text(request.address); });

static const Reply heroBundle(1254, [](Request& request, Body& body) {
    int bought = request.Daily<ChargesDay>().heroBundles;
    body.Int(bought).Short(bought == 0);
});

}  // namespace local_server
