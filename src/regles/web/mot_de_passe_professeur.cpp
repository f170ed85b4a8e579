#include "regles/web/mot_de_passe_professeur.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "regles/droits/mots_de_passe.h"
#include "types/temps/dates.h"

namespace {

constexpr std::size_t kLongueurMax = 1000;  // each session that he opens keeps a copy

}  // namespace

bool EstMotDePasseProfesseurAcceptable(const TBaseXiCX& base, Cardinal ressource, std::string_view motDePasse) {
  const TypeRessource* lui = base.Ressource.TryGet(ressource);
  if (!lui || lui->Genre != TypeGenreRessource::Professeur) return false;
  const std::string minuscules = Minuscules(motDePasse);
  for (const std::string& connu : {lui->Nom, lui->Prenom, lui->Email, lui->NomJF, lui->Telephone.Fixe,
                                   lui->Telephone.Portable.Numero, DateEnChaine(lui->InfoNaissance.Date)}) {
    if (!connu.empty() && minuscules.find(Minuscules(connu)) != std::string::npos) return false;
  }
  const std::size_t longueur = LongueurUtf16(motDePasse);
  return longueur >= THttpParametres::GetLongueurMotDePasseProfesseur(base) && longueur <= kLongueurMax;
}
