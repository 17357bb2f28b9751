#pragma once

// How the server answers a wish that needs no other words.
enum class StandardStatus { Success = 0, Failed = 1, VipLvNotEnough = 2 };
