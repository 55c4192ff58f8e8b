/*
 * Turns GLSL text into programs of the graphics card and hands them their values by name. The
 * constructor only joins text; the first Use or valid goes through Prepare, which compiles, links
 * and lists the uniforms that are in use. Use then walks that list and looks each name up in the
 * caller's sources, then in the globals.
 */
#include "engine/draw/Shader.h"

#include "engine/base/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Texture.h"

#include <glm/gtc/type_ptr.hpp>

namespace engine
{

namespace
{

bool Compile(GLuint program, GLenum stage, std::string_view name, const std::string& code)
{
    GLuint shader = glCreateShader(stage);
    const char* text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled)
    {
        char message[2000] = "";
        glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
        Log::Error("Shader '{}', {}: {}", name, stage == GL_VERTEX_SHADER ? "vertices" : "pixels", message);
    }
    glAttachShader(program, shader);
    glDeleteShader(shader); // lives on until it is detached
    return compiled;
}

// A sampler type missing here is treated as a plain number, with no texture unit in Prepare and no
// binding in Use.
bool IsTexture(GLenum type)
{
    return type == GL_SAMPLER_2D || type == GL_SAMPLER_2D_ARRAY || type == GL_UNSIGNED_INT_SAMPLER_2D;
}

// Visitor with one overload for each type a ShaderValue can hold. The type of the stored value
// picks the GL call, not the type the shader declares, so a float uniform needs a float. The
// texture overload is empty because textures go through units.
struct SetValue
{
    int location;
    void operator()(float value) const { glUniform1f(location, value); }
    void operator()(int value) const { glUniform1i(location, value); }
    void operator()(const Vector2& value) const { glUniform2fv(location, 1, glm::value_ptr(value)); }
    void operator()(const Vector3& value) const { glUniform3fv(location, 1, glm::value_ptr(value)); }
    void operator()(const Vector4& value) const { glUniform4fv(location, 1, glm::value_ptr(value)); }
    void operator()(const Matrix4& value) const { glUniformMatrix4fv(location, 1, false, glm::value_ptr(value)); }
    void operator()(const std::shared_ptr<const Texture>&) const {}
};

// A program keeps its uniforms from one use to the next, so a value nobody gives is written as
// zero; else the last draw's would remain.
void SetZero(int location, GLenum type)
{
    switch (type)
    {
        case GL_FLOAT: glUniform1f(location, 0); break;
        case GL_FLOAT_VEC2: glUniform2f(location, 0, 0); break;
        case GL_FLOAT_VEC3: glUniform3f(location, 0, 0, 0); break;
        case GL_FLOAT_VEC4: glUniform4f(location, 0, 0, 0, 0); break;
        case GL_FLOAT_MAT4: SetValue{location}(Matrix4(0)); break;
        default: glUniform1i(location, 0); break;
    }
}

} // namespace

// GLSL ES 3.00 can't index samplers by a number that varies, hence the switch. Prepare reads the
// digit in the sampler names, so they must keep the form slot0 to slot7.
const char* const Shader::texelCode = R"(
uniform sampler2D slot0, slot1, slot2, slot3, slot4, slot5, slot6, slot7;
flat in uint slot;
vec4 Texel(vec2 uv)
{
    switch (slot)
    {
        case 0u: return texture(slot0, uv);
        case 1u: return texture(slot1, uv);
        case 2u: return texture(slot2, uv);
        case 3u: return texture(slot3, uv);
        case 4u: return texture(slot4, uv);
        case 5u: return texture(slot5, uv);
        case 6u: return texture(slot6, uv);
        default: return texture(slot7, uv);
    }
})";

void ShaderValues::Set(std::string_view name, ShaderValue value)
{
    for (auto& [known, old] : values)
        if (known == name)
        {
            old = std::move(value);
            return;
        }
    values.emplace_back(name, std::move(value));
}

void ShaderValues::Remove(std::string_view name)
{
    std::erase_if(values, [&](auto& entry) { return entry.first == name; });
}

