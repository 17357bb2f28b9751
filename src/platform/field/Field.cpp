#include "platform/field/Field.h"

#include <algorithm>

#include "platform/field/Renderer.h"

void Field::Draw(Painter& painter) {
    std::vector<Camera*> cameras = FindComponents<Camera>();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->enabled; });
    std::stable_partition(cameras.begin(), cameras.end(),
                          [](const Camera* camera) { return camera->layers == Touching::AllLayers; });
    for (const Camera* camera : cameras) {
        struct Seen {
            Renderer* renderer;
            float distance;
        };
        std::vector<Seen> seen;
        for (Renderer* renderer : Renderer::All()) {
            const bool onLayer = camera->layers >> (renderer->gameObject->layer & 31) & 1;
            if (!renderer->enabled || !onLayer) continue;
            seen.push_back({renderer, camera->ToScreen(renderer->gameObject->Position()).z});
        }
        std::stable_sort(seen.begin(), seen.end(), [](const Seen& one, const Seen& other) {
            if (one.renderer->order != other.renderer->order) return one.renderer->order < other.renderer->order;
            return one.distance > other.distance;
        });
        for (const Seen& each : seen) each.renderer->PaintSeen(painter, *camera);
    }
}
