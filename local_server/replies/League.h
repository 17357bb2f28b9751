#pragma once

#include "Reply.h"

namespace local_server {

int LeaguePurchasesLeft(const Request& request);  // number of fights that can still be bought today

}  // namespace local_server
