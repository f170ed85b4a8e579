/*
 * Describes how resources were stored in bases below 7.0.99 and turns what they said about
 * partitions and curricula into articles of their own. While resources are read, the routines only
 * note idents in ConversionAvant8, under the resource's Ident. Once the base is in memory, the two
 * conversion methods take these notes, turn idents into numbers and create the links. The wait is
 * needed because partitions and both link tables come after the resources in a file.
 */
#include "domaine/anciens/ressource_avant_8.h"

#include <functional>

#include "domaine/anciens/elements.h"
#include "domaine/base_xi.h"
#include "domaine/cursus/cursus.h"
#include "domaine/cursus/ressource_cursus.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/ressource.h"
#include "domaine/temps/calendrier.h"

namespace {

using R = TypeRessource;
using Items = ElementsDe<R>;

// What is read by a routine.

Cardinal NombreStocke(std::string_view octets) { return Lecteur(octets).Read<Cardinal>(); }

// The resource's Ident may not be read yet at this point of the layout, so the partition is only
// kept in the shared IdentPartition until LierAPartition comes.
void LirePartition(TBaseXiCX& base, R&, std::string_view octets, ContexteLecture&) {
  base.Ressource.ConversionAvant8.IdentPartition = NombreStocke(octets);
}

// Takes no bytes; its place in the layout is what matters, after both Ident and the partition of
// the same article.
void LierAPartition(TBaseXiCX& base, R& ressource, std::string_view, ContexteLecture&) {
  base.Ressource.ConversionAvant8.AjouterLien(ressource.Ident, base.Ressource.ConversionAvant8.IdentPartition);
}

void LireCursus(TBaseXiCX& base, R& ressource, std::string_view octets, ContexteLecture&) {
  base.Ressource.ConversionAvant8.AjouterCursus(ressource.Ident, NombreStocke(octets));
}

void LirePositionCursus(TBaseXiCX& base, R& ressource, std::string_view octets, ContexteLecture& contexte) {
  const Cardinal cursus =
      DeserialiserPosition(&base.Cursus, static_cast<Integer>(NombreStocke(octets)), kMuette, "TXiRessource", contexte);
  // The curricula stand before the resources in a file, so a position can be resolved at once. It
  // is stored as an Ident, as LireCursus does, so that one conversion serves both layouts.
  base.Ressource.ConversionAvant8.AjouterCursus(ressource.Ident, base.Cursus.NumeroEnIdent(cursus));
}

// The oldest bases have classes without calendar; the teacher without a name has the empty civility.
void LirePositionCalendrierAvant5(TBaseXiCX& base, R& ressource, std::string_view octets, ContexteLecture& contexte) {
  if (ressource.Nom.empty()) ressource.NumeroCivilite = 0;
  // Needs the genre already read. For other kinds these four bytes belong to another reading of
  // the same 44 bytes and are ignored.
  if (!EstUnPublic(ressource)) return;
  ressource.NumeroCalendrier = DeserialiserPosition(&base.Calendrier, static_cast<Integer>(NombreStocke(octets)),
                                                    kInconnuParDefaut, "TXiRessource", contexte);
}

// Used in layouts that hold no country prefix for the mobile number, so teachers get 33.
void MettreIndicatifFrancaisDuProfesseur(TBaseXiCX&, R& ressource, std::string_view, ContexteLecture&) {
  if (ressource.Genre == TypeGenreRessource::Professeur) ressource.Telephone.Portable.Indicatif = "33";
}

// Creates the link of each resource of these kinds to what it named.
IResultat Relier(const TXiRessource& ressources, const std::map<Cardinal, Cardinal>& idents,
                 const TypeListeGenreRessource& genres, const std::function<void(Cardinal, Cardinal)>& creer) {
  IResultat erreurs;
  for (const auto& [identRessource, ident] : idents) {
    const Cardinal ressource = ressources.IdentEnNumero(identRessource);
    // The signed cast refuses 0 and the idents from 0x80000000 on: 0xFFFFFFFF becomes -1.
    if (static_cast<Integer>(ident) <= 0 || !ressources.ArticleNumeroEstDeGenre(ressource, genres)) continue;
    try {
      creer(ressource, ident);
    } catch (const std::exception& erreur) {
      // One failed link is noted and the loop goes on, so the other resources still get theirs.
      AjouterAErreur(erreurs, std::make_shared<TErreur>(erreur.what()), erreur.what());
    }
  }
  return erreurs;
}

}  // namespace

