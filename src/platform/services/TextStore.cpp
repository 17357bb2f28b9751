#include "platform/services/TextStore.h"

#include <fcntl.h>
#include <rapidjson/document.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <sys/file.h>
#include <unistd.h>

#include <map>

#include "platform/base/Log.h"
#include "platform/services/Files.h"
#include "platform/services/Threads.h"

namespace {

class TextReader : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextReader> {
public:
    TextMap texts;

    bool Default() { return false; }  // called for null and arrays, which aren't supported
    bool StartObject() { return m_objectDepth++ == 0; }
    bool EndObject(rapidjson::SizeType) { return true; }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        m_key.assign(text, length);
        return true;
    }
    bool String(const char* text, rapidjson::SizeType length, bool) { return StoreText({text, length}); }
    bool RawNumber(const char* text, rapidjson::SizeType length, bool) { return StoreText({text, length}); }
    bool Bool(bool value) { return StoreText(value ? "true" : "false"); }

private:
    bool StoreText(std::string text) {
        if (m_objectDepth == 0) return false;
        texts.Set(m_key, std::move(text));
        return true;
    }

    int m_objectDepth = 0;
    std::string m_key;
};

}  // namespace

std::optional<TextMap> ParseTexts(const std::string& json) {
    TextReader reader;
    rapidjson::StringStream stream(json.c_str());
    if (!rapidjson::Reader().Parse<rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseIterativeFlag>(stream,
                                                                                                           reader))
        return {};
    return std::move(reader.texts);
}

std::vector<std::string> ParseTextList(const std::string& json) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseIterativeFlag>(json.c_str());
    std::vector<std::string> texts;
    if (document.HasParseError() || !document.IsArray()) return texts;
    for (const auto& entry : document.GetArray()) {
        texts.push_back(entry.IsString() ? std::string(entry.GetString(), entry.GetStringLength()) : "");
    }
    return texts;
}

namespace {

std::string ToJson(const TextMap& texts) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writer.StartObject();
    for (const auto& [key, text] : texts) {
        writer.Key(key.data(), static_cast<rapidjson::SizeType>(key.size()));
        writer.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    }
    writer.EndObject();
    return {buffer.GetString(), buffer.GetSize()};
}

// A file lock between several clients that use the same folder.
class FolderLock {
public:
    FolderLock()
        : m_file(::open((Files::WritableFolder() + "/texts.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
        if (m_file >= 0) ::flock(m_file, LOCK_EX);
    }
    ~FolderLock() {
        if (m_file >= 0) ::close(m_file);
    }
    FolderLock(const FolderLock&) = delete;

private:
    int m_file;
};

using Changes = std::map<std::string, std::optional<std::string>>;  // texts by key; nullopt for a deleted text

struct PendingChanges {
    std::map<std::string, Changes> pending;  // changes by file that wait for the next save
    std::map<std::string, Changes>
        changesBeingSaved;  // changes being saved or retried; owned by the running writer thread
    Worker writer;

    void MoveToChangesBeingSaved() {
        for (auto& [path, changes] : pending)
            for (auto& [key, text] : changes) changesBeingSaved[path][key] = std::move(text);
        pending.clear();
    }

    void Write() {
        const FolderLock lock;
        std::erase_if(changesBeingSaved, [](const auto& file) {
            const auto& [path, changes] = file;
            const std::string before = Files::Exists(path) ? Files::Read(path).bytes : "";
            TextMap texts = ParseTexts(before).value_or(TextMap());
            for (const auto& [key, text] : changes) {
                if (text)
                    texts.Set(key, *text);
                else
                    texts.Remove(key);
            }
            const std::string after = ToJson(texts);
            return after == before || Files::Write(path, after, true);
        });
    }
};

PendingChanges& Pending() {
    static PendingChanges pendingChanges;
    return pendingChanges;
}

}  // namespace

void TextStore::SaveChanges() {
    PendingChanges& stores = Pending();
    if (stores.pending.empty() || stores.writer.IsRunning()) return;
    stores.MoveToChangesBeingSaved();
    stores.writer = Worker([&stores](std::stop_token) { stores.Write(); });
}

void TextStore::Finish() {
    PendingChanges& stores = Pending();
    stores.writer.Stop();
    stores.MoveToChangesBeingSaved();
    if (!stores.changesBeingSaved.empty()) stores.Write();
    stores.changesBeingSaved.clear();  // changes that couldn't be written by now are lost
}

const std::string* TextStore::Find(std::string_view key) {
    Load();
    return m_textsByKey.Find(key);
}

void TextStore::Set(std::string_view key, std::string_view text) {
    Load();
    m_textsByKey.Set(std::string(key), std::string(text));
    Pending().pending[m_path][std::string(key)] = text;
}

void TextStore::Delete(std::string_view key) {
    Load();
    m_textsByKey.Remove(key);
    Pending().pending[m_path][std::string(key)] = std::nullopt;
}

void TextStore::Load() {
    if (m_folder == Files::WritableFolder()) return;
    m_folder = Files::WritableFolder();
    m_textsByKey.Clear();
    if (!Files::Exists(m_path)) return;
    if (auto texts = ParseTexts(Files::Read(m_path).bytes))
        m_textsByKey = std::move(*texts);
    else
        Log::Error("Damaged and taken as empty: " + m_path);
}
