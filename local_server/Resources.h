#pragma once

#include <map>
#include <string>

namespace local_server {

// The resource group "androidclient" with its version lists, which are made anew whenever a file changes.
class Resources {
public:
    // Every table of the folder; the server table leads to this server.
    Resources(const std::string& assetsFolder, const std::string& host, int port);

    void Set(const std::string& name, const std::string& text);
    const std::string* Find(const std::string& path) const;

private:
    void WriteLists();

    std::map<std::string, std::string> files;  // by name within the group
    std::map<std::string, std::string> lists;  // by path
    int version = 0;
};

}  // namespace local_server
