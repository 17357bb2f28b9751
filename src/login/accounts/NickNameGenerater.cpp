/*
 * Builds random names by joining an entry of the first-name list with one from a second-name list
 * that the style selects. Init has to copy the lists in beforehand; with an empty list,
 * GetRandomNickName logs an error and returns the text "error" instead.
 */
#include "login/accounts/NickNameGenerater.h"

#include "app/util/ListUtils.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"

void NickNameGenerater::Init(const std::vector<std::string>& firstNames, const std::vector<std::string>& secondNamesMan,
                             const std::vector<std::string>& secondNamesWoman) {
    firstNameList = firstNames;
    secondNameManList = secondNamesMan;
    secondNameWomanList = secondNamesWoman;
    bothSecondNameList = ArrayUtils::Merge(secondNamesMan, secondNamesWoman);
}

std::string NickNameGenerater::GetRandomNickName(NickNameStyle style) const {
    const std::vector<std::string>& secondNames = style == NickNameStyle::Male     ? secondNameManList
                                                  : style == NickNameStyle::Female ? secondNameWomanList
                                                                                   : bothSecondNameList;
    if (firstNameList.empty() || secondNames.empty()) {
        Log::Error("随机姓名库错误");
        return "error";
    }
    const auto pickRandom = [](const std::vector<std::string>& names) {
        // Needs a list with entries, which the check above ensures for both calls.
        return names[static_cast<size_t>(Random::Range(0, static_cast<int>(names.size())))];
    };
    // A statement of its own fixes the order of the two random draws, which C++ leaves open within
    // one + expression.
    const std::string firstName = pickRandom(firstNameList);
    return firstName + pickRandom(secondNames);
}
