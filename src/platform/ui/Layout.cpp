#include "platform/ui/Layout.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Fade.h"
#include "platform/ui/FullScreenUIAdapter.h"
#include "platform/ui/Painter.h"
#include "platform/ui/UIRoot.h"

using Kind = Arrangement::Kind;
using Where = Arrangement::Where;

Layout::Layout(GameObject& root) : m_root(&root), m_view(&root), m_here(&root), m_last(&root) {}

Layout::~Layout() {
    Arrangement::Arrange(m_root);
}

GameObject* Layout::NewObject() {
    Whole(0, 0);
    m_last = GameObject::Create("part", m_here);
    return m_last;
}

void Layout::Place(Widget* widget, float width, float height) {
    widget->arrangement = std::make_shared<Arrangement>();
    widget->arrangement->wanted = {width, height};
    widget->size = {widget->arrangement->Wanted(0), widget->arrangement->Wanted(1)};
    widget->m_natural = widget->arrangement->last.size = widget->size;
    if (widget->gameObject != m_root) widget->arrangement->where = Where::Flowing;
}

// Makes the current object a column, unless it is a container already. A size above 0 replaces its own.
void Layout::Whole(float width, float height) {
    auto* widget = m_here->GetOrAdd<Widget>();
    if (!widget->arrangement) {
        Place(widget, width > 0 ? width : widget->size.x, height > 0 ? height : widget->size.y);
        widget->arrangement->kind = Kind::Column;
        widget->arrangement->flow.across = Align::Start;
    } else if (width > 0 || height > 0) {
        widget->arrangement->wanted = {width, height};
    }
    if (width == ::Screen::Full && height == ::Screen::Full) m_here->GetOrAdd<FullScreenUIAdapter>();
}

void Layout::Fill(GameObject* object, const Build& build) {
    Arrangement* own = Arrangement::Of(object);
    if (own && own->kind == Kind::Single && !object->Get<::Table>() && !object->Get<ScrollView>()) {
        own->kind = Kind::Column;
        own->flow.gap = 6;
        own->flow.across = Align::Start;
    }
    GameObject* before = std::exchange(m_here, object);
    if (build) build();
    m_here = before;
    m_last = object;
}

GameObject* Layout::Hold(Widget* widget, const Flow& flow, bool isRow, const Build& build) {
    Arrangement& own = *widget->arrangement;
    own.kind = isRow ? Kind::Row : Kind::Column;
    if (widget->gameObject->name == "part") widget->gameObject->name = isRow ? "Row" : "Column";
    own.flow = flow;
    own.flow.across = flow.across.value_or(isRow ? Align::Middle : Align::Start);
    Fill(widget->gameObject, build);
    return widget->gameObject;
}

void Layout::Size(float width, float height) {
    Whole(width, height);
}

void Layout::Screen() {
    Whole(::Screen::Full, ::Screen::Full);
}

GameObject* Layout::ScreenView(const Build& build) {
    GameObject* const before = m_view;
    GameObject* view = Panel(0, [&] {
                           m_view = m_here;  // dialogs created in `build` become children of this panel
                           m_here->Add<Fade>();
                           build();
                       })->gameObject;
    m_view = before;
    ClickListener::Of(view);
    return view;
}

void Layout::Screen(int depth) {
    m_here->Add<::Panel>()->depth = depth;
    Screen();
}

void Layout::Card(float width, float height) {
    ::Sprite* ground = m_here->Get<::Sprite>();
    if (!ground && !m_here->Get<Widget>()) ground = m_here->Add<::Sprite>();
    Whole(width, height);
    Arrangement& own = *Arrangement::Of(m_here);
    own.flow.padding = 13;
    own.flow.gap = 8;
    if (!ground) {
        ground = New<::Sprite>(0, 0);
        ground->arrangement->where = Where::Cover;
        ground->gameObject->SetIndex(0);
    }
    ground->name = Skin::Card;
}

