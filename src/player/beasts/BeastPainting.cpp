/*
 * Puts an animated Beast under this component, painted by the function that BeastPicture finds for
 * the model name. Show rebuilds it only when the model or the lock state changes.
 */
#include "player/beasts/BeastPainting.h"

#include "battle/lord/beasts/Beast.h"
#include "config/lords/BeastConfig.h"
#include "platform/field/Field.h"
#include "platform/ui/Shapes.h"

BeastPainting* BeastPainting::Make(Layout& ui, float width, float height, float radius) {
    auto* painting = ui.Add<BeastPainting>(width, height);
    painting->radius = radius;
    return painting;
}

bool BeastPainting::IsFlying() const {
    return m_beast && m_beast->hoverHeight > 0;
}

void BeastPainting::Show(const BeastConfig* config, bool isUnlocked) {
    const std::string model = config ? config->prefabName : "";
    // Keeps the running beast when a window redraws the same one, instead of starting it anew.
    if (model == m_displayedModel && isUnlocked == m_isUnlocked) return;
    if (m_beast) Destroy(m_beast->gameObject);
    m_displayedModel = model;
    m_isUnlocked = isUnlocked;
    const BeastPicture::PaintFunction paint = BeastPicture::FindPainter(model);
    // Without a painter for the model the picture stays empty, as the old beast has been destroyed
    // by now.
    if (!paint) return;
    m_beast = GameObject::CreateWith<Beast>("beast", gameObject);
    m_beast->drawOrder = -2;  // the beast is drawn behind its round wooden piece
    // Converts the radius from UI units to metres.
    m_beast->radius = radius / Field::UnitsPerMeter;
    m_beast->gameObject->localPosition.y = -0.92f * m_beast->radius;
    paint(*m_beast);
    if (isUnlocked) return;
    // An opaque silhouette, in which overlapping parts don't show.
    constexpr Color LockedColor = Color::Bytes(190, 182, 168);
    for (Beast::Part& part : m_beast->parts) part.mesh = Ink::Recolored(std::move(part.mesh), LockedColor);
}
