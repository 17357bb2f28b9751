#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "config/BaseConfigData.h"

// Words that names and chat messages must not contain.
class DiasbleWordDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    bool ContainsDiableWord(std::string_view text) const { return !FirstWordIn(text).empty(); }
    // Nor a colour tag: what it leaves unseen could hide a word or the whole name.
    bool Allows(std::string_view text) const;
    // The text with "**" wherever the forbidden word stands that begins first in it.
    std::string ReplaceDisableWord(std::string_view text) const;

private:
    void OnClearData() override { m_words.clear(); }
    void AddNewConfig(const Row& row) override;
    void OnLoaded() override;
    std::string_view FirstWordIn(std::string_view text) const;

    std::vector<std::string> m_words;
};
