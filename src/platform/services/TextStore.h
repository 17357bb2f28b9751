#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"

using TextMap = OrderedMap<std::string, std::string>;

// Parses a JSON object of strings, numbers and booleans; all values are returned as text.
std::optional<TextMap> ParseTexts(const std::string& json);
std::vector<std::string> ParseTextList(const std::string& json);  // parses a JSON array; empty if it is invalid

// Key-value texts in a file of the writable folder. Changes are visible at once and written once per frame on a
// separate thread. Several clients can share the folder, since each writes only its own changes. A damaged file reads
// as empty.
class TextStore {
public:
    explicit TextStore(std::string path) : m_path(std::move(path)) {}

    const std::string* Find(std::string_view key);
    void Set(std::string_view key, std::string_view text);
    void Delete(std::string_view key);

    // Writes the changes of all stores, together or not at all. After a failure, such as on a full disk, they stay in
    // memory and are written again every few seconds.
    static void SaveChanges();
    static void Finish();  // like SaveChanges, but blocks until everything is written, and gives up after a failure

    // For the next save of the changes so far:
    static void AddFile(std::string path, std::string bytes);   // a whole file that belongs to them
    static void CallIfNotSaved(std::function<void()> handler);  // called once if the first attempt fails

private:
    void Load();

    std::string m_path;
    std::string m_folder;  // writable folder from which the file was read
    TextMap m_textsByKey;
};
