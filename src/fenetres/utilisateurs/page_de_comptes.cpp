#include "fenetres/utilisateurs/page_de_comptes.h"

namespace {

constexpr Texte RS_ModificationRefusee{"PageDeComptes_RS_ModificationRefusee", "La modification n'a pas été faite. %s"};
constexpr Texte RS_ModificationSansReponse{
    "PageDeComptes_RS_ModificationSansReponse",
    "La connexion a été perdue avant la réponse du serveur : vérifiez à son retour si la modification a été faite."};
constexpr Texte RS_NomPris{"PageDeComptes_RS_NomPris", "Le nom \"%s\" est déjà pris : choisissez-en un autre."};
constexpr Texte RS_ReserveAuxAdministrateurs{"PageDeComptes_RS_ReserveAuxAdministrateurs",
                                             "Seul un administrateur du profil peut faire des modifications."};

}  // namespace

bool PageDeComptes::Verifier(bool reussi) {
  if (reussi) return true;
  const IResultat& erreur = FAdministration.DerniereErreur();
  FPoste.Signaler(FPoste.EstIdentifie() ? RS_ModificationRefusee(erreur ? TexteComplet(erreur) : "")
                                        : RS_ModificationSansReponse());
  Actualiser();
  return false;
}

void PageDeComptes::SignalerNomPris(std::string_view nom) const { FPoste.Signaler(RS_NomPris(nom)); }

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
