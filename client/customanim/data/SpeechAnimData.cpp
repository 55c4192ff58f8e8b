#include "client/customanim/data/SpeechAnimData.h"

static uint8_t ToByte(float channel) { return uint8_t(std::nearbyint(std::clamp(channel, 0.f, 1.f) * 255)); }

ByteColor::ByteColor(const engine::Color& color)
    : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a))
{
}
