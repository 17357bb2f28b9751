#include "Reply.h"
#include "replies/Stamina.h"

namespace local_server {

static const Reply allItems(1112, [](Request& request, Body& body) {
    body.List(request.role->bag, [&](const auto& item) { body.Short(item.first).Int(item.second); });
    WriteStamina(request, body);
    WriteStaminaPrice(request, body);
});

}  // namespace local_server
