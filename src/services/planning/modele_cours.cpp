/*
 * Creates, edits and deletes lesson models and the list of users and groups attached to each. That
 * list is made of ProtectionModeleCours rows, and its removals go through
 * SupprimerProtectionsDuModele, with a predicate to choose the rows or without one to empty the
 * list. Apart from creation, the operations first check that the model may be modified or deleted.
 */
#include "services/interfaces/cours/modele_cours.h"

#include "domaine/cours/modele_cours.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_modele_cours.h"
#include "services/service_cx.h"

namespace {

void SupprimerProtectionsDuModele(TBaseXiCX& base, Cardinal modele, auto concernee) {
  TXiProtectionModeleCours& protections = base.ProtectionModeleCours;
  for (const Cardinal protection : protections.NumerosArticlesDeModeleCoursNumero(modele)) {
    if (concernee(protections.Get(protection).Administre)) protections.DetruireCS(protection);
  }
}

void SupprimerProtectionsDuModele(TBaseXiCX& base, Cardinal modele) {
  SupprimerProtectionsDuModele(base, modele, [](const TypeAdministre&) { return true; });
}

// A group stands for its members.
void AjouterAdministreAuModele(TBaseXiCX& base, Cardinal modele, TypeGenreAdministre genre, Cardinal numero) {
  using enum TypeGenreAdministre;
  VerifierModifiable(base.ModeleCours, modele);
  if (base.ProtectionModeleCours.LeModeleALAdministreNumeroEtGenre(modele, numero, genre)) return;
  SupprimerProtectionsDuModele(base, modele, [&](const TypeAdministre& admis) {
    // Tested in this order so that the user copy is read only for a row that holds a user. Adding
    // group 2 deletes the rows of users whose group is 2 and keeps that of a user of group 3;
    // adding a user deletes nothing.
    return genre == Grp && admis.Genre == User &&
           base.CopieUtilisateur.Get(admis.NumeroAdministre).NoCopieGroupe == numero;
  });
  base.ProtectionModeleCours.Creer([&](TypeProtectionModeleCours& r) {
    r.NumeroModeleCours = modele, r.Administre = {genre, numero};
  });
}

}  // namespace

void Definir(IServiceModeleCours& s, TServiceCX& c) {
  using R = TypeModeleCours;
  TBaseXiCX& base = c.Base;
  TXiModeleCours& modeles = base.ModeleCours;

  s.Creer = [&modeles](const std::string& nom, Cardinal& cree) { cree = modeles.Creer([&](R& r) { r.Nom = nom; }); };
  s.ModifierNom = Champ(modeles, &R::Nom, VerifierModifiable);
  s.ModifierProprietaireModele = Champ(modeles, &R::ProprietaireModele, VerifierModifiable);
  s.ModifierProprietaireModeleTableau = c.EnTableau(s.ModifierProprietaireModele);
  s.ModifierTypologieCours = Champ(modeles, &R::NumeroTypologie, VerifierModifiable);
  s.ModifierPonderation = Champ(modeles, &R::NumeroPonderation, VerifierModifiable);
  s.ModifierSiteCours = Champ(modeles, &R::NumeroSite, VerifierModifiable);
  s.ModifierEffectif = Champ(modeles, &R::Effectif, VerifierModifiable);
  s.ModifierMemoCours = Champ(modeles, &R::Memo, VerifierModifiable);
  s.ModifierPlacement = [&modeles](Cardinal modele, bool mobile, TypeGenreFractionnement fractionnement) {
    VerifierModifiable(modeles, modele);
    modeles.Modifier(modele, [&](R& r) {
      r.CoursMobile = mobile;
      r.Fractionnement = fractionnement;
    });
  };

  s.ModifierProtectionCours = [&modeles](Cardinal modele, TypeProtectionAcces protection) {
    VerifierModifiable(modeles, modele);
    if (modeles.Get(modele).ProtectionCours == protection) return;
    modeles.Modifier(modele, [&](R& r) {
      r.ProtectionCours = protection;
      // Choosing AccesProtege turns the limit on. Any other protection leaves it as it was, so
      // going back does not turn it off.
      r.AccesLimiteUtilProfil |= protection == TypeProtectionAcces::AccesProtege;
    });
  };
  s.ModifierAccesLimiteUtilProfil = [&base, &modeles](Cardinal modele, bool limite) {
    VerifierModifiable(modeles, modele);
    if (modeles.Get(modele).AccesLimiteUtilProfil == limite) return;
    modeles.Modifier(modele, [&](R& r) { r.AccesLimiteUtilProfil = limite; });
    // Turning the limit off keeps the list, and asking for a limit already in force has returned
    // before this point.
    if (limite) SupprimerProtectionsDuModele(base, modele);
  };
  // bind_front stores its arguments by value, hence the reference wrapper around the base.
  s.AjouterAdministre = std::bind_front(AjouterAdministreAuModele, std::ref(base));
  s.EnleverAdministre = [&base](Cardinal modele, TypeGenreAdministre genre, Cardinal numero) {
    VerifierModifiable(base.ModeleCours, modele);
    SupprimerProtectionsDuModele(base, modele, [&](const TypeAdministre& admis) {
      // Kind and number must both match, since a number alone does not tell a user from a group.
      return admis == TypeAdministre{genre, numero};
    });
  };

  s.Supprimer = [&base](Cardinal modele) {
    VerifierSupprimable(base.ModeleCours, modele);
    // After the check, so that a refused deletion keeps the list, and before the model that the
    // rows name.
    SupprimerProtectionsDuModele(base, modele);
    base.ModeleCours.DetruireCS(modele);
  };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
