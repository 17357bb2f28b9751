#pragma once

// The row that a lookup has found, or one with nothing in it: `OrEmpty(GetConfigByID(id)).textContent`.
template <class Config>
const Config& OrEmpty(const Config* found) {
    static const Config empty;
    return found ? *found : empty;
}
