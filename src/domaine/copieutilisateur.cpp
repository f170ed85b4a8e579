#include "domaine/copieutilisateur.h"

#include "fondation/chainecourte.h"
#include "types/logincrypte.h"

TXiCopieUtilisateur::TXiCopieUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieUtilisateur", "COPIEUTILISATEUR")
                      .champ("Ident", &R::Ident)
                      .champ("NoOriginal", &R::NoOriginal)
                      .champ("Nom", &R::Nom)
                      .ref("NoCopieGroupe", &R::NoCopieGroupe, "TXiCopieGroupeUtilisateur", Nul::NonDeclare, kMuette)
                      .multiple({"Nom"})
                      .multiple({"NoOriginal"})
                      .multiple({"NoCopieGroupe"})
                      .fichier(".UTL")
                      .existeDepuis({8, 0, 0})) {}

Cardinal TXiCopieUtilisateur::TrouverOuCreerCopieUtilisateur(std::string_view nom) {
  if (nom.empty()) return 0;
  const Cardinal copie = GetCopieUtilisateurDeNom(nom);
  return copie ? copie : CreerCS({.Nom = std::string(nom)});
}

Cardinal TXiCopieUtilisateur::CopieUtilisateurDeNomStocke(std::string_view octets) {
  const std::size_t longueur = static_cast<std::uint8_t>(octets.front()), capacite = octets.size() - 1;
  if (longueur > capacite) throw EExceptionChaineCourte(EExceptionChaineCourte::Genre::Ansi, longueur, capacite);
  return TrouverOuCreerCopieUtilisateur(DepuisCp1252(octets.substr(1, longueur)));
}

Cardinal TXiCopieUtilisateur::CopieUtilisateurDeLoginCrypte(std::string_view octets) {
  if (octets.find_first_not_of('\0') == std::string_view::npos) return 0;
  return TrouverOuCreerCopieUtilisateur(DecrypterLogin(ConvertirAncienLoginCrypte(octets)));
}
