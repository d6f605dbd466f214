#pragma once
#include <string>
#include <thread>

// A server on this machine that takes one connection, reads what is asked and sends bytes of the test's choice.
class RawServer {
public:
    enum class Kind {
        Plain,        // sends the reply and closes
        Silent,       // takes the connection and never says a word
        SelfSigned,   // encrypts, with a certificate that nobody has signed
    };
    explicit RawServer(std::string reply, Kind kind = Kind::Plain);
    ~RawServer();

    std::string Address(const std::string& scheme) const;

private:
    void Serve(int connection) const;

    const std::string reply;
    const Kind kind;
    int listener;
    int port = 0;
    std::thread thread;
};
