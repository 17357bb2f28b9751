#pragma once
#include <benchmark/benchmark.h>

#include "platform/sdl/SdlPainter.h"

// Takes the triangles and shows them to nobody.
struct NoCanvas : SdlPainter::Canvas {
    void Draw(const std::vector<SDL_Vertex>& corners, const std::vector<int>&, const SDL_Rect&) override {
        benchmark::DoNotOptimize(corners.data());
    }
};
