#pragma once

#include "practice/Accounts.h"
#include "practice/Certificate.h"

namespace practice
{

class HeadState;
class WebServer;
struct WebQuestion;
struct WebReply;

// What goes wrong with some of the requests. For tests, which try the client against it.
struct Trouble
{
    std::string path; // those that contain it
    int status = 200;
    std::string body;
    std::chrono::milliseconds late{0};
    bool hangUp = false;
    bool heard = false;                          // the server has done what it was asked; only the answer suffers
    int times = std::numeric_limits<int>::max(); // then all is well again
    std::string redirection;
};

// The practice head server, which keeps accounts and tribes, and the outside services of the game beside it. It begins
// with what content/practice/head.json says, and goes on from where it was when it is told where to keep that.
//     HeadServer head({.state = "content/practice/head.json"});
//     engine::extraAuthorities = head.authority();
//     ... ask head.address() + "/api/v1/..."
class HeadServer
{
public:
    struct Settings
    {
        std::filesystem::path state;
        std::filesystem::path kept;   // a file of its own; empty: everything is forgotten at the end
        std::filesystem::path folder; // keeps the certificate; empty: it is made anew each time
        std::optional<int> port = 0;  // 0: any free one; none: only Answer reaches it
    };
    explicit HeadServer(Settings settings);
    ~HeadServer();
    HeadServer(const HeadServer&) = delete;

    std::string address() const; // "https://localhost:" and the port
    std::string authority() const { return certificate ? certificate->authority : ""; }
    WebReply Answer(const WebQuestion& question);   // what it says on its port
    Accounts& accounts();                           // for the game server
    void SetGameServer(const std::string& address); // where the tribes' islands are, if not where the file says

    void Behave(std::vector<Trouble> troubles); // from now on; the first that fits a request happens to it
    std::vector<WebQuestion> questions() const; // all that has been asked

private:
    WebReply ReadPage(const std::string& name) const;
    std::optional<Trouble> TroubleWith(const WebQuestion& question);
    WebReply Serve(const WebQuestion& question);

    std::optional<Certificate> certificate;
    const std::filesystem::path pages; // what a browser can ask for, beside the file with the state
    std::unique_ptr<HeadState> state;
    mutable std::mutex lock; // for these two
    std::vector<Trouble> troubles;
    std::vector<WebQuestion> asked;
    std::unique_ptr<WebServer> server;
};

} // namespace practice
