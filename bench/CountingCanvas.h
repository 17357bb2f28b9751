/*
 * Takes the place of the screen under a painter, so that benchmarks can time the preparation of
 * vertices and count the output without a window.
 */
#pragma once
#include <benchmark/benchmark.h>

#include "platform/sdl/SdlPainter.h"

// Counts triangle corners and draw calls, and draws nothing.
struct CountingCanvas : Canvas {
    void Fill(const SDL_Rect&, SDL_Color) override {}
    size_t vertexCount = 0, drawCallCount = 0;

    void Draw(std::span<const SDL_Vertex> vertices, std::span<const int>, const SDL_Rect&) override {
        vertexCount += vertices.size();
        ++drawCallCount;
        benchmark::DoNotOptimize(vertices.data());
    }
    bool BeginPicture(int, SDL_Point) override { return true; }
    void ShowPicture(int, const SDL_Rect&, const SDL_Rect&) override {
        // A picture is shown as one rectangle: four corners, whatever it contains.
        vertexCount += 4;
        ++drawCallCount;
    }
};
