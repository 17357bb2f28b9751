/*
 * Builds trees of game objects for the user interface through nested calls and has them arranged
 * afterwards. m_container is the object that receives new widgets; methods with a Build callback
 * make their new object the container while the callback runs and then restore the previous one.
 * The methods mostly record wishes in a widget's Arrangement, such as its kind, positioning,
 * requested size and growth. The destructor arranges the tree from the root, so changes to a
 * returned widget still count while the Layout exists. m_windowView is the object that full-screen
 * dialogs are attached to.
 */
#include "platform/ui/Layout.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Fade.h"
#include "platform/ui/FullScreenUIAdapter.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Painter.h"
#include "platform/ui/UIRoot.h"

using Kind = Arrangement::Kind;
using Positioning = Arrangement::Positioning;

// Container, window view and last added object all start as the root, so the first widgets become
// its direct children.
Layout::Layout(GameObject& root) : m_root(&root), m_windowView(&root), m_container(&root), m_lastAddedObject(&root) {}

// Arranging waits until here because only now all children and their settings are known. The root
// therefore has to outlive the Layout.
Layout::~Layout() {
    Arrangement::Arrange(m_root);
}

// The container needs an arrangement before it gets children, so that is ensured first. The name
// "part" is a placeholder, which AddContainer replaces with "Row" or "Column".
GameObject* Layout::NewObject() {
    EnsureContainer(0, 0);
    m_lastAddedObject = GameObject::Create("part", m_container);
    return m_lastAddedObject;
}

// Gives the widget a new arrangement and discards one it may already have, including its kind and
// flow. The size set here is provisional until the tree is arranged.
void Layout::AddArrangement(Widget* widget, float width, float height) {
    widget->arrangement = std::make_shared<Arrangement>();
    widget->arrangement->requestedSize = {width, height};
    widget->size = {widget->arrangement->RequestedSize(0), widget->arrangement->RequestedSize(1)};
    widget->m_naturalSize = widget->arrangement->last.size = widget->size;
    // The root is not in the flow of a parent built here. If it is later embedded through Use,
    // that method sets its positioning.
    if (widget->gameObject != m_root) widget->arrangement->positioning = Positioning::InFlow;
}

// Makes the current object a column, unless it is a container already. A size above 0 replaces its own.
void Layout::EnsureContainer(float width, float height) {
    // In a new arrangement, each axis without a size above 0 keeps the widget's own. In an
    // existing one, a single value above 0 replaces both: a width of 300 with a height of 0
    // requests {300, 0}. An existing container also keeps its kind and flow.
    auto* widget = m_container->GetOrAdd<Widget>();
    if (!widget->arrangement) {
        AddArrangement(widget, width > 0 ? width : widget->size.x, height > 0 ? height : widget->size.y);
        widget->arrangement->kind = Kind::Column;
        widget->arrangement->flow.crossAlign = Align::Start;
    } else if (width > 0 || height > 0) {
        widget->arrangement->requestedSize = {width, height};
    }
    if (width == ::Screen::Full && height == ::Screen::Full) m_container->GetOrAdd<FullScreenUIAdapter>();
}

// Runs `build`, which may be empty, with `object` as the container. The previous container is
// restored afterwards, so calls can be nested to any depth. At the end `object` counts as the last
// added one, not its last child.
void Layout::BuildChildren(GameObject* object, const Build& build) {
    Arrangement* arrangement = Arrangement::Of(object);
    // Turns an object that has no kind yet into a column. Callers that want a stack or a row must
    // therefore set the kind before they call BuildChildren. Tables and scroll views stay as they
    // are.
    if (arrangement && arrangement->kind == Kind::Single && !object->Get<::Table>() && !object->Get<ScrollView>()) {
        arrangement->kind = Kind::Column;
        arrangement->flow.gap = 6;
        arrangement->flow.crossAlign = Align::Start;
    }
    GameObject* previousContainer = std::exchange(m_container, object);
    if (build) build();
    m_container = previousContainer;
    m_lastAddedObject = object;
}

