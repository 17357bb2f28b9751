#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"

// Where a file of a resource group is read.
enum class ResState {
    ResState_Error = 0,
    ResState_UseLocal = 1,       // the built-in copy
    ResState_UseDownloaded = 2,  // the copy in the cache
    ResState_UseRemote = 3,      // listed by the server, not downloaded yet
};

// One file of a group as the client knows it. While `needupdate` is set, hash and size are those that the server wants.
struct ResInfo {
    std::string name;  // relative to the group, such as "Configs/ZhenFaConfig.json"
    std::string group;
    std::string hash;
    int size = 0;
    ResState state = ResState::ResState_UseLocal;
    bool needupdate = false;

    std::string FileName() const;  // without its folders
    std::string Path() const { return group + "/" + name; }
    bool Matches(std::string_view bytes) const;  // in size and hash
};

struct VerInfo {
    std::string group;
    std::string grouphash;
    int groupfilecount = 0;
    int listverid = 0;
    OrderedMap<std::string, ResInfo> listfiles;
};

// The lists are texts: "Ver:" and a number, then a line a group or file, its fields between "|".
struct VersionList {
    struct Group {
        std::string group;
        std::string hash;
        int filecount = 0;
    };
    int ver = 0;
    OrderedMap<std::string, Group> groups;

    static std::optional<VersionList> Read(std::string_view text);  // none for a malformed line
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

    // A cached list tells the state of each file in a fourth field.
    static std::optional<GroupList> Read(std::string_view text, bool cached);
};

// A name from a list that would lead out of the folder it belongs to is none of ours.
bool IsSafeName(std::string_view name);
