#pragma once

#include <map>
#include <string>

namespace local_server {

// The resource group "androidclient" with its version lists, which are updated whenever a file changes.
class Resources {
public:
    // Loads all tables of the folder; the address in the server table is replaced by this server's.
    Resources(const std::string& assetsFolder, const std::string& host, int port);

    void SetFile(const std::string& name, const std::string& text);
    const std::string* Find(const std::string& path) const;

private:
    void UpdateVersionLists();

    std::map<std::string, std::string> files;  // contents of the resource files, by name: "Configs/textConfig.json"
    std::map<std::string, std::string>
        versionListByUrlPath;  // contents of the lists with the files' versions, by URL path
    int version = 0;
};

}  // namespace local_server