// Sets kind and flow before the children are built, because labels look at them to choose their
// alignment. The width and height in `flow` are not applied here; callers pass them on when they
// create the widget.
GameObject* Layout::AddContainer(Widget* widget, const Flow& flow, bool isRow, const Build& build) {
    Arrangement& arrangement = *widget->arrangement;
    arrangement.kind = isRow ? Kind::Row : Kind::Column;
    if (widget->gameObject->name == "part") widget->gameObject->name = isRow ? "Row" : "Column";
    arrangement.flow = flow;
    // Without an explicit alignment, rows centre their children vertically, while columns put them
    // at the start.
    arrangement.flow.crossAlign = flow.crossAlign.value_or(isRow ? Align::Middle : Align::Start);
    BuildChildren(widget->gameObject, build);
    return widget->gameObject;
}

void Layout::Size(float width, float height) {
    EnsureContainer(width, height);
}

void Layout::FullScreen() {
    EnsureContainer(::Screen::Full, ::Screen::Full);
}

GameObject* Layout::ScreenView(const Build& build) {
    GameObject* const previousView = m_windowView;
    // The previous window view is restored after the panel is built, so only dialogs created in
    // the callback belong to this panel. `build` is called without a check here and must not be
    // empty.
    GameObject* view = Panel(0, [&] {
                           m_windowView = m_container;  // dialogs created in `build` become children of this panel
                           m_container->Add<Fade>();
                           build();
                       })->gameObject;
    m_windowView = previousView;
    // The listener makes the panel itself receive taps.
    ClickListener::Of(view);
    return view;
}

void Layout::FullScreen(int depth) {
    // The panel goes first, since EnsureContainer adds a plain Widget to an object that has none.
    m_container->Add<::Panel>()->depth = depth;
    FullScreen();
}

// The background is found in one of three ways: a sprite that the container already has, a new
// sprite on the container if it has no widget at all, or else a separate child that fills it.
void Layout::Card(float width, float height) {
    ::Sprite* background = m_container->Get<::Sprite>();
    if (!background && !m_container->Get<Widget>()) background = m_container->Add<::Sprite>();
    // Has to come before the next line, which relies on the container having an arrangement.
    EnsureContainer(width, height);
    Arrangement& arrangement = *Arrangement::Of(m_container);
    arrangement.flow.padding = 13;
    arrangement.flow.gap = 8;
    if (!background) {
        background = NewWidget<::Sprite>(0, 0);
        background->arrangement->positioning = Positioning::FillParent;
        // First among the children, so that the background lies behind the others, also when they
        // were added earlier.
        background->gameObject->SetIndex(0);
    }
    background->name = Skin::Card;
}

::Sprite* Layout::Card(float width, float height, Color edge) {
    Card(width, height);
    return TopEdgeLine(edge);
}

// Adds a dark layer that blocks taps on everything behind it. It fades in and out with its container.
::Sprite* Layout::DimBackground() {
    m_container->Add<Fade>();
    auto* shade = NewWidget<::Sprite>(0, 0);
    shade->arrangement->positioning = Positioning::FillParent;
    shade->name = Skin::Black;
    shade->color = Theme::Shade;
    shade->gameObject->name = "shade";
    ClickListener::Of(shade->gameObject);
    return shade;
}

GameObject* Layout::Sheet(const Flow& flow, const Build& build) {
    GameObject* view = Stack(0, 0, [&] {
        // Must be the first child, so that the sheet lies in front of the shade.
        DimBackground();
        Flow innerFlow = flow;
        innerFlow.crossAlign = flow.crossAlign.value_or(Align::Middle);
        // A padding of 0 counts as not set. The value is chosen here already, because Background
        // would otherwise use its own default of 12.
        if (innerFlow.padding == 0) innerFlow.padding = 28;
        // The sheet gets its own listener, so that taps on it don't end up at the shade behind it.
        ClickListener::Of(Background(Skin::Paper, innerFlow, build));
    });
    Arrangement::Of(view)->positioning = Positioning::FillParent;
    return view;
}

