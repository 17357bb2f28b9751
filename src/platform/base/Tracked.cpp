#include "platform/base/Tracked.h"

#include <stdexcept>
#include <string>

#include "platform/base/Log.h"
#include "platform/base/ReportBug.h"

// Functions that don't depend on template parameters are here, so that they aren't compiled in every file.
const std::shared_ptr<bool>& Tracked::AliveFlag() const {
    if (!m_aliveFlag) m_aliveFlag = std::make_shared<bool>(!m_isDestroyed);
    return m_aliveFlag;
}

std::shared_ptr<void> detail::OwnObject(void* object, void (*destroy)(void*)) {
    return {object, destroy};
}

void detail::LogException(const char* context) {
    try {
        throw;
    } catch (const std::logic_error& error) {
        ReportBug(std::string(context) + ": " + error.what());
    } catch (const std::exception& error) {
        Log::Exception(std::string(context) + ": " + error.what());
    } catch (...) {
        Log::Exception(std::string(context) + ": unknown error");
    }
}
