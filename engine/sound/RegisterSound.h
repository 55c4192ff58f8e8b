#pragma once

namespace engine
{

// Makes AudioSource and AudioListener known to templates.
void RegisterSound();

} // namespace engine
