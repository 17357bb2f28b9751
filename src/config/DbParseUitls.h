#pragma once
#include <string_view>
#include <vector>

#include "net/records/NetItemInfo.h"
#include "platform/base/OrderedMap.h"

// Parsers for cells that hold several numbers. An entry with anything but whole numbers is skipped.
namespace DbParseUitls {

struct PairInfo {
    float First = 0;
    float Second = 0;
};

std::vector<NetItemInfo> StrToItemList(std::string_view text);  // "1000,500;201,2": ids and counts
OrderedMap<int, int> StringToCacheDictionary(
    std::string_view text);                            // the same format; counts of the same id are added up
std::vector<int> StringToList(std::string_view text);  // "1,2,3"
OrderedMap<int, PairInfo> StringToPairDictionary(std::string_view text);  // "7,0.5,2;8,1,3"

}  // namespace DbParseUitls