// Builds shade, sheet, title, close button and content area of a window. Unlike the methods with a
// callback, it does not restore the container: whatever is added after it goes into the content
// column, and full-screen dialogs go into the window's view.
Layout::WindowParts Layout::WindowFrame(std::string_view title, float width, float height) {
    constexpr float HeaderHeight = 74, Margin = 24;
    WindowParts parts;
    FullScreen();
    auto* view = NewWidget<Widget>(0, 0);
    view->arrangement->positioning = Positioning::FillParent;
    view->arrangement->kind = Kind::Stack;
    parts.view = view->gameObject;
    parts.view->name = "view";
    m_container = m_windowView = parts.view;

    DimBackground();

    auto* sheet = NewWidget<::Sprite>(width, height);
    sheet->arrangement->positioning = Positioning::Free;  // free, since a window may move its sheet to the side
    sheet->arrangement->kind = Kind::Stack;
    sheet->name = Skin::Paper;
    sheet->gameObject->name = "bg";
    ClickListener::Of(sheet->gameObject);
    m_container = sheet->gameObject;

    At(0, height / 2 - 38, [&] {
        parts.title = Title(title);
        // Leaves 120 on either side of the centred title, which keeps it clear of the close button
        // on the right.
        parts.title->arrangement->requestedSize.x = width - 240;
    });
    At(width / 2 - 36, height / 2 - 34, [&] { parts.closeButton = CloseButton(44); });
    Widget* content = nullptr;
    // Positions count from the centre of the sheet, with y upwards. For a height of 600, the
    // content is 502 high and centred at -25, so it reaches from 226 to -276. That leaves 74 for
    // the header at the top and a margin of 24 at the bottom.
    At(0, (Margin - HeaderHeight) / 2, [&] {
        content = NewWidget<Widget>(width - Margin * 2, height - HeaderHeight - Margin);
        content->gameObject->name = "content";
        content->arrangement->kind = Kind::Column;
        content->arrangement->flow = {.gap = 12, .crossAlign = Align::Middle};
    });
    m_container = content->gameObject;
    return parts;
}

static constexpr float CornerSize = 52, CornerMargin = 20;

GameObject* Layout::CornerButtons(GameObject*& closeButton) {
    // The callback runs before Pin returns, so closeButton is set when the caller gets the result.
    return Pin(
        Align::End, Align::Start, [&] { closeButton = CloseButton(CornerSize); }, CornerMargin);
}

void Layout::CornerButtons(GameObject*& ruleButton, GameObject*& closeButton) {
    const auto buttons = [&] {
        ruleButton = Button("?", 40, 40, Style::Plain);
        ruleButton->name = "rule";
        Stack(CornerSize, CornerSize, [&] { closeButton = CloseButton(CornerSize); });
    };
    Pin(
        Align::End, Align::Start, [&] { Row({.gap = 14}, buttons); }, CornerMargin);
}

GameObject* Layout::Row(const Flow& flow, const Build& build) {
    return AddContainer(NewWidget<Widget>(flow.width, flow.height), flow, true, build);
}

GameObject* Layout::Column(const Flow& flow, const Build& build) {
    return AddContainer(NewWidget<Widget>(flow.width, flow.height), flow, false, build);
}

GameObject* Layout::Stack(float width, float height, const Build& build) {
    auto* widget = NewWidget<Widget>(width, height);
    // Set before the children are built, or BuildChildren would make this a column.
    widget->arrangement->kind = Kind::Stack;
    BuildChildren(widget->gameObject, build);
    return widget->gameObject;
}

GameObject* Layout::Background(std::string_view sprite, const Flow& flow, const Build& build) {
    auto* background = NewWidget<::Sprite>(flow.width, flow.height);
    background->name = sprite;
    Flow innerFlow = flow;
    // A padding of 0 means the default, so a background without padding can't be requested this
    // way.
    if (innerFlow.padding == 0) innerFlow.padding = 12;
    return AddContainer(background, innerFlow, false, build);
}

GameObject* Layout::Card(const Flow& flow, const Build& build) {
    return Background(Skin::Card, flow, build);
}

