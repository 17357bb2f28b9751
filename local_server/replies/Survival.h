#pragma once

#include "Reply.h"

namespace local_server {

int SurvivalResetsLeft(const Request& request);  // left today

}  // namespace local_server
