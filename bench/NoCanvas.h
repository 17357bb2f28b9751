#pragma once
#include <benchmark/benchmark.h>

#include "platform/sdl/SdlPainter.h"

// Counts triangle corners and draw calls, and draws nothing.
struct NoCanvas : Canvas {
    void Fill(const SDL_Rect&, SDL_Color) override {}
    size_t corners = 0, calls = 0;

    void Draw(std::span<const SDL_Vertex> some, std::span<const int>, const SDL_Rect&) override {
        corners += some.size();
        ++calls;
        benchmark::DoNotOptimize(some.data());
    }
    bool BeginPicture(int, SDL_Point) override { return true; }
    void ShowPicture(int, const SDL_Rect&, const SDL_Rect&) override {
        corners += 4;
        ++calls;
    }
};