::Sprite* Layout::Card(float width, float height, Color edge) {
    Card(width, height);
    return Edge(edge);
}

// Adds a dark layer that blocks taps on everything behind it. It fades in and out with its container.
::Sprite* Layout::Shade() {
    m_here->Add<Fade>();
    auto* shade = New<::Sprite>(0, 0);
    shade->arrangement->where = Where::Cover;
    shade->name = Skin::Black;
    shade->color = Theme::Shade;
    shade->gameObject->name = "shade";
    ClickListener::Of(shade->gameObject);
    return shade;
}

GameObject* Layout::Sheet(const Flow& flow, const Build& build) {
    GameObject* view = Stack(0, 0, [&] {
        Shade();
        Flow inside = flow;
        inside.across = flow.across.value_or(Align::Middle);
        if (inside.padding == 0) inside.padding = 28;
        ClickListener::Of(Ground(Skin::Paper, inside, build));
    });
    Arrangement::Of(view)->where = Where::Cover;
    return view;
}

Layout::WindowParts Layout::WindowFrame(std::string_view title, float width, float height) {
    constexpr float Head = 74, Margin = 24;
    WindowParts parts;
    Screen();
    auto* view = New<Widget>(0, 0);
    view->arrangement->where = Where::Cover;
    view->arrangement->kind = Kind::Stack;
    parts.view = view->gameObject;
    parts.view->name = "view";
    m_here = m_view = parts.view;

    Shade();

    auto* sheet = New<::Sprite>(width, height);
    sheet->arrangement->where = Where::Free;  // free, since a window may move its sheet to the side
    sheet->arrangement->kind = Kind::Stack;
    sheet->name = Skin::Paper;
    sheet->gameObject->name = "bg";
    ClickListener::Of(sheet->gameObject);
    m_here = sheet->gameObject;

    At(0, height / 2 - 38, [&] {
        parts.title = Title(title);
        parts.title->arrangement->wanted.x = width - 240;
    });
    At(width / 2 - 36, height / 2 - 34, [&] { parts.close = CloseButton(44); });
    Widget* content = nullptr;
    At(0, (Margin - Head) / 2, [&] {
        content = New<Widget>(width - Margin * 2, height - Head - Margin);
        content->gameObject->name = "content";
        content->arrangement->kind = Kind::Column;
        content->arrangement->flow = {.gap = 12, .across = Align::Middle};
    });
    m_here = content->gameObject;
    return parts;
}

static constexpr float CornerSize = 52, CornerMargin = 20;

GameObject* Layout::Corner(GameObject*& close) {
    return Pin(
        Align::End, Align::Start, [&] { close = CloseButton(CornerSize); }, CornerMargin);
}

void Layout::Corner(GameObject*& rule, GameObject*& close) {
    const auto buttons = [&] {
        rule = Button("?", 40, 40, Style::Plain);
        rule->name = "rule";
        Stack(CornerSize, CornerSize, [&] { close = CloseButton(CornerSize); });
    };
    Pin(
        Align::End, Align::Start, [&] { Row({.gap = 14}, buttons); }, CornerMargin);
}

GameObject* Layout::Row(const Flow& flow, const Build& build) {
    return Hold(New<Widget>(flow.width, flow.height), flow, true, build);
}

GameObject* Layout::Column(const Flow& flow, const Build& build) {
    return Hold(New<Widget>(flow.width, flow.height), flow, false, build);
}

GameObject* Layout::Stack(float width, float height, const Build& build) {
    auto* widget = New<Widget>(width, height);
    widget->arrangement->kind = Kind::Stack;
    Fill(widget->gameObject, build);
    return widget->gameObject;
}

GameObject* Layout::Ground(std::string_view sprite, const Flow& flow, const Build& build) {
    auto* ground = New<::Sprite>(flow.width, flow.height);
    ground->name = sprite;
    Flow inside = flow;
    if (inside.padding == 0) inside.padding = 12;
    return Hold(ground, inside, false, build);
}

