#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Template.h"
#include "platform/ui/Brush.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Flag.h"
#include "platform/ui/Label.h"
#include "platform/ui/Land.h"
#include "platform/ui/List.h"
#include "platform/ui/OutlinedText.h"
#include "platform/ui/Panel.h"
#include "platform/ui/PieceWidget.h"
#include "platform/ui/Screen.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Sprite.h"
#include "platform/ui/Table.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/Theme.h"
#include "platform/ui/Tween.h"
#include "platform/ui/VerticalText.h"

// How a container arranges its children. Only set what differs from the default: ui.Row({.gap = 20}, [&] { ... }).
struct Flow {
    float width = 0, height = 0;  // 0: as large as the contents, or the remaining space in the parent
    float gap = 10;               // space between the children
    float padding = 0;            // space around the children
    Align align = Align::Start;   // alignment along the main axis; Between distributes the children evenly
    std::optional<Align>
        crossAlign;     // alignment on the cross axis; default: centred in a row, left-aligned in a column
    bool fill = false;  // takes the remaining space in its parent
};

// Builds the interface of a template, mostly in rows and columns without explicit positions:
//
//     ui.Card(190, 186);
//     ui.Row([&] {
//         item.icon = ui.Sprite(72, 72);
//         ui.Column([&] { item.nameLb = ui.Label(22); item.lvLb = ui.Label(16); });
//     });
//     item.starObj = ui.Stars<StarObj>(5);
//
// Positions are computed when the template is complete, and again before the next drawing after anything was shown,
// hidden, added, resized or got another text. A container without a size is as
// large as its contents; a label without a width takes the remaining space, and its text never overflows.
class Layout {
public:
    // A function that adds the children of a container. It is called immediately and not stored.
    class Build {
    public:
        Build() : m_buildFunction(nullptr), m_invokeFunction(nullptr) {}
        template <class Call>
        requires std::is_invocable_v<const Call&> Build(const Call& call)
            : m_buildFunction(&call),
              m_invokeFunction([](const void* function) { (*static_cast<const Call*>(function))(); }) {}
        void operator()() const { m_invokeFunction(m_buildFunction); }
        explicit operator bool() const { return m_invokeFunction != nullptr; }

    private:
        const void* m_buildFunction;
        void (*m_invokeFunction)(const void*);
    };

    explicit Layout(GameObject& root);
    ~Layout();
    Layout(const Layout&) = delete;
    Layout& operator=(const Layout&) = delete;

    // --- Root: a template first defines its root object; later calls add their widgets to it.

    void Size(float width, float height);                   // a root of this size without a background
    void Card(float width, float height);                   // a root with a light background
    ::Sprite* Card(float width, float height, Color edge);  // a light background with a coloured line on its upper edge
    void FullScreen();                                      // a full-screen root, for scenes and special windows
    void FullScreen(int depth);                             // a full-screen root, for an object that outlives scenes
    // A full-screen window with its own background. Sets viewObj, and blocks taps on everything behind.
    //     ui.FullScreen(window, [&] { ... });
    template <class W>
    void FullScreen(W& window, const Build& build) {
        FullScreen();
        window.viewObj = ScreenView(build);
    }

    // A window on a sheet of paper with title, close button and dimmed background. Sets viewObj and
    // closeBtn; later calls add their widgets to the sheet, in a column. Returns the title.
    template <class W>
    ::Label* Window(W& window, std::string_view title, float width, float height) {
        const WindowParts parts = WindowFrame(title, width, height);
        window.viewObj = parts.view;
        window.closeBtn = parts.closeButton;
        return parts.title;
    }
    struct WindowParts {
        GameObject* view = nullptr;  // the object that the window's Show and Hide switch on and off
        GameObject* closeButton = nullptr;
        GameObject* ruleButton = nullptr;
        ::Label* title = nullptr;
    };
    WindowParts WindowFrame(std::string_view title, float width, float height);
    // The close button in the upper right corner of a full-screen window, with its "?" button if it has one.
    //     ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
    GameObject* CornerButtons(GameObject*& closeButton);
    void CornerButtons(GameObject*& ruleButton, GameObject*& closeButton);

    // --- Containers