GameObject* Layout::Field(const Flow& flow, const Build& build) {
    return Background(Skin::Field, flow, build);
}

::Sprite* Layout::TopEdgeLine(Color color) {
    auto* edge = NewWidget<::Sprite>(0, 4);
    edge->arrangement->positioning = Positioning::Top;
    edge->name = Skin::Edge;
    edge->color = color;
    return edge;
}

GameObject* Layout::At(float x, float y, const Build& build) {
    auto* container = NewWidget<Widget>(0, 0);
    // With free positioning, the localPosition set below determines the place instead of the
    // parent's flow. Several widgets built here are put below each other in a centred column.
    container->arrangement->positioning = Positioning::Free;
    container->gameObject->localPosition = {x, y, 0};
    return AddContainer(container, {.gap = 4, .crossAlign = Align::Middle}, false, build);
}

GameObject* Layout::AtEdge(Align horizontal, Align vertical, float x, float y, const Build& build) {
    GameObject* container = At(x, y, build);
    Arrangement& arrangement = *Arrangement::Of(container);
    // Setting the anchors after the children are built is early enough, since nothing is arranged
    // before the destructor runs.
    arrangement.anchor[0] = horizontal;
    arrangement.anchor[1] = vertical;
    return container;
}

// A stack whose place is given by two corners instead of a position and a size, so it requests no
// size of its own.
GameObject* Layout::Area(glm::vec2 from, glm::vec2 to, const Build& build, Align leftAnchor) {
    GameObject* container = Stack(0, 0, build);
    Arrangement& arrangement = *Arrangement::Of(container);
    arrangement.positioning = Positioning::Area;
    arrangement.areaMin = from;
    arrangement.areaMax = to;
    arrangement.anchor[0] = leftAnchor;
    return container;
}

GameObject* Layout::Pin(Align horizontal, Align vertical, const Build& build, float margin) {
    auto* container = NewWidget<Widget>(0, 0);
    container->arrangement->positioning = Positioning::Pinned;
    container->arrangement->anchor[0] = horizontal;
    container->arrangement->anchor[1] = vertical;
    container->arrangement->margin = margin;
    // The children are aligned to the same side as the container itself, so a column pinned with
    // Align::End also has its contents at that end.
    return AddContainer(container, {.gap = 4, .crossAlign = horizontal}, false, build);
}

GameObject* Layout::IgnoreLayout(GameObject* object) {
    Arrangement::IgnoreLayout(object);
    return object;
}

GameObject* Layout::InFrontOf(GameObject* object, float x, float y, const Build& build) {
    // Adds to `object` instead of the current container, without changing where the following
    // widgets go.
    GameObject* previousContainer = std::exchange(m_container, object);
    GameObject* container = At(x, y, build);
    m_container = previousContainer;
    return container;
}

::Panel* Layout::Panel(int depth, const Build& build) {
    auto* panel = NewWidget<::Panel>(0, 0);
    panel->arrangement->positioning = Positioning::FillParent;
    panel->depth = depth;
    panel->arrangement->kind = Kind::Stack;
    BuildChildren(panel->gameObject, build);
    return panel;
}

::Table* Layout::Table(int columns, const Flow& flow, const Build& build) {
    auto* table = NewWidget<::Table>(flow.width, flow.height);
    table->columns = columns;
    table->gap = glm::vec2(flow.gap);
    table->align = flow.align;
    // A table without a callback gets its children later, so its size can't follow from them now
    // and it grows in both directions. With a callback, it does so only if `flow.fill` asks for
    // it.
    const bool takesRemainingSpace = !build || flow.fill;
    table->arrangement->grows[0] = table->arrangement->grows[1] = takesRemainingSpace;
    BuildChildren(table->gameObject, build);
    return table;
}

