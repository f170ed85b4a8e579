#include <fmt/format.h>

#include <set>

#include "domaine/parametres/configuration.h"
#include "domaine/ressources/partition.h"
#include "domaine/temps/calendrier.h"
#include "domaine/web/publication_sur_internet.h"
#include "plateforme/textes.h"
#include "regles/affichage/nom_copie.h"
#include "regles/droits/mots_de_passe.h"
#include "regles/ressources/classes.h"
#include "regles/ressources/liens.h"
#include "services/bilan.h"
#include "services/disponibilites/disponibilites.h"
#include "services/interfaces/pedagogie/cursus.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/salle.h"
#include "services/ressources/ressources.h"
#include "types/cryptage/cryptage.h"

using enum TypeGenreRessource;

namespace {

// --- One resource. `classe` is that of a part in a partition, else 0.

Cardinal CreerArticleRessource(TBaseXiCX& base, const TypeRessourceACreer& demande, Cardinal classe) {
  return base.Ressource.Creer(demande.Genre, [&](TypeRessource& ressource) {
    ressource.Code = demande.Code;
    ressource.Nom = demande.Nom;
    ressource.Prenom = demande.Prenom;
    if (!EstRessourceUniqueDansPartition(base, ressource, classe != 0 ? demande.Partition : 0)) {
      Refuser<TResultatBaseCreationImpossible>(&base.Ressource);
    }
    if (demande.Genre == Classe || demande.Genre == Salle) ressource.EffectifSaisi = demande.Effectif;
    // A group too: whoever reads one without a calendar gives it the default one.
    if (EstUnPublic(ressource)) {
      ressource.NumeroCalendrier =
          classe != 0 ? base.Ressource.Get(classe).NumeroCalendrier : base.Calendrier.NumeroDuCalendrierParDefaut();
    }
    if (demande.Genre != Professeur) return;
    ressource.MotDePasse = MotDePasseAuHasard(LongueurMinimaleMotDePasse(base));
    if (base.ParametresConfiguration->CFAActive) return;
    VerifierContexte(demande.ApportAnnuel >= 0);
    ressource.QuotiteService = demande.ApportAnnuel;
  });
}

void CreerCompagnons(TServiceCX& c, Cardinal ressource, TypeGenreRessource genre) {
  Cardinal cree = 0;
  if (genre == Professeur) c.Acceder<IServiceProfesseur>().AjouterQuotites(ressource, cree);
  if (genre == Salle) c.Acceder<IServiceSalle>().AjouterLibelleSalle(ressource, "", true, cree);
  if (kClassesEtParties.Contient(genre)) c.Acceder<IServiceRessource>().AjouterLibelleClasse(ressource, "", true, cree);
  CopierDisponibilitesRessource(c, c.Base.Ressource.GetNumeroArticleVide(genre), ressource);
  if (genre == Classe) c.Acceder<IServicePartition>().Creer("", ressource, cree);
  c.Acceder<IServiceRelationRessources>().Creer(ressource, cree, false);
}

void RattacherALaClasse(TServiceCX& c, Cardinal partie, const TypeRessourceACreer& demande, Cardinal classe) {
  IServiceRessource& s = c.Acceder<IServiceRessource>();
  Cardinal cree = 0;
  s.CreerRelationRessources(classe, partie, cree, false);
  if (demande.Genre == TD && demande.LierAuxAutresTD) {
    const TCardinalDynArray autres = ListeComposantesDeGenre(c.Base, classe, TD, demande.Partition);
    s.AjouterLiensAvecTableauRessources(partie, autres, cree, kAnnulerSiErreur, false);
  }
  AttribuerCouleursPartitionsDeClasse(c.Base, classe);
}

// --- Copies

// A part keeps its name where that is free. When every name is taken, the last one.
std::string NomDeLaCopie(const TBaseXiCX& base, TypeRessource copie, Cardinal partition) {
  TNomCopie noms(copie.Nom, kTailleNomFabrique, 100);
  if (copie.Genre == Classe) {
    copie.Nom = noms.NomSuivant();
    partition = 0;
  }
  while (!EstRessourceUniqueDansPartition(base, copie, partition) && !noms.EssaisEpuises()) {
    copie.Nom = noms.NomSuivant();
  }
  return copie.Nom;
}

Cardinal DupliquerRessource(TServiceCX& c, Cardinal original, Cardinal partition) {
  TBaseXiCX& base = c.Base;
  VerifierGenre(base.Ressource, original, kClassesEtParties);
  const TypeRessource source = base.Ressource.Get(original);
  const Cardinal copie =
      CreerRessource(c, {source.Genre, source.Code, NomDeLaCopie(base, source, partition), source.Prenom, partition});
  CopierDisponibilitesRessource(c, original, copie);
  base.Ressource.Modifier(copie, [&](TypeRessource& ressource) {
    ressource.MaxHeuresHebdo = source.MaxHeuresHebdo;
    ressource.MaxHeuresJour = source.MaxHeuresJour;
    ressource.NumeroCalendrier = source.NumeroCalendrier;
    ressource.HorsEnseignement = source.HorsEnseignement;
    ressource.LiensSelonEleves = source.LiensSelonEleves;
  });
  // Without those that it may not follow.
  std::ignore =
      c.Acceder<IServiceRessourceCursus>().AffecterLesCursusDeLaRessource(original, copie, kContinuerSiErreur);
  for (const Cardinal numero : base.Partition.NumerosArticlesDeClasseNumero(original)) {
    Cardinal cree = 0;
    c.Acceder<IServicePartition>().DupliquerPourLaClasseNumero(numero, copie, cree);
  }
  return copie;
}

// --- Series of parts. In the models of their names and codes, "##" stands for a counter.

struct SerieDeParties {
  static constexpr Cardinal kNombreMaximal = 100;

