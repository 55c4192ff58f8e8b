#include "client/app/Demo.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/play/Program.h"

using namespace engine;

// Every component that templates and scenes may name.
static void RegisterComponents() { ComponentType::Register<Camera, Demo, SpriteRenderer>(); }

int main(int count, char** words)
{
    RegisterComponents();
    Program program(Options(count, words));
    program.resources.AddFolder(SOURCE_CONTENT);
    program.resources.AddFolder(BUILT_CONTENT "/content");
    Sprite::OpenAtlas(BUILT_CONTENT "/content/art");

    if (program.options.Has("check-content"))
        return program.templates.CheckAll() == 0 ? 0 : 1;
    if (!program.OpenWindow())
        return 1;
    program.runtime.LoadScene(program.options.Text("scene", "demo"));
    return program.Run();
}
