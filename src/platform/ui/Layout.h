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
#include "platform/ui/Carving.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Flag.h"
#include "platform/ui/Label.h"
#include "platform/ui/Land.h"
#include "platform/ui/Lettering.h"
#include "platform/ui/List.h"
#include "platform/ui/Panel.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Sprite.h"
#include "platform/ui/Table.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/Theme.h"
#include "platform/ui/Tween.h"

// How a part holds what is in it. Only what differs from the usual is named: ui.Row({.gap = 20}, [&] { ... }).
struct Flow {
    float width = 0, height = 0;  // 0: what its content takes, or what its row or column leaves
    float gap = 10;               // between its things
    float padding = 0;            // around them
    Align align = Align::Start;   // along it; Between spreads them
    std::optional<Align> across;  // across it: usually the middle of a row, and the left of a column
    bool fill = false;            // takes the room that is left, whatever it holds
};

// Arranges what a template builds. Things follow each other in rows and columns; nobody counts pixels:
//
//     ui.Card(190, 186);
//     ui.Row([&] {
//         item.icon = ui.Sprite(72, 72);
//         ui.Column([&] { item.nameLb = ui.Label(22); item.lvLb = ui.Label(16); });
//     });
//     item.starObj = ui.Stars<StarObj>(5);
//
// The places are worked out when the template is through, and again by Layout::Arrange. A part without a size takes
// what it needs; a label without a width takes the room that is left, and its text stays within it.
class Layout {
public:
    // A call that builds what a part holds. It runs at once and is never kept.
    class Build {
    public:
        Build() : m_call(nullptr), m_run(nullptr) {}
        template <class Call>
        requires std::is_invocable_v<const Call&> Build(const Call& call)
            : m_call(&call), m_run([](const void* kept) { (*static_cast<const Call*>(kept))(); }) {}
        void operator()() const { m_run(m_call); }
        explicit operator bool() const { return m_run != nullptr; }

    private:
        const void* m_call;
        void (*m_run)(const void*);
    };

    explicit Layout(GameObject& root);
    ~Layout();
    Layout(const Layout&) = delete;
    Layout& operator=(const Layout&) = delete;

    // Works out the places below an object anew, after something was added, hidden or resized. Hidden things take no
    // room. Rows of tables are laid out as well.
    static void Arrange(GameObject* object);
    // The same for all that has to make room when this one thing has changed its size.
    static void Fit(GameObject* object);

    // --- The whole: what the root is. What follows stands in it.

    void Size(float width, float height);                   // an invisible area
    void Card(float width, float height);                   // a light card
    ::Sprite* Card(float width, float height, Color edge);  // with a coloured line on its upper edge
    void Screen();           // all of the screen, for a scene or a window of its own make
    void Screen(int depth);  // the same for a kept object that stands by itself, before the scenes
    // A window that fills the screen with things of its own: its viewObj is set, and nothing behind it is tapped.
    //     ui.Screen(window, [&] { ... });
    template <class W>
    void Screen(W& window, const Build& build) {
        Screen();
        window.viewObj = ScreenView(build);
    }

    // A window on paper with its title, a close button, and a shade over what lies behind. The window's fields viewObj,
    // closeBtn and blackTween are set; what follows stands in the middle of the sheet, one below the other. Returns
    // the title.
    template <class W>
    ::Label* Window(W& window, std::string_view title, float width, float height) {
        const WindowParts parts = WindowFrame(title, width, height);
        window.viewObj = parts.view;
        window.closeBtn = parts.close;
        window.blackTween = parts.shade;
        return parts.title;
    }
    struct WindowParts {
        GameObject* view = nullptr;  // shown and hidden
        GameObject* close = nullptr;
        GameObject* rule = nullptr;
        TweenAlpha* shade = nullptr;
        ::Label* title = nullptr;
    };
    WindowParts WindowFrame(std::string_view title, float width, float height);
    // What a window as large as the screen has in its upper right corner: the way out, and its "?" if it has one.
    //     ui.Corner(window.GeneralRuleBtn, window.closeBtn);
    GameObject* Corner(GameObject*& close);
    void Corner(GameObject*& rule, GameObject*& close);

    // --- Parts that hold others.

