#include "services/interfaces/pedagogie/cursus.h"

#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/libelle_matiere_cursus.h"
#include "domaine/cursus/module.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/cursus/relation_cours_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/cursus/ressource_cursus.h"
#include "regles/affichage/nom_copie.h"
#include "regles/cursus/cursus.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/interfaces/pedagogie/famille.h"
#include "services/interfaces/pedagogie/matiere_cursus.h"

namespace {

constexpr Integer kTailleLibelleCopie = 50, kEssaisLibelleCopie = 100;

// What is done alike to curricula and to modules.
struct CursusOuModules {
  const TServiceCX& c;
  TXiCursusOuModule& Table;
  TypeGenreApport Genre;
  TypeGenreFamilles GenreFamille;

  Cardinal Creer(const std::string& libelle, const std::string& code) const {
    c.Exiger(TypeDroit::CreationDeCursus);
    return Table.Creer([&](TypeCursus& neuf) {
      neuf.Libelle = libelle;
      neuf.Code = code;
    });
  }

  // Without anything in it yet.
  Cardinal CreerCopie(Cardinal numero) const {
    const TypeCursus& source = Table.Get(numero);
    TNomCopie noms(source.Libelle, kTailleLibelleCopie, kEssaisLibelleCopie);
    std::string libelle = noms.NomSuivant();
    while (Table.NumeroArticleDeLibelleEtCode(libelle, source.Code) != 0 && !noms.EssaisEpuises()) {
      libelle = noms.NomSuivant();
    }
    return Creer(libelle, source.Code);
  }

  void CopierContenu(Cardinal source, Cardinal copie) const {
    c.Acceder<IServiceMatiereCursus>().DupliquerLesMatieresDeLElementDuGenre(source, Genre, copie);
    c.Acceder<IServiceFamille>().DupliquerPourLElementDuGenre(source, GenreFamille, copie);
  }

