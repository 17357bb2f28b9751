#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <initializer_list>
#include <vector>

#include "platform/ui/Color.h"

// Precomputed triangles. They are sorted in painting order, so that a part of them shows an unfinished stroke.
struct Mesh {
    std::vector<glm::vec2> points;
    std::vector<Color> colors;
    std::vector<int> indices;  // three indices per triangle

    int Add(glm::vec2 point, Color color) {
        points.push_back(point);
        colors.push_back(color);
        return static_cast<int>(points.size()) - 1;
    }
    void AddTriangle(int a, int b, int c) { indices.insert(indices.end(), {a, b, c}); }
    void AddQuad(int a, int b, int c, int d) {  // corners in order around the quad
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }
    void Add(const Mesh& other);  // appends another mesh, which is drawn on top
    bool IsEmpty() const { return indices.empty(); }

    // Painters detect changes by this hash. Points and colours are only hashed by the first call, the number of
    // triangles by each: add triangles to a drawn mesh, but don't modify them; assign a new mesh instead.
    uint64_t Hash() const;

private:
    struct CachedHash {
        uint64_t value = 0;
        CachedHash() = default;
        CachedHash(const CachedHash&) {}  // a copy computes its own hash, since it may be changed before it is drawn
        CachedHash& operator=(const CachedHash&) {
            value = 0;
            return *this;
        }
    };
    mutable CachedHash m_hash;
};
