/*
 * Fills in the operations on the subjects attached to a cursus or a module, on the hours each one
 * brings by type, and on the labels that group subjects of choice. An element is named by its
 * number and its kind together, since cursus and modules have separate tables. Creations test the
 * subject, and new or renamed labels, against the cursus concerned. List operations gather the
 * outcome of each step under the option given by the caller. Deletions go from the inside out:
 * personalisations, hours, subject, then the label once nothing refers to it.
 */
#include "services/interfaces/pedagogie/matiere_cursus.h"

#include <map>

#include "domaine/cours/matiere.h"
#include "domaine/cursus/apport_cursus.h"
#include "domaine/cursus/libelle_matiere_cursus.h"
#include "domaine/cursus/module.h"
#include "domaine/cursus/personnalisation_cursus.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "plateforme/textes.h"
#include "regles/cursus/cursus.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/bilan.h"

namespace {

constexpr TypeDroit kDroitSurCursus = TypeDroit::ModificationDeCursus;

// Cursus and modules come back under a common type, so callers can check a reference without
// caring which it is. The number alone is ambiguous: cursus 7 and module 7 are different elements.
const TXiCursusOuModule& TableDesApporteurs(const TBaseXiCX& base, TypeGenreApport genre) {
  if (genre == TypeGenreApport::ApportCursus) return base.Cursus;
  return base.Module;
}

// The cursus that a change to this element affects: itself, or those that contain the module. A
// module used by cursus 2 and 5 gives {2, 5}; one used nowhere gives an empty list.
TCardinalDynArray CursusDeLElement(const TBaseXiCX& base, Cardinal element, TypeGenreApport genre) {
  if (genre == TypeGenreApport::ApportCursus) return {element};
  return base.RelationCursusModule.NumerosCursusDeModuleNumero(element);
}

void VerifierLibelleLibre(const TBaseXiCX& base, std::string_view libelle, Cardinal element, TypeGenreApport genre) {
  using namespace TRequetesCursus;
  // A module is tested on its own first, because when no cursus contains it the second test has no
  // cursus to search.
  if ((genre == TypeGenreApport::ApportModule && VerificationLibelleExisteDansLeModule(base, libelle, element)) ||
      VerificationLibelleExisteDansLesCursus(base, libelle, CursusDeLElement(base, element, genre))) {
    Refuser<TResultatBaseLibelleMatiereExisteDansCursus>();
  }
}

// --- Creations

Cardinal CreerLibelleDeChoix(TXiLibelleMatiereCursus& libelles, const std::string& texte, double ects) {
  // Makes no check of its own: the text and the right are the callers' business.
  return libelles.Creer([&](TypeLibelleMatiereCursus& libelle) {
    libelle.Libelle = texte;
    libelle.ECTS = ects;
  });
}

Cardinal CreerMatiereCursus(const TServiceCX& c, const TypeMatiereCursus& modele) {
  TBaseXiCX& base = c.Base;
  base.Matiere.VerifierReference(modele.NumeroMatiere, false);
  TableDesApporteurs(base, modele.GenreApport).VerifierReference(modele.NumeroElement, false);
  c.Exiger(kDroitSurCursus);
  // For a module, one of the cursus containing it that already has the subject is enough to
  // refuse.
  if (TRequetesCursus::VerificationMatiereExisteDansLesCursus(
          base, modele.NumeroMatiere, CursusDeLElement(base, modele.NumeroElement, modele.GenreApport))) {
    Refuser<TResultatBaseMatiereExisteDansCursus>();
  }
  // The row takes the model whole, so a field that the caller did not set is stored with its
  // default.
  return base.MatiereCursus.Creer([&](TypeMatiereCursus& neuve) { neuve = modele; });
}

// A new label comes with its first subject, so that none is left without any.
void AjouterMatieresAElement(const TServiceCX& c, Bilan& bilan, const TCardinalDynArray& matieres,
                             TypeMatiereCursus modele, const std::string& libelle) {
  TBaseXiCX& base = c.Base;
  const bool auChoix = modele.Nature == NA_AuChoix;
  // Asked again at each use instead of being kept, because the loop below may itself create the
  // label.
  const auto libelleExistant = [&] {
    return TRequetesCursus::NumeroLibelleMatiereAuChoixDeNomPourLElementDuGenre(base, modele.NumeroElement,
                                                                                modele.GenreApport, libelle);
  };
  // A label the element already has is simply reused; only a new one must be free and not empty.
  // This runs once, before the first attempt is opened.
  if (auChoix && libelleExistant() == 0) {
    VerifierLibelleLibre(base, libelle, modele.NumeroElement, modele.GenreApport);
    if (libelle.empty()) Refuser<TResultatBaseCreationImpossible>(&base.LibelleMatiereCursus);
  }
  for (const Cardinal matiere : matieres) {
    bilan.Tenter(modele.NumeroElement, [&] {
      // The model was received by value, so it can be refilled for each subject without touching
      // the caller's.
      modele.NumeroMatiere = matiere;
      // With a new label and subjects 4 and 6, the attempt for 4 creates the label and the one for
      // 6 finds it, so both share it. Outside subjects of choice the label is 0, whatever text was
      // given.
      modele.NumeroLibelle = auChoix ? libelleExistant() : 0;
      if (auChoix && modele.NumeroLibelle == 0) {
        // The label starts with 0 ECTS; the figure given by the caller goes to the subjects,
        // through the model.
        modele.NumeroLibelle = CreerLibelleDeChoix(base.LibelleMatiereCursus, libelle, 0);
      }
      CreerMatiereCursus(c, modele);
    });
  }
}

void AjouterMatieresAuLibelle(const TServiceCX& c, Bilan& bilan, const TCardinalDynArray& matieres,
                              TypeGenreApport genre, Cardinal libelle) {
  // The element of another kind that has the same number is none of its business.
  const bool duGenre = libelle != 0 && TRequetesCursus::GenreApportDeLibelleMatiereCursus(c.Base, libelle) == genre;
  // 0 stands for no element. It is passed on, so that the reference check in CreerMatiereCursus
  // deals with it inside each subject's attempt.
  const Cardinal element = duGenre ? TRequetesCursus::NumeroElementDeLibelleMatiereCursus(c.Base, libelle) : 0;
  for (const Cardinal matiere : matieres) {
    bilan.Tenter(element, [&] {
      // ECTS is not named here, so it keeps the default of the type.
      CreerMatiereCursus(c, {.NumeroMatiere = matiere,
                             .GenreApport = genre,
                             .NumeroElement = element,
                             .Nature = NA_AuChoix,
                             .NumeroLibelle = libelle});
    });
  }
}

Cardinal CreerApport(TXiApportCursus& apports, Cardinal matiereCursus, Cardinal type, Integer duree) {
  return apports.Creer([&](TypeApportCursus& apport) {
    apport.NumeroMatiereCursus = matiereCursus;
    apport.NumeroType = type;
    apport.QuotiteMatiere = duree;
  });
}

void DupliquerMatieresCursus(TBaseXiCX& base, Cardinal source, TypeGenreApport genre, Cardinal destination) {
  // Maps each source label to its copy. If subjects 1 and 2 share label 8, both copies share one
  // new label instead of getting one each.
  std::map<Cardinal, Cardinal> libellesCopies;
  const auto copieDuLibelle = [&](Cardinal numero) {
    // Looking up an unseen label inserts 0, which means not copied yet. The reference lets the
    // line that creates the copy record it in the map as well.
    Cardinal& copie = libellesCopies[numero];
    const TypeLibelleMatiereCursus& libelle = base.LibelleMatiereCursus.Get(numero);
    return copie != 0 ? copie : copie = CreerLibelleDeChoix(base.LibelleMatiereCursus, libelle.Libelle, libelle.ECTS);
  };
  for (const Cardinal numero :
       TriesSansDoublon(base.MatiereCursus.NumerosArticlesDElementNumeroEtGenre(source, genre))) {
    // A copy of the row, because the lines below change its label and its element; the source must
    // stay as it is.
    TypeMatiereCursus modele = base.MatiereCursus.Get(numero);
    const bool avecLibelle = modele.Nature == NA_AuChoix && modele.NumeroLibelle != 0;
    // A label number is kept only for a subject of choice; otherwise the copy gets 0.
    modele.NumeroLibelle = avecLibelle ? copieDuLibelle(modele.NumeroLibelle) : 0;
    modele.NumeroElement = destination;
    const Cardinal copie = base.MatiereCursus.Creer([&](TypeMatiereCursus& neuve) { neuve = modele; });
    // The hours follow their subject, type by type, under the number of its copy. Personalisations
    // attached to the source's hours are not copied.
    for (const Cardinal numeroApport : base.ApportCursus.NumerosArticlesDeMatiereCursusNumero(numero)) {
      const TypeApportCursus& apport = base.ApportCursus.Get(numeroApport);
      CreerApport(base.ApportCursus, copie, apport.NumeroType, apport.QuotiteMatiere);
    }
  }
}

void DefinirCreationsDeMatieresCursus(IServiceMatiereCursus& s, TServiceCX& c) {
  using Total = TResultatBaseCreationTableauPartielle;
  TBaseXiCX& base = c.Base;
  s.CreerLibelleMatiereCursus = [&base](const std::string& libelle, double ects, Cardinal& cree) {
    if (libelle.empty()) Refuser<TResultatBaseCreationImpossible>(&base.LibelleMatiereCursus);
    cree = CreerLibelleDeChoix(base.LibelleMatiereCursus, libelle, ects);
  };
  s.CreerPourLElementDuGenre = [&c](Cardinal matiere, TypeGenreApport genre, Cardinal element, TypeNatureApport nature,
                                    double ects, Cardinal libelle, Cardinal& cree) {
    cree = CreerMatiereCursus(c, {.NumeroMatiere = matiere,
                                  .GenreApport = genre,
                                  .NumeroElement = element,
                                  .Nature = nature,
                                  .NumeroLibelle = libelle,
                                  .ECTS = ects});
  };
  s.AjouterMatieresPourElementsDuGenre = [&](const TCardinalDynArray& matieres, TypeGenreApport genre,
                                             const TCardinalDynArray& elements, TypeNatureApport nature,
                                             const std::string& libelle, double ects, auto option) -> IResultat {
    c.Exiger(kDroitSurCursus);
    // With no subjects there is no result object at all, so callers must accept null. The right is
    // demanded even then.
    if (matieres.empty()) return nullptr;
    // One report covers every element and subject: 3 elements and 4 subjects make up to 12
    // attempts. They are recorded under the element's number, hence the table of cursus or
    // modules.
    Bilan bilan = Bilan::De<Total>(c, TableDesApporteurs(base, genre), option);
    for (const Cardinal element : elements) {
      AjouterMatieresAElement(c, bilan, matieres,
                              {.GenreApport = genre, .NumeroElement = element, .Nature = nature, .ECTS = ects},
                              libelle);
    }
    return bilan.Conclure();
  };
  s.AjouterMatieresAuxLibelles = [&](const TCardinalDynArray& matieres, TypeGenreApport genre,
                                     const TCardinalDynArray& libelles, auto option) -> IResultat {
    c.Exiger(kDroitSurCursus);
    if (matieres.empty()) return nullptr;
    // Attempts are recorded under the element that owns the label, not under the label, which is
    // why this table is used.
    Bilan bilan = Bilan::De<Total>(c, TableDesApporteurs(base, genre), option);
    for (const Cardinal libelle : libelles) AjouterMatieresAuLibelle(c, bilan, matieres, genre, libelle);
    return bilan.Conclure();
  };
  s.DupliquerLesMatieresDeLElementDuGenre = [&base](Cardinal source, TypeGenreApport genre, Cardinal destination) {
    DupliquerMatieresCursus(base, source, genre, destination);
  };
}

// --- Changes

// The kind of its element is read from the label, not taken from the caller.
void RenommerLibelleDeChoix(const TServiceCX& c, Cardinal numero, const std::string& texte) {
  TBaseXiCX& base = c.Base;
  c.Exiger(kDroitSurCursus);
  // An unchanged text must stop here: the label's own text could otherwise be found in its cursus
  // and refused as taken. The right comes first, so it is needed even when nothing changes.
  if (ComparerTextes(base.LibelleMatiereCursus.Get(numero).Libelle, texte) == 0) return;
  VerifierLibelleLibre(base, texte, TRequetesCursus::NumeroElementDeLibelleMatiereCursus(base, numero),
                       TRequetesCursus::GenreApportDeLibelleMatiereCursus(base, numero));
  // The right has been demanded above, so the setter only has to check that the label can be
  // modified.
  Champ(base.LibelleMatiereCursus, &TypeLibelleMatiereCursus::Libelle, VerifierModifiable)(numero, texte);
}

// The body of an operation (numbers, value, option).
auto ChampDeCursusEnTableau(const TServiceCX& c, auto& table, auto champ) {
  // The field is captured by value because it is a parameter that ends with this call, while the
  // table is a reference to an object that lives on. The value keeps a generic type so that one
  // body serves both natures and ECTS.
  return [&c, &table, champ](const TCardinalDynArray& numeros, const auto& valeur, TypeOptionOperationTableau option) {
    const auto modifier = Champ(table, champ, Droit(c, kDroitSurCursus), VerifierModifiable);
    return c.Tableau(table, numeros, option, [&](Cardinal numero) { modifier(numero, valeur); });
  };
}

void DefinirModificationsDeMatieresCursus(IServiceMatiereCursus& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Modifier = [&](Cardinal numero, TypeNatureApport nature, double ects) {
    c.Exiger(kDroitSurCursus);
    VerifierModifiable(base.MatiereCursus, numero);
    // Both fields change in one modification, behind a single pair of checks.
    base.MatiereCursus.Modifier(numero, [&](auto& matiere) {
      matiere.Nature = nature;
      matiere.ECTS = ects;
    });
  };
  s.ModifierQuotite = [&](Cardinal matiereCursus, Cardinal type, Integer duree, Cardinal& apport) {
    c.Exiger(kDroitSurCursus);
    // 0 means that there are no hours of this type yet. Then 90 creates a row and 0 does nothing;
    // with a row present, 90 replaces its value and 0 deletes it, so no row is created or updated
    // here with a zero duration.
    apport = base.ApportCursus.NumeroArticleDeMatiereCursusEtType(matiereCursus, type);
    if (apport == 0) {
      if (duree != 0) apport = CreerApport(base.ApportCursus, matiereCursus, type, duree);
    } else if (duree == 0) {
      // Goes through the service so that the personalisations attached to these hours go too. This
      // member is assigned by a later function, which works because it is only read when the
      // operation runs.
      s.EnleverApportCursus(apport);
    } else {
      Champ(base.ApportCursus, &TypeApportCursus::QuotiteMatiere)(apport, duree);
    }
  };
  s.ModifierQuotites = [&](const TCardinalDynArray& numeros, Cardinal type, Integer duree, auto option) {
    // Receives the number that ModifierQuotite hands back; the list form does not return it.
    Cardinal apport = 0;
    return c.Tableau(base.MatiereCursus, numeros, option,
                     [&](Cardinal numero) { return s.ModifierQuotite(numero, type, duree, apport); });
  };
  s.ModifierLibelles = [&](const TCardinalDynArray& numeros, const std::string& texte, TypeGenreApport, auto option) {
    return c.Tableau(base.LibelleMatiereCursus, numeros, option,
                     [&](Cardinal numero) { RenommerLibelleDeChoix(c, numero, texte); });
  };
  s.ModifierNature = ChampDeCursusEnTableau(c, base.MatiereCursus, &TypeMatiereCursus::Nature);
  s.ModifierECTS = ChampDeCursusEnTableau(c, base.MatiereCursus, &TypeMatiereCursus::ECTS);
  s.ModifierECTSLibelle = ChampDeCursusEnTableau(c, base.LibelleMatiereCursus, &TypeLibelleMatiereCursus::ECTS);
}

// --- Deletions

void SupprimerMatiereCursus(const IServiceMatiereCursus& s, const TServiceCX& c, Cardinal numero) {
  TBaseXiCX& base = c.Base;
  VerifierSupprimable(base.MatiereCursus, numero);
  c.Exiger(kDroitSurCursus);
  // Read before the deletion, because the row that holds it will be gone when the label is
  // examined.
  const Cardinal libelle = base.MatiereCursus.Get(numero).NumeroLibelle;
  // The hours must go first, or they would refer to a subject that no longer exists.
  s.EnleverTableauApportsCursus(base.ApportCursus.NumerosArticlesDeMatiereCursusNumero(numero), kAnnulerSiErreur);
  base.MatiereCursus.DetruireCS(numero);
  // The last subject takes its label along. With subjects 1 and 2 under label 8, deleting 1 keeps
  // the label and deleting 2 removes it.
  if (libelle != 0 && !base.LibelleMatiereCursus.ArticleEstReference(libelle)) {
    base.LibelleMatiereCursus.DetruireCS(libelle);
  }
}

Cardinal NombreDEchecs(const IResultat& resultat) {
  // The cast gives null both for an absent result and for one that is not a list result; either
  // counts as no failure.
  const auto* total = dynamic_cast<const TResultatOperationTableau*>(resultat.get());
  return total ? static_cast<Cardinal>(total->GetEchecs().NombreElements()) : 0;
}

// Answers how many of their subjects could not be deleted.
Cardinal SupprimerLibellesDeChoix(const IServiceMatiereCursus& s, const TServiceCX& c, const TCardinalDynArray& numeros,
                                  TypeOptionOperationTableau option) {
  TXiLibelleMatiereCursus& libelles = c.Base.LibelleMatiereCursus;
  const auto existe = [&](Cardinal libelle) { return libelles.Existe(libelle); };
  const auto matieresDe = [&](Cardinal libelle) {
    return c.Base.MatiereCursus.NumerosArticlesDeLibelleNumero(libelle);
  };
  // Numbers of labels that are already gone are dropped first: deleting subjects just before this
  // call may have taken their labels with them.
  c.Tableau<TResultatBaseSuppressionTableauPartielle>(libelles, Retenus(numeros, existe), option,
                                                      [&](Cardinal libelle) {
                                                        s.SupprimerTableau(matieresDe(libelle), kAnnulerSiErreur);
                                                        // Deleting the last subject normally removes the
                                                        // label as well, so this only deals with one still
                                                        // there, such as a label that had no subject.
                                                        if (existe(libelle)) libelles.DetruireCS(libelle);
                                                      });
  std::size_t restantes = 0;
  // Counted from what remains in the database, not from the reports: a deleted label adds nothing,
  // and one kept with 3 subjects adds 3.
  for (const Cardinal libelle : Retenus(numeros, existe)) restantes += matieresDe(libelle).size();
  return static_cast<Cardinal>(restantes);
}

void DefinirSuppressionsDeMatieresCursus(IServiceMatiereCursus& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;
  s.Supprimer = [&](Cardinal numero) { SupprimerMatiereCursus(s, c, numero); };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
  s.SupprimerMatieresDuCursus = [&](const auto& matieres, const auto& libelles, auto option, Cardinal& echecs) {
    c.Exiger(kDroitSurCursus);
    // The subjects named directly go first, then the labels with what is left under them. The
    // answer adds up the subjects that could not be deleted in each step.
    echecs = NombreDEchecs(s.SupprimerTableau(matieres, option));
    echecs += SupprimerLibellesDeChoix(s, c, libelles, option);
  };
  s.SupprimerApportsDeLElementDuGenre = [&](TypeGenreApport genre, Cardinal element, auto option) {
    // Without this check an unknown element would look like one with nothing to delete.
    TableDesApporteurs(base, genre).VerifierReference(element, false);
    return s.SupprimerTableau(base.MatiereCursus.NumerosArticlesDElementNumeroEtGenre(element, genre), option);
  };
  s.SupprimerApportDeLElementDuGenreEtMatiere = [&](Cardinal element, TypeGenreApport genre, Cardinal matiere) {
    TableDesApporteurs(base, genre).VerifierReference(element, false);
    // The caller knows the subject, but Supprimer wants the number of its attachment to this
    // element, which is looked up here.
    return s.Supprimer(base.MatiereCursus.NumeroArticleDeGenreElementEtMatiere(genre, element, matiere));
  };
  s.SupprimerApportsDeLElementDuGenreEtTabMatieres = [&](Cardinal element, TypeGenreApport genre,
                                                         const TCardinalDynArray& matieres, auto option) {
    // Steps are recorded under the subject's number, the one the caller gave, and not under that
    // of the attachment.
    return c.Tableau<TResultatBaseSuppressionTableauPartielle>(base.Matiere, matieres, option, [&](Cardinal matiere) {
      return s.SupprimerApportDeLElementDuGenreEtMatiere(element, genre, matiere);
    });
  };
  s.EnleverApportCursus = [&](Cardinal apport) {
    c.Exiger(kDroitSurCursus);
    VerifierSupprimable(base.ApportCursus, apport);
    // Personalisations refer to these hours, so they are removed before the row itself.
    DetruireArticles(base.PersonnalisationCursus,
                     base.PersonnalisationCursus.NumerosArticlesDApportCursusNumero(apport));
    base.ApportCursus.DetruireCS(apport);
  };
  s.EnleverTableauApportsCursus = c.SuppressionEnTableau(s.EnleverApportCursus);
}

}  // namespace

// These three calls may come in any order: where an operation uses one assigned by another group,
// it reads it from the service only when it runs. Within a group, a list deletion must still
// follow the single one it is built from.
void Definir(IServiceMatiereCursus& s, TServiceCX& c) {
  DefinirCreationsDeMatieresCursus(s, c);
  DefinirModificationsDeMatieresCursus(s, c);
  DefinirSuppressionsDeMatieresCursus(s, c);
}
