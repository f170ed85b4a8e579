// What each remedy of the consistency tests does.

#include "domaine/cours/disponibilite_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/droits/protection_ressource.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/liens_partie.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "services/articles.h"
#include "services/cours/cours.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/planning/temps.h"
#include "services/interfaces/ressources/publics.h"
#include "services/verification/verification.h"

namespace {

// Each call throws when it is refused.
struct Reparateur {
  // --- Courses

  void operator()(const remede::RecrireCours& r) const {
    // The marks are saved before the content is replaced, and put back after it. MarquerCause
    // writes them on the stored course before the remedy runs, while r.Contenu is a whole course
    // that need not hold them, so a plain assignment could lose the cause just recorded.
    base.Cours.Modifier(r.Cours, [&](TypeCours& cours) {
      const TypeCausesReparation marques = cours.CauseReparation;
      cours = r.Contenu;
      cours.CauseReparation = marques;
    });
  }
  // A father without a son keeps his weeks: the next test makes him a simple course.
  void operator()(const remede::CompacterCours& r) const {
    if (base.RelationParenteCours.NombreDeFils(r.Pere) > 0) CompacterCours(c, r.Pere);
  }
  void operator()(const remede::SupprimerCours& r) const {
    // A locked course goes back to the state Pose first, so that the deletion below does not meet
    // a lock.
    if (base.Cours.EstVerrouille(r.Cours)) Champ(base.Cours, &TypeCours::Etat)(r.Cours, TypeEtatCours::Pose);
    // Must stay a named local: it has to live until the deletion has returned.
    const PlacementEnCours sansSuite(c);
    c.Acceder<IServiceCours>().SupprimerTableau({r.Cours}, TypeDomaine::Complet(), false, {}, kAnnulerSiErreur);
  }
  void operator()(const remede::SortirDeLaGrille& r) const {
    // No place is given. The state APoser over the complete domain takes the course out of the
    // grid in all its weeks.
    PoserCours(c, r.Cours, {.Etat = TypeEtatCours::APoser, .DomaineChoisi = TypeDomaine::Complet()});
  }
  void operator()(const remede::SupprimerParente& r) const { base.RelationParenteCours.DetruireCS(r.Relation); }
  void operator()(const remede::ModifierRelationCours& r) const {
    c.Acceder<IServiceCours>().ModifierRelationCours(r.Relation, r.Domaine);
  }
  void operator()(const remede::SupprimerRelationCours& r) const {
    c.Acceder<IServiceCours>().SupprimerRelationCours(r.Relation, true);
  }
  void operator()(const remede::RefaireRelationsDuPere& r) const { MAJRelationsCoursPourPere(c, r.Pere); }

  // --- Availabilities

  void operator()(const remede::EcrireDisponibilite& r) const {
    // The number 0 stands for an availability that does not exist yet; another number has its
    // content replaced where it is.
    if (r.Numero != 0) return Table(r.Table).ModifierCS(r.Numero, r.Contenu);
    Table(r.Table).Creer([&](TypeDisponibilite& neuve) {
      neuve = r.Contenu;
      // The content may bring the identity of the availability it was copied from, and the new one
      // must not share it.
      neuve.Ident = 0;
    });
  }
  void operator()(const remede::SupprimerDisponibilite& r) const { Table(r.Table).DetruireCS(r.Numero); }

  // --- Resources

