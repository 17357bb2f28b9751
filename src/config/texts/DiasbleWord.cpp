#include "config/texts/DiasbleWord.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/ui/Label.h"

DiasbleWordDataBase ConfigManager::DiasbleWord("Configs/DiasbleWord.json");

void DiasbleWordDataBase::AddNewConfig(const Row& row) {
    const std::string word = row["word"];
    if (!word.empty()) m_words.push_back(word);  // an empty word would match every text
}

void DiasbleWordDataBase::OnLoaded() {
    Log::Line(Format("disableword cnt:{0}", m_words.size()));
}

bool DiasbleWordDataBase::Allows(std::string_view text) const {
    return !ContainsDiableWord(text) && Label::WithoutTags(text) == text;
}

std::string DiasbleWordDataBase::ReplaceDisableWord(std::string_view text) const {
    const std::string_view word = FirstWordIn(text);
    return word.empty() ? std::string(text) : Text::Replace(text, word, "**");
}

std::string_view DiasbleWordDataBase::FirstWordIn(std::string_view text) const {
    std::string_view first;
    size_t firstPlace = text.size();
    for (const std::string& word : m_words) {
        const size_t place = text.find(word);
        if (place < firstPlace) {
            firstPlace = place;
            first = word;
        }
    }
    return first;
}
