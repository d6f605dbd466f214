/*
 * Runs queued work on up to four detached threads, started as work arrives. RunInBackground adds
 * work under the mutex and wakes a thread; each thread loops in Serve and takes the oldest piece
 * first.
 */
#include "engine/base/background.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {

namespace {

// Not destroyed at exit: its threads wait for work until the process ends.
struct Queue {
    std::mutex mutex;
    std::condition_variable filled;
    std::deque<std::function<void()>> work;
    int threads = 0, idle = 0;
};

Queue& TheQueue() {
    static auto* queue = new Queue;
    return *queue;
}

void Serve() {
    auto& queue = TheQueue();
    std::unique_lock lock(queue.mutex);
    for (;;) {
        ++queue.idle;
        queue.filled.wait(lock, [&queue] { return !queue.work.empty(); });
        --queue.idle;
        const auto work = std::move(queue.work.front());
        queue.work.pop_front();
        // Work runs unlocked, so that others can queue meanwhile and the work itself may call
        // RunInBackground.
        lock.unlock();
        work();
        lock.lock();
    }
}

}   // namespace

void RunInBackground(std::function<void()> work) {
    const int most = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1, 4);
    auto& queue = TheQueue();
    const std::lock_guard lock(queue.mutex);
    queue.work.push_back(std::move(work));
    // A woken thread counts as idle until it holds the lock again, so the queue's whole length is
    // compared with the idle ones.
    if (std::ssize(queue.work) > queue.idle && queue.threads < most) {
        ++queue.threads;
        std::thread(Serve).detach();
    }
    queue.filled.notify_one();
}

}   // namespace engine
