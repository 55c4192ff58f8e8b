#pragma once

// Makes the components of this edition known.
void RegisterChina();