void DeclarerRessourcesAvant8(Declare<R>& ressources, TBaseXiCX& base) {
  // Binds the base to a routine, which gives the signature that a layout item calls. The base is
  // held by reference and must outlive the declaration.
  const auto lire = [&base](void (*lecture)(TBaseXiCX&, R&, std::string_view, ContexteLecture&)) {
    return [&base, lecture](R& ressource, std::string_view octets, ContexteLecture& contexte) {
      lecture(base, ressource, octets, contexte);
    };
  };
  const Items noms = {{"Identifiant", TexteAnsi(80)}, {"Nom", TexteAnsi(30)}, {"Code", TexteAnsi(16)}};
  const Items effectifs = {{4, lire(LirePartition)}, 4, "EffectifSaisi", "EffectifCalcule", 4};
  const Items quotites = {"QuotiteService",      "QuotiteT1",        "QuotiteT1MaxHebdo",
                          "QuotiteT1MaxCycle",   "QuotiteT2",        "QuotiteT3",
                          "NombreMoisDeTravail", "QuotiteMensuelle", "ModeCalculHS"};
  const Items personne = {{"MotDePasse", TexteAnsi(30)},
                          {"Prenom", TexteAnsi(30)},
                          {"Email", TexteAnsi(50)},
                          {"NomJF", TexteAnsi(30)},
                          {"Adresse.Adresse1", TexteAnsi(60)},
                          {"Adresse.Adresse2", TexteAnsi(60)},
                          {"Adresse.CodePostal", TexteAnsi(5)}};
  const Items telephone = {{"Telephone.Fixe", TexteAnsi(20)},
                           {"Telephone.Portable.Numero", TexteAnsi(20)},
                           {0, lire(MettreIndicatifFrancaisDuProfesseur)}};

  // Aligned fields, and 44 bytes whose meaning depends on the kind.
  const auto parPosition = [&](const Items& publication, const Items& calendrier) {
    // The 44 bytes are read three times, once for each meaning. With four-byte numbers and
    // one-byte flags, QuotiteService to NumeroStatut take 8 * 4 + 1 + 3 + 4 + 4, the second pass 4
    // + 1 + 3 + 4 + 32, and the third 4 + 4 + 1 + 35. A change in one pass must keep its sum at
    // 44.
    return Suite<R>(
        {noms,
         {3},
         effectifs,
         publication,
         {"MaxHeuresJour", "MaxHeuresHebdo", {"DomaineModifie", kSurSeptOctets}},
         {{5, base.CopieUtilisateur.ParNom(&R::Proprietaire)}, "Ident", "Genre", 3, {0, lire(LierAPartition)}},
         quotites,
         {3, {"NumeroCivilite", kParPosition}, {"NumeroStatut", kParPosition}, Relire{44}},
         {"NombreSalles", "Protection", 3, "NumeroSite", 32, Relire{44}},
         calendrier,
         {{4, lire(LirePositionCursus)}, "LiensSelonEleves", 35},
         personne,
         {{"Adresse.Ville", kParPosition}},
         telephone,
         {6, "InfoNaissance.Date"}});
  };
  // Packed fields, all of them in every article.
  const auto parIdent = [&](const Items& telephones, const Items& derniers) {
    // Ident opens this layout and must stay before the link and curriculum routines, which use it
    // as their key.
    return Suite<R>({{"Ident"},
                     noms,
                     effectifs,
                     {"EstPublie", "HorsEnseignement", "MaxHeuresJour", "MaxHeuresHebdo", "DomaineModifie"},
                     {{36, base.CopieUtilisateur.ParLogin(&R::Proprietaire)}, "Genre", {0, lire(LierAPartition)}},
                     quotites,
                     {"NumeroCivilite", "NumeroStatut"},
                     personne,
                     {"Adresse.Ville"},
                     telephones,
                     {"InfoNaissance.Date", "NumeroCalendrier", {4, lire(LireCursus)}, "LiensSelonEleves"},
                     {"NombreSalles", "Protection", "NumeroSite", {"EmailResponsable", TexteAnsi(50)}},
                     {"JoursParAnMaximum", "JoursParSemaineMaximum", "DemiJoursParSemaineMaximum"},
                     derniers});
  };
  // The limits rise from one layout to the next: a base 6.0.50 is past the first and takes the
  // second. One flag plus 3 bytes, or two flags plus 2, fill the same four bytes.
  ressources.avant({5, 0, 99}, parPosition({"HorsEnseignement", 3}, {{4, lire(LirePositionCalendrierAvant5)}}))
      .avant({6, 0, 99}, parPosition({"EstPublie", "HorsEnseignement", 2}, {{"NumeroCalendrier", kParPosition}}))
      .avant({7, 0, 2}, parIdent(telephone, {}))
      .avant({7, 0, 99}, parIdent({{"Telephone.Fixe", TexteAnsi(20)},
                                   {"Telephone.Portable.Indicatif", TexteAnsi(20)},
                                   {"Telephone.Portable.Numero", TexteAnsi(20)}},
                                  {"AvecReceptionSMS"}));
}

IResultat TInfosConversionAvant8::ConvertirPourCursusAvant8() {
  using enum TypeGenreRessource;
  const TXiRessource& ressources = FBaseXiCX.Ressource;
  // std::exchange empties the map as it hands it over, so a second call creates nothing.
  return Relier(ressources, std::exchange(FIdentsCursus, {}), {Classe, TD, Option},
                [&](Cardinal numero, Cardinal ident) {
                  const Cardinal cursus = FBaseXiCX.Cursus.IdentEnNumero(ident);
                  // A curriculum that the base does not hold gives no link and no error.
                  if (cursus == 0) return;
                  FBaseXiCX.RessourceCursus.Creer([&](auto& r) {
                    r.NumeroRessource = numero;
                    r.NumeroCursus = cursus;
                    // The calendar is copied from the resource, which must therefore have its own
                    // before this runs.
                    r.NumeroCalendrier = ressources.Get(numero).NumeroCalendrier;
                  });
                });
}

IResultat TInfosConversionAvant8::ConvertirIdentPartitionEnRelationPartition() {
  using enum TypeGenreRessource;
  // Classes are left out here, although they take part in the curriculum links.
  return Relier(FBaseXiCX.Ressource, std::exchange(FIdentsPartitions, {}), {TD, Option},
                [&](Cardinal numero, Cardinal ident) {
                  FBaseXiCX.RelationRessourcePartition.Creer([&](auto& r) {
                    r.NumeroRessource = numero;
                    r.NumeroPartition = FBaseXiCX.Partition.IdentEnNumero(ident);
                  });
                });
}