  bool AvecCodeClasse, AvecNomClasse, AvecNomPartition, HorsEnseignement;
  const std::string &Code, &Nom;
  Cardinal Nombre;
  TypeGenreRessource Genre;
  std::size_t TaillePrefixes;
};

std::string ConstruireModeleNom(const SerieDeParties& serie, std::string_view classe, std::string_view partition) {
  std::string modele;
  if (serie.AvecNomClasse) modele.append(CouperUtf16(classe, serie.TaillePrefixes)) += ' ';
  if (serie.AvecNomPartition && serie.Genre == TD) modele.append(CouperUtf16(partition, serie.TaillePrefixes)) += ' ';
  return modele + serie.Nom;
}

std::string ConstruireModeleCode(const SerieDeParties& serie, std::string_view classe) {
  constexpr std::size_t kTailleCode = 16;
  if (!serie.AvecCodeClasse) return serie.Code;
  const std::size_t place = kTailleCode - std::min(LongueurUtf16(serie.Code), kTailleCode);
  return fmt::format("{} {}", CouperUtf16(classe, place), serie.Code);
}

std::string NumeroterModele(std::string modele, Cardinal compteur) {
  const std::size_t marque = modele.find("##");
  return marque == std::string::npos ? modele : modele.replace(marque, 2, fmt::format("{:02}", compteur));
}

// Empty when the counter no longer fits.
std::string NomNumerote(const std::string& modele, Cardinal compteur) {
  const std::string chiffres = fmt::format("{:02}", compteur);
  if (modele.find("##") == std::string::npos) {
    return chiffres + std::string(compteur < 10 ? modele : CouperUtf16(modele, kTailleNomFabrique - chiffres.size()));
  }
  const bool tropLong = compteur >= 100 && LongueurUtf16(modele) + chiffres.size() > kTailleNomFabrique;
  return tropLong ? "" : NumeroterModele(modele, compteur);
}

std::string ChercherNomLibreDansPartition(const TBaseXiCX& base, Cardinal partition, const std::string& modele,
                                          Cardinal& compteur) {
  for (;; ++compteur) {
    std::string nom = NomNumerote(modele, compteur);
    if (nom.empty() || !TRequetesClasses::IlExisteUneRessourceDeNomEtPartition(base, nom, partition)) return nom;
  }
}

// 0 when there is no name for it.
Cardinal CreerPartieSuivante(TServiceCX& c, const SerieDeParties& serie, Cardinal numeroPartition, Cardinal& compteur) {
  const TypePartition& partition = c.Base.Partition.Get(numeroPartition);
  const TypeRessource& classe = c.Base.Ressource.Get(partition.NumeroClasse);
  const std::string modele = ConstruireModeleNom(serie, classe.Nom, partition.Nom);
  const std::string nom = ChercherNomLibreDansPartition(c.Base, numeroPartition, modele, ++compteur);
  if (nom.empty()) return 0;
  const std::string code = NumeroterModele(ConstruireModeleCode(serie, classe.Code), compteur);
  const Cardinal partie =
      CreerRessource(c, {.Genre = serie.Genre, .Code = code, .Nom = nom, .Partition = numeroPartition});
  if (serie.Genre == TD && serie.HorsEnseignement) c.Acceder<IServiceTD>().ModifierHorsEnseignement(partie, true);
  return partie;
}

// Each part is an element of the result, under the number of its partition. One that is named twice gets one series.
IResultat CreerSerie(TServiceCX& c, const SerieDeParties& serie, const TCardinalDynArray& partitions,
                     TypeOptionOperationTableau option, TCardinalDynArray& creees) {
  VerifierContexte(serie.Nombre <= SerieDeParties::kNombreMaximal);
  Bilan bilan = Bilan::De<TResultatBaseModificationTableauPartielle>(c, c.Base.Partition, option);
  for (const Cardinal partition : std::set(partitions.begin(), partitions.end())) {
    Cardinal compteur = 0;
    bool possible = true;
    for (Cardinal rang = 0; rang < serie.Nombre && possible; ++rang) {
      bilan.Tenter(partition, [&] {
        possible = c.Base.Partition.Existe(partition);
        const Cardinal partie = CreerPartieSuivante(c, serie, partition, compteur);
        possible = partie != 0;
        if (!possible) Refuser<TResultatBaseCreationImpossible>(&c.Base.Ressource);
        creees.push_back(partie);
      });
    }
  }
  std::ranges::sort(creees);
  return bilan.Conclure();
}

}  // namespace

