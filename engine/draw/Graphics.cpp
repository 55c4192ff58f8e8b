/*
 * Keeps a copy of the driver's drawing state and texture bindings, so that Apply and Bind can skip
 * calls that would change nothing. It also counts draws, triangles and live objects, and GlHandle
 * makes and deletes those objects here. All of this belongs to one window's context: Close
 * releases what hangs on it while it still exists, and ContextChanged then starts the records
 * afresh.
 */
#include "engine/draw/Gl.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WindowBound.h"

#include <malloc.h>

namespace engine
{

namespace
{
int draws = 0, lastDraws = 0;
int64_t triangles = 0;
int objects = 0;
int currentContext = 0;
int framesWithCompiler = 0;
// Empty until the first Apply in a context. An empty one equals no state, so that call sets
// everything.
std::optional<DrawState> applied;
std::array<unsigned, 16> bound{};
std::vector<std::function<void()>> closing;

// Never destroyed: some of them are parts of static objects.
std::unordered_set<WindowBoundBase*>& Bound()
{
    static auto& bound = *new std::unordered_set<WindowBoundBase*>;
    return bound;
}
} // namespace

WindowBoundBase::WindowBoundBase() { Bound().insert(this); }
WindowBoundBase::~WindowBoundBase() { Bound().erase(this); }

int Graphics::drawCalls() { return draws; }
int Graphics::drawCallsLastFrame() { return lastDraws; }
int64_t Graphics::trianglesDrawn() { return triangles; }
int Graphics::liveObjects() { return objects; }
std::string Graphics::cardName()
{
    const GLubyte* name = currentContext ? glGetString(GL_RENDERER) : nullptr;
    return name ? reinterpret_cast<const char*>(name) : "";
}
void Graphics::Close()
{
    for (WindowBoundBase* bound : Bound())
        bound->reset();
    while (!closing.empty())
    {
        // Taken off the list before it runs, so that a call may itself register another, which the
        // loop then reaches.
        auto call = std::move(closing.back());
        closing.pop_back();
        call();
    }
}
int Graphics::context() { return currentContext; }

void Graphics::ResetCounters()
{
    draws = 0;
    triangles = 0;
}

void Graphics::EndFrame()
{
    lastDraws = draws;
    ResetCounters();
    // Each compiled shader sets the countdown back to 60, so the compiler goes only after 60 frame
    // ends with no new shader.
    if (framesWithCompiler > 0 && --framesWithCompiler == 0)
    {
        glReleaseShaderCompiler();
        malloc_trim(0); // and with it what loading has left
    }
}

// The compiler takes several megabytes. Shaders are made when first drawn, which is mostly many at a time.
void ShaderCompiled() { framesWithCompiler = 60; }

void Graphics::Counted(int64_t count)
{
    draws++;
    triangles += count;
}

void Graphics::AtClose(std::function<void()> call) { closing.push_back(std::move(call)); }

void Graphics::ContextChanged(int context)
{
    currentContext = context;
    framesWithCompiler = 0;
    // Handles left from the old context return early in their destructor and never lower this
    // count, so it has to start from zero.
    objects = 0;
    applied.reset();
    bound.fill(0);
}

void Graphics::Apply(const DrawState& state)
{
    // Compares with what was last applied here. State set directly through GL would go unnoticed
    // and make this skip a call that is needed.
    if (applied == state)
        return;
    applied = state;

    (state.blend == Blend::None ? glDisable : glEnable)(GL_BLEND);
    // The source factor is one because colours are already multiplied with their alpha; using
    // alpha again would darken soft edges.
    glBlendFunc(GL_ONE, state.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);

    // Writing depth needs the test switched on, even where everything passes.
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(state.depthTest == DepthTest::Always ? GL_ALWAYS : GL_LEQUAL);
    glDepthMask(state.depthWrite == DepthWrite::On);

    // The highest bit is for Once, the others are for the value.
    constexpr GLuint once = 0x80, value = 0x7f;
    (state.stencil == StencilTest::Off ? glDisable : glEnable)(GL_STENCIL_TEST);
    GLboolean color = state.stencil != StencilTest::Count && state.colorWrite == ColorWrite::On;
    glColorMask(color, color, color, color);
    switch (state.stencil)
    {
        // Clearing the stencil obeys this mask too, so it is opened for all eight bits.
        case StencilTest::Off: glStencilMask(once | value); break;
        case StencilTest::Count:
            // Only the lower seven bits may change, which keeps the mark of Once intact while the
            // value is counted.
            glStencilMask(value);
            glStencilFunc(GL_ALWAYS, 0, value);
            glStencilOp(GL_KEEP, GL_KEEP, state.stencilValue > 0 ? GL_INCR : GL_DECR);
            break;
        case StencilTest::Once:
            glStencilMask(once);
            // Passes where the highest bit is unset, then sets it: a pixel at 0x03 is drawn and
            // becomes 0x83, and the next draw fails there. The value 3 stays readable.
            glStencilFunc(GL_NOTEQUAL, once, once);
            glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
            break;
        default:
            // The mask hides the highest bit, so a pixel at 0x83 still compares as 3.
            glStencilFunc(state.stencil == StencilTest::Equal ? GL_EQUAL : GL_NOTEQUAL, state.stencilValue, value);
            glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    }
}

void Graphics::Bind(int unit, const Texture& texture)
{
    GLenum target = texture.layers() ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D;
    bool stale = texture.TakeStaleMipmaps();
    // Stale mipmaps go on even if the texture is bound already, since glGenerateMipmap works on
    // the active unit, which may be another one by now.
    if (bound[unit] == texture.id() && !stale)
        return;
    bound[unit] = texture.id();
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(target, texture.id());
    if (stale)
        glGenerateMipmap(target);
}

// Without this, a new texture that gets the same number would look bound already and Bind would
// skip it.
void Graphics::Forget(unsigned texture)
{
    for (unsigned& id : bound)
        if (id == texture)
            id = 0;
}

GlHandle::GlHandle(Kind kind) : kind(kind), context(Graphics::context())
{
    assert(context && "A window must be open before anything of the graphics card is made");
    switch (kind)
    {
        case Kind::Buffer: glGenBuffers(1, &name); break;
        case Kind::VertexArray: glGenVertexArrays(1, &name); break;
        case Kind::Texture: glGenTextures(1, &name); break;
        case Kind::Framebuffer: glGenFramebuffers(1, &name); break;
        case Kind::Program: name = glCreateProgram(); break;
    }
    objects++;
}

GlHandle::~GlHandle()
{
    // A handle that was moved from has name 0. In another context the same number may belong to a
    // different object, so it must not be deleted there.
    if (!name || context != Graphics::context())
        return;
    switch (kind)
    {
        case Kind::Buffer: glDeleteBuffers(1, &name); break;
        case Kind::VertexArray: glDeleteVertexArrays(1, &name); break;
        case Kind::Texture:
            Graphics::Forget(name);
            glDeleteTextures(1, &name);
            break;
        case Kind::Framebuffer: glDeleteFramebuffers(1, &name); break;
        case Kind::Program: glDeleteProgram(name); break;
    }
    objects--;
}

} // namespace engine
