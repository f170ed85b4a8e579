#include "domaine/droits/copie_groupe_utilisateur.h"
#include "domaine/droits/copie_utilisateur.h"
#include "regles/droits/administres.h"
#include "services/interfaces/administration/copies.h"
#include "services/service_cx.h"
#include "utilisateurs/base_xi_utilisateurs.h"

namespace {

// A copy outlives its original, with its name: articles still refer to it.
template <typename Copies>
void OublierLesDisparus(Copies& copies, const TXi& originaux) {
  for (const Cardinal copie : copies.NumerosArticles()) {
    if (!originaux.ExisteOuNul(copies.Get(copie).NoOriginal)) Champ(copies, &Copies::R::NoOriginal)(copie, 0);
  }
}

void SynchroniserGroupes(TXiCopieGroupeUtilisateur& copies, const TXiGroupeUtilisateurs& groupes) {
  using R = TypeCopieGroupeUtilisateur;
  for (const Cardinal groupe : groupes.ListeArticlesParIdent()) {
    const std::string& nom = groupes.Get(groupe).Nom;
    if (const Cardinal sienne = copies.GetCopieGroupeUtilisateurDeNoOriginal(groupe)) {
      Champ(copies, &R::Nom)(sienne, nom);
    } else if (const Cardinal homonyme = copies.GetCopieGroupeUtilisateurDeNom(nom)) {
      Champ(copies, &R::NoOriginal)(homonyme, groupe);
    } else {
      copies.Creer([&](R& copie) {
        copie.NoOriginal = groupe;
        copie.Nom = nom;
      });
    }
  }
  OublierLesDisparus(copies, groupes);
}

Cardinal CopieDuGroupeDe(const TServiceCX& c, Cardinal utilisateur) {
  const Cardinal groupe = TRequetesAdministreUtilisateur::GetGroupeUtilisateurDUtilisateur(c.Utilisateur, utilisateur);
  return groupe == 0 ? 0 : c.Base.CopieGroupeUtilisateur.GetCopieGroupeUtilisateurDeNoOriginal(groupe);
}

// Not that of a user who bears this name: it may be the login of another.
Cardinal CopieAReprendre(const TServiceCX& c, const std::string& nom) {
  if (nom.empty()) return 0;
  const TXiCopieUtilisateur& copies = c.Base.CopieUtilisateur;
  for (const Cardinal copie : copies.FIndexParNom.Egaux(nom)) {
    const auto* original = c.Utilisateur.BaseUtilisateurs().Utilisateur.TryGet(copies.Get(copie).NoOriginal);
    if (!original || original->NomUtilisateur != copies.Get(copie).Nom) return copie;
  }
  return 0;
}

void SynchroniserUtilisateur(TServiceCX& c, Cardinal original, bool nommeParSonLogin) {
  TXiCopieUtilisateur& copies = c.Base.CopieUtilisateur;
  const TypeUtilisateur& utilisateur = c.Utilisateur.BaseUtilisateurs().Utilisateur.Get(original);
  const std::string& nom = utilisateur.NomUtilisateur;
  Cardinal numero = copies.GetCopieUtilisateurDeNoOriginal(original);
  if (numero == 0 && nom.empty()) return;
  if (numero == 0) {
    numero = CopieAReprendre(c, nommeParSonLogin ? DecrypterLogin(utilisateur.LoginUtilisateur) : nom);
  }
  const Cardinal groupe = CopieDuGroupeDe(c, original);
  const auto remplir = [&](TypeCopieUtilisateur& copie) {
    copie.NoOriginal = original;
    copie.Nom = nom;
    copie.NoCopieGroupe = groupe;
  };
  const TypeCopieUtilisateur* copie = copies.TryGet(numero);
  if (!copie) {
    copies.Creer(remplir);
  } else if (copie->NoOriginal != original || copie->Nom != nom || copie->NoCopieGroupe != groupe) {
    copies.Modifier(numero, remplir);
  }
}

void SynchroniserLesCopies(TServiceCX& c, const TypeVersion& versionLue) {
  const TBaseXiUtilisateurs& comptes = c.Utilisateur.BaseUtilisateurs();
  if (comptes.Utilisateur.NombreArticles() == 0) return;  // not loaded: it has a supervisor at least
  SynchroniserGroupes(c.Base.CopieGroupeUtilisateur, comptes.GroupeUtilisateurs);
  const bool nommesParLeurLogin = VersionInferieureATableau(versionLue, {8, 0, 0, 0});
  for (const Cardinal utilisateur : comptes.Utilisateur.ListeArticlesParIdent()) {
    SynchroniserUtilisateur(c, utilisateur, nommesParLeurLogin);
  }
  TXiCopieUtilisateur& copies = c.Base.CopieUtilisateur;
  OublierLesDisparus(copies, comptes.Utilisateur);
  for (const Cardinal copie : copies.NumerosArticles()) {
    if (c.Base.CopieGroupeUtilisateur.ExisteOuNul(copies.Get(copie).NoCopieGroupe)) continue;
    Champ(copies, &TypeCopieUtilisateur::NoCopieGroupe)(copie, 0);
  }
}

}  // namespace

void Definir(IServiceAdministreUtilisateur& s, TServiceCX& c) {
  s.Synchroniser = std::bind_front(SynchroniserLesCopies, std::ref(c));
}
