#pragma once
#include <string>
#include <string_view>
#include <unordered_set>

#include "config/BaseConfigData.h"

// Words that names and chat messages must not contain.
class DiasbleWordDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    bool ContainsDiableWord(std::string_view text) const { return !FirstWordIn(text).empty(); }
    // The text with "**" for the forbidden word that begins first in it, wherever that one stands.
    std::string ReplaceDisableWord(std::string_view text) const;

private:
    void OnClearData() override;
    void AddNewConfig(const Row& row) override;
    std::string_view FirstWordIn(std::string_view text) const;

    std::unordered_set<std::string> m_words;
    // Only the lengths that occur are tried at each place of a text, counted in bytes.
    std::vector<size_t> m_lengths;
};
