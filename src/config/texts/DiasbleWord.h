#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "config/BaseConfigData.h"

// Forbidden words in names and chat messages.
class DiasbleWordDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    bool ContainsDiableWord(std::string_view text) const { return !FirstWordIn(text).empty(); }
    // False if the text has a forbidden word or a colour tag, since a tag could hide characters.
    bool Allows(std::string_view text) const;
    // Replaces the first forbidden word in the text by "**".
    std::string ReplaceDisableWord(std::string_view text) const;

private:
    void OnClearData() override { m_words.clear(); }
    void AddNewConfig(const Row& row) override;
    void OnLoaded() override;
    std::string_view FirstWordIn(std::string_view text) const;

    std::vector<std::string> m_words;
};
