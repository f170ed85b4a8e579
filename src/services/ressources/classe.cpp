/*
 * Fills in the operations on classes: creation, full names, the links that depend on the pupils,
 * and the preferred diplomas of teachers. Definir first calls the overload for the base interface,
 * then assigns its own operations, which work on the tables of the one base held by the context.
 * Changing the links of a class writes its flag and then the links themselves. Removing all the
 * diplomas of a teacher goes through the function that removes one.
 */
#include "domaine/ressources/libelle_classe.h"
#include "domaine/ressources/relation_professeur_diplome.h"
#include "regles/ressources/liens.h"
#include "services/interfaces/ressources/publics.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

IResultat LierSelonEleves(TServiceCX& c, Cardinal classe, bool selonEleves) {
  TBaseXiCX& base = c.Base;
  c.Exiger(TypeDroit::ModificationDeDiplome);
  VerifierModifiable(base.Ressource, classe);
  if (base.Ressource.Get(classe).Genre != Classe) return std::make_shared<TResultatBaseContexteIncorrect>();
  // An unchanged flag ends the operation here, and the links are not gone through again. The null
  // result stands for success.
  if (base.Ressource.Get(classe).LiensSelonEleves == selonEleves) return nullptr;
  base.Ressource.Modifier(classe, [&](TypeRessource& ressource) { ressource.LiensSelonEleves = selonEleves; });
  selonEleves ? RendreObligatoiresLiensDeClasse(base, classe)
              : RendreFacultatifs(base, ListeLiensPartieDeClasse(base, classe));
  return nullptr;
}

}  // namespace

Cardinal VerifierDiplomePreferentiel(const TServiceCX& c, Cardinal professeur, Cardinal diplome) {
  c.Exiger(TypeDroit::ModificationDeProf);
  VerifierModifiableDuGenre(c.Base.Ressource, professeur, {Professeur});
  VerifierModifiableDuGenre(c.Base.Ressource, diplome, kClassesEtParties);
  // Answers 0 when the teacher and the diploma are not linked, which the removal below takes as
  // nothing to do.
  return c.Base.RelationProfesseurDiplome.NumeroArticleDeProfesseurDiplome(professeur, diplome);
}

void SupprimerDiplomePreferentielProfesseur(TServiceCX& c, Cardinal professeur, Cardinal diplome) {
  const Cardinal relation = VerifierDiplomePreferentiel(c, professeur, diplome);
  if (relation != 0) c.Base.RelationProfesseurDiplome.DetruireCS(relation);
}

void DefinirLibellesDesClasses(IServiceRessource& s, TServiceCX& c) {
  // This is itself a reference, so the lambdas stay bound to the table after the function returns.
  TXiLibelleClasse& libelles = c.Base.LibelleClasse;
  s.AjouterLibelleClasse = [&](Cardinal classe, const std::string& nom, bool pourCreation, Cardinal& article) {
    const TypeGenreRessource genre = VerifierGenre(c.Base.Ressource, classe, kClassesEtParties);
    // The right depends both on the gesture and on the kind, so the kind is established first.
    ExigerDroitDuGenre(c, pourCreation ? Geste::Creation : Geste::Modification, genre);
    article = PoserNomComplet(libelles, libelles.NumeroArticleDeClasseNumero(classe), &TypeLibelleClasse::NumeroClasse,
                              classe, nom);
  };
  s.EffacerLibelleClasse = [&](Cardinal classe) {
    ExigerDroitDuGenre(c, Geste::Modification, VerifierGenre(c.Base.Ressource, classe, kClassesEtParties));
    if (const Cardinal article = libelles.NumeroArticleDeClasseNumero(classe)) libelles.DetruireCS(article);
  };
}

void Definir(IServiceClasse& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  // The cast picks the overload for the base interface; without it, this function would call
  // itself.
  Definir(static_cast<IServiceRessource&>(s), c);

  s.Creer = [&c](const std::string& code, const std::string& nom, Cardinal effectif, Cardinal& cree) {
    cree = CreerRessource(c, {.Genre = Classe, .Code = code, .Nom = nom, .Effectif = effectif});
  };
  s.ModifierLiensSelonEleves = std::bind_front(LierSelonEleves, std::ref(c));
  // Built from the operation assigned just above, so that one must come first.
  s.ModifierLiensSelonElevesDuTableauDeClasses = c.EnTableau(s.ModifierLiensSelonEleves);
  s.ModifierLiensAutresClasses = [&base](bool selonEleves) {
    selonEleves ? RendreObligatoiresLiensEntreMeres(base)
                : RendreFacultatifs(base, ListeLiensPartieEntreClassesDifferentes(base));
  };
  s.SupprimerDiplomePreferentiel = [&](Cardinal professeur) {
    VerifierModifiableDuGenre(base.Ressource, professeur, {Professeur});
    for (const Cardinal diplome : base.RelationProfesseurDiplome.NumerosDiplomesDeProfesseurNumero(professeur)) {
      SupprimerDiplomePreferentielProfesseur(c, professeur, diplome);
    }
  };
}
