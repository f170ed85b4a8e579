#include "moteur/netbase/exceptions_net.h"

#include "application/langues/traductions.h"

namespace {

constexpr Texte RS_BaseUlterieure{"SupNetBases_RS_BaseUlterieure",
                                  "Cette base a été enregistrée par une version plus récente du logiciel."};
constexpr Texte RS_BaseTropAncienne{"SupNetBases_RS_BaseTropAncienne",
                                    "Cette base est trop ancienne pour cette version du logiciel."};
constexpr Texte RS_BaseNonConsultable{"SupNetBases_RS_BaseNonConsultable", "Cette base ne peut pas être consultée."};
constexpr Texte RS_BaseIllisible{"SupNetBases_RS_BaseIllisible", "Cette base n'a pas pu être chargée."};

}  // namespace

std::string DeterminerMessageChargementImpossible(TypeCauseAbandonLecture cause) {
  switch (cause) {
    case ResterSilencieux:
      return {};
    case VersionUlterieure:
      return RS_BaseUlterieure();
    case VersionTropAncienne:
      return RS_BaseTropAncienne();
    case BaseNonConsultable:
      return RS_BaseNonConsultable();
    default:
      return RS_BaseIllisible();
  }
}

EExceptionAbandonLecture::EExceptionAbandonLecture(TypeCauseAbandonLecture cause, IResultat resultat)
    : EExceptionNet(std::move(resultat)), FCause(cause) {
  if (!GetResultat()) ChangerMessage(DeterminerMessageChargementImpossible(cause));
}
