/*
 * Reads or writes JSON through the same Member calls, depending on whether m_inputValue is set.
 * While reading, they look up names in a parsed document and fill the caller's variables; while
 * writing, they append text to m_outputJson, which Take finishes. Record and Items return readers
 * for nested values that share ownership of the document, so they stay valid after the body they
 * came from is gone.
 */
#include "instruct_net/JsonBody.h"

#include <rapidjson/document.h>

#include <stdexcept>

#include "platform/base/Numbers.h"

namespace {

const rapidjson::Value& ToJsonValue(const void* value) {
    return *static_cast<const rapidjson::Value*>(value);
}

// Null if there is no such member.
const rapidjson::Value* FindMember(const void* value, std::string_view name) {
    const rapidjson::Value& object = ToJsonValue(value);
    // An empty name stands for the value itself, which is how List reads a body that is an array.
    if (name.empty()) return &object;
    if (!object.IsObject()) throw std::runtime_error("the JSON body is no object");
    const auto found =
        object.FindMember(rapidjson::StringRef(name.data(), static_cast<rapidjson::SizeType>(name.size())));
    return found == object.MemberEnd() ? nullptr : &found->value;
}

// The view points into the document, so copy it if it must outlive that. Values that aren't
// strings give an empty text.
std::string_view StringValue(const rapidjson::Value* value) {
    if (!value || !value->IsString()) return "";
    return {value->GetString(), value->GetStringLength()};
}

}  // namespace

// Iterative parsing: deeply nested JSON from a peer can't overflow the stack.
JsonBody::JsonBody(std::string_view toRead) {
    auto document = std::make_shared<rapidjson::Document>();
    document->Parse<rapidjson::kParseIterativeFlag>(toRead.data(), toRead.size());
    if (document->HasParseError()) throw std::runtime_error("the body is no JSON");
    // Converted to Value before the type is erased, because ToJsonValue casts the void pointer
    // back to exactly that type.
    m_inputValue = static_cast<const rapidjson::Value*>(document.get());
    m_inputDocument = std::move(document);
}

bool JsonBody::Has(std::string_view name) const {
    // A member that is null counts as present, although Record and Items reject it.
    return !IsReading() || FindMember(m_inputValue, name);
}

void JsonBody::RequireField(std::string_view name) const {
    if (!Has(name)) throw std::runtime_error("the JSON body lacks " + std::string(name));
}

void JsonBody::Member(std::string_view name, int& value) {
    if (!IsReading()) return AppendMember(name, QuoteJson(std::to_string(value)));
    const auto* found = FindMember(m_inputValue, name);
    // Both 12 and "12" give 12. A fraction such as 1.5 or a number too large for int is neither an
    // int nor a string, so it reads as 0.
    value = found && found->IsInt() ? found->GetInt() : ParseInt(StringValue(found)).value_or(0);
}

void JsonBody::Member(std::string_view name, bool& value) {
    if (!IsReading()) return AppendMember(name, QuoteJson(value ? "true" : "false"));
    const auto* found = FindMember(m_inputValue, name);
    const std::string_view text = StringValue(found);
    // Missing, null, false, "", "false" and "False" give false. Everything else gives true,
    // including 0 and "0".
    const bool isEmpty = !found || found->IsNull() || found->IsFalse() || (found->IsString() && text.empty());
    value = !isEmpty && text != "false" && text != "False";
}

void JsonBody::Member(std::string_view name, std::string& value) {
    if (!IsReading()) return AppendMember(name, QuoteJson(value));
    value = StringValue(FindMember(m_inputValue, name));
}

JsonBody JsonBody::Record(std::string_view name) const {
    const auto* found = FindMember(m_inputValue, name);
    if (!found || !found->IsObject()) throw std::runtime_error("the JSON body lacks " + std::string(name));
    return {m_inputDocument, found};
}

std::vector<JsonBody> JsonBody::Items(std::string_view name) const {
    const auto* found = FindMember(m_inputValue, name);
    if (!found || !found->IsArray()) throw std::runtime_error("the JSON body lacks the list " + std::string(name));
    std::vector<JsonBody> items;
    // The pointers stay valid because the parsed document is never changed.
    for (const auto& item : found->GetArray()) items.push_back({m_inputDocument, &item});
    return items;
}

void JsonBody::AppendMember(std::string_view name, const std::string& text) {
    // An empty name marks the body as a list, so Take leaves out the braces. Otherwise members are
    // joined as "a":"1", "b":"2".
    m_isList = name.empty();
    if (!m_isList) m_outputJson += (m_outputJson.empty() ? "" : ", ") + QuoteJson(name) + ":";
    m_outputJson += text;
}

std::string JsonBody::Take() {
    // Call it last and once, since a list's text is moved out. A body without members gives {}.
    return m_isList ? std::move(m_outputJson) : "{" + m_outputJson + "}";
}

std::string JsonBody::QuoteJson(std::string_view text) {
    // The two strings run in parallel: a line feed is at index 4 of the first, and index 4 of the
    // second holds the n written after the backslash.
    static constexpr std::string_view EscapedCharacters = "\\\"\b\f\n\r\t", EscapeLetters = "\\\"bfnrt";
    std::string quoted = "\"";
    for (const char character : text) {
        const size_t escapeIndex = EscapedCharacters.find(character);
        if (escapeIndex != std::string_view::npos) quoted += '\\';
        quoted += escapeIndex == std::string_view::npos ? character : EscapeLetters[escapeIndex];
    }
    return quoted + '"';
}
