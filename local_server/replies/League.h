#pragma once

#include "Reply.h"

namespace local_server {

int LeaguePurchasesLeft(const Request& request);  // of fights, today

}  // namespace local_server
