#include "platform/services/TextStore.h"

#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "platform/base/Log.h"
#include "platform/services/Files.h"

namespace {

class TextReader : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, TextReader> {
public:
    TextMap texts;

    bool Default() { return false; }  // lists and what else doesn't belong here
    bool StartObject() { return m_depth++ == 0; }
    bool EndObject(rapidjson::SizeType) { return true; }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        m_key.assign(text, length);
        return true;
    }
    bool String(const char* text, rapidjson::SizeType length, bool) { return Keep({text, length}); }
    bool RawNumber(const char* text, rapidjson::SizeType length, bool) { return Keep({text, length}); }
    bool Bool(bool value) { return Keep(value ? "true" : "false"); }

private:
    bool Keep(std::string text) {
        if (m_depth == 0) return false;
        texts.Set(m_key, std::move(text));
        return true;
    }

    int m_depth = 0;
    std::string m_key;
};

}  // namespace

std::optional<TextMap> ParseTexts(const std::string& json) {
    TextReader texts;
    rapidjson::StringStream stream(json.c_str());
    if (!rapidjson::Reader().Parse<rapidjson::kParseNumbersAsStringsFlag>(stream, texts)) return {};
    return std::move(texts.texts);
}

const std::string* TextStore::Find(std::string_view key) {
    Load();
    return m_texts.Find(key);
}

void TextStore::Set(std::string_view key, std::string_view text) {
    const std::string* old = Find(key);
    if (old && *old == text) return;
    m_texts.Set(std::string(key), std::string(text));
    Save();
}

void TextStore::Delete(std::string_view key) {
    Load();
    if (m_texts.Remove(key)) Save();
}

void TextStore::Load() {
    if (m_folder == Files::WritableFolder()) return;
    m_folder = Files::WritableFolder();
    m_texts.Clear();
    if (!Files::Exists(m_path)) return;
    if (auto texts = ParseTexts(Files::Read(m_path).bytes))
        m_texts = std::move(*texts);
    else
        Log::Error("Damaged and taken as empty: " + m_path);
}

void TextStore::Save() {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    writer.StartObject();
    for (const auto& [key, text] : m_texts) {
        writer.Key(key.data(), static_cast<rapidjson::SizeType>(key.size()));
        writer.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
    }
    writer.EndObject();
    if (!Files::Write(m_path, {buffer.GetString(), buffer.GetSize()}, true)) Log::Error("Can't be written: " + m_path);
}
