#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "app/EventManager.h"
#include "app/EventSubject.h"

using testing::ElementsAre;

namespace {

struct Listener : Tracked {
    std::vector<int> heard;
    void OnEvent(BaseEventBody& event) { heard.push_back(event.eventData().Number().value_or(-1)); }
    void OnSlow(BaseEventBody& event) {
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
        OnEvent(event);
    }
    void OnBroken(BaseEventBody&) { throw std::runtime_error("broken handler"); }
    void OnAgain(BaseEventBody& event) {
        OnEvent(event);
        EventManager::QueueSimpleEvent(event.type, 7);
    }
};

struct Entity : BaseGameEntity {
    int inits = 0, desposes = 0;
    void Init() override { ++inits; }
    void Despose() override { ++desposes; }
};

constexpr auto Id = CustomEventType::StartPay;

class EventTest : public testing::Test {
protected:
    void TearDown() override {
        EventManager::ClearAllListener();
        World::Quit();
    }
    Listener listener;
};

}  // namespace

TEST_F(EventTest, ListenersAreCalledInOrderAndTwiceWhenAddedTwice) {
    EXPECT_TRUE(EventManager::DispatchSimpleEvent(Id, 1));
    EventManager::AddEventListener(Id, {&listener, &Listener::OnBroken});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::DispatchSimpleEvent(Id, 2);
    EventManager::RemoveEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::DispatchSimpleEvent(Id, std::string("no number"));
    EXPECT_THAT(listener.heard, ElementsAre(2, 2, -1));
    EXPECT_FALSE(EventManager::DispatchSimpleEvent(static_cast<CustomEventType>(12345)));
}

TEST_F(EventTest, ThePumpKeepsItsOrderOverFrames) {
    EventManager::AddEventListener(Id, {&listener, &Listener::OnSlow});
    for (int i = 1; i <= 3; ++i) EventManager::QueueSimpleEvent(Id, i);
    EXPECT_FALSE(EventManager::Update(1));
    EventManager::QueueSimpleEvent(Id, 4);
    EXPECT_THAT(listener.heard, ElementsAre(1));
    EXPECT_FALSE(EventManager::Update(1));
    EXPECT_TRUE(EventManager::Update(0));
    EXPECT_THAT(listener.heard, ElementsAre(1, 2, 3, 4));
}

TEST_F(EventTest, WhatAHandlerQueuesWaitsForTheNextFrame) {
    EventManager::AddEventListener(Id, {&listener, &Listener::OnBroken});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnAgain});
    EventManager::QueueSimpleEvent(Id, 1);
    EventManager::QueueSimpleEvent(Id, 2);
    EventManager::Update(0);
    EXPECT_THAT(listener.heard, ElementsAre(1, 2));
    EventManager::AbortEvent(Id, false);
    EventManager::Update(0);
    EXPECT_THAT(listener.heard, ElementsAre(1, 2, 7));
}

TEST_F(EventTest, EntitiesHearWhatIsForThemOrForNobody) {
    auto* one = GameObject::With<Entity>("one");
    auto* other = GameObject::With<Entity>("other");
    EventListener filter(one);
    filter.ListenEvent(Id, {&listener, &Listener::OnEvent});
    filter.ListenEvent(Id, {&listener, &Listener::OnBroken});  // refused
    EventManager::DispatchEvent(BaseEventBody(Id, other, nullptr, {}, 1));
    EventManager::DispatchEvent(BaseEventBody(Id, other, one, {}, 2));
    EventManager::DispatchEvent(BaseEventBody(Id, other, other, {}, 3));
    EventManager::DispatchEvent(BaseEventBody(Id, other, nullptr, {other}, 4));
    EventManager::DispatchEvent(BaseEventBody(Id, nullptr, nullptr, {other, one}, 5));
    EXPECT_THAT(listener.heard, ElementsAre(1, 2, 5));
    filter.StopListenEvent(Id);
    EventManager::DispatchSimpleEvent(Id, 6);
    EXPECT_EQ(listener.heard.size(), 3u);

    const int id = one->localEntityID;
    EXPECT_EQ(GameEntityManager::GetEntityByID(id), one);
    one->gameObject->SetActive(false);
    one->gameObject->SetActive(true);
    EXPECT_EQ(GameEntityManager::GetEntityByID(id), nullptr);
    EXPECT_EQ(one->inits, 1);
    EXPECT_EQ(one->desposes, 1);
}

TEST_F(EventTest, SubjectsKeepOneSignatureAName) {
    struct Hearer : Tracked {
        int plain = 0, sum = 0;
        void OnPlain() { ++plain; }
        void OnNumber(const int& number) { sum += number; }
    } hearer;
    EventSubject subject;
    subject.RemoveEventListener("change", {&hearer, &Hearer::OnPlain});
    subject.AddEventListener<int>("change", {&hearer, &Hearer::OnNumber});
    subject.AddEventListener("change", {&hearer, &Hearer::OnPlain});  // refused
    subject.DispatchEvent("change", 5);
    subject.DispatchEvent("change");
    EXPECT_EQ(hearer.sum, 5);
    EXPECT_EQ(hearer.plain, 0);
    subject.RemoveEventListener<int>("change", {&hearer, &Hearer::OnNumber});
    subject.AddEventListener("change", {&hearer, &Hearer::OnPlain});
    subject.DispatchEvent("change");
    EXPECT_EQ(hearer.plain, 1);
}
