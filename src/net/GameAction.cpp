/*
 * Carries a message through its stages: Send writes the request, TryDecodePackage reads the reply
 * into actionResult, TryApply applies it, and OnCallback informs the listeners. The message types
 * supply the steps in between and are created by number through ActionFactory. While a reply is
 * decoded, reader and m_decodeTarget are shared state: TryDecodePackage must set them before any
 * field is read.
 */
#include "net/GameAction.h"

#include <stdexcept>

#include "net/ActionFactory.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/ReportBug.h"

// Runs one step of a message. If the step throws, the exception is logged and the result is false. A std::logic_error
// is a bug, which also fails the running test.
static bool RunAndLogErrors(std::string_view pattern, int actionId, const std::function<void()>& step) {
    // std::logic_error derives from std::exception, so its handler has to come first.
    try {
        step();
        return true;
    } catch (const std::logic_error& error) {
        ReportBug(Format(pattern, actionId, error.what()));
    } catch (const std::exception& error) {
        Log::Error(Format(pattern, actionId, error.what()));
    }
    return false;
}

std::string GameAction::Send(const ActionParam& actionParam) {
    MsgId = NetWriter::MsgId();
    param = actionParam;
    NetWriter::writeInt32("actionId", ActionId);
    SendParameter();
    Fields = NetWriter::Fields();
    return NetWriter::PostData();
}

bool GameAction::TryDecodePackage(NetReader& replyReader) {
    return RunAndLogErrors("Action {0} decode package error:{1}", ActionId, [&] {
        reader = &replyReader;
        // Starts with a fresh result, so no fields of an earlier decoding remain. A reply of the
        // wrong length is reported by CheckWholeBodyRead but doesn't by itself make the decoding
        // fail; an exception does.
        m_decodeTarget = &actionResult.emplace();
        DecodePackage();
        CheckWholeBodyRead();
    });
}

bool GameAction::TryApply() {
    return RunAndLogErrors("Action {0} apply error:{1}", ActionId, [&] { Apply(); });
}

void GameAction::SetLastField(std::string_view key) {
    // The check must come before the update, because RecordDecodeError subtracts the count stored
    // for the previous field. If that was 5 and 7 values preceded the mismatch, the position ends
    // in "after value 2".
    if (reader->DecodeError() != NetReader::BodyLengthState::Complete) RecordDecodeError(Format("\"{0}\"", key));
    m_lastFieldKey = key;
    m_valueCountAtLastField = reader->ValueCount();
}

// Stores the position of the first decoding error: the last field with a key, and the number of values read since then,
// because lists and some messages read values without a key.
void GameAction::RecordDecodeError(const std::string& position) {
    if (!m_decodeErrorPosition.empty()) return;
    m_decodeErrorPosition = position;
    const int value = reader->ValueCountBeforeMismatch() - m_valueCountAtLastField;
    if (value > 0) m_decodeErrorPosition += Format(" after value {0}", value);
}

void GameAction::CheckWholeBodyRead() {
    const NetReader::BodyLengthState bodyLengthState = reader->FinishDecoding();
    if (bodyLengthState == NetReader::BodyLengthState::Complete) return;
    // Has an effect only if no field has recorded a position yet, for example when all fields fit
    // but bytes are left over.
    RecordDecodeError(m_lastFieldKey.empty() ? "the reply" : Format("what follows \"{0}\"", m_lastFieldKey));
    const std::string text =
        Format("Action {0} doesn't fit its reply: bytes are {1} in {2}", ActionId,
               bodyLengthState == NetReader::BodyLengthState::Missing ? "missing" : "left over", m_decodeErrorPosition);
    Log::Error(text);
    if (OnDecodeError()) OnDecodeError()(text);
}

std::function<void(const std::string&)>& GameAction::OnDecodeError() {
    static std::function<void(const std::string&)> handler;
    return handler;
}

void GameAction::OnCallback(ActionResult* result) {
    for (const auto& callback : Callback) {
        // Each callback is guarded separately, so one that throws doesn't keep the others from
        // running.
        RunAndLogErrors("Action {0} callback process error:{1}", ActionId, [&] { callback(result); });
    }
}

std::vector<ActionResult> GameAction::ReadRecords(const std::function<void()>& read) {
    std::vector<ActionResult> list;
    ActionResult* const previousDecodeTarget = m_decodeTarget;
    reader->Records([&] {
        m_decodeTarget = &list.emplace_back();
        read();
    });
    // Nested lists depend on this: without it, the fields after a list would still go to its last
    // record.
    m_decodeTarget = previousDecodeTarget;
    return list;
}

void GameAction::ReadIntMap(std::string_view key) {
    OrderedMap<int, int> map;
    reader->Records([&] {
        // The key is read in a statement of its own because the order in which function arguments
        // are evaluated isn't fixed.
        const int entry = reader->getInt();
        map.Add(entry, reader->getInt());
    });
    StoreValue(key, std::move(map));
}

void GameAction::Register(ActionType id, MessageKind kind, std::unique_ptr<GameAction> (*create)()) {
    const int number = static_cast<int>(id);
    RegisterOnce(ActionFactory::lookupType(), number, {kind, create}, "message " + std::to_string(number));
}

std::unique_ptr<GameAction> ActionFactory::Create(int actionId) {
    const auto found = lookupType().find(actionId);
    if (found == lookupType().end()) return nullptr;
    std::unique_ptr<GameAction> action = found->second.create();
    // Set only after construction, so the constructor of a message can't use its number or kind.
    action->ActionId = actionId;
    action->Kind = found->second.kind;
    return action;
}

std::vector<int> ActionFactory::All() {
    std::vector<int> ids;
    for (const auto& [id, message] : lookupType()) ids.push_back(id);
    return ids;
}

ActionFactory::Messages& ActionFactory::lookupType() {
    // Created on first use, so messages can be registered during static initialization, whatever
    // the order of the source files.
    static Messages messages;
    return messages;
}
