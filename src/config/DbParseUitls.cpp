/*
 * Splits the text of a cell into entries at semicolons and into fields at commas, and leaves out
 * what doesn't parse instead of failing.
 */
#include "config/DbParseUitls.h"

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"

std::vector<NetItemInfo> DbParseUitls::StrToItemList(std::string_view text) {
    std::vector<NetItemInfo> items;
    // Repeated ids have been merged by now, so each id gives one item. Ids must fit into 16 bits.
    for (const auto& [id, count] : StringToCacheDictionary(text)) items.push_back({static_cast<int16_t>(id), count});
    return items;
}

OrderedMap<int, int> DbParseUitls::StringToCacheDictionary(std::string_view text) {
    OrderedMap<int, int> counts;
    for (const std::string& entry : Text::Split(text, ";")) {
        const auto fields = Text::Split(entry, ",");
        // Also skips the empty entry after a closing semicolon. Fields after the second are
        // ignored.
        if (fields.size() < 2) continue;
        const auto id = ParseInt(fields[0]), count = ParseInt(fields[1]);
        // Counts of a repeated id add up: "1000,500;1000,20" gives 520. The sum is formed as a
        // double, so it can't overflow an int before Truncate.
        if (id && count) counts[*id] = Truncate(0.0 + counts[*id] + *count);
    }
    return counts;
}

std::vector<int> DbParseUitls::StringToList(std::string_view text) {
    std::vector<int> numbers;
    // A bad field is left out and the later ones move up: "1,x,3" gives 1 and 3.
    for (const std::string& field : Text::Split(text, ","))
        if (const auto number = ParseInt(field)) numbers.push_back(*number);
    return numbers;
}

OrderedMap<int, DbParseUitls::PairInfo> DbParseUitls::StringToPairDictionary(std::string_view text) {
    OrderedMap<int, PairInfo> pairs;
    for (const std::string& entry : Text::Split(text, ";")) {
        const auto fields = Text::Split(entry, ",");
        if (fields.size() < 3) continue;
        const auto id = ParseInt(fields[0]);
        const auto first = ParseFloat(fields[1]), second = ParseFloat(fields[2]);
        // Checked before the map is touched, so a bad entry doesn't leave a pair of zeros under
        // its id.
        if (!id || !first || !second) continue;
        PairInfo& pair = pairs[*id];
        pair.First += *first;
        pair.Second += *second;
    }
    return pairs;
}