// Only stores how rows are to be made and placed; no row is created here. The list grows in both
// directions to use the space it is given.
void Layout::ConfigureList(ListBase& list, std::string rowPath, int columns, const Flow& flow) {
    list.gameObject->name = "List";
    list.rowPath = std::move(rowPath);
    list.columns = columns;
    list.gap = glm::vec2(flow.gap);
    list.align = flow.align;
    list.arrangement->grows[0] = list.arrangement->grows[1] = true;
}

::ScrollView* Layout::Scroll(const Flow& flow, const Build& build) {
    auto* view = NewWidget<ScrollView>(flow.width, flow.height);
    view->arrangement->grows[0] = view->arrangement->grows[1] = true;
    // The view and its content are two objects: size and growth belong to the view, while gap,
    // padding and alignment go to the content inside it. The container is switched by hand, since
    // the view itself takes no flow.
    GameObject* previousContainer = std::exchange(m_container, view->gameObject);
    auto* content = NewWidget<Widget>(0, 0);
    content->gameObject->name = "content";
    content->arrangement->positioning = Positioning::ScrollContent;
    view->content = content->gameObject;
    AddContainer(content, {.gap = flow.gap, .padding = flow.padding, .crossAlign = flow.crossAlign}, false, build);
    m_container = previousContainer;
    // Building the content has made it the last added object, so this is set back to the view that
    // the caller asked for.
    m_lastAddedObject = view->gameObject;
    return view;
}

// Whether a container centres its children. Labels and rows of stars in it are then centred in their own area, too.
static bool CentersChildren(const GameObject* container) {
    // An object without an arrangement doesn't centre anything, and neither does a row.
    const Arrangement* arrangement = Arrangement::Of(container);
    return arrangement && (arrangement->kind == Kind::Stack ||
                           (arrangement->kind == Kind::Column && arrangement->flow.crossAlign == Align::Middle));
}

::Label* Layout::NewLabel(int fontSize, Color color) {
    auto* label = NewWidget<::Label>(0, 0);
    label->gameObject->name = "Label";
    label->fontSize = fontSize;
    label->color = color;
    // Labels use the free width by default; Text turns this off again.
    label->arrangement->grows[0] = true;
    // Looks at the container at the moment the label is created. Changing the container's
    // alignment later doesn't affect labels that exist already.
    if (CentersChildren(m_container)) label->alignment = ::Label::Alignment::Middle;
    return label;
}

::Label* Layout::Label(int fontSize, Color color) {
    return NewLabel(fontSize, color);
}

::Label* Layout::Label(int fontSize, float width, Color color) {
    ::Label* label = NewLabel(fontSize, color);
    label->arrangement->requestedSize.x = width;
    return label;
}

::Label* Layout::CenteredLabel(int fontSize, float width, Color color) {
    ::Label* label = Label(fontSize, width, color);
    label->alignment = ::Label::Alignment::Middle;
    return label;
}

::Label* Layout::PlayerName(int fontSize, float width, Color color) {
    ::Label* label = CenteredLabel(fontSize, width, color);
    label->isName = true;
    return label;
}

::Label* Layout::Text(std::string_view text, int fontSize, Color color) {
    ::Label* label = NewLabel(fontSize, color);
    label->text = text;
    // The label is just as wide as its text, so that a neighbour in a row follows directly after
    // it. This also holds when the text is set later, as in Amount.
    label->arrangement->isSizedByText = true;
    label->arrangement->grows[0] = false;
    return label;
}

::Label* Layout::Paragraph(int fontSize, float width, float height) {
    ::Label* label = NewLabel(fontSize, Theme::Text);
    label->maxLines = 0;
    label->arrangement->requestedSize = {width, height};
    label->arrangement->grows[1] = true;
    return label;
}

::Label* Layout::Title(std::string_view text, int fontSize) {
    ::Label* label = nullptr;
    Column({.gap = 3, .crossAlign = Align::Middle}, [&] {
        label = NewLabel(fontSize, Theme::Text);
        label->text = text;
        // The line is 22 wider than the text, but at least 80: a text of 100 gets 122, one of 40
        // gets 80. It is measured once, so a different text set later doesn't change the line.
        auto* line = Sprite(std::max(80.0f, label->TextSize().x + 22), 3, Skin::Edge);
        line->color = Ink::Red;
    });
    return label;
}

