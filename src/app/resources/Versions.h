#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"

// The current source of a file in a resource group.
enum class ResState {
    ResState_Error = 0,
    ResState_UseLocal = 1,       // use the built-in copy
    ResState_UseDownloaded = 2,  // use the downloaded copy in the cache
    ResState_UseRemote = 3,      // on the server only: not downloaded yet
};

// One file of a resource group. While needupdate is set, hash and size are those of the new version on the server.
struct ResInfo {
    std::string name;  // path in the group's folder, such as "Configs/ZhenFaConfig.json"
    std::string group;
    std::string hash;
    int size = 0;
    ResState state = ResState::ResState_UseLocal;
    bool needupdate = false;

    std::string FileName() const;  // file name without folders
    std::string Path() const { return group + "/" + name; }
    bool Matches(std::string_view bytes) const;  // compares the size and hash of a file's content
};

struct VerInfo {
    std::string group;
    std::string grouphash;
    int groupfilecount = 0;
    int listverid = 0;
    OrderedMap<std::string, ResInfo> listfiles;
};

// Version lists are text files: "Ver:" and a number, then one line for each group or file, with fields separated by
// "|".
struct VersionList {
    struct Group {
        std::string group;
        std::string hash;
        int filecount = 0;
    };
    int ver = 0;
    OrderedMap<std::string, Group> groups;

    static std::optional<VersionList> Read(std::string_view text);  // nullopt if a line is malformed
};

struct GroupList {
    struct File {
        std::string name;
        std::string hash;
        int length = 0;
        int flags = 0;
    };
    int ver = 0;
    int filecount = 0;
    std::vector<File> files;

    // In a cached list, each file has its state as a fourth field.
    static std::optional<GroupList> Read(std::string_view text, bool isCached);
};

// Returns false for a path that leads out of the resource group's folder.
bool IsSafeName(std::string_view name);
