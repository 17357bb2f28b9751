#pragma once

#include <functional>
#include <string>

#include "app/resources/ResmgrNative.h"

// Provides the files of the current resource group to the table loader.
class ResManager {
public:
    static ResManager& Instance();

    void SetCurGroupName(const std::string& curGroup);
    bool CheckFileName(const std::string& fileName) const;
    // Passes the text of a file to onLoad, or "{}" if the current resource group doesn't list the file.
    void BeginLoadString(const std::string& fileName, ResmgrNative::TextHandler onLoad);

private:
    const ResInfo* Find(const std::string& fileName) const;

    std::string m_currentGroupName;
};