::Sprite* Layout::Sprite(float width, float height, std::string_view name) {
    auto* sprite = NewWidget<::Sprite>(width, height);
    sprite->gameObject->name = "Sprite";
    sprite->name = name;
    // A horizontal bar fills from the left, a vertical one from below.
    if (name == Skin::Bar) sprite->pivot = width > height ? glm::vec2(-1, 0) : glm::vec2(0, -1);
    return sprite;
}

::Picture* Layout::Picture(float width, float height) {
    auto* picture = NewWidget<::Picture>(width, height);
    picture->gameObject->name = "Picture";
    return picture;
}

// A width of 0 makes the button fit its text, with 40 extra for both sides together. The font
// follows the height within 14 to 30: a height of 50 gives 22, one of 28 gives 14 instead of 12.
GameObject* Layout::Button(std::string_view text, float width, float height, Style style) {
    auto* button = NewWidget<::Button>(width, height);
    GameObject* object = button->gameObject;
    object->name = "Button";
    button->style = style;
    button->arrangement->kind = Kind::Stack;
    // Narrow buttons get less padding: 6 for a width of 100, but never more than 10.
    button->arrangement->flow.padding = std::min(10.0f, width * 0.06f);
    BuildChildren(object, [&] {
        button->label = NewLabel(static_cast<int>(std::clamp(height * 0.44f, 14.0f, 30.0f)), Theme::Text);
        button->label->text = text;
        if (width == 0) button->arrangement->requestedSize.x = button->label->TextSize().x + 40;
    });
    ClickListener::Of(object)->isButton = true;
    return object;
}

// The outer column is the button that reacts to taps, so a tap on the caption counts, too. The
// inner Button draws the seal and has no listener of its own. The column is also what the caller
// gets back.
GameObject* Layout::SealButton(std::string_view character, std::string_view caption, float size) {
    GameObject* object = Column({.gap = 2, .crossAlign = Align::Middle}, [&] {
        auto* button = NewWidget<::Button>(size, size);
        button->style = Style::Dark;
        button->hasSealFrame = true;
        button->arrangement->kind = Kind::Stack;
        BuildChildren(button->gameObject, [&] {
            button->label = NewLabel(static_cast<int>(size * 0.62f), Theme::Text);
            button->label->text = character;
        });
        if (!caption.empty()) Text(caption, 18);
    });
    object->name = "Button";
    ClickListener::Of(object)->isButton = true;
    return object;
}

GameObject* Layout::SpriteButton(float width, float height, std::string_view name) {
    GameObject* object = Sprite(width, height, name)->gameObject;
    object->name = "Button";
    ClickListener::Of(object)->isButton = true;
    return object;
}

GameObject* Layout::CloseButton(float size) {
    GameObject* object = SpriteButton(size, size, Skin::Close);
    // Replaces the name "Button" that SpriteButton has given it.
    object->name = "close";
    object->Add<HarmlessArea>()->isCloseButton = true;
    return object;
}

::Sprite* Layout::Tab(std::string_view text, float width, float height) {
    auto* tab = Sprite(width, height, Skin::UnselectedTab);
    tab->gameObject->name = "Tab";
    tab->arrangement->kind = Kind::Stack;
    tab->arrangement->flow.padding = 6;
    BuildChildren(tab->gameObject, [&] {
        ::Label* label = NewLabel(20, Theme::Text);
        label->text = text;
    });
    ClickListener::Of(tab->gameObject)->isButton = true;
    return tab;
}

::Label* Layout::Badge(GameObject* object) {
    // The badge becomes a child of `object`, whatever the current container is.
    GameObject* previousContainer = std::exchange(m_container, object);
    auto* background = Sprite(30, 28, Skin::Badge);
    background->gameObject->name = "badge";
    background->arrangement->positioning = Positioning::UpperRight;
    m_container = previousContainer;
    // The label is added to the same object as the background sprite, so showing or hiding that
    // object affects both. It starts hidden; the caller has to activate it.
    auto* label = background->gameObject->Add<::Label>();
    label->fontSize = 19;
    label->color = Theme::TextOnDark;
    label->alignment = ::Label::Alignment::Middle;
    background->gameObject->SetActive(false);
    return label;
}

