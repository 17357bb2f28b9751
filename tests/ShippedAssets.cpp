#include "ShippedAssets.h"

std::string ShippedAssets() {
    return ASSETS_FOLDER;
}
