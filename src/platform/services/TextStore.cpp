/*
 * Keeps the texts of each store in memory and saves changes to JSON files in the background. Set
 * and Delete change the memory at once and note the change in the shared Saver's pending batch.
 * SaveChanges moves that batch to beingSaved and starts a writer, which merges it into the files;
 * a later SaveChanges evaluates the result and tries again after a failure. pending has no lock,
 * so the calls that fill it and SaveChanges must come from one thread. Finish writes the rest on
 * the calling thread.
 */
#include "platform/services/TextStore.h"

#include <fcntl.h>
#include <rapidjson/document.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <sys/file.h>
#include <unistd.h>

#include <map>
#include <utility>

#include "platform/base/Log.h"
#include "platform/services/Clock.h"
#include "platform/services/Files.h"
#include "platform/services/Threads.h"

namespace {

class TextReader : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextReader> {
public:
    TextMap texts;

    bool Default() { return false; }  // called for null and arrays, which aren't supported
    // A nested object finds the depth at 1 and stops the parser, so only one flat object is
    // accepted.
    bool StartObject() { return m_objectDepth++ == 0; }
    bool EndObject(rapidjson::SizeType) { return true; }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        m_key.assign(text, length);
        return true;
    }
    bool String(const char* text, rapidjson::SizeType length, bool) { return StoreText({text, length}); }
    // Numbers keep their spelling: 1.50 is stored as "1.50".
    bool RawNumber(const char* text, rapidjson::SizeType length, bool) { return StoreText({text, length}); }
    bool Bool(bool value) { return StoreText(value ? "true" : "false"); }

private:
    bool StoreText(std::string text) {
        // A value outside an object, such as a bare "abc", has no key and makes the parsing fail.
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
    // The iterative parser doesn't recurse, so deeply nested input can't exhaust the call stack.
    // Empty input is an error and gives nullopt too.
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
        // Other entries become empty texts so that positions are kept: ["a", 7, null] gives "a",
        // "7" and "".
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

// The order in which files are written: the secrets first, so that after a crash in between, no account name is left
// without its password.
struct WriteOrder {
    bool operator()(const std::string& path, const std::string& other) const {
        constexpr const char* First = "secrets.json";
        // By name alone, "accounts.json" would come before "secrets.json". Equal paths must give
        // false, as std::map requires.
        return path != other && (path == First || (other != First && path < other));
    }
};

// Changes that are saved together.
struct Batch {
    std::map<std::string, std::string> files;            // contents of whole files by path
    std::map<std::string, Changes, WriteOrder> changes;  // by file
    std::function<void()> onFailure;                     // called on the main thread

    bool IsEmpty() const { return files.empty() && changes.empty(); }

    // The newer change wins for each key: a text that is set and then deleted stays deleted.
    // Afterwards `newer` is empty and can collect further changes.
    void Take(Batch& newer) {
        for (auto& [path, bytes] : newer.files) files[path] = std::move(bytes);
        for (auto& [path, newChanges] : newer.changes)
            for (auto& [key, text] : newChanges) changes[path][key] = std::move(text);
        if (newer.onFailure) onFailure = std::move(newer.onFailure);
        newer = {};
    }

    void Write() {
        // Held from reading to writing, so that no other client with this lock can save in between
        // and have its changes overwritten.
        const FolderLock lock;
        std::vector<Files::NewFile> newFiles;
        // Whole files are listed first, so a new key precedes the secrets that need it. The bytes
        // are copied, since the batch must stay complete for another attempt.
        for (const auto& [path, bytes] : files) newFiles.push_back({path, bytes, true});
        for (const auto& [path, newChanges] : changes) {
            // The file is read again and only the changed keys are applied, so that texts saved by
            // another client since Load are kept. A missing or damaged file counts as empty.
            const std::string before = Files::Exists(path) ? Files::Read(path).bytes : "";
            TextMap texts = ParseTexts(before).value_or(TextMap());
            for (const auto& [key, text] : newChanges) {
                if (text)
                    texts.Set(key, *text);
                else
                    texts.Remove(key);
            }
            std::string after = ToJson(texts);
            if (after != before) newFiles.push_back({path, std::move(after), true});
        }
        if (!Files::Write(newFiles)) return;
        files.clear();
        changes.clear();
    }
};

struct Saver {
    Batch pending;     // changes that wait for the next save
    Batch beingSaved;  // owned by the writer while it is running; if it isn't empty then, the write has failed
    Worker writer;
    bool isWriting = false;
    int64_t nextAttemptTime = 0;

    void OnWritten() {
        constexpr int64_t RetrySeconds = 5;
        // Taken out after a success as well, so that a handler is called at most once and not for
        // a later batch.
        const auto onFailure = std::exchange(beingSaved.onFailure, nullptr);
        if (beingSaved.IsEmpty()) return;
        // After a failure at 100, SaveChanges starts no new attempt before 105.
        nextAttemptTime = Clock::Now() + RetrySeconds;
        if (onFailure) onFailure();
    }
};

Saver& GetSaver() {
    static Saver saver;
    return saver;
}

}  // namespace

void TextStore::SaveChanges() {
    Saver& saver = GetSaver();
    // This keeps beingSaved untouched while the writer uses it; new changes wait in pending.
    if (saver.writer.IsRunning()) return;
    // isWriting stays set after the writer has ended, until its result is evaluated here once.
    if (std::exchange(saver.isWriting, false)) saver.OnWritten();
    if ((saver.pending.IsEmpty() && saver.beingSaved.IsEmpty()) || Clock::Now() < saver.nextAttemptTime) return;
    // After a failure, beingSaved still holds the earlier changes, and the newer ones are merged
    // over them.
    saver.beingSaved.Take(saver.pending);
    saver.isWriting = true;
    saver.writer = Worker([&saver](std::stop_token) { saver.beingSaved.Write(); });
}

void TextStore::Finish() {
    Saver& saver = GetSaver();
    // The writer must have ended before beingSaved is touched. The write below then ignores
    // nextAttemptTime, as there is no later attempt.
    saver.writer.Stop();
    saver.beingSaved.Take(saver.pending);
    if (!saver.beingSaved.IsEmpty()) saver.beingSaved.Write();
    saver.beingSaved = {};  // changes that couldn't be written by now are lost
    saver.isWriting = false;
    saver.nextAttemptTime = 0;
}

void TextStore::AddFile(std::string path, std::string bytes) {
    GetSaver().pending.files[std::move(path)] = std::move(bytes);
}

void TextStore::CallIfNotSaved(std::function<void()> handler) {
    GetSaver().pending.onFailure = std::move(handler);
}

// The pointer leads into the loaded texts, which Load clears when the writable folder changes, so
// callers should copy the text soon.
const std::string* TextStore::Find(std::string_view key) {
    Load();
    return m_textsByKey.Find(key);
}

void TextStore::Set(std::string_view key, std::string_view text) {
    Load();
    m_textsByKey.Set(std::string(key), std::string(text));
    GetSaver().pending.changes[m_path][std::string(key)] = text;
}

void TextStore::Delete(std::string_view key) {
    Load();
    m_textsByKey.Remove(key);
    GetSaver().pending.changes[m_path][std::string(key)] = std::nullopt;
}

void TextStore::Load() {
    if (m_folder == Files::WritableFolder()) return;
    // Noted before reading, so that a missing or damaged file isn't tried again at each call.
    m_folder = Files::WritableFolder();
    m_textsByKey.Clear();
    if (!Files::Exists(m_path)) return;
    if (auto texts = ParseTexts(Files::Read(m_path).bytes))
        m_textsByKey = std::move(*texts);
    else
        Log::Error("Damaged and taken as empty: " + m_path);
}