    GameObject* Row(const Flow& flow, const Build& build);
    GameObject* Row(const Build& build) { return Row(Flow{}, build); }
    GameObject* Column(const Flow& flow, const Build& build);
    GameObject* Column(const Build& build) { return Column(Flow{.gap = 6}, build); }
    // Things on top of each other, each in the middle; also for those of which only one is shown at a time.
    GameObject* Stack(float width, float height, const Build& build);
    // A card, a wash-coloured field, or any sprite as the ground of a column.
    GameObject* Card(const Flow& flow, const Build& build);
    GameObject* Field(const Flow& flow, const Build& build);
    GameObject* Ground(std::string_view sprite, const Flow& flow, const Build& build);
    // A coloured line on the upper edge of what is being filled; its colour may change later.
    ::Sprite* Edge(Color color);
    // Things at a place of their own, measured from the middle of the part that holds them.
    GameObject* At(float x, float y, const Build& build);
    // Things pinned to an edge or corner of the part that holds them, the screen for instance:
    //     ui.Pin(Align::Start, Align::Start, [&] { ... });  // upper left
    GameObject* Pin(Align side, Align height, const Build& build, float margin = 16);
    // Builds on top of something that stands already, such as a mark on a button: the same as At, on another object.
    GameObject* On(GameObject* object, float x, float y, const Build& build);
    // A dialog: a sheet of paper in the middle, and a shade that keeps taps from all that lies behind. Returns the
    // object that shows and hides both.
    GameObject* Sheet(const Flow& flow, const Build& build);
    // A panel with a depth of its own, as large as what it stands in; it holds things as a stack does.
    ::Panel* Panel(int depth, const Build& build);

    // Rows that code adds or the template repeats, from the upper left; columns 0 puts all in one row. Without a size
    // it takes the room that is left.
    ::Table* Table(int columns, const Flow& flow = {}, const Build& build = {});
    // A list with a row for each thing to show; see List.
    template <class T>
    ::List<T>* List(std::string rowPath, int columns = 1, const Flow& flow = {.gap = 12}) {
        auto* list = New<::List<T>>(flow.width, flow.height);
        Prepare(*list, std::move(rowPath), columns, flow);
        return list;
    }
    // An area that scrolls. Without a size it takes the room that is left. With a table in it, call the table's
    // Reposition and then the view's ResetPosition after filling; a list sees to that itself.
    ::ScrollView* Scroll(const Flow& flow, const Build& build);
    ::ScrollView* Scroll(const Build& build) { return Scroll(Flow{}, build); }

    // --- Single things.

    ::Label* Label(int fontSize, Color color = Theme::Text);  // as wide as there is room
    ::Label* Label(int fontSize, float width, Color color = Theme::Text);
    ::Label* Centred(int fontSize, float width, Color color = Theme::Text);     // its text stands in the middle
    ::Label* PlayerName(int fontSize, float width, Color color = Theme::Text);  // the same; a long one takes two lines
    ::Label* Text(std::string_view text, int fontSize, Color color = Theme::Text);  // as wide as its text
    ::Label* Paragraph(int fontSize, float width = 0, float height = 0);            // breaks into lines
    ::Label* Title(std::string_view text, int fontSize = 26);  // in the middle, with a red line below
    ::Sprite* Sprite(float width, float height, std::string_view name = {});
    ::Picture* Picture(float width, float height, std::string_view name = {});

    // Buttons return their object: OnClick(button, {this, &BagWindow::ClickOnSell}).
    GameObject* Button(std::string_view text, float width = 140, float height = 50, Style style = Style::Main);
    GameObject* SealButton(std::string_view character, std::string_view caption = {},
                           float size = 52);                                     // as in the main menu
    GameObject* SpriteButton(float width, float height, std::string_view name);  // its Sprite can be asked for
    GameObject* CloseButton(float size = 36);
    // A tab: a sprite that is TabOn or TabOff, with a text that suits either.
    ::Sprite* Tab(std::string_view text, float width = 94, float height = 48);
    // A round count at the upper right corner of something, hidden until it is shown; and one without a number.
    ::Label* Badge(GameObject* object);
    GameObject* Dot(GameObject* object);

    // A picture and its number, together as wide as that: a price, a count.
    ::Amount* Amount(float iconSize = 28, int fontSize = 20);

    ::ProgressBar* Bar(float width = 0, float height = 12, Color color = Theme::Good);
    ::Toggle* Toggle(std::string_view text = {});
    ::Slider* Slider(float width = 200);
    ::TextInput* Input(std::string_view placeholder = {}, float width = 0, float height = 46);

