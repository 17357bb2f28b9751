/*
 * Declares the league's rank window and its rows; the window's Show takes the list by value,
 * because it sorts its own copy.
 */
#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/league/QunXiongRecords.h"

class Bamboo;

// One entry of the league's rank list, on a bamboo slip.
class QunXiongRankItem : public Component {
public:
    Bamboo* bambooSlip = nullptr;
    Label* rankLb = nullptr;
    VerticalText* nameLb = nullptr;
    Label* leagueStageLb = nullptr;
    Label* scoreLb = nullptr;

    void Show(const QunXiongRankInfo& info);
};

class QunXiongRankWindow : public FullScreenWindow {
public:
    List<QunXiongRankItem>* rankList = nullptr;
    QunXiongRankItem* MyRankItem = nullptr;

    using FullScreenWindow::Show;
    // The using line keeps the inherited Show without arguments callable, which this overload
    // would otherwise hide.
    void Show(std::vector<QunXiongRankInfo> list);
};
