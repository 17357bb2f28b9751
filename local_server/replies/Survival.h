/*
 * Gives other replies access to the survival resets left for a request.
 */
#pragma once

#include "Reply.h"

namespace local_server {

int SurvivalResetsLeft(const Request& request);

}  // namespace local_server
