#pragma once

// Makes the components of the first screen known.
void RegisterFrontend();
