#include "net/GameAction.h"

#include "net/ActionFactory.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"

// Runs one step of a message. If the step throws, the exception is logged and the result is false.
static bool RunStep(std::string_view pattern, int actionId, const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        Log::Error(Format(pattern, actionId, error.what()));
    }
    return false;
}

std::string GameAction::Send(const ActionParam& actionParam) {
    MsgId = NetWriter::MsgId();
    param = &actionParam;
    NetWriter::writeInt32("actionId", ActionId);
    SendParameter();
    param = nullptr;
    Fields = NetWriter::Fields();
    return NetWriter::PostData();
}

bool GameAction::TryDecodePackage(NetReader& replyReader) {
    return RunStep("Action {0} decode package error:{1}", ActionId, [&] {
        reader = &replyReader;
        m_target = &actionResult.emplace();
        DecodePackage();
        CheckWholeBodyRead();
    });
}

bool GameAction::TryApply() {
    return RunStep("Action {0} apply error:{1}", ActionId, [&] { Apply(); });
}

void GameAction::RecordField(std::string_view key) {
    if (reader->DecodeError() != NetReader::BodyFit::Complete) RecordDecodeError(Format("\"{0}\"", key));
    m_lastField = key;
    m_valueCount = reader->ValueCount();
}

// Stores the position of the first decoding error: the last field with a key, and the number of values read since then,
// because lists and some messages read values without a key.
void GameAction::RecordDecodeError(const std::string& position) {
    if (!m_decodeError.empty()) return;
    m_decodeError = position;
    const int value = reader->ValidValueCount() - m_valueCount;
    if (value > 0) m_decodeError += Format(" after value {0}", value);
}

void GameAction::CheckWholeBodyRead() {
    const NetReader::BodyFit bodyFit = reader->FinishDecoding();
    if (bodyFit == NetReader::BodyFit::Complete) return;
    RecordDecodeError(m_lastField.empty() ? "the reply" : Format("what follows \"{0}\"", m_lastField));
    const std::string text = Format("Action {0} doesn't fit its reply: bytes are {1} in {2}", ActionId,
                                    bodyFit == NetReader::BodyFit::Missing ? "missing" : "left over", m_decodeError);
    Log::Error(text);
    if (OnDecodeError()) OnDecodeError()(text);
}

std::function<void(const std::string&)>& GameAction::OnDecodeError() {
    static std::function<void(const std::string&)> handler;
    return handler;
}

void GameAction::OnCallback(ActionResult* result) {
    for (const auto& callback : Callback) {
        RunStep("Action {0} callback process error:{1}", ActionId, [&] { callback(result); });
    }
}

std::vector<ActionResult> GameAction::ReadResults(const std::function<void()>& read) {
    std::vector<ActionResult> list;
    ActionResult* const previousTarget = m_target;
    reader->Records([&] {
        m_target = &list.emplace_back();
        read();
    });
    m_target = previousTarget;
    return list;
}

void GameAction::ReadIntMap(std::string_view key) {
    OrderedMap<int, int> map;
    reader->Records([&] {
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
    static Messages messages;
    return messages;
}
