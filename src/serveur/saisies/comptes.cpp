#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "regles/droits/mots_de_passe.h"
#include "serveur/saisies/saisie.h"
#include "services/interfaces/eleves/eleve.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/ressource.h"

namespace {

constexpr Texte RS_MotDePasseInacceptable{"Saisie_RS_MotDePasseInacceptable",
                                          "Ce mot de passe est trop court ou trop long, ou contient une information "
                                          "qui vous concerne : choisissez-en un autre."};
constexpr Texte RS_MotDePasseRemplace{
    "Saisie_RS_MotDePasseRemplace",
    "Votre mot de passe a été changé entre-temps : connectez-vous avec le nouveau, puis choisissez-en un autre."};
constexpr Texte RS_IdentifiantCASPris{"Saisie_RS_IdentifiantCASPris",
                                      "L'identifiant \"%s\" du portail est déjà celui de quelqu'un d'autre."};

// Whoever signed in with an older password may have sent this before the site had heard of the new one.
bool ConnaitMotDePasse(const Saisie& s, Cardinal professeur) {
  const std::string connus = Saisie::Chaine(s.Document.child("MotDePasseConnus"));
  const std::string actuel = Md5().Ajouter(s.Base.Ressource.Get(professeur).MotDePasse).EnHexa();
  return connus.empty() || connus.find(actuel) != std::string::npos;
}

// The services say nothing when the login is taken.
template <typename Service, typename Table>
void DonnerIdentifiantCAS(const Saisie& s, const Table& table, Cardinal numero) {
  const std::string login = s.Document.child("login").text().get();
  ExigerBienFormee(!login.empty() && EstUtf8(login));
  Reussir(s.Service<Service>().ModifierIdentifiantCAS(numero, login));
  if (ComparerTextes(table.Get(numero).IdentifiantCAS, login) != 0) RefuserSaisie(RS_IdentifiantCASPris(login));
}

}  // namespace

void SaisirMotDePasse(const Saisie& s) {
  const Cardinal professeur = s.Professeur();
  const std::string motDePasse = Saisie::Chaine(s.Document.child("MotDePasseNouveau"));
  Exiger(ConnaitMotDePasse(s, professeur), RS_MotDePasseRemplace);
  Exiger(EstMotDePasseProfesseurAcceptable(s.Base, professeur, motDePasse), RS_MotDePasseInacceptable);
  Reussir(s.Service<IServiceProfesseur>().ModifierMotDePasse(professeur, motDePasse));
}

void SaisirIdentiteCAS(const Saisie& s) {
  const Saisie::Noeud utilisateur = s.Unique("Utilisateur");
  if (Saisie::Genre(utilisateur) == RessourceInternetEtudiants) {
    return DonnerIdentifiantCAS<IServiceEleve>(s, s.Base.Eleve, Saisie::Article(s.Base.Eleve, utilisateur));
  }
  ExigerBienFormee(Saisie::Genre(utilisateur) == RessourceInternetEnseignants);
  DonnerIdentifiantCAS<IServiceRessource>(s, s.Base.Ressource,
                                          s.Ressource(utilisateur, {TypeGenreRessource::Professeur}));
}