    // A row of stars; T has the fields enableStars and sortTable.
    template <class T>
    T* Stars(int count, float size = 18) {
        ::Table* table = nullptr;
        T* row = Make<T>(0, 0, [&] { table = StarRow(count, size); });
        row->sortTable = table;
        row->enableStars.assign(table->gameObject->Children().begin(), table->gameObject->Children().end());
        return row;
    }

    // --- Ink and wood.

    // What lies behind a whole screen; call it first.
    ::Land* Land(::Land::Kind kind = ::Land::Kind::Hills);
    // A wooden piece for whoever has this icon; its fields make it an enemy's, a fallen one, or the place it left.
    Carving* Piece(float size, std::string_view icon = {});
    ::Flag* Flag(std::string_view sign, float height, Color color = Ink::Red);
    ::UprightText* UprightText(std::string_view text, int fontSize, Color color = Theme::Text);
    // As long as there is room, for a text that comes later: it stands at the top and is set smaller if it must be.
    ::UprightText* UprightText(int fontSize, float height, Color color = Theme::Text);
    ::EdgedText* EdgedText(int fontSize, Color color = Ink::Red, float width = 0);
    // A broad stroke as the ground of a column: who speaks stands at its beginning.
    ::Brush* Brush(const Flow& flow, const Build& build);
    // Strokes and arrows around the place of what holds them; they take no room.
    ::Brush* Path(std::vector<glm::vec2> way, float width, Color color = Ink::Red);
    ::Brush* Arrow(glm::vec2 from, glm::vec2 to, float bend = 0.18f, Color color = Ink::Light);
    ::InkCircle* InkCircle(float size);
    // A black box hemmed with gold as the ground of a column.
    GameObject* Lacquer(const Flow& flow, const Build& build) { return Ground(Skin::Lacquer, flow, build); }
    // Golden light around something that can be done now; hidden until its "enabled" is set.
    ::Glow* Glow(GameObject* object, bool isRound = false);

    void Space(float size = 0);  // an empty place; 0 takes all that is left, pushing the rest to the end
    void Line();                 // a thin line across

    // --- Components of the game's own.

    // An object with a T. With a builder it holds what that builds, one below the other.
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
    // A copy of another template; null when there is none. A window stands over the whole of the one that uses it.
    template <class T>
    T* Use(std::string_view path) {
        GameObject* object = Use(path);
        return object ? object->Get<T>() : nullptr;
    }
    GameObject* Use(std::string_view path);
    // So many of the same: item.slots = ui.Repeat(6, [&](int i) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
    template <class Make>
    auto Repeat(int count, Make make) -> std::vector<decltype(make(0))> {
        std::vector<decltype(make(0))> all;
        for (int i = 0; i < count; ++i) all.push_back(make(i));
        return all;
    }

    GameObject* Here() const { return m_here; }                      // what is being filled
    GameObject* Last() const { return m_last; }                      // what was made last
    void Name(std::string name) { m_last->name = std::move(name); }  // of what was made last

private:
    template <class T>
    T* Make(float width, float height, const Build& build) {
        if constexpr (std::is_base_of_v<Widget, T>) {
            T* widget = New<T>(width, height);
            if (build) Fill(widget->gameObject, build);
            return widget;
        } else {
            T* component = New<Widget>(width, height)->gameObject->template Add<T>();
            if (build) Fill(component->gameObject, build);
            return component;
        }
    }
    template <class T>
    T* New(float width, float height) {
        T* widget = NewObject()->template Add<T>();
        Place(widget, width, height);
        return widget;
    }
    GameObject* NewObject();
    void Place(Widget* widget, float width, float height);
    void Fill(GameObject* object, const Build& build);
    void Whole(float width, float height);
    GameObject* ScreenView(const Build& build);
    GameObject* Hold(Widget* widget, const Flow& flow, bool isRow, const Build& build);
    ::Sprite* Shade();
    ::Label* NewLabel(int fontSize, Color color);
    ::Table* StarRow(int count, float size);
    void Prepare(ListBase& list, std::string rowPath, int columns, const Flow& flow);

    GameObject* m_root;
    GameObject* m_view;  // what a window shows and hides
    GameObject* m_here;
    GameObject* m_last;
};
