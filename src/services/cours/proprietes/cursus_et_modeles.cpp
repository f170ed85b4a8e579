// What a course gets from elsewhere: its curricula, and the properties of a model.

#include "domaine/cours/modele_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/cursus/relation_cours_cursus.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/droits/protection_modele_cours.h"
#include "domaine/parametres/site.h"
#include "services/articles.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

// To a course, or to the whole family of a son. The first failure is thrown.
class ApplicationDeModele {
 public:
  // Members are set in the order of their declaration, not of this list: FBase must stay before
  // FModele and FCours, and FCours before FParSesFils, which reads it.
  ApplicationDeModele(TServiceCX& c, Cardinal cours, Cardinal modele, TypeDomaine domaine)
      : FBase(c.Base),
        FService(c.Acceder<IServiceCours>()),
        FNumeroModele(modele),
        FModele(FBase.ModeleCours.Get(modele)),
        FCours(TRequetesCours::NumeroPere(FBase, cours)),
        FParSesFils(FCours != cours),
        FDomaine(domaine) {}

  void AppliquerType() { SurDomaine(FService.ModifierTypologieTableau, FModele.NumeroTypologie); }

  void AppliquerProprietesPlacement() {
    const bool fractionnable = FModele.Fractionnement != TypeGenreFractionnement::NonFractionnable;
    const bool superposable = FModele.Fractionnement == TypeGenreFractionnement::Superposable;
    // The sum of two flags, 0 to 2: a mobile model gives 1, a mobile and superposable one 1 + 1 =
    // 2. It relies on the order of the values of TypeMobiliteCours.
    const auto mobilite = static_cast<TypeMobiliteCours>(FModele.CoursMobile + superposable);
    // A model that is neither mobile nor fractionnable asks for nothing here, and the course keeps
    // what it has.
    if (!FModele.CoursMobile && !fractionnable) return;
    if (CoursEstFractionnable(FBase, FCours) == fractionnable && MobiliteCours(FBase, FCours) == mobilite) return;
    // Goes to the whole family, without regard to FDomaine, as does the effectif below.
    FService.ModifierProprietesPlacementTableau({FCours}, fractionnable, mobilite, kAnnulerSiErreur);
  }

  void AppliquerLeReste() {
    SurDomaine(FService.ModifierPonderationTableau, FModele.NumeroPonderation);
    SurDomaine(FService.ModifierPonderationT2Tableau, FModele.NumeroPonderation);
    if (FBase.ParametresSite->SitesActifs()) SurDomaine(FService.ModifierSiteTableau, FModele.NumeroSite);
    FService.ModifierEffectifTableau({FCours}, FModele.Effectif, kAnnulerSiErreur);
    SurDomaine(FService.ModifierMemoTableau, FModele.Memo);
    if (FModele.ProtectionCours == TypeProtectionAcces::AccesProtege) Proteger();
  }

 private:
  // The change of one son may merge him with the next ones.
  void SurDomaine(const auto& operation, const auto& valeur) {
    // The operations want a list to fill; it is not read, since FCours keeps its number.
    TCardinalDynArray destinations;
    // The list is read anew for each property, as the change before may have split or merged sons.
    // Within one pass it is fixed, so each number is tested when its turn comes.
    for (const Cardinal fils : FParSesFils ? FBase.RelationParenteCours.ListeFils(FCours) : TCardinalDynArray()) {
      if (FBase.Cours.EstDansLeDomaine(fils, FDomaine))
        operation({fils}, valeur, FDomaine, destinations, kAnnulerSiErreur);
    }
    // Comes after the sons and reaches the father himself; for a course outside a family it is the
    // only call.
    operation({FCours}, valeur, FDomaine, destinations, kAnnulerSiErreur);
  }

