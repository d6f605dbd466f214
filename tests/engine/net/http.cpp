/*
 * Sends requests to servers on loopback sockets and to servers inside this process, and checks
 * status, body, failure and the moment of the callbacks. Http::Update moves requests on: Await
 * calls it in real time, while Seconds runs frames on the test's clock. Echo answers for both
 * HttpServer and LocalServer, so their results can be compared, and RawServer sends replies that
 * no proper server would. A LocalServer is reached by the address it was made with for as long as
 * it lives.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>
#include <sched.h>

#include <chrono>

#include "engine/base/clock.h"
#include "engine/net/http_server.h"
#include "engine/net/reachability.h"
#include "tests/engine/net/raw_server.h"
#include "tests/support/engine_test.h"

using namespace engine;

namespace {

// Frames in real time until the request has ended.
void Await(const HttpRequest& request) {
    // Measured on the system's clock, since the engine's may be simulated and would not limit a
    // real wait.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!request.IsDone() && std::chrono::steady_clock::now() < end) Http::Update();
    // A failed ASSERT leaves only this function. The calling test goes on and checks a request
    // without an end.
    ASSERT_TRUE(request.IsDone()) << "no end in sight";
}

using Requests = EngineTest;

// The servers are made with port 0, which lets the system choose a free one, so their address is
// known only once they exist.
std::string AddressOf(const HttpServer& server) { return Format("http://127.0.0.1:{0}", server.Port()); }

// Says back what was asked, so that both ways to a server can be compared.
HttpReply Echo(const HttpCall& call) {
    if (call.path == "/missing") return {404, "no such thing"};
    // An exception has to reach the caller as a plain 500 with no body, and its text has to stay
    // in the log.
    if (call.path == "/broken") throw std::runtime_error("out of order");
    std::string said = (call.post ? "POST " : "GET ") + call.path;
    for (const auto& [name, value] : call.fields) said += "|" + name + "=" + value;
    return {200, said};
}

TEST_F(Requests, TheNetworkAndAServerInThisProcessAnswerAlike) {
    Clock::Reset();   // as players have it: the local server answers from a thread of its own
    const HttpServer remote("127.0.0.1", 0, Echo);
    const LocalServer local("http://inside", Echo);
    // The first form holds what an encoding could spoil: plus, equals, ampersand, percent and
    // bytes beyond ASCII. Its z comes before its a, so sorted fields would be noticed. In the
    // query, + and %20 both become a space and %26 becomes an ampersand that separates nothing.
    const struct {
        bool post;
        std::string path;
        HttpForm form;
        int status;
        std::string body;
    } cases[] = {
        {true, "/game", {{"z", "a+b/c==&d=e f%20\xc3\xb1\n"}, {"a", ""}}, 200, "POST /game|z=a+b/c==&d=e f%20\xc3\xb1\n|a="},
        {true, "/large", {{"data", std::string(2'000'000, 'x')}}, 200, "POST /large|data=" + std::string(2'000'000, 'x')},
        {false, "/text%20file?a=1+2&b=%26", {}, 200, "GET /text file|a=1 2|b=&"},
        {false, "/missing", {}, 404, "no such thing"},
        {false, "/broken", {}, 500, ""},
    };
    for (const std::string& address : {AddressOf(remote), std::string("http://inside")})
        for (const auto& expected : cases) {
            SCOPED_TRACE(address + expected.path);
            int calls = 0;
            // Adds nothing when called before the request is done, so the count of 1 below proves
            // both one call and the right time for it.
            const HttpRequest::Done done = [&](const HttpRequest& request) { calls += request.IsDone(); };
            const std::string url = address + expected.path;
            const auto request = expected.post ? HttpRequest::Post(url, expected.form, done) : HttpRequest::Get(url, done);
            // Even a server in this process may not answer within Post or Get. The caller has its
            // request in hand before its callback runs.
            EXPECT_FALSE(request->IsDone());
            EXPECT_EQ(calls, 0);
            Await(*request);
            EXPECT_EQ(calls, 1);
            EXPECT_EQ(request->Status(), expected.status);
            // A 404 counts as failed but keeps its body, which the next line compares.
            EXPECT_EQ(request->Failed(), expected.status != 200) << request->Error();
            EXPECT_EQ(request->Body(), expected.body);
            if (expected.status == 500) ExpectLogged("out of order");
        }
}

TEST_F(Requests, AFormStaysAFormWhenItsServerHasMoved) {
    const HttpServer remote("127.0.0.1", 0, Echo);
    // Many clients turn a POST into a GET after a 301 and drop its fields. The answer shows that
    // both were sent on to the new place.
    const RawServer former(Format("HTTP/1.1 301 Moved\r\nLocation: {0}/here\r\nContent-Length: 0\r\n\r\n", AddressOf(remote)));
    const auto request = HttpRequest::Post(former.Address("http"), {{"a", "b"}}, [](const HttpRequest&) {});
    Await(*request);
    EXPECT_EQ(request->Body(), "POST /here|a=b");
}

TEST_F(Requests, FormsMayHoldEmptyNamesAndValues) {
    EXPECT_EQ(DecodeForm("=x&a=&b"), (HttpForm{{"", "x"}, {"a", ""}, {"b", ""}}));
    // An empty view in the middle of a longer text: the decoder must go by the length and not read
    // on to the terminating zero.
    EXPECT_EQ(DecodeUrl(std::string_view("a=b").substr(0, 0)), "");
}

TEST_F(Requests, ABadConnectionIsAFailureAndNeverHalfAnAnswer) {
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: ";
    Http::SetSizeLimit(100);
    // With a limit of 100, a body of 101 is one too many, whether its length is announced or is
    // found only by counting. The first case promises 50 bytes and sends 10. The redirects lead to
    // protocols that a web request must not follow.
    const std::pair<const char*, std::string> cases[] = {
        {"cut off", head + "50\r\n\r\nhalf of it"},
        {"too large", head + "101\r\n\r\n" + std::string(101, 'x')},
        {"too large without saying so", "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(101, 'x')},
        {"no HTTP", "220 mail.example ready\r\n"},
        {"nothing", ""},
        {"redirect to a file", "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n"},
        {"redirect to another protocol", "HTTP/1.1 302 Found\r\nLocation: ftp://127.0.0.1/x\r\nContent-Length: 0\r\n\r\n"},
    };
    for (const auto& [name, reply] : cases) {
        SCOPED_TRACE(name);
        const RawServer server(reply);
        const auto request = HttpRequest::Get(server.Address("http"));
        Await(*request);
        EXPECT_TRUE(request->Failed());
        EXPECT_NE(request->Error(), "");
        // What did arrive before the failure is not handed out.
        EXPECT_EQ(request->Body(), "");
    }
    const auto refused = HttpRequest::Get("http://127.0.0.1:1/");
    Await(*refused);
    EXPECT_TRUE(refused->Failed());
}

TEST_F(Requests, AServerThatCannotProveItsNameIsNotTrusted) {
    const RawServer server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", RawServer::Kind::SelfSigned);
    const auto request = HttpRequest::Post(server.Address("https"), {{"secret", "word"}});
    Await(*request);
    EXPECT_TRUE(request->Failed());
    // Failing is not enough, as a broken connection would fail too: the error has to name the
    // certificate.
    EXPECT_NE(request->Error().find("certificate"), std::string::npos) << request->Error();
    EXPECT_EQ(request->Body(), "");
}

TEST_F(Requests, WhatIsSentAtTheLastMomentArrives) {
    const HttpServer server("127.0.0.1", 0, Echo);
    const auto request = HttpRequest::Post(AddressOf(server) + "/save", {});
    EXPECT_TRUE(Http::IsBusy());
    // Returns once nothing is under way, at most after 20 seconds. The body is read only after one
    // more Update.
    Http::Finish(20);
    EXPECT_FALSE(Http::IsBusy());
    Http::Update();
    EXPECT_EQ(request->Body(), "POST /save");

    const RawServer silent("", RawServer::Kind::Silent);
    const auto vain = HttpRequest::Get(silent.Address("http"));
    Http::Finish(0.1f);
    EXPECT_TRUE(Http::IsBusy()) << "but nobody waits for ever";
    // The silent server's thread reads until this connection closes, and its destructor waits for
    // that thread, so the request has to be given up first.
    vain->Cancel();
}

TEST_F(Requests, ARequestThatStandsStillForAMinuteHasFailed) {
    const RawServer server("", RawServer::Kind::Silent);
    const auto request = HttpRequest::Get(server.Address("http"));
    Seconds(1);
    EXPECT_TRUE(Http::IsBusy());
    // The first second runs in frames, so that the connection can be made. With the skip and the
    // half second after it, 59.5 seconds have passed and the request still waits. Then 1.5 more
    // lead to 61, beyond the minute.
    Clock::Skip(58);
    Seconds(0.5);
    EXPECT_FALSE(request->IsDone());
    Clock::Skip(1);
    Seconds(0.5);
    EXPECT_TRUE(request->Failed());
    EXPECT_FALSE(Http::IsBusy());
}

TEST_F(Requests, OnASimulatedClockALocalServerAnswersAfterItsDelay) {
    // On a simulated clock the handler runs in the test's own thread, so that a test goes the same
    // way each time and its handler needs no locks.
    const auto testThread = std::this_thread::get_id();
    const LocalServer server(
        "http://inside",
        [&](const HttpCall& call) {
            EXPECT_EQ(std::this_thread::get_id(), testThread);
            return Echo(call);
        },
        0.5f);
    std::vector<std::string> answers;
    const auto keep = [&](const HttpRequest& request) { answers.push_back(request.Body()); };
    HttpRequest::Get("http://inside/1", keep);
    Seconds(0.25);
    HttpRequest::Get("http://inside/2", keep);
    // Two requests are waiting here, but a local server's delay does not count as being busy.
    EXPECT_FALSE(Http::IsBusy());
    Seconds(0.2);
    // At 0.45 seconds neither is due. The first is at 0.5 and has come by 0.55, the second at 0.75
    // and has come by 0.8.
    EXPECT_TRUE(answers.empty());
    Seconds(0.1);
    EXPECT_EQ(answers, (std::vector<std::string>{"GET /1"}));
    Seconds(0.25);
    EXPECT_EQ(answers, (std::vector<std::string>{"GET /1", "GET /2"}));
}

TEST_F(Requests, CallbacksMayCancelStartThrowAndLoseTheirReceiver) {
    const LocalServer server("http://inside", Echo, 0);
    std::vector<std::string> heard;
    const auto hear = [&](const HttpRequest& request) { heard.push_back(request.Body()); };

    auto receiver = std::make_unique<Tracked>();
    // The callback is tied to its receiver, which is gone before the first Update, so it must not
    // be called.
    HttpRequest::Get("http://inside/lost", {receiver.get(), hear});
    std::shared_ptr<HttpRequest> cancelled, inner;
    // Holds cancelled by reference, as it is filled only below. That is early enough, because no
    // callback runs before Update.
    HttpRequest::Get("http://inside/outer", [&](const HttpRequest&) {
        cancelled->Cancel();
        inner = HttpRequest::Get("http://inside/inner", hear);
        throw std::runtime_error("the screen has gone");
    });
    cancelled = HttpRequest::Get("http://inside/cancelled", hear);
    HttpRequest::Get("http://inside/last", hear);
    receiver = nullptr;

    Http::Update();
    // The exception out of one callback must not keep the next from being called, and the request
    // cancelled in the midst of the round is not heard.
    EXPECT_EQ(heard, (std::vector<std::string>{"GET /last"}));
    EXPECT_TRUE(cancelled->Failed());
    // A request started in a callback waits for the next Update, or a callback that asks again
    // would hold up this one for ever.
    EXPECT_FALSE(inner->IsDone());
    ExpectLogged("the screen has gone");
    Http::Update();
    EXPECT_EQ(heard.back(), "GET /inner");
}

TEST_F(Requests, FaultsCanBeMadeForTests) {
    int reached = 0;
    const LocalServer server(
        "http://inside", [&](const HttpCall& call) { return ++reached, Echo(call); }, 0);
    const struct {
        // For each fault: whether the handler was reached, and when the end comes. A refused call
        // never gets there. A lost reply comes too late to matter, since the request gives up
        // after its minute, and a cut one fails at once, though the work was done.
        HttpFault fault;
        int reached;
        double soonest;   // seconds until the end
        bool fails;
        std::string body;
    } cases[] = {
        {{HttpFault::Kind::None, 2}, 1, 2, false, "GET /save"},
        {{HttpFault::Kind::Refuse, 2}, 0, 2, true, ""},
        {{HttpFault::Kind::LoseReply}, 1, 60, true, ""},
        {{HttpFault::Kind::CutReply}, 1, 0, true, ""},
    };
    for (const auto& expected : cases) {
        reached = 0;
        Http::Disturb(expected.fault, "/save");
        const auto other = HttpRequest::Get("http://inside/other");
        const auto request = HttpRequest::Get("http://inside/save");
        // Stops a tenth of a second before the end and then goes a tenth beyond it: for a delay of
        // 2, at 1.9 and 2.1.
        if (expected.soonest > 0) Seconds(expected.soonest - 0.1);
        EXPECT_FALSE(request->IsDone());
        Seconds(0.2);
        EXPECT_FALSE(other->Failed());
        EXPECT_TRUE(request->IsDone());
        EXPECT_EQ(request->Failed(), expected.fails);
        EXPECT_EQ(request->Body(), expected.body);
        // One more for the other request, which the fault for /save leaves alone.
        EXPECT_EQ(reached, expected.reached + 1);
    }
    // Each fault was used up by one request, so the next to the same path goes through.
    const auto healthy = HttpRequest::Get("http://inside/save");
    Seconds(0.1);
    EXPECT_FALSE(healthy->Failed());
}

TEST_F(Requests, AServerOnThisMachineNeedsNoNetwork) {
    // Puts the calling thread into a network namespace of its own, without the machine's
    // connections. That takes rights which not every machine grants.
    if (unshare(CLONE_NEWNET) != 0) GTEST_SKIP() << "this machine does not let us leave its network";
    EXPECT_EQ(CurrentReachability(), Reachability::None);
    ExpectServerAt("http://192.168.0.7:8888");
    EXPECT_EQ(CurrentReachability(), Reachability::None);
    ExpectServerAt("http://127.0.0.1:8888");
    EXPECT_EQ(CurrentReachability(), Reachability::LocalNetwork);
}

TEST_F(Requests, ALocalServerFinishesItsWorkBeforeItGoes) {
    int saved = 0;
    std::shared_ptr<HttpRequest> last;
    {
        const LocalServer server("http://inside", [&](const HttpCall&) { return ++saved, HttpReply{}; });
        // Nothing runs frames within this block, so the server's destructor has to see to it that
        // all hundred are handled.
        for (int i = 0; i < 100; ++i) last = HttpRequest::Post("http://inside/save", {});
        EXPECT_EQ(CurrentReachability(), Reachability::LocalNetwork);
        PretendReachability(Reachability::None);
        EXPECT_EQ(CurrentReachability(), Reachability::None);
    }
    EXPECT_EQ(saved, 100);
    Await(*last);
    // The work was done, but its answer had nobody left to bring it.
    EXPECT_TRUE(last->Failed());
}

}   // namespace