GameObject* Layout::RedDot(GameObject* object) {
    GameObject* previousContainer = std::exchange(m_container, object);
    auto* dot = Sprite(17, 17, Skin::RedDot);
    dot->gameObject->name = "dot";
    dot->arrangement->positioning = Positioning::UpperRight;
    m_container = previousContainer;
    // Hidden until the caller activates the returned object.
    dot->gameObject->SetActive(false);
    return dot->gameObject;
}

::Amount* Layout::Amount(float iconSize, int fontSize) {
    ::Amount* amount = nullptr;
    Row({.gap = iconSize * 0.2f}, [&] {
        // The component sits on the row itself, so that it holds the icon and the number as its
        // parts. The number starts empty and its width follows the text it gets later.
        amount = Here()->Add<::Amount>();
        amount->icon = Sprite(iconSize, iconSize);
        amount->number = Text("", fontSize);
    });
    amount->gameObject->name = "Amount";
    return amount;
}

::ProgressBar* Layout::Bar(float width, float height, Color color) {
    auto* bar = NewWidget<::ProgressBar>(width, height);
    bar->gameObject->name = "Bar";
    bar->color = color;
    bar->arrangement->grows[0] = true;
    return bar;
}

::Toggle* Layout::Toggle(std::string_view text) {
    constexpr float BoxSize = 28;
    // Without a text, the toggle is only the box. Otherwise the toggle is a row around the text,
    // and the space at its start keeps the area of the box free.
    if (text.empty()) return NewWidget<::Toggle>(BoxSize, BoxSize);
    auto* toggle = NewWidget<::Toggle>(0, BoxSize);
    AddContainer(toggle, {.gap = 8}, true, [&] {  // a tap on the text counts as well
        Space(BoxSize);
        Text(text, 20);
    });
    return toggle;
}

::Slider* Layout::Slider(float width) {
    return NewWidget<::Slider>(width, 30);
}

::TextInput* Layout::Input(std::string_view placeholder, float width, float height) {
    auto* input = NewWidget<TextInput>(width, height);
    input->gameObject->name = "Input";
    input->placeholder = placeholder;
    input->arrangement->grows[0] = true;
    return input;
}

::Table* Layout::StarRow(int count, float size) {
    // The alignment depends on the parent of the current container, not on the container itself.
    const Align align = CentersChildren(m_container->Parent()) ? Align::Middle : Align::Start;
    return Table(0, {.gap = 1, .align = align}, [&] {
        for (int i = 0; i < count; ++i) Sprite(size, size, Skin::Star);
    });
}

::Land* Layout::Land(::Land::Kind kind) {
    auto* land = NewWidget<::Land>(0, 0);
    land->gameObject->name = "land";
    land->arrangement->positioning = Positioning::FillParent;
    land->kind = kind;
    ClickListener::Of(land->gameObject);  // the landscape blocks taps on everything behind it
    return land;
}

PieceWidget* Layout::Piece(float size, std::string_view icon) {
    auto* piece = NewWidget<PieceWidget>(size, size);
    piece->gameObject->name = "Piece";
    piece->name = icon;
    return piece;
}

::Flag* Layout::Flag(std::string_view sign, float height, Color color) {
    auto* flag = NewWidget<::Flag>(height * ::Flag::PoleToCenter * 2, height);
    flag->text = sign;
    flag->color = color;
    return flag;
}

::VerticalText* Layout::VerticalText(std::string_view text, int fontSize, Color color) {
    ::VerticalText* verticalText = VerticalText(fontSize, 0, color);
    verticalText->text = text;
    verticalText->arrangement->requestedSize = verticalText->TextSize();
    return verticalText;
}