const ShaderValue* ShaderValues::Find(std::string_view name) const
{
    for (auto& [known, value] : values)
        if (known == name)
            return &value;
    return nullptr;
}

Shader::Shader(std::string_view name, std::string_view vertexCode, std::string_view fragmentCode,
    const std::vector<std::string>& keywords)
    : name(name)
{
    std::string head = "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                       "precision highp sampler2DArray;\nprecision highp usampler2D;\n";
    for (const std::string& keyword : keywords)
        head += "#define " + keyword + "\n";
    // Numbering starts anew after the added head, so the driver's messages count lines from the
    // start of the caller's code.
    head += "#line 1\n";
    this->vertexCode = head + std::string(vertexCode);
    this->fragmentCode = head + std::string(fragmentCode);
}

bool Shader::valid() const { return Prepare().linked; }

const Shader::Program& Shader::Prepare() const
{
    if (program)
        return *program;
    // Stored before compiling, so a shader with a mistake is not compiled and logged again at each
    // draw.
    program = std::make_unique<Program>();
    GLuint id = program->handle.id();
    bool compiled = Compile(id, GL_VERTEX_SHADER, name, vertexCode);
    // With &= the second stage is compiled even if the first failed, and mistakes in both are
    // logged.
    compiled &= Compile(id, GL_FRAGMENT_SHADER, name, fragmentCode);
    if (!compiled)
        return *program;

    glLinkProgram(id);
    ShaderCompiled();
    GLuint stages[2];
    GLsizei stageCount = 0;
    glGetAttachedShaders(id, 2, &stageCount, stages);
    for (GLsizei i = 0; i < stageCount; i++)
        glDetachShader(id, stages[i]); // else the driver keeps what it has understood of them
    GLint success = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &success);
    if (!success)
    {
        char message[2000] = "";
        glGetProgramInfoLog(id, sizeof(message), nullptr, message);
        Log::Error("Shader '{}': {}", name, message);
        return *program;
    }
    program->linked = true;

    // glUniform1i writes to the current program, so this one must be current before units are
    // assigned.
    glUseProgram(id);
    GLint count = 0;
    int unit = 0;
    glGetProgramiv(id, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; i++)
    {
        char text[200];
        GLint elements;
        GLenum type;
        glGetActiveUniform(id, GLuint(i), sizeof(text), nullptr, &elements, &type, text);
        Input input{text, glGetUniformLocation(id, text), type, 0};
        // slot3 gets unit 8 + 3 = 11 once and for all. Slots are left out of the inputs, so Use
        // doesn't touch them, and other uniforms must not have names that start with slot.
        if (std::string_view(text).starts_with("slot"))
        {
            glUniform1i(input.location, firstSlot + (text[4] - '0'));
            continue;
        }
        if (IsTexture(type))
        {
            // Units count up from 0 and the slots begin at 8, which leaves room for eight textures
            // here.
            input.unit = unit++;
            glUniform1i(input.location, input.unit);
        }
        program->inputs.push_back(input);
    }
    return *program;
}

void Shader::Use(std::initializer_list<const ShaderValues*> sources) const
{
    Prepare();
    glUseProgram(program->handle.id());
    for (const Input& input : program->inputs)
    {
        // The first source that has the name wins, even when its type doesn't fit; null sources
        // are passed over.
        const ShaderValue* value = nullptr;
        for (const ShaderValues* source : sources)
            if (source && (value = source->Find(input.name)))
                break;
        if (!value)
            value = globals().Find(input.name);

        if (IsTexture(input.type))
        {
            // A missing value, one of another type and an empty pointer all end in white, so the
            // unit doesn't keep the texture of an earlier draw.
            auto* texture = value ? std::get_if<std::shared_ptr<const Texture>>(value) : nullptr;
            Graphics::Bind(
                input.unit, texture && *texture ? **texture : Texture::White(input.type == GL_SAMPLER_2D_ARRAY));
        }
        else if (value)
            std::visit(SetValue{input.location}, *value);
        else
            SetZero(input.location, input.type);
    }
}

ShaderValues& Shader::globals() { return OnePerWindow<ShaderValues>(); }

} // namespace engine