    GameObject* Row(const Flow& flow, const Build& build);
    GameObject* Row(const Build& build) { return Row(Flow{}, build); }
    GameObject* Column(const Flow& flow, const Build& build);
    GameObject* Column(const Build& build) { return Column(Flow{.gap = 6}, build); }
    // Children on top of each other, all centred. Also for alternatives of which only one is visible.
    GameObject* Stack(float width, float height, const Build& build);
    // A column with a background: a card, a coloured field or any sprite.
    GameObject* Card(const Flow& flow, const Build& build);
    GameObject* Field(const Flow& flow, const Build& build);
    GameObject* Background(std::string_view sprite, const Flow& flow, const Build& build);
    // A coloured line on the upper edge of the current container; the colour can be changed later.
    ::Sprite* TopEdgeLine(Color color);
    // Children at a fixed position, relative to the centre of the container.
    GameObject* At(float x, float y, const Build& build);
    // The same for children that belong to an edge or corner of the screen. x and y are the position on a 16:9 screen;
    // on others it moves with the edge.
    //     ui.AtEdge(Align::End, Align::Middle, 560, -40, [&] { ... });  // right
    GameObject* AtEdge(Align horizontal, Align vertical, float x, float y, const Build& build);
    // A container between two corners of a full-screen window, for lists that continue beyond the edge of the screen.
    // With leftAnchor Align::Start, its left side keeps its distance from the left edge of the screen.
    //     ui.Area({-480, -Screen::Edge}, {Screen::Edge, 200}, [&] { ui.Scroll(...); });
    GameObject* Area(glm::vec2 from, glm::vec2 to, const Build& build, Align leftAnchor = Align::Middle);
    // Children at an edge or corner of the container, for instance of the screen:
    //     ui.Pin(Align::Start, Align::Start, [&] { ... });  // upper left
    GameObject* Pin(Align horizontal, Align vertical, const Build& build, float margin = 16);
    // Leaves the position of a widget to the code, and its size as well if the code sets one:
    //     item.stroke = ui.IgnoreLayout(ui.Add<Brush>(400, 60));
    template <class W>
    static W* IgnoreLayout(W* widget) {
        IgnoreLayout(widget->gameObject);
        return widget;
    }
    static GameObject* IgnoreLayout(GameObject* object);
    // Adds children on top of an existing object, such as a mark on a button; x and y are relative to its centre.
    GameObject* InFrontOf(GameObject* object, float x, float y, const Build& build);
    // A dialog on a sheet of paper, with a dimmed background that blocks taps. Returns the parent of sheet and
    // background: deactivate it to hide the dialog.
    GameObject* Sheet(const Flow& flow, const Build& build);
    // A panel with its own depth that fills its container; its children are stacked.
    ::Panel* Panel(int depth, const Build& build);

    // A table for rows that are added by code or in the template; columns 0 means a single row. Without a size it takes
    // the remaining space.
    ::Table* Table(int columns, const Flow& flow = {}, const Build& build = {});
    // A list with one row per item; see List.
    template <class T>
    ::List<T>* List(std::string rowPath, int columns = 1, const Flow& flow = {.gap = 12}) {
        auto* list = NewWidget<::List<T>>(flow.width, flow.height);
        ConfigureList(*list, std::move(rowPath), columns, flow);
        return list;
    }
    // A scroll view. Without a size it takes the remaining space. It keeps its position when its contents change; call
    // ResetPosition to start at the beginning. A newly opened List does that itself.
    ::ScrollView* Scroll(const Flow& flow, const Build& build);
    ::ScrollView* Scroll(const Build& build) { return Scroll(Flow{}, build); }

    // --- Widgets

    ::Label* Label(int fontSize, Color color = Theme::Text);  // a label that takes the available width
    ::Label* Label(int fontSize, float width, Color color = Theme::Text);
    ::Label* CenteredLabel(int fontSize, float width, Color color = Theme::Text);
    // A centred name that is split into two lines if necessary.
    ::Label* PlayerName(int fontSize, float width, Color color = Theme::Text);
    ::Label* Text(std::string_view text, int fontSize, Color color = Theme::Text);  // a label as wide as its text
    ::Label* Paragraph(int fontSize, float width = 0, float height = 0);            // a label whose text is wrapped
    ::Label* Title(std::string_view text, int fontSize = 26);                       // a centred title with a red line
    ::Sprite* Sprite(float width, float height, std::string_view name = {});
    ::Picture* Picture(float width, float height);

    // Buttons return their object: OnClick(button, {this, &BagWindow::ClickOnSell}).
    GameObject* Button(std::string_view text, float width = 140, float height = 50, Style style = Style::Main);
    GameObject* SealButton(std::string_view character, std::string_view caption = {}, float size = 52);
    GameObject* SpriteButton(float width, float height, std::string_view name);
    GameObject* CloseButton(float size = 36);
    // A tab: its sprite is Skin::SelectedTab if selected, otherwise Skin::UnselectedTab; the text is readable on both.
    ::Sprite* Tab(std::string_view text, float width = 94, float height = 48);
    // A red dot with a number on the upper right corner of an object, hidden initially; and one without a number.
    ::Label* Badge(GameObject* object);
    GameObject* RedDot(GameObject* object);

    // An icon with a number, for prices and counts; its width follows the number.
    ::Amount* Amount(float iconSize = 28, int fontSize = 20);

    ::ProgressBar* Bar(float width = 0, float height = 12, Color color = Theme::Good);
    ::Toggle* Toggle(std::string_view text = {});
    ::Slider* Slider(float width = 200);
    ::TextInput* Input(std::string_view placeholder = {}, float width = 0, float height = 46);

