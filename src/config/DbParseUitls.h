#pragma once
#include <string_view>
#include <vector>

#include "net/records/NetItemInfo.h"
#include "platform/base/OrderedMap.h"

// Parsers for cells that hold several numbers. An entry that contains anything but numbers is skipped.
namespace DbParseUitls {

struct PairInfo {
    float First = 0;
    float Second = 0;
};

std::vector<NetItemInfo> StrToItemList(std::string_view text);            // format "1000,500;201,2": ids and counts
OrderedMap<int, int> StringToCacheDictionary(std::string_view text);      // format "1000,500;201,2": ids and counts
std::vector<int> StringToList(std::string_view text);                     // format "1,2,3"
OrderedMap<int, PairInfo> StringToPairDictionary(std::string_view text);  // format "7,0.5,2;8,1,3": id, two values

}  // namespace DbParseUitls
