// New courses, made from nothing or as copies.

#include "domaine/cours/matiere.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/parametres/temps.h"
#include "regles/affichage/textes.h"
#include "regles/droits/protections.h"
#include "services/cours/familles/relations.h"
#include "services/cours/proprietes/proprietes.h"
#include "services/disponibilites/disponibilites.h"
#include "services/verification/verification.h"

namespace {

// Copies one course, with its sons, into some weeks. The copy is not placed and belongs to the connected user.
class Duplication {
 public:
  Duplication(TServiceCX& service, TypeDomaine domaine) : c(service), FBase(service.Base), FDomaine(domaine) {}

  // 0 when nothing of it lies in these weeks.
  Cardinal DupliquerCours(Cardinal source) {
    // The 0 marks the top of the copy: it is linked to no father, and it alone receives the
    // protections.
    const Cardinal copie = DupliquerCoursRecursif(source, 0);
    if (copie == 0) return 0;
    const Cardinal compacte = CompacterCours(c, copie);
    // CompacterCours may answer another number than `copie`, so the repair and the test work on
    // the number it gives.
    for (const Cardinal cours : FilsOuCoursSeul(FBase, compacte)) ReparerGroupesDuCours(c, cours);
    VerifierContexte(TesterCoursNumero(c, compacte));
    return copie;
  }

 private:
  // Copies the course, then its sons under the new father. `pere` is the number of the copied
  // father, not of the source's father. A course with no session in the weeks, or without a
  // resource that the user may access, gives 0 and creates nothing.
  Cardinal DupliquerCoursRecursif(Cardinal source, Cardinal pere) {
    const TypeCours contenu = ContenuDeLaCopie(source, pere);
    if (contenu.NombreSemaines == 0 || !DuplicationPossible(source)) return 0;
    const Cardinal copie = FBase.Cours.Creer([&](TypeCours& neuf) { neuf = contenu; });
    ModifierMemoCours(c, copie, std::string(StrMemoCoursNumero(FBase, source)));
    if (pere != 0) CreerRelationParenteCours(c, pere, copie);
    // A son has the availabilities of his father, so nothing is copied for him, even when he is
    // copied alone.
    if (!FBase.Cours.EstFils(source)) CopierPlacesDesDisponibilitesCours(c, source, copie);
    if (contenu.EstPere()) {
      // The answer is ignored: a son that gives 0 is left out and the others are still copied.
      for (const Cardinal fils : FBase.RelationParenteCours.ListeFils(source)) DupliquerCoursRecursif(fils, copie);
      // Needs the sons and their relations in place, so it follows the loop.
      MAJRelationsCoursPourPere(c, copie);
    } else {
      DupliquerRelations(source, copie);
    }
    if (pere == 0) DupliquerProtections(source, copie);
    return copie;
  }

  // Separate links give one visit per relation, which lets DupliquerRelations keep several ranks
  // for one resource. What is protected for the connected user is dropped here, so it neither
  // reaches the copy nor makes it possible.
  Visites RessourcesAccessibles(Cardinal cours, TypeDomaine semaines) const {
    Visites visites = RessourcesDuCours(FBase, cours, kToutesRessources, semaines, Liens::Separes);
    std::erase_if(visites, [&](const Visite& visite) {
      return RessourceEstProtegeePourUtilisateurConnecte(FBase, c.Utilisateur, visite.Ressource);
    });
    return visites;
  }

  // One accessible resource within the common weeks is enough; a course without resources is not
  // copied.
  bool DuplicationPossible(Cardinal source) const {
    return !RessourcesAccessibles(source, FBase.Cours.Get(source).DomainePotentiel & FDomaine).empty();
  }

  // Of a mobile course.
  Cardinal NbSemainesDuplication(Cardinal numero) const {
    const TypeCours& cours = FBase.Cours.Get(numero);
    // What is placed counts by its real weeks: sessions in weeks 2, 4 and 9 give 2 when the copy
    // covers weeks 1 to 5.
    if (cours.EstPlace() && !cours.EstPere()) return (cours.DomaineCours & FDomaine).NombreSemaines();
    // A father starts from 0 because his sessions are the sum of those of his sons; his own count
    // would add them twice.
    Cardinal seances = cours.EstPere() ? 0 : cours.NombreSemaines;
    for (const Cardinal fils : FBase.RelationParenteCours.ListeFils(numero)) seances += NbSemainesDuplication(fils);
    if (FBase.Cours.EstCumulable(numero)) return seances;
    // At most one session per week: 8 sessions copied into weeks 1 to 5 become 5, while a
    // cumulable course has already returned 8.
    return std::min(seances, (cours.DomainePotentiel & FDomaine).NombreSemaines());
  }

