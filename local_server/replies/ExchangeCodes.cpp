// Exchange codes. The rewards of each type are in the exchange table, and a role can use one code per batch.
#include <set>

#include "Json.h"
#include "Reply.h"

namespace local_server {

namespace {

enum RedeemResult { Redeemed = 0, CodeNotExist = 1, CodeIsOverDue = 2, HasExchangedInSameBatch = 3 };

struct ExchangeCode {
    int type = 0;
    int batch = 0;
    bool isExpired = false;
};
const std::map<std::string, ExchangeCode> ExchangeCodes = {{"taoyuan", {.type = 1, .batch = 1}},
                                                           {"jieyi", {.type = 1, .batch = 1}},
                                                           {"chibi", {.type = 2, .batch = 2}},
                                                           {"maolu", {.type = 3, .batch = 3}},
                                                           {"guandu", {.type = 4, .batch = 4, .isExpired = true}}};

struct RedeemedBatches {
    std::set<int> redeemedBatchIds;
};

}  // namespace

static const Reply redeemCode(1903, [](Request& request, Body& body) {
    const auto code = ExchangeCodes.find(request.Text("code"));
    if (code == ExchangeCodes.end()) {
        body.Int(CodeNotExist);
    } else if (code->second.isExpired) {
        body.Int(CodeIsOverDue);
    } else if (!request.role->Of<RedeemedBatches>().redeemedBatchIds.insert(code->second.batch).second) {
        body.Int(HasExchangedInSameBatch);
    } else {
        const int type = code->second.type;
        const Row& row = request.world.tables.Find("ExchangeTypeConfig", "typeId", type);
        request.role->GainItems(ReadItems(row.Text("items")));
        body.Int(Redeemed).Text(std::to_string(type));
    }
});

}  // namespace local_server
