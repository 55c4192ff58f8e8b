/*
 * Registers the session's components by type, so that scenes can use them.
 */
#include "client/session/RegisterSession.h"

#include "client/session/GameController.h"
#include "client/session/LifePrinter.h"

void RegisterSession() { engine::ComponentType::Register<GameController, GameSession, LifePrinter>(); }
