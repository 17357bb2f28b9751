#pragma once

// Returns the row that a lookup found, or an empty row if it found none: `OrEmpty(GetConfigByID(id)).textContent`.
template <class Config>
const Config& OrEmpty(const Config* config) {
    static const Config empty;
    return config ? *config : empty;
}
