/*
 * Takes a single connection on a free loopback port and treats it as its kind says: it sends a
 * fixed reply as it stands, sends it encrypted, or says nothing. The constructor listens and
 * starts a thread, which accepts, serves and closes the connection. The destructor ends the wait
 * for a caller and joins that thread.
 */
#include "tests/engine/net/raw_server.h"

#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/base/text.h"

RawServer::RawServer(std::string reply, Kind kind) : reply(std::move(reply)), kind(kind), listener(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    // Binding to port 0 left the choice to the system, so the port has to be asked for.
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    // Listening begins before the thread does, so a client may connect as soon as the constructor
    // is done, even if nobody accepts yet.
    listen(listener, 8);
    thread = std::thread([this] {
        const int connection = accept(listener, nullptr, nullptr);
        if (connection < 0) return;
        Serve(connection);
        close(connection);
    });
}

RawServer::~RawServer() {
    // Wakes an accept that nobody has called on. The listener is closed only after the join, while
    // no thread uses its number any more. A connection already being served is not cut short: the
    // join waits for its client.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

std::string RawServer::Address(const std::string& scheme) const { return engine::Format("{0}://127.0.0.1:{1}/", scheme, port); }

static void SendEncrypted(int connection, const std::string& reply) {
    EVP_PKEY* key = EVP_RSA_gen(2048);
    X509* certificate = X509_new();
    // Valid from a minute ago for an hour, and with the right name, so that the missing issuer is
    // all a client can object to.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
    // Names itself as its issuer and is signed with its own key.
    X509_set_issuer_name(certificate, name);
    X509_sign(certificate, key, EVP_sha256());

    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, certificate);
    SSL_CTX_use_PrivateKey(context, key);
    SSL* encrypted = SSL_new(context);
    SSL_set_fd(encrypted, connection);
    char asked[4096];
    // A client that refuses the certificate breaks off the handshake, and then no reply is sent.
    if (SSL_accept(encrypted) == 1 && SSL_read(encrypted, asked, sizeof asked) > 0)
        SSL_write(encrypted, reply.data(), static_cast<int>(reply.size()));
    SSL_free(encrypted);
    SSL_CTX_free(context);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

void RawServer::Serve(int connection) const {
    if (kind == Kind::SelfSigned) return SendEncrypted(connection, reply);
    char asked[4096];
    if (kind == Kind::Silent) {
        while (read(connection, asked, sizeof asked) > 0) {
        }   // until the other side gives up
        return;
    }
    // The question is read first, because closing a socket with unread bytes can reset the
    // connection and lose the reply.
    if (read(connection, asked, sizeof asked) > 0) send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
}
