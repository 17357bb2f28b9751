#pragma once

#include <string>
#include <vector>

// Generates a random name from a family name and a given name.
class NickNameGenerater {
public:
    enum class NickNameStyle { Male = 0, Female = 1, Both = 2 };

    void Init(const std::vector<std::string>& firstNames, const std::vector<std::string>& secondNamesMan,
              const std::vector<std::string>& secondNamesWoman);
    std::string GetRandomNickName(NickNameStyle style) const;

private:
    std::vector<std::string> firstNameList;
    std::vector<std::string> secondNameManList;
    std::vector<std::string> secondNameWomanList;
    std::vector<std::string> bothSecondNameList;
};