    // A row of stars. T is a component with the fields enableStars and sortTable, which are set here.
    template <class T>
    T* Stars(int count, float size = 18) {
        ::Table* table = nullptr;
        T* row = Make<T>(0, 0, [&] { table = StarRow(count, size); });
        row->sortTable = table;
        row->enableStars.assign(table->gameObject->Children().begin(), table->gameObject->Children().end());
        return row;
    }

    // --- Widgets in the ink-on-paper style

    // A full-screen landscape as background; call it first.
    ::Land* Land(::Land::Kind kind = ::Land::Kind::Hills);
    // A round wooden piece that shows an icon. Its fields turn it into an enemy's piece, one that lies on the ground,
    // or an empty slot.
    PieceWidget* Piece(float size, std::string_view icon = {});
    ::Flag* Flag(std::string_view sign, float height, Color color = Ink::Red);
    ::VerticalText* VerticalText(std::string_view text, int fontSize, Color color = Theme::Text);
    // A vertical text that is set later, as high as the available space: aligned to the top, with a smaller font if
    // necessary.
    ::VerticalText* VerticalText(int fontSize, float height, Color color = Theme::Text);
    ::OutlinedText* OutlinedText(int fontSize, Color color = Ink::Red, float width = 0);
    // A column on a wide brush stroke, for the words of a speaker, whose picture covers the beginning of the stroke.
    ::Brush* Brush(const Flow& flow, const Build& build);
    // Strokes and arrows relative to the centre of their container; they take no space.
    ::Brush* Path(std::vector<glm::vec2> path, float width, Color color = Ink::Red);
    ::Brush* Arrow(glm::vec2 from, glm::vec2 to, float bend = 0.18f, Color color = Ink::Light);
    ::InkCircle* InkCircle(float size);
    // A column on a black background with a golden border.
    GameObject* Lacquer(const Flow& flow, const Build& build) { return Background(Skin::Lacquer, flow, build); }
    // A golden glow around an object that marks an available action; hidden until "enabled" is set.
    ::Glow* Glow(GameObject* object, bool isRound = false);
    ::Glow* Glow(::Sprite* icon);  // follows the shape of the icon's seal

    void Space(float size = 0);  // an empty space; 0 takes the remaining space and moves everything after it to the end
    void Line();                 // a thin horizontal line

    // --- Other components and templates

    // Adds an object with a component T. With a builder, the object is a column of the given children.
    template <class T>
    T* Add(float width = 0, float height = 0, const Build& build = {}) {
        return Make<T>(width, height, build);
    }
    template <class T>
    T* Add(const Flow& flow, const Build& build) {
        T* component = nullptr;
        Column(flow, [&] {
            component = Here()->Get<T>() ? Here()->Get<T>() : Here()->Add<T>();
            build();
        });
        return component;
    }
    // Adds an instance of another template; null if there is none. A dialog covers the whole window that contains it.
    template <class T>
    T* Use(std::string_view path) {
        GameObject* object = Use(path);
        return object ? object->Get<T>() : nullptr;
    }
    GameObject* Use(std::string_view path);
    // Calls a function several times and returns all results:
    //
    //     item.slots = ui.Repeat(6, [&](int i) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
    template <class Make>
    auto Repeat(int count, Make make) -> std::vector<decltype(make(0))> {
        std::vector<decltype(make(0))> results;
        for (int i = 0; i < count; ++i) results.push_back(make(i));
        return results;
    }

    GameObject* Here() const { return m_container; }        // the container to which new widgets are added
    GameObject* Last() const { return m_lastAddedObject; }  // the last object that was added
    void Name(std::string name) { m_lastAddedObject->name = std::move(name); }  // names the last object that was added

private:
    template <class T>
    T* Make(float width, float height, const Build& build) {
        if constexpr (std::is_base_of_v<Widget, T>) {
            T* widget = NewWidget<T>(width, height);
            if (build) BuildChildren(widget->gameObject, build);
            return widget;
        } else {
            T* component = NewWidget<Widget>(width, height)->gameObject->template Add<T>();
            if (build) BuildChildren(component->gameObject, build);
            return component;
        }
    }
    template <class T>
    T* NewWidget(float width, float height) {
        T* widget = NewObject()->template Add<T>();
        AddArrangement(widget, width, height);
        return widget;
    }
    GameObject* NewObject();
    void AddArrangement(Widget* widget, float width, float height);
    void BuildChildren(GameObject* object, const Build& build);
    void EnsureContainer(float width, float height);
    GameObject* ScreenView(const Build& build);
    GameObject* AddContainer(Widget* widget, const Flow& flow, bool isRow, const Build& build);
    ::Sprite* DimBackground();
    ::Label* NewLabel(int fontSize, Color color);
    ::Table* StarRow(int count, float size);
    void ConfigureList(ListBase& list, std::string rowPath, int columns, const Flow& flow);

    GameObject* m_root;
    GameObject* m_windowView;  // the object that the window shows and hides
    GameObject* m_container;
    GameObject* m_lastAddedObject;
};
