/*
 * Arranges a rank entry from top to bottom: rank, name, detail, caption and value.
 */
#include "app/ui/RankSlip.h"

#include "platform/ui/Bamboo.h"

// Build can be const although it assigns the fields: they are references, so the new pointers land
// in the variables the caller bound, which must still exist.
void RankSlip::Build(Layout& ui) const {
    constexpr float Width = 90, Height = 532;
    const Color fadedInkColor = Color::Bytes(92, 62, 30);
    ui.Size(Width, Height);
    ui.Stack(Width, Height, [&] {
        bamboo = ui.Add<Bamboo>(Width, Height);
        ui.At(0, 200, [&] { rank = ui.CenteredLabel(36, 84, Ink::Red); });
        ui.At(0, 38, [&] { name = ui.VerticalText(29, 236); });
        ui.At(0, -168, [&] { detail = ui.CenteredLabel(18, 86, fadedInkColor); });
        ui.At(0, -204, [&] { ui.Text(caption, 18, fadedInkColor); });
        ui.At(0, -230, [&] { value = ui.CenteredLabel(20, 88); });
    });
}
