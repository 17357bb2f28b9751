#pragma once

#include <functional>
#include <string>

#include "app/resources/ResmgrNative.h"

// Answers the table loader from the current resource group.
class ResManager {
public:
    static ResManager& Instance();

    void SetCurGroupName(const std::string& curGroup);
    bool CheckFileName(const std::string& fileName) const;
    // The text of a listed file, "{}" for one that the group doesn't list.
    void BeginLoadString(const std::string& fileName, ResmgrNative::OnText onLoad);

private:
    const ResInfo* Find(const std::string& fileName) const;

    std::string m_curGroup;
};
