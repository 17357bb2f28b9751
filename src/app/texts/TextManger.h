#pragma once

#include <string>

enum class TextConfigType;

struct TextManger {
    static constexpr const char* NoNet = "当前网络不可用，请确认网络连接后重启游戏";

    static std::string GetTextByType(TextConfigType type);
};
