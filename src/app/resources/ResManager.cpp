/*
 * Looks up files by name in the selected resource group and leaves reading them to ResmgrNative.
 */
#include "app/resources/ResManager.h"

ResManager& ResManager::Instance() {
    static ResManager instance;
    return instance;
}

void ResManager::SetCurGroupName(const std::string& curGroup) {
    // An unknown name keeps the previous group, so BeginInit must have loaded the group first.
    if (ResmgrNative::Instance().Group(curGroup)) m_currentGroupName = curGroup;
}

const ResInfo* ResManager::Find(const std::string& fileName) const {
    const VerInfo* group = ResmgrNative::Instance().Group(m_currentGroupName);
    return group ? group->listfiles.Find(fileName) : nullptr;
}

bool ResManager::CheckFileName(const std::string& fileName) const {
    return Find(fileName) != nullptr;
}

void ResManager::BeginLoadString(const std::string& fileName, ResmgrNative::TextHandler onLoad) {
    if (const ResInfo* info = Find(fileName)) {
        ResmgrNative::Instance().BeginLoadString(*info, std::move(onLoad));
    } else if (onLoad) {
        // An unlisted file is answered immediately, with an empty tag instead of a path.
        onLoad("{}", "");
    }
}