  void operator()(const remede::SupprimerRessource& r) const { Ressources().Supprimer(r.Ressource); }
  void operator()(const remede::NommerParLeCode& r) const {
    // The code is tried as the name first. If that makes a namesake or the base refuses it, the
    // fixed name below is written without going through Accepte, and a refusal there makes the
    // whole remedy fail.
    if (Accepte(r.Ressource, [](TypeRessource& ressource) { ressource.Nom = ressource.Code; })) return;
    Champ(base.Ressource, &TypeRessource::Nom)(r.Ressource, "##Récupération§§");
  }
  void operator()(const remede::EffacerPrenom& r) const {
    const std::string nom = base.Ressource.Get(r.Ressource).Nom;
    // The first try keeps the name whole; the next ones add a rank until one is accepted. "Martin"
    // gives "Martin", then "Martin_2", and so on up to "Martin_999". The name is cut to 26 UTF-16
    // units before the suffix, which takes at most 4 more, so a numbered name never exceeds 30.
    // Each try starts again from the stored name, so suffixes do not pile up.
    for (int rang = 1; rang <= 999; ++rang) {
      const std::string essai = rang == 1 ? nom : std::string(CouperUtf16(nom, 26)) + '_' + std::to_string(rang);
      if (Accepte(r.Ressource, [&](TypeRessource& ressource) {
            ressource.Nom = essai;
            ressource.Prenom = "";
          }))
        return;
    }
    // With all 999 tries refused, throwing is what makes AppliquerRemede answer false; a plain
    // return would count as a repair.
    Refuser<TResultatBaseModificationElementImpossible>();
  }
  void operator()(const remede::CreerPartitionSansNom& r) const {
    Cardinal partition = 0;
    c.Acceder<IServicePartition>().Creer("", r.Classe, partition);
  }
  void operator()(const remede::LibererAcces& r) const {
    Champ(base.Ressource, &TypeRessource::Protection)(r.Salle, TypeProtectionAcces::AccesLibre);
  }
  void operator()(const remede::EnleverProtection& r) const { Ressources().SupprimerProtectionNumero(r.Protection); }
  void operator()(const remede::CreerRelationRessources& r) const {
    Cardinal relation = 0;
    Ressources().CreerRelationRessources(r.Contenant, r.Contenu, relation, false);
  }
  void operator()(const remede::SupprimerRelationRessources& r) const {
    c.Acceder<IServiceRelationRessources>().Supprimer(r.Relation);
  }
  void operator()(const remede::SeparerRessources& r) const {
    Ressources().SupprimerRelationsEntreLesRessources(r.Mere, r.Partie);
  }
  void operator()(const remede::SupprimerLienPartie& r) const {
    // A copy, since the link is deleted by its two resources and both numbers are needed for the
    // call.
    const TypeLiensPartie lien = base.LiensPartie.Get(r.Lien);
    Ressources().SupprimerLien(lien.NumeroRessource1, lien.NumeroRessource2, true);
  }

  // --- The rest

  void operator()(const remede::SupprimerRelationFamille& r) const {
    c.Acceder<IServiceFamille>().SupprimerTableauRelationsFamille({r.Relation}, kAnnulerSiErreur);
  }
  void operator()(const remede::ModifierPlaceDemiJournee& r) const {
    c.Acceder<IServiceDemiPension>().ModifierPlaceDemiJournee(r.Place);
  }

  const IServiceRessource& Ressources() const { return c.Acceder<IServiceRessource>(); }
  // Both tables are handled through their common base type, so one pair of remedies serves courses
  // and resources.
  TXiDisponibilite& Table(remede::Disponibilites table) const {
    if (table == remede::Disponibilites::DeCours) return base.DisponibiliteCours;
    return base.DisponibiliteRessource;
  }
  // Not when it would get a namesake.
  bool Accepte(Cardinal ressource, const std::function<void(TypeRessource&)>& changer) const {
    // The change is made on a copy, so a refused try leaves the stored resource as it was and the
    // caller can go on to another. A change that leaves kind, name, first name and code as they
    // were finds the resource itself in the index, and counts as refused too.
    TypeRessource r = base.Ressource.Get(ressource);
    changer(r);
    return base.Ressource.FIndexParGenreEtNomEtPrenomEtCode.Trouver(r.Genre, r.Nom, r.Prenom, r.Code) == 0 &&
           c.Reussit([&] { base.Ressource.ModifierCS(ressource, r); });
  }

  TServiceCX& c;
  // Must stay declared after c, from which it is initialised; AppliquerRemede gives c alone.
  TBaseXiCX& base = c.Base;
};

}  // namespace

bool AppliquerRemede(TServiceCX& c, const Remede& remede) {
  // The visit picks the overload by the type held, so a new kind of remedy does not compile until
  // Reparateur has an operator for it. Reussit turns what the operator throws into false.
  return c.Reussit([&] { std::visit(Reparateur{c}, remede); });
}
