/*
 * Carries HTTP exchanges over one libcurl multi handle without blocking the caller. Start sets up
 * a transfer and adds it, Poll drives them all, writes progress and results into the exchanges and
 * ends finished transfers, and Drop lets go of an exchange early. An exchange belongs to the
 * caller and must stay alive until it is done or dropped; transfers belong to this class.
 */
#include "engine/net/curl_transport.h"

#include <curl/curl.h>

#include <algorithm>

#include "engine/net/reachability.h"

namespace engine {

// Held by unique_ptr because curl keeps its address for the callbacks and for Poll, and that must
// not move when the list grows.
struct CurlTransport::Transfer {
    explicit Transfer(HttpExchange& exchange) : exchange(&exchange) {}
    ~Transfer() {
        curl_easy_cleanup(easy);
        // After the handle's cleanup, since curl does not copy the header list.
        curl_slist_free_all(headers);
    }

    HttpExchange* exchange;   // null: dropped while it looked a name up, which cannot be broken off without waiting
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    // Curl reads the form from here while sending and makes no copy, so it has to live as long as
    // the handle.
    std::string form;
    bool tooLarge = false;
};

CurlTransport::CurlTransport() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
}

CurlTransport::~CurlTransport() {
    // Handles leave the multi handle before they are cleaned up, and the multi handle goes last.
    for (const auto& transfer : transfers) curl_multi_remove_handle(multi, transfer->easy);
    transfers.clear();
    curl_multi_cleanup(multi);
}

void CurlTransport::Start(HttpExchange& exchange) {
    auto& transfer = *transfers.emplace_back(std::make_unique<Transfer>(exchange));
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(transfer.easy, option, value); };
    set(CURLOPT_PRIVATE, &transfer);
    set(CURLOPT_URL, exchange.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_POSTREDIR, static_cast<long>(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));   // a form stays one
    set(CURLOPT_REDIR_PROTOCOLS_STR, exchange.url.starts_with("http:") ? "http,https" : "https");
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    if (IsOnThisMachine(exchange.url)) set(CURLOPT_PROXY, "");
    if (exchange.post) {
        transfer.form = EncodeForm(exchange.form);
        set(CURLOPT_POSTFIELDS, transfer.form.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.form.size()));
        // Large forms would else wait a second for the server to ask for them.
        transfer.headers = curl_slist_append(nullptr, "Expect:");
        set(CURLOPT_HTTPHEADER, transfer.headers);
    }
    set(CURLOPT_PREREQDATA, &transfer);
    set(
        CURLOPT_PREREQFUNCTION, +[](void* data, char*, char*, int, int) {
            // Called once connected, before the request goes out. A dropped transfer ends here, so
            // nothing is sent for it and the write callback below finds an exchange to write to.
            return static_cast<Transfer*>(data)->exchange ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
        });
    set(CURLOPT_WRITEDATA, &transfer);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, std::size_t one, std::size_t count, void* data) -> std::size_t {
            auto& receiver = *static_cast<Transfer*>(data);
            HttpExchange& answer = *receiver.exchange;
            // Checked before appending, so the body never exceeds the limit: with 900 bytes held
            // and a limit of 1000, a piece of 200 is refused whole. Returning 0 then makes curl
            // fail the transfer.
            receiver.tooLarge = answer.body.size() + one * count > answer.sizeLimit;
            if (receiver.tooLarge) return 0;
            answer.body.append(bytes, one * count);
            return one * count;
        });
    curl_multi_add_handle(multi, transfer.easy);
}

void CurlTransport::Poll() {
    if (transfers.empty()) return;
    int running = 0;
    curl_multi_perform(multi, &running);
    for (const auto& transfer : transfers) {
        if (!transfer->exchange) continue;
        curl_off_t sent = 0, received = 0;
        long headers = 0;
        curl_easy_getinfo(transfer->easy, CURLINFO_SIZE_UPLOAD_T, &sent);
        curl_easy_getinfo(transfer->easy, CURLINFO_SIZE_DOWNLOAD_T, &received);
        curl_easy_getinfo(transfer->easy, CURLINFO_HEADER_SIZE, &headers);
        transfer->exchange->moved = sent + received + headers;
    }
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Read before End, because removing the handle invalidates the message.
        const CURLcode result = message->data.result;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        if (!transfer->exchange) {
            End(*transfer);
            continue;
        }
        HttpExchange& exchange = *transfer->exchange;
        long status = 0;
        curl_easy_getinfo(transfer->easy, CURLINFO_RESPONSE_CODE, &status);
        exchange.status = static_cast<int>(status);
        // Asked first, as curl itself would only report a failed write.
        if (transfer->tooLarge) exchange.error = "the answer is too large";
        else if (result != CURLE_OK) exchange.error = curl_easy_strerror(result);
        // End destroys the transfer, which is why the exchange was taken out of it above. Done
        // comes last, when nothing here points at the exchange any more.
        End(*transfer);
        exchange.done = true;
    }
}

void CurlTransport::Drop(HttpExchange& exchange) {
    for (const auto& transfer : transfers) {
        if (transfer->exchange != &exchange) continue;
        curl_off_t lookedUp = 0;
        // Stays 0 until the name has been resolved. Such a transfer remains in the list without
        // its exchange, and Poll ends it when curl reports it finished.
        curl_easy_getinfo(transfer->easy, CURLINFO_NAMELOOKUP_TIME_T, &lookedUp);
        if (lookedUp > 0) return End(*transfer);
        transfer->exchange = nullptr;
        return;
    }
}

void CurlTransport::End(Transfer& transfer) {
    curl_multi_remove_handle(multi, transfer.easy);
    // Destroys the transfer, so the reference passed in is dead afterwards, and a loop over the
    // list must not go on.
    std::erase_if(transfers, [&](const auto& other) { return other.get() == &transfer; });
}

}   // namespace engine
