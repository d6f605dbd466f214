/*
 * Calls a real HttpServer over loopback sockets with crowds of slow, greedy or endless clients,
 * and checks that proper questions are still answered. Caller is the client: it sends raw bytes,
 * whole or in pieces, and reads until the server hangs up. The limits are low in number but long
 * in time, so a client that loses its connection was pushed out by others or asked too much, and
 * did not just wait too long.
 */
#include "engine/net/http_server.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <deque>
#include <memory>
#include <thread>

using namespace engine;

namespace {

// Somebody who calls from one of this machine's addresses and sends what he likes.
class Caller {
public:
    // Binding before connecting chooses the address the server sees. Linux takes any of the
    // loopback range, so one machine can play several neighbours. Port 0 stands for a free one.
    explicit Caller(const HttpServer& server, std::string_view beginning = "", const char* from = "127.0.0.1") {
        const sockaddr_in home = At(from, 0), address = At("127.0.0.1", server.Port());
        EXPECT_EQ(bind(handle, reinterpret_cast<const sockaddr*>(&home), sizeof home), 0);
        EXPECT_EQ(connect(handle, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        Send(beginning);
    }
    ~Caller() { close(handle); }
    Caller(const Caller&) = delete;
    Caller& operator=(const Caller&) = delete;

    // Without MSG_NOSIGNAL, writing to a server that has hung up would end the whole test program.
    // So it just gives false.
    bool Send(std::string_view text) const { return send(handle, text.data(), text.size(), MSG_NOSIGNAL) >= 0; }
    bool IsConnected() const {
        // Asks only whether the other side has closed. An answer waiting to be read does not
        // count, and the timeout of 0 returns at once.
        pollfd asked{.fd = handle, .events = POLLRDHUP, .revents = 0};
        return poll(&asked, 1, 0) == 0;
    }
    // All that comes until the server hangs up.
    std::string Hear(std::size_t most = SIZE_MAX) const {
        // With a limit, no more than that is taken from the socket, and a later call goes on from
        // there.
        std::string heard;
        char piece[4096];
        for (ssize_t size; heard.size() < most && (size = read(handle, piece, std::min(most - heard.size(), sizeof piece))) > 0;)
            heard.append(piece, static_cast<std::size_t>(size));
        return heard;
    }

private:
    static sockaddr_in At(const char* host, int port) {
        return {.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port)), .sin_addr = {inet_addr(host)}};
    }
    const int handle = socket(AF_INET, SOCK_STREAM, 0);
};

constexpr const char* kQuestion = "POST /date HTTP/1.1\r\nHost: x\r\nContent-Length: 4\r\n\r\na=bc";
const std::string kHalfForm = "POST /date HTTP/1.1\r\nHost: x\r\nContent-Length: 1000000\r\n\r\na=";
// Nobody goes by himself.
constexpr HttpServer::Limits kLimits{.callers = 30, .neighbours = 10, .request = 2u << 20, .unfinished = 4u << 20, .silence = 600};

HttpReply Answer(const HttpCall& call) { return {.body = "today " + call.Field("a")}; }

TEST(HttpServer, SlowSendersKeepNobodyWaitingAndFillNoMemory) {
    // How many may stay follows from the limits: 30 callers in all, or 10 neighbours from the
    // second address. Of the large forms, four hold 3.6 million bytes, and a fifth would go beyond
    // the 4 MiB for unfinished ones.
    const struct {
        const char* who;
        std::string sent;
        const char* from;
        std::ptrdiff_t stay;
    } cases[] = {
        {"silent ones", "", "127.0.0.1", 30},
        {"a letter now and then", "P", "127.0.0.1", 30},
        {"most of a large form", kHalfForm + std::string(900'000, 'x'), "127.0.0.1", 4},
        {"neighbours", kHalfForm, "127.0.0.2", 10},
    };
    for (const auto& [who, sent, from, stay] : cases) {
        SCOPED_TRACE(who);
        const HttpServer server("127.0.0.1", 0, Answer, kLimits);
        // A Caller can be neither copied nor moved, and a deque leaves its elements in place as it
        // grows.
        std::deque<Caller> slow;
        for (int i = 0; i < 100; ++i) {
            slow.emplace_back(server, sent, from);
            if (i % 33 == 0) {
                EXPECT_TRUE(Caller(server, kQuestion).Hear().ends_with("\r\n\r\ntoday bc"));
            }
        }
        const auto count = [&] { return std::count_if(slow.begin(), slow.end(), [](const Caller& one) { return one.IsConnected(); }); };
        while (count() > stay) std::this_thread::yield();   // for ever, if they were not sent away
    }
}

TEST(HttpServer, ManyFromOneAddressPushNobodyElseOut) {
    // A hundred from another address are held to 10. Twenty from the player's own make 21 with
    // him, still below 30, and the limit for neighbours must not strike there.
    for (const auto& [from, many] : {std::pair{"127.0.0.2", 100}, {"127.0.0.1", 20}}) {   // behind a proxy all have its address
        const HttpServer server("127.0.0.1", 0, Answer, kLimits);
        // Half a question makes the player look as slow as the crowd while it presses in. He sends
        // the rest only afterwards.
        const Caller player(server, std::string_view(kQuestion).substr(0, 30));
        std::deque<Caller> crowd;
        for (int i = 0; i < many; ++i) crowd.emplace_back(server, kHalfForm, from);
        player.Send(std::string_view(kQuestion).substr(30));
        EXPECT_TRUE(player.Hear().ends_with("today bc")) << from;
    }
}

TEST(HttpServer, AnAnswerThatHasBegunIsHeardToItsEnd) {
    // More than the sockets' buffers usually take in, so the server is still sending when the
    // first letter has been read.
    const std::string answer(4u << 20, 'x');
    auto server = std::make_unique<HttpServer>(
        "127.0.0.1", 0, [&](const HttpCall&) { return HttpReply{.body = answer}; }, kLimits);
    const Caller reader(*server, kQuestion);
    EXPECT_EQ(reader.Hear(1), "H");
    // The destructor may have to wait until the answer is read, which this thread does below. In
    // one thread, the two would wait for each other.
    const std::jthread end([&] { server = nullptr; });
    EXPECT_TRUE(reader.Hear().ends_with(answer));
}

TEST(HttpServer, NothingEndlessIsTaken) {
    const HttpServer server("127.0.0.1", 0, Answer, kLimits);
    // A hundred of these are far more than the 2 MiB a request may have, whether its first line,
    // its header or its body has no end.
    const std::string more(1u << 20, 'x');
    for (const char* beginning :
         {"POST /", "POST / HTTP/1.1\r\nHost: ", "POST / HTTP/1.1\r\nHost: x\r\nContent-Length: 999999999\r\n\r\n"}) {
        const Caller talker(server, beginning);
        int taken = 0;
        while (taken < 100 && talker.Send(more)) ++taken;
        EXPECT_LT(taken, 100) << "megabytes after " << beginning;
    }
}

TEST(HttpServer, APortThatIsTakenCannotBeHad) {
    const HttpServer first("127.0.0.1", 0, Answer);
    ASSERT_NE(first.Port(), 0);
    // A port of 0 is how a server tells that it could not listen.
    EXPECT_EQ(HttpServer("127.0.0.1", first.Port(), Answer).Port(), 0) << "players would reach now one, now the other";
}

}   // namespace
