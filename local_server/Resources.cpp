/*
 * Holds the resource files in memory and serves them by URL path together with two version lists.
 * The constructor loads the JSON tables, points the server table at this server and then builds
 * the lists; SetFile rebuilds them after a change. The group list carries a hash and size for each
 * file, and allver.ver.txt carries the hash of the group list, so a changed file shows in both.
 */
#include "Resources.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "Digests.h"

namespace local_server {

namespace {

const std::string GroupName = "androidclient";
const std::string ServerTablePath = "Configs/ServerConfig.json";

std::string ReplaceServerAddress(const std::string& host, int port, const std::string& serverTable) {
    rapidjson::Document document;
    document.Parse(serverTable.c_str());
    // Text that doesn't parse is served unchanged.
    if (document.HasParseError()) return serverTable;
    auto setRowAddress = [&](rapidjson::Value& row) {
        if (!row.IsObject()) return;
        // AddMember doesn't look for an existing key, so the old entries must go first or the row
        // would contain them twice.
        row.RemoveMember("ip");
        row.RemoveMember("port");
        row.AddMember("ip", rapidjson::Value(host.c_str(), document.GetAllocator()), document.GetAllocator());
        row.AddMember("port", port, document.GetAllocator());
    };
    // The rows may be the elements of an array or the member values of an object.
    if (document.IsArray()) {
        for (auto& row : document.GetArray()) setRowAddress(row);
    } else if (document.IsObject()) {
        for (auto& member : document.GetObject()) setRowAddress(member.value);
    }
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    document.Accept(writer);
    return text.GetString();
}

}  // namespace

Resources::Resources(const std::string& assetsFolder, const std::string& host, int port) {
    std::error_code error;
    // With the error code, a missing folder gives an empty loop instead of an exception.
    for (const auto& entry : std::filesystem::directory_iterator(assetsFolder + "/Configs", error)) {
        if (entry.path().extension() != ".json") continue;
        std::ifstream stream(entry.path(), std::ios::binary);
        files["Configs/" + entry.path().filename().string()] = (std::ostringstream() << stream.rdbuf()).str();
    }
    if (auto table = files.find(ServerTablePath); table != files.end())
        table->second = ReplaceServerAddress(host, port, table->second);
    UpdateVersionLists();
}

void Resources::SetFile(const std::string& name, const std::string& text) {
    files[name] = text;
    UpdateVersionLists();
}

void Resources::UpdateVersionLists() {
    ++version;
    std::string versionLine = "Ver:" + std::to_string(version);
    std::string fileCount = std::to_string(files.size());
    std::string& groupList = versionListByUrlPath[GroupName + ".ver.txt"];
    groupList = versionLine + "|FileCount:" + fileCount + "\n";
    for (const auto& [name, text] : files) {
        groupList += name + "|" + Sha1(text) + "|" + std::to_string(text.size()) + "\n";
    }
    // Hashes the finished group list, so this must come after the loop.
    versionListByUrlPath["allver.ver.txt"] =
        versionLine + "\n" + GroupName + "|" + Sha1(groupList) + "|" + fileCount + "\n";
}

const std::string* Resources::Find(const std::string& path) const {
    if (auto list = versionListByUrlPath.find(path); list != versionListByUrlPath.end()) return &list->second;
    if (!path.starts_with(GroupName + "/")) return nullptr;
    // The path androidclient/Configs/a.json is looked up as Configs/a.json.
    auto file = files.find(path.substr(GroupName.size() + 1));
    return file == files.end() ? nullptr : &file->second;
}

}  // namespace local_server
