/*
 * Sets the data folders, registers the polls of the services and loads the first scene, then
 * updates and draws the world frame by frame. Start has to come before Frame, since replies and
 * saved texts are handled by the polls it adds to the world's frames. End quits the world before
 * it aborts the requests and finishes the text store. The blurred picture takes a path of its own:
 * the present picture is drawn into a small snapshot, averaged into a coloured mesh and kept
 * together with its frame number.
 */
#include "platform/program/Program.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Numbers.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/scene/World.h"
#include "platform/sdl/Snapshot.h"
#include "platform/services/Files.h"
#include "platform/services/Http.h"
#include "platform/services/MainThreadQueue.h"
#include "platform/services/Settings.h"
#include "platform/services/TextStore.h"
#include "platform/ui/Painter.h"
#include "platform/ui/UIRoot.h"

void Program::Start(const std::string& assets, const std::string& writable) {
    Files::SetFolders(assets, writable);
    World::AddFramePoll(MainThreadQueue::Poll);
    World::AddFramePoll(Http::Poll);
    World::AddFramePoll(TextStore::SaveChanges);
    Scenes::Load(FirstSceneName);
}

bool Program::SetServer(const std::string& address) {
    const size_t colon = address.rfind(':');
    if (colon == std::string::npos || colon == 0 || !ParseInt(address.substr(colon + 1))) return false;
    Settings::Set("gameIp", address.substr(0, colon));
    Settings::Set("gamePort", address.substr(colon + 1));
    Settings::Set("resourceUrl", "http://" + address + "/resources/");
    return true;
}

// At a higher speed, the game is updated more often instead of in longer steps, so that fights don't take another
// course.
void Program::Frame(float realSeconds) {
    // The updates share the real time equally, so their sum stays realSeconds: a speed of 2.5
    // gives three updates of a third each. At speed 0 there is still one update, because the polls
    // must go on.
    const int updateCount = std::max(1, static_cast<int>(std::ceil(Time::Speed())));
    for (int i = 0; i < updateCount; ++i) World::Frame(realSeconds / static_cast<float>(updateCount));
}

void Program::Draw(Painter& painter) {
    // Tour::SavePicture looks for transparent places with Ui::Draw alone, since this box would
    // cover them.
    painter.Box({0, 0}, Screen::MaxSize, 0, Ink::Paper);
    Ui::Draw(painter);  // also draws the scene behind the interface
}

static int64_t s_keptFrame = -1;
static Mesh s_keptPicture;

// Draws the present picture as a mesh whose points have the average colours of their surroundings.
static Mesh CreateBlurredPicture() {
    if (Ui::LastDrawnWidgets().empty()) return {};
    constexpr float CellSize = 40;  // interface units between two points of the mesh
    constexpr int PixelsPerCell = 3;
    constexpr int BlurRadius = 2 * PixelsPerCell;
    // Rounded up, so that the mesh covers the whole screen. A screen of 1280 x 720 gives 32 x 18
    // cells and a snapshot of 96 x 54 pixels.
    const glm::ivec2 cells(glm::ceil(Screen::Size() / CellSize));
    Snapshot snapshot(cells.x * PixelsPerCell, cells.y * PixelsPerCell);
    snapshot.Paint(Program::Draw);
    const auto averageColorAt = [&](int column, int row) {
        Color sum{0, 0, 0, 0};
        // Averages 12 x 12 pixels around the point. At column 0, x runs from -6 to 5 and is
        // clamped, so the edge pixel counts seven times and the divisor stays 144 everywhere.
        for (int x = column * PixelsPerCell - BlurRadius; x < column * PixelsPerCell + BlurRadius; ++x) {
            for (int y = row * PixelsPerCell - BlurRadius; y < row * PixelsPerCell + BlurRadius; ++y) {
                const Color color =
                    snapshot.PixelAt(std::clamp(x, 0, snapshot.Width() - 1), std::clamp(y, 0, snapshot.Height() - 1));
                // The alpha of the sum serves as the number of samples.
                sum.r += color.r, sum.g += color.g, sum.b += color.b, sum.a += 1;
            }
        }
        return Color{sum.r / sum.a, sum.g / sum.a, sum.b / sum.a};
    };
    Mesh mesh;
    for (int row = 0; row <= cells.y; ++row) {
        for (int column = 0; column <= cells.x; ++column) {
            // The origin is the middle of the mesh and row 0 gets the highest y: with 32 x 18
            // cells, the first point is at (-640, 360).
            const glm::vec2 position = (glm::vec2(column, cells.y - row) - glm::vec2(cells) / 2.0f) * CellSize;
            // A row has cells.x + 1 points, so going back by that many leads to the same column of
            // the row before. The first row and column have no such neighbours and only supply
            // corners for later quads.
            const int vertex = mesh.Add(position, averageColorAt(column, row)), vertexAbove = vertex - cells.x - 1;
            if (row > 0 && column > 0) mesh.AddQuad(vertexAbove - 1, vertexAbove, vertex, vertex - 1);
        }
    }
    return mesh;
}

void Program::KeepBlurredPicture() {
    s_keptFrame = Time::Frame();
    s_keptPicture = CreateBlurredPicture();
}

// True just during the frame in which the picture was kept. The mesh itself stays available until
// the next call of KeepBlurredPicture replaces it.
bool Program::HasBlurredPicture() {
    return s_keptFrame == Time::Frame();
}

const Mesh& Program::GetBlurredPicture() {
    return s_keptPicture;
}

void Program::End() {
    World::Quit();
    Http::AbortAllRequests();
    TextStore::Finish();
}
