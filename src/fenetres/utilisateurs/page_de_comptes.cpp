#include "fenetres/utilisateurs/page_de_comptes.h"

namespace {

constexpr Texte RS_ModificationRefusee{"PageDeComptes_RS_ModificationRefusee", "La modification n'a pas été faite. %s"};
constexpr Texte RS_ReserveAuxAdministrateurs{"PageDeComptes_RS_ReserveAuxAdministrateurs",
                                             "Seul un administrateur du profil peut faire des modifications."};

}  // namespace

bool PageDeComptes::Verifier(bool reussi) {
  if (reussi) return true;
  const IResultat& erreur = FAdministration.DerniereErreur();
  FPoste.Signaler(RS_ModificationRefusee(erreur ? TexteComplet(erreur) : ""));
  Actualiser();
  return false;
}

std::function<bool(Cardinal)> PageDeComptes::Supprimable(const TXiClientServeur_& table) const {
  return [this, &table](Cardinal ident) {
    return FPoste.EstAdministrateur() && table.EstSupprimable(table.IdentEnNumero(ident));
  };
}

QLabel* PageDeComptes::NoteAuxNonAdministrateurs() {
  QLabel* const note = Note();
  Suivre([=, this] { note->setText(EnQt(FPoste.EstAdministrateur() ? "" : RS_ReserveAuxAdministrateurs())); });
  note->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
  return note;
}
