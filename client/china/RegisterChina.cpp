/*
 * Registers the policy agreement controller and the legal page link with the engine's component
 * types.
 */
#include "client/china/RegisterChina.h"

#include "client/china/ChinaSpecificPolicyAgreementController.h"
#include "client/china/LegalPages.h"

void RegisterChina() { engine::ComponentType::Register<ChinaSpecificPolicyAgreementController, LegalPageLink>(); }
