/*
 * Declares the table of group copies and finds a copy by its name, creating it when there is none.
 * Old records that name the same group thus share one copy.
 */
#include "domaine/droits/copie_groupe_utilisateur.h"

TXiCopieGroupeUtilisateur::TXiCopieGroupeUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieGroupeUtilisateur", "CopieGroupeUtilisateur")
                      .champ("Ident", &R::Ident)
                      .refAutreBase("NoOriginal", &R::NoOriginal, "TXiGroupeUtilisateurs")
                      .champ("Nom", &R::Nom)
                      .fichier(".GRP")
                      .existeDepuis({8, 0, 0})) {}

Cardinal TXiCopieGroupeUtilisateur::TrouverOuCreerCopieGroupeUtilisateur(std::string_view nom) {
  if (nom.empty()) return 0;
  const Cardinal copie = GetCopieGroupeUtilisateurDeNom(nom);
  // Only the name is filled in here; NoOriginal is left unset.
  return copie ? copie : Creer([&](auto& r) { r.Nom = std::string(nom); });
}
