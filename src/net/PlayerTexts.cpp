/*
 * Reads texts from a message and cuts each to the limit of its kind. Except for notices, they then
 * pass through CleanText, which drops characters that can't be shown and strips tags.
 */
#include "net/PlayerTexts.h"

#include "login/accounts/RoleChooseManager.h"
#include "net/NetReader.h"
#include "platform/base/Text.h"
#include "platform/ui/Characters.h"
#include "platform/ui/Label.h"
#include "social/chat/ChatLogic.h"
#include "social/gang/GangRecords.h"

static constexpr int MaxSentenceLength = 200;  // enough for two names of full length, and the colour tags of a notice

// The limit applies to the text as received, so the result can be shorter than the limit even if
// the original was longer.
static std::string CleanText(std::string_view text, int maxLength) {
    std::string cleanText;
    for (const char32_t character : Text::Characters(Text::Substring(text, 0, maxLength)))
        if (IsPrintable(character) && IsInFont(character)) Text::Append(cleanText, character);
    // Removing a tag can join the characters around it to another one.
    for (size_t previousSize = cleanText.size() + 1; cleanText.size() < previousSize;) {
        // The size starts one too high so that the loop runs at least once; it ends after a pass
        // that removes nothing.
        previousSize = cleanText.size();
        cleanText = Label::WithoutTags(cleanText);
    }
    return cleanText;
}

std::string PlayerTexts::CleanName(std::string_view name) {
    const std::string cleanName = CleanText(name, RoleChooseManager::MaxNickLen);
    // A name that arrived empty stays empty; only one that lost all its characters gets the
    // placeholder.
    return cleanName.empty() && !name.empty() ? "无名氏" : cleanName;
}

std::string PlayerTexts::ReadName(NetReader& reader) {
    return CleanName(reader.readString());
}

std::string PlayerTexts::ReadGangName(NetReader& reader) {
    return CleanText(reader.readString(), Gang::MaxNameLength);
}

std::string PlayerTexts::ReadChatMessage(NetReader& reader) {
    return CleanText(reader.readString(), ChatLogic::MaxMessageLength);
}

std::string PlayerTexts::ReadMailArgument(NetReader& reader) {
    return CleanText(reader.readString(), MaxSentenceLength);
}

std::string PlayerTexts::ReadNotice(NetReader& reader) {
    return Text::Substring(reader.readString(), 0, MaxSentenceLength);
}
