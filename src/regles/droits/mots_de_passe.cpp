/*
 * Answers three questions: the least length that the teachers' space asks of a password, the text
 * of a resource's password, in clear or masked, and whether a teacher may take a new one. The last
 * compares the password with the teacher's own record, then with the length from the settings.
 */
#include "regles/droits/mots_de_passe.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "domaine/web/publication_sur_internet.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

// The settings form a tree: the category of the space is found under parent 0, then the length
// under that category's own number. An entry of another type counts as missing.
Cardinal THttpParametres::GetLongueurMotDePasseProfesseur(const TBaseXiCX& base) {
  const TXiPublicationSurInternet& reglages = base.PublicationSurInternet;
  const auto* espace =
      reglages.TryGet(reglages.NumeroArticleDIdentPereNomEtIndice(0, "Espace", HttpEspace_Enseignants));
  if (!espace || espace->TypeVariable != TypeHttpCategorie) return 0;
  const auto* reglage =
      reglages.TryGet(reglages.NumeroArticleDIdentPereNomEtIndice(espace->Ident, "LongueurMotDePasse", 0));
  if (!reglage || reglage->TypeVariable != TypeHttpCardinal) return 0;
  return EnNombre<Cardinal>(SansBlancsAutour(reglage->Valeur)).value_or(0);
}

std::string MotDePasseRessource(const TBaseXiCX& base, Cardinal numero, Lisibilite lisibilite) {
  const TypeRessource* ressource = base.Ressource.TryGet(numero);
  std::string motDePasse = ressource ? ressource->MotDePasse : "";
  if (lisibilite == Lisibilite::Masque) TMethodesChaine::Masquer(motDePasse, '*');
  return motDePasse;
}

bool EstMotDePasseProfesseurAcceptable(const TBaseXiCX& base, Cardinal ressource, std::string_view motDePasse) {
  constexpr std::size_t kLongueurMax = 1000;  // each session that he opens keeps a copy
  const TypeRessource* lui = base.Ressource.TryGet(ressource);
  if (!lui || lui->Genre != TypeGenreRessource::Professeur) return false;
  const std::string minuscules = Minuscules(motDePasse);
  for (const std::string& connu : {lui->Nom, lui->Prenom, lui->Email, lui->NomJF, lui->Telephone.Fixe,
                                   lui->Telephone.Portable.Numero, DateEnChaine(lui->InfoNaissance.Date)}) {
    // Case is set aside on both sides, so a name "Roc" refuses "xROC9". Empty fields are skipped,
    // since an empty text is found in every password.
    if (!connu.empty() && minuscules.find(Minuscules(connu)) != std::string::npos) return false;
  }
  // Counted in UTF-16 units: a character outside the basic plane counts for two.
  const std::size_t longueur = LongueurUtf16(motDePasse);
  return longueur >= THttpParametres::GetLongueurMotDePasseProfesseur(base) && longueur <= kLongueurMax;
}
