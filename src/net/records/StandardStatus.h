#pragma once

// Result codes of simple requests.
enum class StandardStatus { Success = 0, Failed = 1, VipLvNotEnough = 2 };
