#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// What a connection has for the game: whether it is there, what has arrived, and what ended it. A client is one, and
// its network's side fills a copy, which is the same inbox.
class Inbox
{
public:
    using Message = std::vector<uint8_t>; // starts at an address divisible by 8

    struct Failure
    {
        int code = 0; // the system's; 0: there was nothing to connect to
        std::string text;
    };

    bool everOpen() const; // an ended connection may still have messages to take
    // What ended the connection. Look at it before Take(): then all that came before the failure has been taken when it
    // is dealt with.
    std::optional<Failure> failure() const;
    std::vector<Message> Take(); // all that has arrived, oldest first

    // The network's side does
    void SetOpen();
    void Add(Message message);
    void Fail(int code, std::string text); // only the first failure is kept

private:
    struct Content
    {
        std::mutex lock; // for all below
        bool everOpen = false;
        std::optional<Failure> failure;
        std::vector<Message> arrived;
    };
    std::shared_ptr<Content> content = std::make_shared<Content>();
};

} // namespace engine
