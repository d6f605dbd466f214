/*
 * Tests the HTTP front over real loopback sockets. Each test first binds to port 0, so that the
 * system picks a free port, and takes the number from what Bind returns, where 0 means failure.
 * The first test keeps Run in a thread of its own and mixes raw sockets, which can break off in
 * the middle of a request, with an ordinary client.
 */
#include "backend/http_front.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/socket.h>
#include <unistd.h>

#include "backend/backend.h"
#include "tests/support/scratch_folder.h"

namespace korvanta::backend {

// Sends the beginning of a request, and then nothing.
static int StartSending(int port, std::string_view beginning = "POST /game HTTP/1.1\r\nContent-Length: 1000\r\n\r\nop") {
    // The default headers promise 1000 bytes and only two follow, so the server is left waiting
    // for a body. The caller owns the socket and has to close it.
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    EXPECT_EQ(connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    EXPECT_EQ(write(connection, beginning.data(), beginning.size()), static_cast<ssize_t>(beginning.size()));
    return connection;
}

TEST(HttpFront, SlowAndEndlessSendersKeepNobodyWaiting) {
    ScratchFolder scratch;
    Backend backend({.data = scratch.path / "backend.db", .content = scratch.path});
    HttpFront front(backend);
    const int port = front.Bind("127.0.0.1", 0);
    ASSERT_NE(port, 0);
    std::thread listener([&] { front.Run(); });
    std::vector<int> slow;
    for (int i = 0; i < 20; ++i) slow.push_back(StartSending(port));

    httplib::Client client("127.0.0.1", port);
    client.set_read_timeout(4);   // the slow ones are cut off after 5
    const auto date = client.Post("/playercatalog", "op=getserverdate&dt=", "application/x-www-form-urlencoded");
    ASSERT_TRUE(date) << "no answer";
    EXPECT_TRUE(date->body.starts_with("[res]20")) << date->body;
    // 4u << 20 is 4,194,304 bytes. They may be refused with 413, or the connection may drop while
    // they are still on their way, and then there is no status to read.
    const auto endless = client.Post("/userdatacatalog", std::string(4u << 20, 'x'), "application/x-www-form-urlencoded");
    EXPECT_TRUE(!endless || endless->status == 413);

    // Nor may the address or the headers go on for ever.
    const int talker = StartSending(port, "POST /");
    const std::string more(1u << 20, 'x');
    // MSG_NOSIGNAL lets a send to a closed connection fail; without it SIGPIPE would end the whole
    // test program.
    int taken = 0;
    while (taken < 100 && send(talker, more.data(), more.size(), MSG_NOSIGNAL) > 0) ++taken;
    EXPECT_LT(taken, 100) << "megabytes";
    close(talker);

    for (const int connection : slow) close(connection);
    // Run has to return before its thread can be joined.
    front.Stop();
    listener.join();
}

TEST(HttpFront, APortThatIsTakenCannotBeHad) {
    ScratchFolder scratch;
    Backend backend({.data = scratch.path / "backend.db", .content = scratch.path});
    HttpFront first(backend), second(backend);
    const int port = first.Bind("127.0.0.1", 0);
    ASSERT_NE(port, 0);
    EXPECT_EQ(second.Bind("127.0.0.1", port), 0) << "players would reach now one, now the other";
}

}   // namespace korvanta::backend