  // Builds the article in memory without touching the base. For a son, the copied father must
  // already exist, as his potential weeks are read from the base.
  TypeCours ContenuDeLaCopie(Cardinal source, Cardinal pere) const {
    TypeCours copie = FBase.Cours.Get(source);
    copie.DomainePotentiel &= FDomaine;
    if (copie.CoursMobile) {
      // Asked of the source, since the copy has no article or sons yet.
      copie.NombreSemaines = NbSemainesDuplication(source);
      copie.DomaineCours = {};
      // Sons share the potential weeks of their father, so the son's own cut is replaced.
      if (pere != 0) copie.DomainePotentiel = FBase.Cours.Get(pere).DomainePotentiel;
    } else {
      // A course that is not mobile meets in all its potential weeks: 1 to 10 cut to 3 to 6 gives
      // these four weeks and 4 sessions.
      copie.DomaineCours = copie.DomainePotentiel;
      copie.NombreSemaines = copie.DomaineCours.NombreSemaines();
    }
    // A son copied without his father becomes a simple course and drops the compactability that he
    // had in the family.
    if (pere == 0 && !copie.EstPere()) {
      copie.ParenteCours = TypeParenteCours::CoursSimple;
      copie.Compactabilite = {};
    }
    // The copy must not keep the source's memo number; DupliquerCoursRecursif writes the text anew
    // after creation.
    copie.Ident = copie.NumeroMemo = copie.Familles = 0;
    copie.Etat = TypeEtatCours::APoser;
    // Goes with the state APoser: a course that waits to be placed has no place in the grid.
    copie.Place = FBase.ParametresTemps->NONPLACE;
    copie.Proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
    return copie;
  }

  void DupliquerRelations(Cardinal source, Cardinal copie) {
    Presences presences;
    for (const Visite& visite : RessourcesAccessibles(source, FBase.Cours.Get(copie).DomainePotentiel)) {
      // Each relation adds a rank, so a resource present through two rooms keeps two sets of
      // weeks.
      presences[visite.Ressource].push_back(visite.Domaine);
    }
    EcrirePresences(c, copie, presences);
  }

  // Whoever could change the course can change the copy, its former owner too.
  void DupliquerProtections(Cardinal source, Cardinal copie) {
    // A user without access to the source still owns the copy, but the rights of others are not
    // carried over.
    if (CoursEstProtegePourUtilisateurConnecte(FBase, c.Utilisateur, source)) return;
    const IServiceCours& service = c.Acceder<IServiceCours>();
    const TypeAdministre proprietaire{TypeGenreAdministre::User, FBase.Cours.Get(copie).Proprietaire};
    for (const Cardinal protection : FBase.ProtectionCours.NumerosArticlesDeCoursNumero(source)) {
      const TypeAdministre admis = FBase.ProtectionCours.Get(protection).Administre;
      if (admis != proprietaire) service.CreerProtection(copie, admis.Genre, admis.NumeroAdministre);
    }
    // Asked after the loop, because a protection copied there may already admit the former owner;
    // 0 means that the source had none.
    const Cardinal ancien = FBase.Cours.Get(source).Proprietaire;
    if (ancien != 0 && CoursEstProtegePourCopieUtilisateur(FBase, c.Utilisateur, copie, ancien)) {
      service.CreerProtection(copie, TypeGenreAdministre::User, ancien);
    }
  }

  TServiceCX& c;
  TBaseXiCX& FBase;
  const TypeDomaine FDomaine;
};

}  // namespace

void DefinirCreationDesCours(IServiceCours& s, TServiceCX& c) {
  s.Creer = [&s, &c](Cardinal matiere, Cardinal duree, const TCardinalDynArray& ressources,
                     const std::vector<TypeDomaine>& presences, bool variable, TypeDomaine domaineCours,
                     TypeDomaine domainePotentiel, Integer nombreSemaines, bool mobile, bool cumulable,
                     const TypeOptionsOrdreCours& options, Cardinal& cree) {
    const auto garde = OperationSurCours(c, TO_CoursCreation);
    // Resources and weeks are paired by rank, so both lists must have the same length; an empty
    // pair needs the option that allows it.
    VerifierContexte(ressources.size() == presences.size() &&
                     (!ressources.empty() || options.Contient(OOC_AutoriserCoursSansRessource)));
    c.Base.Matiere.VerifierReference(matiere, false);
    const Cardinal numero = c.Base.Cours.Creer([&](TypeCours& cours) {
      cours.NumeroMatiere = matiere;
      cours.Duree = duree;
      cours.AnciennePlace = cours.Place;
      // Keeps the weeks within the complete domain, whatever the caller passes.
      cours.DomaineCours = domaineCours & TypeDomaine::Complet();
      cours.DomainePotentiel = domainePotentiel & TypeDomaine::Complet();
      cours.NombreSemaines = static_cast<Cardinal>(nombreSemaines);
      cours.CoursMobile = mobile;
      cours.Fractionnement = FractionnementDemande(variable, cumulable);
      cours.Proprietaire = c.Base.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
    });
    for (std::size_t i = 0; i < ressources.size(); ++i) {
      Cardinal relation = 0;
      s.CreerRelationCours(numero, ressources[i], presences[i], true, relation);
    }
    // Tested after the relations are written, so that the test sees the course with its resources.
    VerifierContexte(TesterCoursNumero(c, numero));
    cree = numero;
  };

  s.DupliquerTableau = [&c](const TCardinalDynArray& cours, TypeDomaine domaine, TCardinalDynArray& copies,
                            TypeOptionOperationTableau option) {
    // A course with nothing to copy adds 0 to `copies`, while one that throws adds no entry; ranks
    // in `copies` may therefore differ from those in `cours`.
    return TableauDeCours(c, TO_CoursDuplication, cours, option,
                          [&](Cardinal source) { copies.push_back(Duplication(c, domaine).DupliquerCours(source)); });
  };
}
