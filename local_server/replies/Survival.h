#pragma once

#include "Reply.h"

namespace local_server {

int SurvivalResetsLeft(const Request& request);  // today

}  // namespace local_server
