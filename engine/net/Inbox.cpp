/*
 * Guards one set of contents with a lock. Copies of an Inbox share it through their pointer, so
 * one thread can fill it while another looks and takes.
 */
#include "engine/net/Inbox.h"

namespace engine
{

bool Inbox::everOpen() const
{
    std::lock_guard guard(content->lock);
    return content->everOpen;
}

std::optional<Inbox::Failure> Inbox::failure() const
{
    std::lock_guard guard(content->lock);
    return content->failure;
}

std::vector<Inbox::Message> Inbox::Take()
{
    std::lock_guard guard(content->lock);
    // Leaves an empty list behind, so each message is handed out once.
    return std::exchange(content->arrived, {});
}

void Inbox::SetOpen()
{
    std::lock_guard guard(content->lock);
    content->everOpen = true;
}

void Inbox::Add(Message message)
{
    std::lock_guard guard(content->lock);
    content->arrived.push_back(std::move(message));
}

void Inbox::Fail(int code, std::string text)
{
    std::lock_guard guard(content->lock);
    if (!content->failure)
        content->failure = Failure{code, std::move(text)};
}

} // namespace engine