GameObject* Layout::Card(const Flow& flow, const Build& build) {
    return Ground(Skin::Card, flow, build);
}

GameObject* Layout::Field(const Flow& flow, const Build& build) {
    return Ground(Skin::Field, flow, build);
}

::Sprite* Layout::Edge(Color color) {
    auto* edge = New<::Sprite>(0, 4);
    edge->arrangement->where = Where::Top;
    edge->name = Skin::Edge;
    edge->color = color;
    return edge;
}

GameObject* Layout::At(float x, float y, const Build& build) {
    auto* holder = New<Widget>(0, 0);
    holder->arrangement->where = Where::Free;
    holder->gameObject->localPosition = {x, y, 0};
    return Hold(holder, {.gap = 4, .across = Align::Middle}, false, build);
}

GameObject* Layout::AtEdge(Align side, Align height, float x, float y, const Build& build) {
    GameObject* holder = At(x, y, build);
    Arrangement& own = *Arrangement::Of(holder);
    own.pin[0] = side;
    own.pin[1] = height;
    return holder;
}

GameObject* Layout::Area(glm::vec2 from, glm::vec2 to, const Build& build, Align left) {
    GameObject* holder = Stack(0, 0, build);
    Arrangement& own = *Arrangement::Of(holder);
    own.where = Where::Area;
    own.from = from;
    own.to = to;
    own.pin[0] = left;
    return holder;
}

GameObject* Layout::Pin(Align side, Align height, const Build& build, float margin) {
    auto* holder = New<Widget>(0, 0);
    holder->arrangement->where = Where::Pinned;
    holder->arrangement->pin[0] = side;
    holder->arrangement->pin[1] = height;
    holder->arrangement->margin = margin;
    return Hold(holder, {.gap = 4, .across = side}, false, build);
}

GameObject* Layout::Apart(GameObject* object) {
    Arrangement::Release(object);
    return object;
}

GameObject* Layout::On(GameObject* object, float x, float y, const Build& build) {
    GameObject* before = std::exchange(m_here, object);
    GameObject* holder = At(x, y, build);
    m_here = before;
    return holder;
}

::Panel* Layout::Panel(int depth, const Build& build) {
    auto* panel = New<::Panel>(0, 0);
    panel->arrangement->where = Where::Cover;
    panel->depth = depth;
    panel->arrangement->kind = Kind::Stack;
    Fill(panel->gameObject, build);
    return panel;
}

::Table* Layout::Table(int columns, const Flow& flow, const Build& build) {
    auto* table = New<::Table>(flow.width, flow.height);
    table->columns = columns;
    table->gap = glm::vec2(flow.gap);
    table->align = flow.align;
    const bool takesRoom = !build || flow.fill;
    table->arrangement->grows[0] = table->arrangement->grows[1] = takesRoom;
    Fill(table->gameObject, build);
    return table;
}

void Layout::Prepare(ListBase& list, std::string rowPath, int columns, const Flow& flow) {
    list.gameObject->name = "List";
    list.rowPath = std::move(rowPath);
    list.columns = columns;
    list.gap = glm::vec2(flow.gap);
    list.align = flow.align;
    list.arrangement->grows[0] = list.arrangement->grows[1] = true;
}

::ScrollView* Layout::Scroll(const Flow& flow, const Build& build) {
    auto* view = New<ScrollView>(flow.width, flow.height);
    view->arrangement->grows[0] = view->arrangement->grows[1] = true;
    GameObject* before = std::exchange(m_here, view->gameObject);
    auto* content = New<Widget>(0, 0);
    content->gameObject->name = "content";
    content->arrangement->where = Where::Content;
    view->content = content->gameObject;
    Hold(content, {.gap = flow.gap, .padding = flow.padding, .across = flow.across}, false, build);
    m_here = before;
    m_last = view->gameObject;
    return view;
}