  void Detruire(Cardinal numero) const {
    c.Acceder<IServiceMatiereCursus>().SupprimerApportsDeLElementDuGenre(Genre, numero, kAnnulerSiErreur);
    c.Acceder<IServiceFamille>().EnleverSousFamillesAElementDuGenre(GenreFamille, numero, kAnnulerSiErreur);
    Table.DetruireCS(numero);
  }
};

void DefinirCursusOuModules(auto& s, const TServiceCX& c, TXiCursusOuModule& table) {
  const auto texte = [&](std::string TypeCursus::*champ) {
    return [&c, &table, champ](Cardinal numero, const std::string& valeur) {
      c.Exiger(TypeDroit::ModificationDeCursus);
      table.Modifier(numero, [&](TypeCursus& article) { article.*champ = valeur; });
    };
  };
  s.DupliquerTableau = [&](const TCardinalDynArray& sources, TCardinalDynArray& copies, auto option) {
    return c.Tableau<TResultatBaseCreationTableauPartielle>(table, sources, option, [&](Cardinal source) {
      Cardinal copie = 0;
      s.Dupliquer(source, copie);
      copies.insert(std::ranges::upper_bound(copies, copie), copie);
    });
  };
  s.ModifierLibelle = texte(&TypeCursus::Libelle);
  s.ModifierCode = texte(&TypeCursus::Code);
  s.ModifierProprio =
      Champ(table, &TypeCursus::Proprietaire, Droit(c, TypeDroit::ModificationDeCursus), VerifierModifiable);
  s.ModifierProprioTableau = c.EnTableau(s.ModifierProprio);
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

TCardinalDynArray MatieresCursusDuModule(const TBaseXiCX& base, Cardinal module) {
  return base.MatiereCursus.NumerosArticlesDElementNumeroEtGenre(module, TypeGenreApport::ApportModule);
}

void VerifierAjoutDuModule(const TBaseXiCX& base, Cardinal cursus, Cardinal module) {
  const TCardinalDynArray siennes = MatieresCursusDuModule(base, module);
  // One that is there already holds its own subjects: the table refuses it.
  if (base.RelationCursusModule.NumeroArticleDeCursusEtModule(cursus, module) != 0) return;
  for (const Cardinal numero : siennes) {
    const Cardinal matiere = base.MatiereCursus.Get(numero).NumeroMatiere;
    if (TRequetesCursus::VerificationMatiereExisteDansLesCursus(base, matiere, {cursus})) {
      Refuser<TResultatBaseMatiereExisteDansCursus>();
    }
  }
  for (const Cardinal numero : siennes) {
    const auto* libelle = base.LibelleMatiereCursus.TryGet(base.MatiereCursus.Get(numero).NumeroLibelle);
    if (libelle && TRequetesCursus::VerificationLibelleExisteDansLesCursus(base, libelle->Libelle, {cursus})) {
      Refuser<TResultatBaseLibelleMatiereExisteDansCursus>();
    }
  }
}

void EnleverModuleDuCursus(const TServiceCX& c, Cardinal cursus, Cardinal module) {
  TBaseXiCX& base = c.Base;
  TXiPersonnalisationCursus& choix = base.PersonnalisationCursus;
  base.Cursus.VerifierReference(cursus, false);
  base.Module.VerifierReference(module, false);
  c.Exiger(TypeDroit::ModificationDeCursus);
  const Cardinal lien = base.RelationCursusModule.NumeroArticleDeCursusEtModule(cursus, module);
  if (lien == 0) Refuser<TResultatBaseSuppressionImpossible>(&base.RelationCursusModule);
  const auto pourCeCursus = [&](Cardinal numero) {
    return base.RessourceCursus.Get(choix.Get(numero).NoRessourceCursus).NumeroCursus == cursus;
  };
  for (const Cardinal matiere : MatieresCursusDuModule(base, module)) {
    for (const Cardinal apport : base.ApportCursus.NumerosArticlesDeMatiereCursusNumero(matiere)) {
      DetruireArticles(choix, Retenus(choix.NumerosArticlesDApportCursusNumero(apport), pourCeCursus));
    }
  }
  base.RelationCursusModule.DetruireCS(lien);
}

TCardinalDynArray AvecLesMatieresDesLibelles(const TBaseXiCX& base, TCardinalDynArray matieres,
                                             const TCardinalDynArray& libelles) {
  for (const Cardinal libelle : libelles) {
    base.LibelleMatiereCursus.VerifierReference(libelle, false);  // 0 is the label of every compulsory subject
    Prolonger(matieres, base.MatiereCursus.NumerosArticlesDeLibelleNumero(libelle));
  }
  return TriesSansDoublon(std::move(matieres));
}

void DefinirModulesDuCursus(IServiceCursus& s, TServiceCX& c) {
  using Creation = TResultatBaseCreationTableauPartielle;
  using Suppression = TResultatBaseSuppressionTableauPartielle;
  using Liste = TCardinalDynArray;
  TBaseXiCX& base = c.Base;

  s.AjouterModule = [&](Cardinal cursus, Cardinal module, Cardinal& cree) {
    c.Exiger(TypeDroit::ModificationDeCursus);
    VerifierAjoutDuModule(base, cursus, module);
    cree = base.RelationCursusModule.Creer([&](auto& lien) {
      lien.NumeroCursus = cursus;
      lien.NumeroModule = module;
    });
  };
  s.AjouterModules = [&](Cardinal cursus, const Liste& modules, auto option) {
    Cardinal lien = 0;
    return c.Tableau<Creation>(base.Module, modules, option,
                               [&](Cardinal module) { return s.AjouterModule(cursus, module, lien); });
  };
  s.AjouterModulesAuxCursus = [&](const Liste& numeros, const Liste& modules, auto option) {
    Bilan bilan = Bilan::De<Creation>(c, base.Cursus, option);
    for (const Cardinal cursus : numeros)
      bilan.Relever(cursus, [&] { return s.AjouterModules(cursus, modules, option); });
    return bilan.Conclure();
  };
  s.EnleverModule = [&c](Cardinal cursus, Cardinal module) { EnleverModuleDuCursus(c, cursus, module); };
  s.EnleverTableauModule = [&](Cardinal cursus, const Liste& modules, auto option) -> IResultat {
    if (modules.empty()) return nullptr;
    return c.Tableau<Suppression>(base.Module, modules, option,
                                  [&](Cardinal module) { return s.EnleverModule(cursus, module); });
  };
  s.Enlever = [&](const Liste& numeros, const Liste& modules, const Liste& matieres, const Liste& libelles,
                  auto option) {
    Liste aSupprimer = AvecLesMatieresDesLibelles(base, matieres, libelles);  // all with the first curriculum
    Bilan bilan = Bilan::De<Suppression>(c, base.Cursus, option);
    for (const Cardinal cursus : numeros) {
      bilan.Relever(cursus, [&] {
        return c.Acceder<IServiceMatiereCursus>().SupprimerTableau(std::exchange(aSupprimer, {}), option);
      });
      bilan.Relever(cursus, [&] { return s.EnleverTableauModule(cursus, modules, option); });
    }
    return bilan.Conclure();
  };
}

}  // namespace

void Definir(IServiceCursus& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  const CursusOuModules tous{c, base.Cursus, TypeGenreApport::ApportCursus, GF_Cursus};

  s.Creer = [tous](const std::string& libelle, const std::string& code, Cardinal& cree) {
    cree = tous.Creer(libelle, code);
  };
  s.Dupliquer = [&, tous](Cardinal source, Cardinal& copie) {
    copie = tous.CreerCopie(source);
    s.AjouterModules(copie, base.RelationCursusModule.NumerosModulesDeCursusNumero(source), kAnnulerSiErreur);
    tous.CopierContenu(source, copie);
  };
  s.Supprimer = [&, tous](Cardinal cursus) {
    const auto refuserSiDans = [&](const TXiClientServeur_& table) {
      if (base.Cursus.ArticleEstReferencePar(cursus, table)) Refuser<TResultatBaseSuppressionImpossible>(&base.Cursus);
    };
    base.Cursus.VerifierReference(cursus, false);
    refuserSiDans(base.RessourceCursus);
    c.Exiger(TypeDroit::SuppressionDeCursus);
    refuserSiDans(base.RelationCoursCursus);
    s.EnleverTableauModule(cursus, base.RelationCursusModule.NumerosModulesDeCursusNumero(cursus), kAnnulerSiErreur);
    tous.Detruire(cursus);
  };
  DefinirCursusOuModules(s, c, base.Cursus);
  DefinirModulesDuCursus(s, c);
}

void Definir(IServiceModule& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  const CursusOuModules tous{c, base.Module, TypeGenreApport::ApportModule, GF_Modules};

  s.Creer = [tous](const std::string& libelle, Cardinal& cree) { cree = tous.Creer(libelle, ""); };
  s.CreerAvecCode = [tous](const std::string& libelle, const std::string& code, Cardinal& cree) {
    cree = tous.Creer(libelle, code);
  };
  s.Dupliquer = [tous](Cardinal source, Cardinal& copie) {
    copie = tous.CreerCopie(source);
    tous.CopierContenu(source, copie);
  };
  s.Supprimer = [&, tous](Cardinal module) {
    c.Exiger(TypeDroit::SuppressionDeCursus);
    if (!base.RelationCursusModule.NumerosCursusDeModuleNumero(module).empty()) {
      Refuser<TResultatBaseSuppressionImpossible>(&base.Module);
    }
    tous.Detruire(module);
  };
  DefinirCursusOuModules(s, c, base.Module);
}
