#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "net/ActionResult.h"
#include "net/ActionType.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "platform/base/Registered.h"
#include "platform/base/Tracked.h"

// A Command changes the player's state on the server: draws, purchases, rewards, growth. The same command is never in
// flight twice, and if its reply is lost, the player's state is reloaded. A Query only reads and can be repeated. If a
// LoginQuery is refused, the reason stays visible until the player has read it: maintenance, a ban, a new version.
enum MessageKind { Query, Command, LoginQuery };

// One message of the action protocol, which lives until its callback has returned. A subclass lists the fields that it
// sends and those that it reads, in order:
//
//     class Action1903 : public GameAction {  // checks an exchange code
//         void SendParameter() override { SendText("code"); }
//         void DecodePackage() override {
//             if (ReadInt("result") == 0) ReadText("typeId");
//         }
//     };
//     static const Registered<Action1903> exchange(ActionType::Exchange, Command);
class GameAction {
public:
    virtual ~GameAction() = default;

    template <class T>
    static void Register(ActionType id, MessageKind kind = Query) {
        Register(id, kind, [] { return std::unique_ptr<GameAction>(new T); });
    }

    int ActionId = 0;
    MessageKind Kind = Query;
    int MsgId = 0;       // message counter of the request; later requests have higher ones
    ActionParam param;   // the caller's values for the request's fields, also for use in Apply
    std::string Fields;  // the fields as sent, starting with the action id
    std::vector<Handler<ActionResult*>> Callback;

    std::string Send(const ActionParam& actionParam);  // returns the request body; call NetWriter::resetData afterwards
    bool TryDecodePackage(NetReader& replyReader);     // false if the reply can't be decoded
    bool TryApply();
    // Whether the request is simply sent again if its reply may be older than the player's state. By default, that is a
    // query without fields: one with fields could overwrite what the player has saved since.
    virtual bool IsRepeatable() const { return Kind == Query && Fields.find('&', 1) == std::string::npos; }
    bool AcceptsStaleReply() const { return m_acceptsStaleReply; }  // known after Apply
    ActionResult* GetResponseData() { return actionResult ? &*actionResult : nullptr; }
    void OnCallback(ActionResult* result);

    // Handler that is called if a reply's data doesn't match the fields that the message reads. Tests set one that
    // fails the test.
    static std::function<void(const std::string&)>& OnDecodeError();

protected:
    virtual void SendParameter() {}  // by default, the request has no fields
    // Reads the reply's fields into actionResult. By default, nothing is read, and the request's callback gets a null
    // pointer.
    virtual void DecodePackage() { actionResult = std::nullopt; }
    // Updates the player's state from the reply. Called before the callback, and not after a log-out.
    virtual void Apply() { AcceptStaleReply(); }
    // For use in Apply: the reply is valid even if newer replies have changed the state already.
    void AcceptStaleReply() { m_acceptsStaleReply = true; }

    // Write a field of the request: the value that the caller passed under this key.
    void SendInt(std::string_view key) { NetWriter::writeInt32(key, param.Int(key)); }
    void SendShort(std::string_view key) { NetWriter::writeWord(key, param.Short(key)); }
    void SendByte(std::string_view key) { NetWriter::writeByte(key, param.Byte(key)); }
    void SendText(std::string_view key) {  // skips the field if the caller didn't set it
        if (param.Has(key)) NetWriter::writeString(key, param.Text(key));
    }

    // Read a field of the reply, store it under the key and return it.
    int ReadInt(std::string_view key) { return StoreValue(key, reader->getInt()); }
    int16_t ReadShort(std::string_view key) { return StoreValue(key, reader->getWORD()); }
    const std::string& ReadText(std::string_view key) { return StoreValue(key, reader->readString()); }
    DateTime ReadDate(std::string_view key) { return StoreValue(key, reader->getDateTime()); }
    bool ReadShortFlag(std::string_view key) { return StoreValue(key, reader->getWORD() != 0); }
    bool ReadByteFlag(std::string_view key) { return StoreValue(key, reader->getByte() != 0); }
    template <class T>
    T ReadIntAs(std::string_view key) {
        return StoreValue(key, static_cast<T>(reader->getInt()));
    }
    template <class T>
    T ReadShortAs(std::string_view key) {
        return StoreValue(key, static_cast<T>(reader->getWORD()));
    }
    template <class T>
    ActionParam::Read<T> StoreValue(std::string_view key, T value) {
        m_decodeTarget->Set(key, std::move(value));
        SetLastField(key);
        return m_decodeTarget->Get<T>(key);
    }
    // Stores a record, to be read with Record<T>.
    template <class T>
    void StoreRecord(std::string_view key, T record) {
        m_decodeTarget->Set(key, std::make_shared<T>(std::move(record)));
        SetLastField(key);
    }

    // Reads a list of records; `read` reads the fields of one record into its own ActionResult.
    void ReadList(std::string_view key, const std::function<void()>& read) { StoreValue(key, ReadRecords(read)); }
    std::vector<ActionResult> ReadRecords(const std::function<void()>& read);
    // Reads a list of pairs into a map from int to int; for duplicate keys the first value is kept.
    void ReadIntMap(std::string_view key);

    NetReader* reader = nullptr;               // only set while decoding
    std::optional<ActionResult> actionResult;  // the decoded fields; empty for messages without fields

private:
    friend class ActionFactory;
    static void Register(ActionType id, MessageKind kind, std::unique_ptr<GameAction> (*create)());
    void SetLastField(std::string_view key);
    void RecordDecodeError(const std::string& position);
    void CheckWholeBodyRead();

    bool m_acceptsStaleReply = false;
    ActionResult* m_decodeTarget = nullptr;  // where the Read functions store their values
    std::string m_lastFieldKey;              // key of the last field that was read
    int m_valueCountAtLastField = 0;         // number of values read when m_lastFieldKey was complete
    std::string m_decodeErrorPosition;       // position of the first decoding error
};
