/*
 * Shows the page that belongs to the selected tab; tabs count from 1 and viewList from 0, hence
 * the subtraction, and each tab needs a page at the same place.
 */
#include "app/ui/TabbedWindow.h"

void TabbedWindow::Init() {
    selectMenu->Init({this, &TabbedWindow::OnTagMenu});
    FullScreenWindow::Init();
}

void TabbedWindow::Show() {
    FullScreenWindow::Show();
    // Selecting the default tab calls OnTagMenu, which opens its page.
    selectMenu->ResetToBegin();
}

void TabbedWindow::UpdateDisplay() {
    for (MenuContentView* view : viewList) {
        if (view->IsActive()) view->UpdateDisplay();
    }
}

void TabbedWindow::RequestData() {
    viewList[static_cast<size_t>(selectMenu->CurIndex()) - 1]->RequestData();
}

void TabbedWindow::Hide() {
    for (MenuContentView* view : viewList) view->Hide();
    FullScreenWindow::Hide();
}

void TabbedWindow::OnTagMenu(int curIndex, int) {
    for (MenuContentView* view : viewList) view->Hide();
    viewList[static_cast<size_t>(curIndex) - 1]->Show();
}