// Whether the parent centres its children, so that texts and stars are centred as well.
static bool Centers(const GameObject* holder) {
    const Arrangement* around = Arrangement::Of(holder);
    return around &&
           (around->kind == Kind::Stack || (around->kind == Kind::Column && around->flow.across == Align::Middle));
}

::Label* Layout::NewLabel(int fontSize, Color color) {
    auto* label = New<::Label>(0, 0);
    label->gameObject->name = "Label";
    label->fontSize = fontSize;
    label->color = color;
    label->arrangement->grows[0] = true;
    if (Centers(m_here)) label->alignment = ::Label::Alignment::Middle;
    return label;
}

::Label* Layout::Label(int fontSize, Color color) {
    return NewLabel(fontSize, color);
}

::Label* Layout::Label(int fontSize, float width, Color color) {
    ::Label* label = NewLabel(fontSize, color);
    label->arrangement->wanted.x = width;
    return label;
}

::Label* Layout::Centred(int fontSize, float width, Color color) {
    ::Label* label = Label(fontSize, width, color);
    label->alignment = ::Label::Alignment::Middle;
    return label;
}

::Label* Layout::PlayerName(int fontSize, float width, Color color) {
    ::Label* label = Centred(fontSize, width, color);
    label->isName = true;
    return label;
}

::Label* Layout::Text(std::string_view text, int fontSize, Color color) {
    ::Label* label = NewLabel(fontSize, color);
    label->text = text;
    label->arrangement->byText = true;
    label->arrangement->grows[0] = false;
    return label;
}

::Label* Layout::Paragraph(int fontSize, float width, float height) {
    ::Label* label = NewLabel(fontSize, Theme::Text);
    label->maxLines = 0;
    label->arrangement->wanted = {width, height};
    label->arrangement->grows[1] = true;
    return label;
}

::Label* Layout::Title(std::string_view text, int fontSize) {
    ::Label* label = nullptr;
    Column({.gap = 3, .across = Align::Middle}, [&] {
        label = NewLabel(fontSize, Theme::Text);
        label->text = text;
        auto* line = Sprite(std::max(80.0f, label->PrintedSize().x + 22), 3, Skin::Edge);
        line->color = Ink::Red;
    });
    return label;
}

::Sprite* Layout::Sprite(float width, float height, std::string_view name) {
    auto* sprite = New<::Sprite>(width, height);
    sprite->gameObject->name = "Sprite";
    sprite->name = name;
    // A horizontal bar fills from the left, a vertical one from below.
    if (name == Skin::Bar) sprite->pivot = width > height ? glm::vec2(-1, 0) : glm::vec2(0, -1);
    return sprite;
}

::Picture* Layout::Picture(float width, float height, std::string_view name) {
    auto* picture = New<::Picture>(width, height);
    picture->gameObject->name = "Picture";
    picture->name = name;
    return picture;
}

GameObject* Layout::Button(std::string_view text, float width, float height, Style style) {
    auto* button = New<::Button>(width, height);
    GameObject* object = button->gameObject;
    object->name = "Button";
    button->style = style;
    button->arrangement->kind = Kind::Stack;
    button->arrangement->flow.padding = std::min(10.0f, width * 0.06f);
    Fill(object, [&] {
        button->label = NewLabel(static_cast<int>(std::clamp(height * 0.44f, 14.0f, 30.0f)), Theme::Text);
        button->label->text = text;
        if (width == 0) button->arrangement->wanted.x = button->label->PrintedSize().x + 40;
    });
    ClickListener::Of(object)->looksPressed = true;
    return object;
}

GameObject* Layout::SealButton(std::string_view character, std::string_view caption, float size) {
    GameObject* object = Column({.gap = 2, .across = Align::Middle}, [&] {
        auto* face = New<::Button>(size, size);
        face->style = Style::Dark;
        face->isSeal = true;
        face->arrangement->kind = Kind::Stack;
        Fill(face->gameObject, [&] {
            face->label = NewLabel(static_cast<int>(size * 0.62f), Theme::Text);
            face->label->text = character;
        });
        if (!caption.empty()) Text(caption, 18);
    });
    object->name = "Button";
    ClickListener::Of(object)->looksPressed = true;
    return object;
}

