/*
 * Drives event dispatch through EventManager, EventListener and EventSubject with small listener
 * objects that record what reaches them, so that the order, number and absence of calls can be
 * compared with a list. Some handlers misbehave on purpose: they throw, sleep, queue further
 * events, or change the listeners during a dispatch. EventManager is used through static calls, so
 * its listeners outlast a test unless the fixture clears them. Events are either dispatched at
 * once or queued and handled by a later call of Update.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "app/EventManager.h"
#include "app/EventSubject.h"

using testing::ElementsAre;

namespace {

struct Listener : Tracked {
    std::vector<int> received;
    // An event without a number is recorded as -1, so a text payload still leaves a trace in its
    // place.
    void OnEvent(BaseEventBody& event) { received.push_back(event.eventData().Number().value_or(-1)); }
    void OnSlow(BaseEventBody& event) {
        // Sleeps longer than the budget of 1 that the queue test passes to Update, so that one
        // call uses it up.
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
        OnEvent(event);
    }
    // Throws so that the tests can show that listeners added after this one are still called.
    void OnBroken(BaseEventBody&) { throw std::runtime_error("broken handler"); }
    // Queues the same event type while handling it. Each 7 that is handled queues another, so an
    // Update that ran until the queue was empty would not end.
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
    // Runs before the fixture's members are destroyed, so the listeners are cleared while the
    // listener object still exists.
    void TearDown() override {
        EventManager::ClearAllListener();
        World::Quit();
    }
    Listener listener;
};

}  // namespace

TEST_F(EventTest, EventListenersAreCalledInOrderAndTwiceIfAddedTwice) {
    // A known event type counts as dispatched even if nobody listens to it.
    EXPECT_TRUE(EventManager::DispatchSimpleEvent(Id, 1));
    // Comes first in the order, so the expected values also prove that its exception doesn't keep
    // the later listeners from their event.
    EventManager::AddEventListener(Id, {&listener, &Listener::OnBroken});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::DispatchSimpleEvent(Id, 2);
    // Removes one of the two equal entries: the 2 was recorded twice, the text after it is
    // recorded once, as -1.
    EventManager::RemoveEventListener(Id, {&listener, &Listener::OnEvent});
    EventManager::DispatchSimpleEvent(Id, std::string("no number"));
    EXPECT_THAT(listener.received, ElementsAre(2, 2, -1));
    // A number outside the known types is refused, unlike Id, which was accepted without a
    // listener.
    EXPECT_FALSE(EventManager::DispatchSimpleEvent(static_cast<CustomEventType>(12345)));
}

namespace {
// A listener that adds and removes listeners while the event is dispatched.
struct Meddler : Tracked {
    // Points to the test's vector, so that the records outlive a Meddler destroyed during the
    // dispatch.
    std::vector<int>* received = nullptr;
    int number = 0;
    // Owned here, so that OnEvent can destroy another registered listener before its turn.
    std::unique_ptr<Meddler> next;
    void OnEvent(BaseEventBody& event) {
        received->push_back(number);
        EventManager::RemoveEventListener(event.type, {this, &Meddler::OnEvent});
        // A hundred additions would make a plain vector reallocate several times, which would
        // break a dispatch that walks the same storage.
        for (int i = 0; i < 100; ++i) EventManager::AddEventListener(event.type, {this, &Meddler::OnLate});
        next.reset();
    }
    void OnLate(BaseEventBody&) { received->push_back(-number); }
};
}  // namespace

TEST_F(EventTest, ListenersAddedDuringADispatchMissThatEvent) {
    std::vector<int> received;
    auto first = std::make_unique<Meddler>(), last = std::make_unique<Meddler>();
    first->next = std::make_unique<Meddler>();
    // Taken before the dispatch. The second pointer dangles once the first listener has run, so it
    // must not be used after that.
    Meddler* const all[] = {first.get(), first->next.get(), last.get()};
    for (int i = 0; i < 3; ++i) {
        all[i]->received = &received;
        all[i]->number = i + 1;
        EventManager::AddEventListener(Id, {all[i], &Meddler::OnEvent});
    }
    EventManager::DispatchSimpleEvent(Id);
    EXPECT_THAT(received, ElementsAre(1, 3));  // the second listener was destroyed before its turn
    received.clear();
    // Destroying the first listener also ends its hundred OnLate entries. Only those of the third
    // are left, hence a hundred times -3 and no -1.
    first.reset();
    EventManager::DispatchSimpleEvent(Id);
    EXPECT_EQ(received, std::vector<int>(100, -3));
}

namespace {
struct Stage : Tracked {
    int number = 7;
};
struct Named {
    std::string name = "boss";
};
// Two bases with data can't both start at the object's own address, so reading the payload as a
// base needs a real pointer conversion, not a reinterpretation of the stored address.
struct BossStage : Named, Stage {};
}  // namespace

TEST_F(EventTest, EventPayloadsCanBeReadAsTheirBaseClasses) {
    EXPECT_EQ(EventData(size_t{5}).Number(), 5);
    // An enumerator can be read as its number.
    EXPECT_EQ(EventData(CustomEventType::StartGame).Number(), 95);
    EXPECT_EQ(EventData("text").Text(), "text");

    // Outlives the EventData below, to show that a record read from an event shares ownership of
    // the object.
    std::shared_ptr<Stage> stage;
    {
        const EventData record(std::make_shared<BossStage>());
        stage = record.Record<Stage>();
        EXPECT_EQ(record.Record<BossStage>()->name, "boss");
        // Asking for an unrelated type gives null instead of a wrongly typed pointer.
        EXPECT_EQ(record.Record<Listener>(), nullptr);
        EXPECT_EQ(EventData(std::make_shared<Named>()).Record<Named>()->name, "boss");
    }
    ASSERT_TRUE(stage);
    EXPECT_EQ(stage->number, 7);

    auto* entity = GameObject::CreateWith<Entity>("entity");
    const EventData object{Ref<Entity>(entity)};
    EXPECT_EQ(object.Object<Entity>(), entity);
    EXPECT_EQ(object.Object<Component>(), entity);
    // The event doesn't keep a game object alive: after this, reading it gives null instead of a
    // dangling pointer.
    Destroy(entity->gameObject);
    EXPECT_EQ(object.Object<BaseGameEntity>(), nullptr);

    // Rejected at compile time: an object must be wrapped in a Ref, as above, and can't be passed
    // as a bare pointer.
    static_assert(!std::is_constructible_v<EventData, float>);
    static_assert(!std::is_constructible_v<EventData, Entity*>);
}

TEST_F(EventTest, QueuedEventsKeepTheirOrderWhenTheFrameBudgetRunsOut) {
    EventManager::AddEventListener(Id, {&listener, &Listener::OnSlow});
    for (int i = 1; i <= 3; ++i) EventManager::QueueSimpleEvent(Id, i);
    // The first event alone takes 3 ms, so Update stops after it and returns false because 2 and 3
    // are still waiting.
    EXPECT_FALSE(EventManager::Update(1));
    // Queued behind the leftovers 2 and 3, which it must not overtake.
    EventManager::QueueSimpleEvent(Id, 4);
    EXPECT_THAT(listener.received, ElementsAre(1));
    EXPECT_FALSE(EventManager::Update(1));
    // A budget of 0 means no limit: 3 and 4 are both handled, and true reports an empty queue.
    EXPECT_TRUE(EventManager::Update(0));
    EXPECT_THAT(listener.received, ElementsAre(1, 2, 3, 4));
}

TEST_F(EventTest, EventsQueuedByAHandlerAreDispatchedInTheNextFrame) {
    EventManager::AddEventListener(Id, {&listener, &Listener::OnBroken});
    EventManager::AddEventListener(Id, {&listener, &Listener::OnAgain});
    EventManager::QueueSimpleEvent(Id, 1);
    EventManager::QueueSimpleEvent(Id, 2);
    // Both events queue a 7 while they are handled. Even without a time limit, neither 7 may be
    // handled in this call.
    EventManager::Update(0);
    EXPECT_THAT(listener.received, ElementsAre(1, 2));
    // With false, one of the two waiting 7s is dropped, not both, so the next Update records a
    // single 7.
    EventManager::AbortEvent(Id, false);
    EventManager::Update(0);
    EXPECT_THAT(listener.received, ElementsAre(1, 2, 7));
}

TEST_F(EventTest, EntityListenersIgnoreEventsForOtherEntities) {
    auto* one = GameObject::CreateWith<Entity>("one");
    auto* other = GameObject::CreateWith<Entity>("other");
    EventListener filter(one);
    filter.ListenEvent(Id, {&listener, &Listener::OnEvent});
    filter.ListenEvent(Id, {&listener, &Listener::OnBroken});  // ignored: the event has a listener already
    // The third argument and the list decide who is meant. Event 1 names nobody and gets through,
    // 2 and 5 name "one", 3 and 4 name only "other" and are held back. The second argument doesn't
    // filter: it is "other" in event 1 too.
    EventManager::DispatchEvent(BaseEventBody(Id, other, nullptr, {}, 1));
    EventManager::DispatchEvent(BaseEventBody(Id, other, one, {}, 2));
    EventManager::DispatchEvent(BaseEventBody(Id, other, other, {}, 3));
    EventManager::DispatchEvent(BaseEventBody(Id, other, nullptr, {other}, 4));
    EventManager::DispatchEvent(BaseEventBody(Id, nullptr, nullptr, {other, one}, 5));
    EXPECT_THAT(listener.received, ElementsAre(1, 2, 5));
    filter.StopListenEvent(Id);
    EventManager::DispatchSimpleEvent(Id, 6);
    EXPECT_EQ(listener.received.size(), 3u);

    const int id = one->localEntityID;
    EXPECT_EQ(GameEntityManager::GetEntityByID(id), one);
    // Switching the object off ends the entity for good: Despose runs once, and switching it on
    // again neither registers it nor calls Init a second time.
    one->gameObject->SetActive(false);
    one->gameObject->SetActive(true);
    EXPECT_EQ(GameEntityManager::GetEntityByID(id), nullptr);
    EXPECT_EQ(one->inits, 1);
    EXPECT_EQ(one->desposes, 1);

    Entity* hidden = nullptr;
    // An entity switched off while the world is being built stays registered, unlike the one
    // above, and must be dropped when it is destroyed.
    World::Build([&] {
        hidden = GameObject::CreateWith<Entity>("hidden");
        hidden->gameObject->SetActive(false);
    });
    const int hiddenId = hidden->localEntityID;
    EXPECT_EQ(GameEntityManager::GetEntityByID(hiddenId), hidden);
    Destroy(hidden->gameObject);
    EXPECT_EQ(GameEntityManager::GetEntityByID(hiddenId), nullptr);
}

TEST_F(EventTest, EventNamesKeepThePayloadTypeOfTheirFirstListener) {
    struct Subscriber : Tracked {
        int plain = 0, sum = 0;
        void OnPlain() { ++plain; }
        void OnNumber(const int& number) { sum += number; }
    } subscriber;
    EventSubject subject;
    // Removing from an unknown name does nothing, and must not tie "change" to events without a
    // payload, or the next listener would be refused.
    subject.RemoveEventListener("change", {&subscriber, &Subscriber::OnPlain});
    subject.AddEventListener<int>("change", {&subscriber, &Subscriber::OnNumber});
    subject.AddEventListener("change", {&subscriber, &Subscriber::OnPlain});  // ignored: "change" passes an int
    subject.DispatchEvent("change", 5);
    // Carries no int, so OnNumber isn't called and the sum stays 5.
    subject.DispatchEvent("change");
    EXPECT_EQ(subscriber.sum, 5);
    EXPECT_EQ(subscriber.plain, 0);
    // With its last listener gone, the name is free for another payload type, so OnPlain is
    // accepted now.
    subject.RemoveEventListener<int>("change", {&subscriber, &Subscriber::OnNumber});
    subject.AddEventListener("change", {&subscriber, &Subscriber::OnPlain});
    subject.DispatchEvent("change");
    EXPECT_EQ(subscriber.plain, 1);
}
