#pragma once

#include "RegeneratingCounter.h"
#include "Reply.h"

namespace local_server {

// The stamina of a role. It regenerates up to a maximum that depends on the lord's level.
struct Stamina : RegeneratingCounter {};

int CurrentStamina(const Request& request);
void GainStamina(const Request& request, int count);
int StaminaPurchasesLeft(const Request& request);
void CheckStamina(const Request& request, int count);  // refuses the request if there isn't enough
void PayStamina(const Request& request, int count);    // takes stamina; refuses the request if there isn't enough

// Writes stamina, maximum and the seconds until the next point.
void WriteStamina(const Request& request, Body& body);

// Writes the purchases left today, and the currency and price of the next one.
void WriteStaminaPrice(const Request& request, Body& body);

}  // namespace local_server
