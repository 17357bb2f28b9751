#pragma once

#include "Reply.h"

namespace local_server {

int SurvivalResetsLeft(const Request& request);  // number of resets left today

}  // namespace local_server
