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

// A deed changes what the player has: draws, purchases, awards, growth. It is under way only once at a time, and when
// nobody can say whether it was done, his state is fetched anew. Anything else can simply be asked again.
enum MessageKind { Question, Deed };

// One message: it lives from its sending to the end of its callback. A subclass says which fields it sends and which it
// reads, in their order:
//
//     class Action1903 : public GameAction {  // what an exchange code is good for
//         void SendParameter() override { SendText("code"); }
//         void DecodePackage() override {
//             if (ReadInt("result") == 0) ReadText("typeId");
//         }
//     };
//     static const Registered<Action1903> action1903(ActionType::Exchange, Deed);
class GameAction {
public:
    virtual ~GameAction() = default;

    template <class T>
    static void Register(ActionType id, MessageKind kind = Question) {
        Register(id, kind, [] { return std::unique_ptr<GameAction>(new T); });
    }

    int ActionId = 0;
    MessageKind Kind = Question;
    int MsgId = 0;       // of the request
    std::string Fields;  // that it sent, its id first
    std::vector<Handler<ActionResult*>> Callback;

    std::string Send(const ActionParam& actionParam);  // the finished request; the writer is reset by the caller
    bool TryDecodePackage(NetReader& from);            // changes nothing but this message
    bool TryApply();
    bool CanBeOvertaken() const { return m_mayBeOvertaken; }  // known once it is applied
    ActionResult* GetResponseData() { return actionResult ? &*actionResult : nullptr; }
    void OnCallback(ActionResult* result);

    // Hears of each reply that doesn't fit its message, after the log: tests fail then.
    static std::function<void(const std::string&)>& OnMisfit();

protected:
    virtual void SendParameter() {}                                // a message without fields
    virtual void DecodePackage() { actionResult = std::nullopt; }  // one whose reply is empty; its callback gets null
    // What the reply changes in the player's state. It runs before the callback, and only while that player is there.
    virtual void Apply() { MayBeOvertaken(); }
    // Says in `Apply` that what it takes fits, whatever deeds have been answered since it was asked for.
    void MayBeOvertaken() { m_mayBeOvertaken = true; }

    // What a message sends: the caller's value under the same key, or one of its own.
    void SendInt(std::string_view key) { NetWriter::writeInt32(key, param->Int(key)); }
    void SendShort(std::string_view key) { NetWriter::writeWord(key, param->Short(key)); }
    void SendByte(std::string_view key) { NetWriter::writeByte(key, param->Byte(key)); }
    void SendText(std::string_view key) {  // a text that isn't given isn't sent
        if (param->Has(key)) NetWriter::writeString(key, param->Text(key));
    }

    // What it reads: each stores the value under its key and returns it.
    int ReadInt(std::string_view key) { return Keep(key, reader->getInt()); }
    int16_t ReadShort(std::string_view key) { return Keep(key, reader->getWORD()); }
    const std::string& ReadText(std::string_view key) { return Keep(key, reader->readString()); }
    DateTime ReadDate(std::string_view key) { return Keep(key, reader->getDateTime()); }
    bool ReadShortFlag(std::string_view key) { return Keep(key, reader->getWORD() != 0); }
    bool ReadByteFlag(std::string_view key) { return Keep(key, reader->getByte() != 0); }
    template <class T>
    T ReadIntAs(std::string_view key) {
        return Keep(key, static_cast<T>(reader->getInt()));
    }
    template <class T>
    T ReadShortAs(std::string_view key) {
        return Keep(key, static_cast<T>(reader->getWORD()));
    }
    template <class T>
    ActionParam::Read<T> Keep(std::string_view key, T value) {
        m_place->Set(key, std::move(value));
        NoteField(key);
        return m_place->Get<T>(key);
    }
    // A record, read back as Record<T>.
    template <class T>
    void KeepRecord(std::string_view key, T record) {
        m_place->Set(key, std::make_shared<T>(std::move(record)));
        NoteField(key);
    }

    // A list of records, each a result of its own with what `read` stores.
    void ReadList(std::string_view key, const std::function<void()>& read) { Keep(key, ReadResults(read)); }
    std::vector<ActionResult> ReadResults(const std::function<void()>& read);
    // A list of pairs as a map from int to int; the first of a key stays.
    void ReadIntMap(std::string_view key);

    const ActionParam* param = nullptr;        // while sending
    NetReader* reader = nullptr;               // while decoding
    std::optional<ActionResult> actionResult;  // empty at the start of decoding; a message may drop it

private:
    friend class ActionFactory;
    static void Register(ActionType id, MessageKind kind, std::unique_ptr<GameAction> (*create)());
    void NoteField(std::string_view key);
    void NoteMisfit(const std::string& place);
    void CheckFit();

    bool m_mayBeOvertaken = false;
    ActionResult* m_place = nullptr;  // where values are stored
    std::string m_lastField;          // that was read
    int m_valuesSoFar = 0;            // read up to its end
    std::string m_misfit;             // where the reply stopped to fit
};
