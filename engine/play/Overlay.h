#pragma once

#include "engine/scene/Component.h"

namespace engine
{

class Text;

// What a developer wants to see while playing: the time of a frame, draw calls, live objects, listeners, and lines
// of the game's own. F3 shows and hides it.
class Overlay final : public Component
{
public:
    static Overlay& Show(); // the template "ui/Overlay", kept across scenes
    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnFrame() override;

    // Lines of the game: a name and what answers its present value.
    static inline std::map<std::string, std::function<std::string()>> lines;

private:
    Ref<Text> text;
    double since = 0;
    int frames = 0;
};

} // namespace engine
