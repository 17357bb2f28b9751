/*
 * Collects the forbidden words row by row and searches texts for them. The check and the
 * replacement both rely on FirstWordIn, so they agree on what counts as a match. The search
 * compares exact characters: it respects case and also finds a word inside a longer one.
 */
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
    std::string_view firstWord;
    size_t firstPosition = text.size();
    for (const std::string& word : m_words) {
        const size_t position = text.find(word);
        // A word that isn't found gives npos, the largest size_t, and fails this test. At equal
        // positions the word listed first wins.
        if (position < firstPosition) {
            firstPosition = position;
            firstWord = word;
        }
    }
    return firstWord;
}
