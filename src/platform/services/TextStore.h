#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"

using TextMap = OrderedMap<std::string, std::string>;

// Reads a JSON object of texts, numbers and switches; numbers and switches become the text they are written as.
std::optional<TextMap> ParseTexts(const std::string& json);
std::vector<std::string> ParseTextList(const std::string& json);  // the same for a list; empty when it is none

// Texts by key in one file of the writable folder. Changes are kept at once and saved once a frame on a thread of their
// own. Several clients may share the folder: each saves only what it changed itself. A damaged file counts as empty.
class TextStore {
public:
    explicit TextStore(std::string path) : m_path(std::move(path)) {}

    const std::string* Find(std::string_view key);
    void Set(std::string_view key, std::string_view text);
    void Delete(std::string_view key);

    static void SaveChanges();  // of all stores; what can't be saved is tried again with the next change
    static void Finish();       // the same, and waits for it

private:
    void Load();

    std::string m_path;
    std::string m_folder;  // the writable folder that the texts were read from
    TextMap m_texts;
};
