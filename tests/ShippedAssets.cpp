/*
 * Keeps the assets folder in one function-local static, so that later calls see a replacement.
 */
#include "ShippedAssets.h"

#include <utility>

static std::string& Folder() {
    static std::string folder = ASSETS_FOLDER;
    return folder;
}

std::string ShippedAssets() {
    return Folder();
}

void ReplaceShippedAssets(std::string folder) {
    Folder() = std::move(folder);
}

std::string TableGenerator() {
    return TABLE_GENERATOR;
}