::VerticalText* Layout::VerticalText(int fontSize, float height, Color color) {
    // The column is a little wider than the font: 22 for a size of 20.
    auto* verticalText = NewWidget<::VerticalText>(static_cast<float>(fontSize) * 1.1f, height);
    verticalText->gameObject->name = "VerticalText";
    verticalText->fontSize = fontSize;
    verticalText->color = color;
    verticalText->arrangement->grows[1] = true;
    return verticalText;
}

::OutlinedText* Layout::OutlinedText(int fontSize, Color color, float width) {
    auto* outlined = NewWidget<::OutlinedText>(width, static_cast<float>(fontSize) * 1.3f);
    outlined->fontSize = fontSize;
    outlined->color = color;
    outlined->arrangement->grows[0] = true;
    return outlined;
}

::Brush* Layout::Brush(const Flow& flow, const Build& build) {
    auto* brush = NewWidget<::Brush>(flow.width, flow.height);
    brush->gameObject->name = "Brush";
    Flow innerFlow = flow;
    // As in Background, a padding of 0 stands for the default.
    if (innerFlow.padding == 0) innerFlow.padding = 22;
    AddContainer(brush, innerFlow, false, build);
    return brush;
}

::Brush* Layout::Path(std::vector<glm::vec2> path, float width, Color color) {
    auto* brush = NewWidget<::Brush>(0, 0);
    brush->gameObject->name = "Path";
    brush->arrangement->positioning = Positioning::Free;
    brush->path = std::move(path);
    brush->stroke = {.width = width, .wetFraction = 1};
    brush->color = color;
    return brush;
}

::Brush* Layout::Arrow(glm::vec2 from, glm::vec2 to, float bend, Color color) {
    ::Brush* brush = Path({from, to}, 32, color);
    brush->isArrow = true;
    brush->arrowBend = bend;
    return brush;
}

::InkCircle* Layout::InkCircle(float size) {
    return NewWidget<::InkCircle>(size, size);
}

::Glow* Layout::Glow(GameObject* object, bool isRound) {
    // The glow is a child that fills `object`. It is switched off through the component and not
    // through its game object, so a caller shows it by setting `enabled`.
    GameObject* previousContainer = std::exchange(m_container, object);
    auto* glow = NewWidget<::Glow>(0, 0);
    m_container = previousContainer;
    glow->gameObject->name = "glow";
    glow->arrangement->positioning = Positioning::FillParent;
    glow->isRound = isRound;
    glow->enabled = false;
    return glow;
}

::Glow* Layout::Glow(::Sprite* icon) {
    auto* glow = Glow(icon->gameObject);
    glow->icon = icon;
    return glow;
}

void Layout::Space(float size) {
    auto* space = NewWidget<Widget>(0, 0);
    // Rows need the space in width, all other kinds in height. The other axis stays at 0, so the
    // space doesn't make the container thicker.
    const int axis = Arrangement::Of(m_container)->kind == Kind::Row ? 0 : 1;
    space->arrangement->requestedSize[axis] = size;
    space->arrangement->grows[axis] = true;
}

void Layout::Line() {
    auto* line = NewWidget<::Sprite>(0, 1);
    line->name = Skin::Edge;
    line->color = Theme::SecondaryText.Faded(0.35f);
    line->arrangement->grows[0] = true;
}

// Creates a template as a child of the container. An unknown path is logged and gives nullptr, so
// callers have to check the result; the last added object then stays as it was.
GameObject* Layout::Use(std::string_view path) {
    EnsureContainer(0, 0);
    GameObject* object = Templates::Create(path, m_container);
    if (!object) {
        Log::Error("there is no template " + std::string(path));
        return nullptr;
    }
    if (Arrangement* arrangement = Arrangement::Of(object)) {
        // The template's root joins the container's flow here. An object without an arrangement is
        // left as it is.
        arrangement->positioning = Positioning::InFlow;
        if (arrangement->IsFullScreen()) {
            // A full-screen dialog inside a window covers the whole window, and is hidden together with it.
            arrangement->positioning = Positioning::FillParent;
            object->SetParent(m_windowView);
        }
    }
    return m_lastAddedObject = object;
}
