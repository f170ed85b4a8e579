#include "application/reglages/options_application.h"

TOptionsApplication::TOptionsApplication(const std::filesystem::path& dossier, const Confirmer& confirmer)
    : ModeDebug((Librairies.FromFile(dossier, confirmer), Librairies.Debug)) {
  if (ModeDebug) {
    Debug.FromFile(dossier, confirmer);
    HttpCX.FromFile(dossier, confirmer);
    ImpressionCX.FromFile(dossier, confirmer);
  }
  CommunProduits.FromFile(dossier, confirmer);
}
