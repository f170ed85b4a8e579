#include "application/reglages/options_application.h"

TOptionsApplication::TOptionsApplication(const std::filesystem::path& dossier, const Confirmer& confirmer)
    : ModeDebug((Librairies.FromFile(dossier, confirmer), Librairies.Debug)) {
  if (ModeDebug) {
    for (TOptionsWrapper* table : {static_cast<TOptionsWrapper*>(&Debug), static_cast<TOptionsWrapper*>(&HttpCX),
                                   static_cast<TOptionsWrapper*>(&ImpressionCX)}) {
      table->FromFile(dossier, confirmer);
    }
  }
  CommunProduits.FromFile(dossier, confirmer);
}