  // Two exclusive sources: the group of the connected user, or the protections listed on the
  // model. The second is not consulted when the first is chosen, even if it yields nobody.
  std::vector<TypeAdministre> Admis() const {
    std::vector<TypeAdministre> admis;
    if (FModele.AccesLimiteUtilProfil) {
      const auto* connecte =
          FBase.CopieUtilisateur.TryGet(FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte());
      // Without a user copy or a group the list stays empty, and Proteger then adds nobody to the
      // owner.
      if (connecte && connecte->NoCopieGroupe != 0)
        admis.push_back({TypeGenreAdministre::Grp, connecte->NoCopieGroupe});
      return admis;
    }
    for (const Cardinal protection : FBase.ProtectionModeleCours.NumerosArticlesDeModeleCoursNumero(FNumeroModele)) {
      admis.push_back(FBase.ProtectionModeleCours.Get(protection).Administre);
    }
    return admis;
  }

  // Without an owner nobody could change it any more.
  void Proteger() {
    // The present owner is kept; the connected user stands in for a missing one. With neither, the
    // course is left unprotected.
    Cardinal proprietaire = FBase.Cours.Get(FCours).Proprietaire;
    if (proprietaire == 0) proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
    if (proprietaire == 0) return;
    FService.ModifierProtection(FCours, TypeProtectionAcces::AccesProtege, proprietaire);
    for (const TypeAdministre& admis : Admis()) {
      // Keeps a second application of the model from creating the same protection twice.
      if (FBase.ProtectionCours.NumeroArticleDeCoursGenreEtNomAdministre(FCours, admis) != 0) continue;
      FService.CreerProtection(FCours, admis.Genre, admis.NumeroAdministre);
    }
  }

  const TBaseXiCX& FBase;
  const IServiceCours& FService;
  const Cardinal FNumeroModele;
  // A reference to the article in the base, not a copy; the object is meant to live for one
  // application.
  const TypeModeleCours& FModele;
  const Cardinal FCours;   // never a son: it keeps its number through splits and merges
  const bool FParSesFils;  // so that they change even where their father would leave them alone
  const TypeDomaine FDomaine;
};

}  // namespace

void DefinirCursusEtModelesDesCours(IServiceCours& s, TServiceCX& c) {
  TXiRelationCoursCursus& liens = c.Base.RelationCoursCursus;

  // Creates a link without looking for an existing one; ModifierCursus makes that test before it
  // calls.
  s.AffecterCursus = [&c, &liens](Cardinal cours, Cardinal cursus) {
    ExigerSemainesOuvertes(c, cours);
    liens.Creer([&](TypeRelationCoursCursus& lien) {
      lien.NumeroCours = cours;
      lien.NumeroCursus = cursus;
    });
  };
  s.ModifierCursus = [&s, &c, &liens](Cardinal cours, const TCardinalDynArray& ajoutes,
                                      const TCardinalDynArray& enleves) {
    // Comes before the operation is opened, so it also guards a call that has just removals, for
    // which AffecterCursus does not run.
    ExigerSemainesOuvertes(c, cours);
    const auto garde = OperationSurCours(c, TO_CoursCursusAssocies);
    c.Base.Cours.ChangerAutour(cours, liens, [&] {
      // Removals come first: a curriculum named in both lists is detached and then attached again,
      // so it ends up attached. One that is not attached is passed over.
      for (const Cardinal cursus : enleves) {
        if (const Cardinal lien = liens.NumeroArticleDeCoursEtCursus(cours, cursus)) liens.DetruireCS(lien);
      }
      for (const Cardinal cursus : ajoutes) {
        // Looked up at each turn, so a curriculum that stands twice in the list gets one link.
        if (liens.NumeroArticleDeCoursEtCursus(cours, cursus) == 0) s.AffecterCursus(cours, cursus);
      }
    });
  };
  // Wraps the function assigned just above, so it must stay after that assignment.
  s.ModifierCursusTableau = c.EnTableau(s.ModifierCursus);

  s.AppliquerModeleCours = [&c](Cardinal cours, Cardinal modele, TypeDomaine domaine, bool avecType,
                                bool avecPlacement) {
    c.Base.Cours.VerifierReference(cours, false);
    // One object serves all the steps, so they share the same father, model and weeks. Type and
    // placement are optional; the rest is applied in any case and comes last.
    ApplicationDeModele application(c, cours, modele, domaine);
    if (avecType) application.AppliquerType();
    if (avecPlacement) application.AppliquerProprietesPlacement();
    application.AppliquerLeReste();
  };
}
