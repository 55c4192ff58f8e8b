#pragma once

// Makes the views and the parts of their templates known, and lets the registry of characters make views.
void RegisterObjects();