GameObject* Layout::SpriteButton(float width, float height, std::string_view name) {
    GameObject* object = Sprite(width, height, name)->gameObject;
    object->name = "Button";
    ClickListener::Of(object)->looksPressed = true;
    return object;
}

GameObject* Layout::CloseButton(float size) {
    GameObject* object = SpriteButton(size, size, Skin::Close);
    object->name = "close";
    return object;
}

::Sprite* Layout::Tab(std::string_view text, float width, float height) {
    auto* tab = Sprite(width, height, Skin::TabOff);
    tab->gameObject->name = "Tab";
    tab->arrangement->kind = Kind::Stack;
    tab->arrangement->flow.padding = 6;
    Fill(tab->gameObject, [&] {
        ::Label* label = NewLabel(20, Theme::Text);
        label->text = text;
    });
    ClickListener::Of(tab->gameObject)->looksPressed = true;
    return tab;
}

::Label* Layout::Badge(GameObject* object) {
    GameObject* before = std::exchange(m_here, object);
    auto* ground = Sprite(30, 28, Skin::Badge);
    ground->gameObject->name = "badge";
    ground->arrangement->where = Where::Corner;
    m_here = before;
    auto* label = ground->gameObject->Add<::Label>();
    label->fontSize = 19;
    label->color = Theme::OnDark;
    label->alignment = ::Label::Alignment::Middle;
    ground->gameObject->SetActive(false);
    return label;
}

GameObject* Layout::Dot(GameObject* object) {
    GameObject* before = std::exchange(m_here, object);
    auto* dot = Sprite(17, 17, Skin::Dot);
    dot->gameObject->name = "dot";
    dot->arrangement->where = Where::Corner;
    m_here = before;
    dot->gameObject->SetActive(false);
    return dot->gameObject;
}

::Amount* Layout::Amount(float iconSize, int fontSize) {
    ::Amount* amount = nullptr;
    Row({.gap = iconSize * 0.2f}, [&] {
        amount = Here()->Add<::Amount>();
        amount->icon = Sprite(iconSize, iconSize);
        amount->number = Text("", fontSize);
    });
    amount->gameObject->name = "Amount";
    return amount;
}

::ProgressBar* Layout::Bar(float width, float height, Color color) {
    auto* bar = New<::ProgressBar>(width, height);
    bar->gameObject->name = "Bar";
    bar->color = color;
    bar->arrangement->grows[0] = true;
    return bar;
}

::Toggle* Layout::Toggle(std::string_view text) {
    if (text.empty()) return New<::Toggle>(28, 28);
    ::Toggle* toggle = nullptr;
    Row({.gap = 8}, [&] {
        toggle = New<::Toggle>(28, 28);
        Text(text, 20);
    });
    return toggle;
}

::Slider* Layout::Slider(float width) {
    return New<::Slider>(width, 30);
}

::TextInput* Layout::Input(std::string_view placeholder, float width, float height) {
    auto* input = New<TextInput>(width, height);
    input->gameObject->name = "Input";
    input->placeholder = placeholder;
    input->arrangement->grows[0] = true;
    return input;
}

::Table* Layout::StarRow(int count, float size) {
    const Align align = Centers(m_here->Parent()) ? Align::Middle : Align::Start;
    return Table(0, {.gap = 1, .align = align}, [&] {
        for (int i = 0; i < count; ++i) Sprite(size, size, Skin::Star);
    });
}

::Land* Layout::Land(::Land::Kind kind) {
    auto* land = New<::Land>(0, 0);
    land->gameObject->name = "land";
    land->arrangement->where = Where::Cover;
    land->kind = kind;
    ClickListener::Of(land->gameObject);  // the landscape blocks taps on everything behind it
    return land;
}

