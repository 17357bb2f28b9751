#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"
#include "app/ui/UIType.h"

// How a gang is run: its members, those who want to come in, and what is given. A page that is left hears of nothing
// more.
class GangPage : public MenuContentView {
public:
    void Show() override;  // and asks for what it shows
    void Hide() override;

protected:
    virtual void Ask() = 0;

    // For a reply that is worth nothing once the page was left.
    template <class P, class... Args>
    Handler<Args...> UntilLeft(void (P::*method)(Args...)) {
        return {Visit(), [this, method](Args... args) {
                    if (Exists(this)) (static_cast<P*>(this)->*method)(std::forward<Args>(args)...);
                }};
    }

private:
    Tracked* Visit() {
        if (!m_visit) m_visit = std::make_unique<Tracked>();
        return m_visit.get();
    }
    std::unique_ptr<Tracked> m_visit;
};

class GangMgrWindow : public FullScreenWindow {
public:
    static constexpr int AboveTabs = static_cast<int>(WindowLayer::TopPanel_13);  // where its dialogs lie

    TagMenu* selectMenu = nullptr;
    std::vector<MenuContentView*> viewList;  // one for each tab

    void Init() override;
    void Show() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
};
