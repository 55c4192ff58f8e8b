#include "client/frontend/RegisterFrontend.h"

#include "client/frontend/Main.h"

void RegisterFrontend() { engine::ComponentType::Register<Main>(); }
