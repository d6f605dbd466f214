#pragma once
#include <functional>
#include <future>
#include <memory>

namespace engine {

void RunInBackground(std::function<void()> work);

// For long work that touches nothing of the game's, as decoding does: it runs beside the game's own thread, and whoever
// needs the outcome waits for it.
template <class F> auto InBackground(F work) {
    const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F>()>>(std::move(work));
    RunInBackground([task] { (*task)(); });
    return task->get_future();
}

}   // namespace engine
