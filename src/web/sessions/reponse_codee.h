#pragma once

#include "http/contenu.h"
#include "publication/fonction.h"
#include "web/sessions/codage_flux.h"

// The body that answers a call: what stands before the document, then the document in code. What many answers begin
// with is coded and compressed once. The helper thread does it for long documents.
std::shared_ptr<TContenuHttp> CoderReponse(std::string corps, Reponse reponse, std::string_view cle,
                                           TypeCodageFlux codage, TZCompresseurHttp& compresseur);
