#pragma once

#include "practice/Certificate.h"

#include <thread>

namespace practice
{

struct WebQuestion
{
    std::string method;
    std::string path;                           // without the query
    std::string query;                          // as it was sent
    std::map<std::string, std::string> headers; // names in small letters
    std::string body;

    std::string Header(const std::string& name) const
    {
        auto found = headers.find(name);
        return found == headers.end() ? "" : found->second;
    }
};

struct WebReply
{
    int status = 200;
    std::string body;
    std::chrono::milliseconds late{0};
    bool hangUp = false; // says nothing at all
    std::string redirection;
    std::string type = "application/json";
};

// Answers web requests from this machine, over TLS, on a thread of its own while it lives.
class WebServer
{
public:
    using Answer = std::function<WebReply(const WebQuestion&)>; // called on that thread
    WebServer(const Certificate& certificate, int port, Answer answer);
    ~WebServer();
    WebServer(const WebServer&) = delete;

    int port() const;

private:
    struct Network;
    std::unique_ptr<Network> network;
    std::thread thread;
};

} // namespace practice
