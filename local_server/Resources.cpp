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

const std::string Group = "androidclient";
const std::string ServerTable = "Configs/ServerConfig.json";

std::string LeadTo(const std::string& host, int port, const std::string& serverTable) {
    rapidjson::Document document;
    document.Parse(serverTable.c_str());
    if (document.HasParseError()) return serverTable;
    auto lead = [&](rapidjson::Value& row) {
        if (!row.IsObject()) return;
        row.RemoveMember("ip");
        row.RemoveMember("port");
        row.AddMember("ip", rapidjson::Value(host.c_str(), document.GetAllocator()), document.GetAllocator());
        row.AddMember("port", port, document.GetAllocator());
    };
    if (document.IsArray()) {
        for (auto& row : document.GetArray()) lead(row);
    } else if (document.IsObject()) {
        for (auto& member : document.GetObject()) lead(member.value);
    }
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    document.Accept(writer);
    return text.GetString();
}

}  // namespace

Resources::Resources(const std::string& assetsFolder, const std::string& host, int port) {
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(assetsFolder + "/Configs", missing)) {
        if (entry.path().extension() != ".json") continue;
        std::ifstream stream(entry.path(), std::ios::binary);
        files["Configs/" + entry.path().filename().string()] = (std::ostringstream() << stream.rdbuf()).str();
    }
    if (auto table = files.find(ServerTable); table != files.end()) table->second = LeadTo(host, port, table->second);
    WriteLists();
}

void Resources::Set(const std::string& name, const std::string& text) {
    files[name] = text;
    WriteLists();
}

void Resources::WriteLists() {
    ++version;
    std::string head = "Ver:" + std::to_string(version);
    std::string count = std::to_string(files.size());
    std::string& list = lists[Group + ".ver.txt"];
    list = head + "|FileCount:" + count + "\n";
    for (const auto& [name, text] : files) {
        list += name + "|" + Sha1(text) + "|" + std::to_string(text.size()) + "\n";
    }
    lists["allver.ver.txt"] = head + "\n" + Group + "|" + Sha1(list) + "|" + count + "\n";
}

const std::string* Resources::Find(const std::string& path) const {
    if (auto list = lists.find(path); list != lists.end()) return &list->second;
    if (!path.starts_with(Group + "/")) return nullptr;
    auto file = files.find(path.substr(Group.size() + 1));
    return file == files.end() ? nullptr : &file->second;
}

}  // namespace local_server
