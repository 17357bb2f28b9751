/*
 * Declares the gold exchange window and the two widgets that present its results: slips for the
 * history and a large text for the latest exchange. The window owns the terms of the next exchange
 * and the records of past ones, and hands each record to the widgets for display. The widgets copy
 * what they need and keep no record.
 */
#pragma once

#include <deque>

#include "app/ui/FullScreenWindow.h"
#include "city/gold/GoldExchangeInfo.h"

class ActionResult;
class MoneyTree;
class Requirements;
struct GoldExchangeViewModel;

// The result of one gold exchange, on a slip of paper that hangs from the tree.
class GoldExchangeItem : public Widget {
public:
    Amount* diamondLb = nullptr;
    Label* goldLb = nullptr;
    Label* critLb = nullptr;

    void Show(const GoldExchangeViewModel& exchange);

    // A lucky slip is red and a normal one is cream, so the answer follows the kind of exchange
    // last shown.
    std::optional<bool> IsDarkAt(glm::vec2) const override { return m_isCritExchange; }
    void Draw(Painter& painter) override;

private:
    bool m_isCritExchange = false;
};

// Shows the result of the last exchange in large digits.
class GoldExchangeTipShow : public Component {
public:
    OutlinedText* goldLb = nullptr;
    OutlinedText* critLb = nullptr;
    // Played again from the start at each result.
    std::vector<Tween*> tweenList;

    void Show(const GoldExchangeViewModel* exchange);
};

class GoldExchangeWindow : public FullScreenWindow {
public:
    MoneyTree* tree = nullptr;
    Amount* goldBalance = nullptr;
    Amount* diamondBalance = nullptr;
    Amount* curCostDimondLb = nullptr;
    Amount* curGetGoldLb = nullptr;
    Label* leftCntLb = nullptr;
    GameObject* startBtn = nullptr;
    // Its size limits exchangeRecordQueue.
    std::vector<GoldExchangeItem*> itemList;
    GoldExchangeTipShow* getShow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    void OnInfoResponse(ActionResult* result);
    void OnExchangeInfoReloaded(ActionResult* result);
    Requirements ExchangeRequirements() const;
    void OnStartExchangeCommond();
    void OnExchangeRp(ActionResult* result);
    void ApplyExchangeInfo(const ActionResult& result);

    // Replaced as a whole by each reply, so price and counts belong together.
    GoldExchangeInfo exchangeInfo;
    std::deque<std::shared_ptr<GoldExchangeViewModel>> exchangeRecordQueue;  // oldest first
};