PieceWidget* Layout::Piece(float size, std::string_view icon) {
    auto* piece = New<PieceWidget>(size, size);
    piece->gameObject->name = "Piece";
    piece->name = icon;
    return piece;
}

::Flag* Layout::Flag(std::string_view sign, float height, Color color) {
    auto* flag = New<::Flag>(height * ::Flag::PoleToMiddle * 2, height);
    flag->sign = sign;
    flag->color = color;
    return flag;
}

::VerticalText* Layout::VerticalText(std::string_view text, int fontSize, Color color) {
    ::VerticalText* upright = VerticalText(fontSize, 0, color);
    upright->text = text;
    upright->arrangement->wanted = upright->PrintedSize();
    return upright;
}

::VerticalText* Layout::VerticalText(int fontSize, float height, Color color) {
    auto* upright = New<::VerticalText>(static_cast<float>(fontSize) * 1.1f, height);
    upright->gameObject->name = "VerticalText";
    upright->fontSize = fontSize;
    upright->color = color;
    upright->arrangement->grows[1] = true;
    return upright;
}

::OutlinedText* Layout::OutlinedText(int fontSize, Color color, float width) {
    auto* edged = New<::OutlinedText>(width, static_cast<float>(fontSize) * 1.3f);
    edged->fontSize = fontSize;
    edged->color = color;
    edged->arrangement->grows[0] = true;
    return edged;
}

::Brush* Layout::Brush(const Flow& flow, const Build& build) {
    auto* brush = New<::Brush>(flow.width, flow.height);
    brush->gameObject->name = "Brush";
    Flow inside = flow;
    if (inside.padding == 0) inside.padding = 22;
    Hold(brush, inside, false, build);
    return brush;
}

::Brush* Layout::Path(std::vector<glm::vec2> way, float width, Color color) {
    auto* brush = New<::Brush>(0, 0);
    brush->gameObject->name = "Path";
    brush->arrangement->where = Where::Free;
    brush->way = std::move(way);
    brush->stroke = {.width = width, .wet = 1};
    brush->color = color;
    return brush;
}

::Brush* Layout::Arrow(glm::vec2 from, glm::vec2 to, float bend, Color color) {
    ::Brush* brush = Path({from, to}, 32, color);
    brush->isArrow = true;
    brush->bend = bend;
    return brush;
}

::InkCircle* Layout::InkCircle(float size) {
    return New<::InkCircle>(size, size);
}

::Glow* Layout::Glow(GameObject* object, bool isRound) {
    GameObject* before = std::exchange(m_here, object);
    auto* glow = New<::Glow>(0, 0);
    m_here = before;
    glow->gameObject->name = "glow";
    glow->arrangement->where = Where::Cover;
    glow->isRound = isRound;
    glow->enabled = false;
    return glow;
}

void Layout::Space(float size) {
    auto* space = New<Widget>(0, 0);
    const int axis = Arrangement::Of(m_here)->kind == Kind::Row ? 0 : 1;
    space->arrangement->wanted[axis] = size;
    space->arrangement->grows[axis] = true;
}

void Layout::Line() {
    auto* line = New<::Sprite>(0, 1);
    line->name = Skin::Edge;
    line->color = Theme::Soft.Faded(0.35f);
    line->arrangement->grows[0] = true;
}

GameObject* Layout::Use(std::string_view path) {
    Whole(0, 0);
    GameObject* object = Templates::Create(path, m_here);
    if (!object) {
        Log::Error("there is no template " + std::string(path));
        return nullptr;
    }
    if (Arrangement* own = Arrangement::Of(object)) {
        own->where = Where::Flowing;
        if (own->IsFullScreen()) {
            // A full-screen dialog inside a window covers the whole window, and is hidden together with it.
            own->where = Where::Cover;
            object->SetParent(m_view);
        }
    }
    return m_last = object;
}
