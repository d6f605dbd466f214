#pragma once
#include <memory>

#include "engine/net/transport.h"

namespace engine {

// The network. Certificates are checked, and no redirect leads away from HTTP or out of an encrypted connection.
class CurlTransport final : public HttpTransport {
public:
    CurlTransport();
    ~CurlTransport() override;

    void Start(HttpExchange& exchange) override;
    void Poll() override;
    void Drop(HttpExchange& exchange) override;
    bool LeavesProcess() const override { return true; }

private:
    struct Transfer;
    void End(Transfer& transfer);

    void* multi;   // libcurl's
    std::vector<std::unique_ptr<Transfer>> transfers;
};

}   // namespace engine
