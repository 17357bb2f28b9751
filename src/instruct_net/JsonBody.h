#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// The JSON body of a packet. As with PacketBody, one list of members is used for reading and writing:
//
//     void Fields(JsonBody& body, Applyer& applyer) { body("lordId", applyer.lordId, "nickName", applyer.nickName); }
//
// Numbers and flags are written as strings, and read with or without quotes. A missing value reads as 0, false or an
// empty text; a missing list or record throws, so ask Has first if it is optional.
class JsonBody {
public:
    JsonBody() = default;  // creates an empty body for writing
    explicit JsonBody(std::string_view json);

    template <class T, class... More>
    void operator()(std::string_view name, T& value, More&&... more) {
        Member(name, value);
        if constexpr (sizeof...(more) > 0) (*this)(more...);
    }
    // Reads or writes a body that is a JSON list instead of an object.
    template <class T>
    void List(std::vector<T>& list) {
        Member("", list);
    }
    bool Has(std::string_view name) const;           // always true while writing
    void RequireField(std::string_view name) const;  // throws if the member is missing
    bool IsReading() const { return m_inputValue != nullptr; }
    std::string Take();  // returns the serialized JSON

    static std::string QuoteJson(std::string_view text);

private:
    JsonBody(std::shared_ptr<const void> document, const void* value)
        : m_inputDocument(std::move(document)), m_inputValue(value) {}

    void Member(std::string_view name, int& value);
    void Member(std::string_view name, bool& value);
    void Member(std::string_view name, std::string& value);
    template <class T>
    requires std::is_enum_v<T>
    void Member(std::string_view name, T& value) {
        int number = static_cast<int>(value);
        Member(name, number);
        value = static_cast<T>(number);
    }
    template <class T>
    requires std::is_class_v<T>
    void Member(std::string_view name, T& record) {
        JsonBody body = IsReading() ? Record(name) : JsonBody();
        Fields(body, record);
        if (!IsReading()) AppendMember(name, body.Take());
    }
    template <class T>
    void Member(std::string_view name, std::vector<T>& list) {
        if (IsReading()) {
            list.clear();
            for (JsonBody& item : Items(name)) Fields(item, list.emplace_back());
            return;
        }
        std::string text;
        for (T& item : list) {
            JsonBody body;
            Fields(body, item);
            text += (text.empty() ? "" : ", ") + body.Take();
        }
        AppendMember(name, "[" + text + "]");
    }

    JsonBody Record(std::string_view name) const;
    // Returns the elements of the named list, or of this value if the name is empty.
    std::vector<JsonBody> Items(std::string_view name) const;
    void AppendMember(std::string_view name, const std::string& text);

    std::shared_ptr<const void> m_inputDocument;
    const void* m_inputValue = nullptr;  // the JSON value being read, owned by the document
    std::string m_outputJson;
    bool m_isList = false;
};
