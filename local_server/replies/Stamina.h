#pragma once

#include "Refill.h"
#include "Reply.h"

namespace local_server {

// What a role spends on battles. It comes back one by one up to a maximum that grows with the lord's level.
struct Stamina : Refill {};

int CountStamina(const Request& request);
void GainStamina(const Request& request, int count);
int StaminaPurchasesLeft(const Request& request);      // today
void CheckStamina(const Request& request, int count);  // refuses when there is too little
void PayStamina(const Request& request, int count);    // so does this

// The count, its maximum and the seconds until the next point.
void WriteStamina(const Request& request, Body& body);

// What the next purchase costs: purchases left today, currency, price.
void WriteStaminaPrice(const Request& request, Body& body);

}  // namespace local_server
