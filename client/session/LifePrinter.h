#pragma once

#include "client/services/GameSession.h"
#include "engine/scene/Component.h"

// Writes a life to standard output as it happens, a line for each event: who is born, what is learnt and said, how it
// ends. For scripts and for people without a window.
class LifePrinter : public engine::Component
{
public:
    static void Install(); // for all sessions of this run

    void OnFrame() override;

private:
    void Begin();
    void ListenToPeople();
    void ListenToServices();
    static std::string HowItEnded(const std::string& nextScene);

    template <typename... Args>
    void Print(fmt::format_string<Args...> text, Args&&... args)
    {
        fmt::print("{:7.1f}  {}\n", clock().unscaledTime() - began, fmt::format(text, std::forward<Args>(args)...));
        fflush(stdout);
    }
    template <typename... Args, typename Call>
    void Hear(engine::Event<Args...>& event, Call call)
    {
        heard.push_back(event.Add(std::move(call)));
    }

    engine::Ref<GameSession> session; // the running one
    std::vector<engine::Connection> heard;
    std::string scene;
    double began = 0;
};
