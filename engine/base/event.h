#pragma once
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/base/ref.h"

namespace engine {

// A function bound to its receiver: silent after the receiver's death. Two callbacks are equal when they
// name the same receiver and the same method, or are copies of one another.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    // A method of the receiver.
    template <class T, class R, class C, class... P>
    requires std::is_base_of_v<C, T> && std::is_invocable_v<R (C::*)(P...), T&, Args...> Callback(T* receiver, R (C::*method)(P...))
        : receiver(AsTracked(receiver)), hasReceiver(true), target(std::make_shared<MethodTarget<T, R (C::*)(P...)>>(method)) {}

    // A function that may use the receiver, and is dropped with it.
    template <class T, class F>
    requires(!std::is_member_function_pointer_v<F>) Callback(T* receiver, F function)
        : receiver(AsTracked(receiver)), hasReceiver(true), target(std::make_shared<FunctionTarget<F>>(std::move(function))) {}

    // A function that depends on nothing that could die.
    template <class F>
    requires(std::is_invocable_v<F&, Args...> && !std::is_same_v<std::remove_cvref_t<F>, Callback>) Callback(F function)
        : target(std::make_shared<FunctionTarget<F>>(std::move(function))) {}

    // For fields: an operation found by name. `call` gets the receiver at each use, so that a copy of a
    // template can point it at its own parts.
    struct Operation {
        virtual ~Operation() = default;
        virtual void Call(Tracked& receiver, Args... args) const = 0;
    };
    Callback(Ref<Tracked> receiver, std::shared_ptr<const Operation> operation)
        : receiver(receiver), hasReceiver(true), target(std::make_shared<OperationTarget>(std::move(operation))) {}

    void operator()(Args... args) const {
        // The callback may clear or replace itself while it runs.
        const auto running = target;
        if (!running) return;
        Tracked* alive = receiver.Get();
        if (hasReceiver && !alive) return;
        running->Call(alive, args...);
    }

    explicit operator bool() const { return target && (!hasReceiver || receiver); }
    bool operator==(const Callback& other) const {
        if (!target || !other.target) return target == other.target;
        return receiver == other.receiver && (target == other.target || target->Same(*other.target));
    }

    Ref<Tracked> Receiver() const { return receiver; }
    bool IsOperation() const { return dynamic_cast<const OperationTarget*>(target.get()); }   // bound by data
    void SetReceiver(Ref<Tracked> newReceiver) { receiver = newReceiver; }

private:
    struct Target {
        virtual ~Target() = default;
        virtual void Call(Tracked* receiver, Args... args) const = 0;
        virtual bool Same(const Target&) const { return false; }
    };
    template <class T, class Method> struct MethodTarget final : Target {
        explicit MethodTarget(Method method) : method(method) {}
        void Call(Tracked* receiver, Args... args) const override {
            if constexpr (std::is_base_of_v<Tracked, T>) (static_cast<T*>(receiver)->*method)(args...);
            else (dynamic_cast<T*>(receiver)->*method)(args...);
        }
        bool Same(const Target& other) const override {
            const auto* same = dynamic_cast<const MethodTarget*>(&other);
            return same && same->method == method;
        }
        Method method;
    };
    template <class F> struct FunctionTarget final : Target {
        explicit FunctionTarget(F function) : function(std::move(function)) {}
        void Call(Tracked*, Args... args) const override { function(args...); }
        mutable F function;
    };
    struct OperationTarget final : Target {
        explicit OperationTarget(std::shared_ptr<const Operation> operation) : operation(std::move(operation)) {}
        void Call(Tracked* receiver, Args... args) const override { operation->Call(*receiver, args...); }
        bool Same(const Target& other) const override {
            const auto* same = dynamic_cast<const OperationTarget*>(&other);
            return same && same->operation == operation;
        }
        std::shared_ptr<const Operation> operation;
    };

    template <class T> static Tracked* AsTracked(T* receiver) {
        if constexpr (std::is_base_of_v<Tracked, T>) return receiver;
        else return dynamic_cast<Tracked*>(receiver);
    }

    Ref<Tracked> receiver;
    bool hasReceiver = false;
    std::shared_ptr<const Target> target;
};

// An ordered list of callbacks. The same one may stand in it several times; a removal takes one. Those who
// are added or removed during a call take part from the next one.
template <class... Args> class Event {
public:
    void Add(Callback<Args...> callback) {
        auto& own = Own();
        // The dead go whenever the list would have to grow: often enough to stay short, seldom enough to stay quick.
        if (own.size() == own.capacity()) std::erase_if(own, [](const auto& one) { return !one; });
        own.push_back(std::move(callback));
    }
    template <class T, class F> void Add(T* receiver, F function) { Add(Callback<Args...>(receiver, std::move(function))); }

    void Remove(const Callback<Args...>& callback) {
        if (!list) return;
        for (std::size_t i = 0; i < list->size(); ++i) {
            if (!((*list)[i] == callback)) continue;
            auto& own = Own();
            own.erase(own.begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
    }
    template <class T, class F> void Remove(T* receiver, F method) { Remove(Callback<Args...>(receiver, method)); }
    void Clear() { list = nullptr; }

    void operator()(Args... args) const {
        const auto calling = list;
        if (!calling) return;
        for (const auto& callback : *calling) callback(args...);
    }

    bool Empty() const { return !list || list->empty(); }
    std::size_t Count() const { return list ? list->size() : 0; }
    const std::vector<Callback<Args...>>& Callbacks() const {
        static const std::vector<Callback<Args...>> none;
        return list ? *list : none;
    }

private:
    // The list for writing: a copy while a call walks it, so that calls need no copy of their own.
    std::vector<Callback<Args...>>& Own() {
        if (!list) list = std::make_shared<std::vector<Callback<Args...>>>();
        else if (list.use_count() > 1) list = std::make_shared<std::vector<Callback<Args...>>>(*list);
        return *list;
    }

    std::shared_ptr<std::vector<Callback<Args...>>> list;
};

}   // namespace engine
