#include "instruct_net/JsonBody.h"

#include <rapidjson/document.h>

#include <stdexcept>

#include "platform/base/Numbers.h"

namespace {

const rapidjson::Value& ValueOf(const void* value) {
    return *static_cast<const rapidjson::Value*>(value);
}

// Null if there is no such member.
const rapidjson::Value* Find(const void* value, std::string_view name) {
    const rapidjson::Value& object = ValueOf(value);
    if (name.empty()) return &object;
    if (!object.IsObject()) throw std::runtime_error("the JSON body is no object");
    const auto found =
        object.FindMember(rapidjson::StringRef(name.data(), static_cast<rapidjson::SizeType>(name.size())));
    return found == object.MemberEnd() ? nullptr : &found->value;
}

std::string_view TextOf(const rapidjson::Value* value) {
    if (!value || !value->IsString()) return "";
    return {value->GetString(), value->GetStringLength()};
}

}  // namespace

// Iterative parsing: deeply nested JSON from a peer can't overflow the stack.
JsonBody::JsonBody(std::string_view toRead) {
    auto document = std::make_shared<rapidjson::Document>();
    document->Parse<rapidjson::kParseIterativeFlag>(toRead.data(), toRead.size());
    if (document->HasParseError()) throw std::runtime_error("the body is no JSON");
    m_value = static_cast<const rapidjson::Value*>(document.get());
    m_document = std::move(document);
}

bool JsonBody::Has(std::string_view name) const {
    return !IsReading() || Find(m_value, name);
}

void JsonBody::Need(std::string_view name) const {
    if (!Has(name)) throw std::runtime_error("the JSON body lacks " + std::string(name));
}

void JsonBody::Member(std::string_view name, int& value) {
    if (!IsReading()) return Put(name, Quoted(std::to_string(value)));
    const auto* found = Find(m_value, name);
    value = found && found->IsInt() ? found->GetInt() : ParseInt(TextOf(found)).value_or(0);
}

void JsonBody::Member(std::string_view name, bool& value) {
    if (!IsReading()) return Put(name, Quoted(value ? "true" : "false"));
    const auto* found = Find(m_value, name);
    const std::string_view text = TextOf(found);
    const bool isNothing = !found || found->IsNull() || found->IsFalse() || (found->IsString() && text.empty());
    value = !isNothing && text != "false" && text != "False";
}

void JsonBody::Member(std::string_view name, std::string& value) {
    if (!IsReading()) return Put(name, Quoted(value));
    value = TextOf(Find(m_value, name));
}

JsonBody JsonBody::Record(std::string_view name) const {
    const auto* found = Find(m_value, name);
    if (!found || !found->IsObject()) throw std::runtime_error("the JSON body lacks " + std::string(name));
    return {m_document, found};
}

std::vector<JsonBody> JsonBody::Items(std::string_view name) const {
    const auto* found = Find(m_value, name);
    if (!found || !found->IsArray()) throw std::runtime_error("the JSON body lacks the list " + std::string(name));
    std::vector<JsonBody> items;
    for (const auto& item : found->GetArray()) items.push_back({m_document, &item});
    return items;
}

void JsonBody::Put(std::string_view name, const std::string& text) {
    m_isList = name.empty();
    if (!m_isList) m_written += (m_written.empty() ? "" : ", ") + Quoted(name) + ":";
    m_written += text;
}

std::string JsonBody::Take() {
    return m_isList ? std::move(m_written) : "{" + m_written + "}";
}

std::string JsonBody::Quoted(std::string_view text) {
    static constexpr std::string_view Escaped = "\\\"\b\f\n\r\t", Letters = "\\\"bfnrt";
    std::string quoted = "\"";
    for (const char character : text) {
        const size_t kind = Escaped.find(character);
        if (kind != std::string_view::npos) quoted += '\\';
        quoted += kind == std::string_view::npos ? character : Letters[kind];
    }
    return quoted + '"';
}
