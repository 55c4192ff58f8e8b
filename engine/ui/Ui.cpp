/*
 * Ties the user interface to the frame: the constructor hooks layout, drawing, pointer, keys and
 * pad to their handlers, and the connections are kept as long as the Ui.
 */
#include "engine/ui/Ui.h"

#include "engine/draw/Screen.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Painter.h"

namespace engine
{

static Ui* current = nullptr;
Ui& Ui::Current() { return *current; }
bool Ui::exists() { return current != nullptr; }

Ui::Ui(Input& input) : input(input)
{
    // Checked before anything is connected, so a refused second Ui leaves the first one as it was.
    if (current)
        throw std::logic_error("There is a Ui already");
    current = this;
    Runtime& runtime = Runtime::Current();
    connections.push_back(runtime.layout.Add([this] { OnLayout(); }));
    connections.push_back(runtime.draw.Add([this] { OnDraw(); }));
    connections.push_back(input.pointerEvent.Add([this](const PointerEvent& event) { OnPointer(event); }));
    connections.push_back(input.keyPressed.Add([this](const KeyEvent& event) { OnKey(event); }));
    connections.push_back(runtime.input.Add([this] { PollPad(); }));
}

Ui::~Ui() { current = nullptr; }

void Ui::OnLayout()
{
    // List and size are asked for anew at each step, as fitting may add canvases. All are fitted
    // before the layout runs inside them.
    for (size_t i = 0; i < Canvas::All().size(); i++)
        Canvas::All()[i]->Fit();
    Layout::Run();
}

// Those in front of cameras were drawn with them.
void Ui::OnDraw()
{
    glm::ivec2 screen = Screen::size();
    for (Canvas* canvas : Canvas::FromBack())
        if (canvas->mode() == CanvasMode::Screen)
            OnePerWindow<Painter>().Draw(*canvas, Matrix4(1), Quads::Pixels(screen.x, screen.y));
}

} // namespace engine