Cardinal LongueurMinimaleMotDePasse(const TBaseXiCX& base) {
  const Cardinal reglee = THttpParametres::GetLongueurMotDePasseProfesseur(base);
  return reglee != 0 ? reglee : kLongueurMotDePasse;
}

std::string MotDePasseAuHasard(Cardinal longueur) {
  VerifierContexte(longueur >= 1 && longueur <= 255);
  return TCustomCodage::GetRandomString(longueur,
                                        {.sansRepetition = true, .avecChiffres = true, .melangerMinEtMaj = true});
}

Cardinal CreerRessource(TServiceCX& c, const TypeRessourceACreer& demande) {
  TBaseXiCX& base = c.Base;
  ExigerDroitDuGenre(c, Geste::Creation, demande.Genre);
  const bool estPartie = kParties.Contient(demande.Genre);
  if (estPartie && demande.Partition == 0 && !(demande.Code.empty() && demande.Nom.empty())) {
    Refuser<TResultatBaseCreationImpossible>(&base.Ressource);
  }
  base.Partition.VerifierReference(demande.Partition, true);
  const Cardinal classe = estPartie && demande.Partition != 0 ? base.Partition.Get(demande.Partition).NumeroClasse : 0;

  const Cardinal ressource = CreerArticleRessource(base, demande, classe);
  if (estPartie && !demande.Nom.empty()) AjouterRessourceAPartition(base, ressource, demande.Partition);
  if (demande.EstArticleVide) return ressource;
  CreerCompagnons(c, ressource, demande.Genre);
  if (classe != 0) RattacherALaClasse(c, ressource, demande, classe);
  return ressource;
}

void DefinirCreationDesRessources(IServiceRessource& s, TServiceCX& c) {
  s.CreerRessource = [&c](TypeGenreRessource genre, const std::string& code, const std::string& nom,
                          const std::string& prenom, Cardinal partition, bool lierAuxAutresTD, Cardinal effectif,
                          bool estArticleVide, Integer apport, Cardinal& cree) {
    cree = CreerRessource(c, {genre, code, nom, prenom, partition, lierAuxAutresTD, effectif, estArticleVide, apport});
  };
  s.Dupliquer = [&c](Cardinal original, Cardinal partition, Cardinal& cree) {
    cree = DupliquerRessource(c, original, partition);
  };
  s.CreationAutomatiqueTDOptions = [&c](bool avecCodeClasse, bool avecNomClasse, bool avecNomPartition,
                                        bool horsEnseignement, const std::string& code, const std::string& nom,
                                        Cardinal nombre, const TCardinalDynArray& partitions, bool desTD,
                                        Integer taille, TypeOptionOperationTableau option, TCardinalDynArray& creees) {
    const auto taillePrefixes = static_cast<std::size_t>(std::max(taille, 0));
    return CreerSerie(c,
                      {avecCodeClasse, avecNomClasse, avecNomPartition, horsEnseignement, code, nom, nombre,
                       desTD ? TD : Option, taillePrefixes},
                      partitions, option, creees);
  };
}
