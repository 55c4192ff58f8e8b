#include "client/china/RegisterChina.h"

#include "client/china/ChinaSpecificPolicyAgreementController.h"

void RegisterChina() { engine::ComponentType::Register<ChinaSpecificPolicyAgreementController>(); }
