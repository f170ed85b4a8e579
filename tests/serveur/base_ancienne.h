#pragma once

#include <fmt/format.h>

#include "domaine/anciens/apport_matiere.h"
#include "domaine/net_base.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/tables.h"
#include "moteur/fichiers/disposition.h"
#include "plateforme/textes.h"
#include "tests/domaine/octets.h"

// Writes a base as a program of an older version did: in the layouts that its tables declare for that version, and
// before 7.0 in a file for each table, where an article is named by its place.
class BaseAncienne {
 public:
  BaseAncienne(TNetBaseCX& net, NumeroVersion version) : FNet(net), FVersion(version) {
    net.SetVersion({"CORMALEX", version[0], version[1], version[2]}, true);
    TXiCalendrier& calendriers = net.BaseXiCX().Calendrier;
    if (version < NumeroVersion{8, 0, 5}) {  // the default one had no name
      calendriers.Modifier(calendriers.NumeroDuCalendrierParDefaut(), [](auto& r) { r.Libelle.clear(); });
    }
    if (auto* const anciens = net.BaseXiCX().TableDeClasse<TXiApportMatiere>()) RemplirAnciensApports(*anciens);
  }

  // With `journal`, in bases of 7.0, the tables hold what a new base has; the rest stands in commands behind them.
  void Ecrire(const std::filesystem::path& fichier, bool journal = false) {
    FNet.SetNomBase(fichier);
    if (FVersion >= NumeroVersion{7, 0, 0}) return RemplacerFichier(fichier, EnUnFichier(journal)), void();
    for (const auto& net : FNet.NetFichiers()) {
      if (net.get() == &FNet.ControleBase()) continue;
      const TXiClientServeur_& table = dynamic_cast<const TNetXi&>(*net->GetNetDonnees().front()).Xi();
      Octets articles(table.DispositionDe(FVersion).Taille(), '\xFF');
      for (const Cardinal numero : Numeros(table)) articles += Article(table, numero);
      RemplacerFichier(net->GetNomFichier(), articles);
    }
    RemplacerFichier(fichier, ParametresAvant7());
  }

 private:
  static constexpr NumeroVersion kParIdent = {6, 0, 99};  // earlier ones name an article by its place

  // Without the links that these versions told in a way of their own.
  static TCardinalDynArray Numeros(const TXiClientServeur_& table) {
    static const std::set<std::string> autrement = {"RELATIONFAMILLE", "PROTECTIONMODELECOURS",
                                                    "RELATIONPROGRAMMERESSOURCE", "DEMRESERVATIONDESTINATAIRE"};
    return autrement.contains(table.NomTable()) ? TCardinalDynArray() : table.ListeArticlesParIdent();
  }

  void RemplirAnciensApports(TXiApportMatiere& anciens) const {
    using enum TypeGenreApportAvant8_0_0;
    const TBaseXiCX& base = FNet.BaseXiCX();
    for (const Cardinal numero : base.ApportCursus.Numeros()) {
      const TypeApportCursus& apport = base.ApportCursus.Get(numero);
      const TypeMatiereCursus& matiere = base.MatiereCursus.Get(apport.NumeroMatiereCursus);
      const bool duCursus = matiere.GenreApport == TypeGenreApport::ApportCursus;
      anciens.CreerArticle({apport.Ident, apport.QuotiteMatiere, matiere.NumeroMatiere,
                            duCursus ? ApportCursus : ApportModule, matiere.NumeroElement, apport.NumeroType});
    }
    anciens.SetCompteurIdent(base.ApportCursus.GetCompteurIdent());
  }

  Octets EnUnFichier(bool journal) {
    const bool ansi = FVersion < NumeroVersion{7, 0, 99};
    TBaseXiCX neuve(0);
    TNetBaseCX netNeuve(neuve, FNet.Environnement());
    netNeuve.CreerBaseMemoire(nullptr, true);
    const auto vientDuJournal = [&](const TXiClientServeur_& table, Cardinal numero) {
      const TNetXi* net = netNeuve.NetXiParNom(table.NomTable());
      return journal && (!net || table.NumeroEnIdent(numero) > net->Xi().GetCompteurIdent());
    };
    TImageNetFichier image;
    image.EcrireEntete({.Signature = static_cast<std::uint16_t>(ansi ? 3342 : 2120), .VersionBase = FNet.GetVersion()},
                       FNet.NetTables().size());
    image.EcrireParametres([&](IFormatter& formatter) { EcrireParametres(formatter); });
    for (const TNetXi* net : FNet.NetTables()) {
      image.EcrireDonnee(net->NomDonnee(), "TNetXi", [&](IFormatter& formatter) {
        const TXiClientServeur_& table = net->Xi();
        TCardinalDynArray numeros = Numeros(table);
        std::erase_if(numeros, [&](Cardinal numero) { return vientDuJournal(table, numero); });
        formatter.WriteOctets(Net(table.GetCompteurIdent(), static_cast<Integer>(numeros.size())));
        for (const Cardinal numero : numeros) {
          if (FVersion >= NumeroVersion{8, 0, 2}) formatter.WriteOctets("ArTi");
          formatter.WriteOctets(Article(table, numero));
        }
      });
    }
    for (const TNetXi* net : FNet.NetTables()) {
      for (const Cardinal numero : Numeros(net->Xi())) {
        if (!vientDuJournal(net->Xi(), numero)) continue;
        const Octets article = Article(net->Xi(), numero);
        image.EcrireCommande([&](IFormatter& formatter) {
          formatter.WriteOctets(Net("MA", false, net->NomDonnee(), 0, net->Xi().NumeroEnIdent(numero), 0) + article);
        });
      }
    }
    return image.Prendre();
  }

  void EcrireParametres(IFormatter& formatter) {
    FluxParametres flux(formatter, FNet.GetVersion());
    const TypeParametresTemps& grille = *FNet.BaseXiCX().ParametresTemps;
    flux.AncienneGrille = {grille.PlacesParJour, grille.HeuresParJour};
    formatter.WriteOctets(Mots({FVersion[0], FVersion[1], FVersion[2]}) + Zeros(18));
    if (flux.Avant({8, 0, 0})) flux(flux.AncienneGrille.PlacesParJour, flux.AncienneGrille.HeuresParJour);
    for (const char* nom : {"TPS", "DP", "LIBH", "SIT", "STPR", "CFG", "PT", "ETAB"}) {
      if (std::string_view(nom) == "ETAB") {
        flux.Canary();
        flux.Octets(FNet.EtatVerifications);
        flux.Canary();
      }
      FNet.BaseXi().ParametresDeNom(nom)->Ecrire(flux);
    }
    formatter.WriteFlux("\x03\x46\x49\x4E");
  }

  Octets Article(const TXiClientServeur_& table, Cardinal numero) {
    const DispositionArticle& disposition = table.DispositionDe(FVersion);
    const auto& anciennes = table.GetDeclaration().anciennes;
    const auto ancienne = std::ranges::find_if(anciennes, [&](const auto& a) { return FVersion < a.avant; });
    const void* const article = table.Contenu(numero);
    if (!disposition.EstFixe() || ancienne == anciennes.end()) {
      TBinaryFormatter formatter;
      IResultat erreurs;
      disposition.Ecrire(formatter, article, erreurs);
      return formatter.Prendre();
    }
    Octets octets;
    std::size_t position = 0;
    int routines = 0;
    const auto poser = [&](Octets valeur, std::size_t taille, bool concerne) {
      valeur.resize(taille);
      if (octets.size() < position + taille) octets.resize(position + taille);
      if (concerne) octets.replace(position, taille, valeur);
      position += taille;
    };
    for (const ElementStocke& element : ancienne->elements) {
      position -= element.relus;
      if (element.champ.empty()) {
        const bool avecValeur = element.fonction && (element.taille == 4 || element.taille == 1);
        poser(avecValeur ? Routine(table, numero, routines++) : "", element.taille, element.fonction != nullptr);
        continue;
      }
      for (const TInfoChamp* champ : table.GetDeclaration().ChampsDeNom(element.champ)) {
        poser(Valeur(table, *champ, element.forme, article), Taille(*champ, element.forme),
              !champ->condition || champ->condition(article));
      }
    }
    return octets;
  }

  static Octets Mots(std::initializer_list<Cardinal> valeurs) {
    Octets octets;
    for (const Cardinal valeur : valeurs) octets += Net(static_cast<std::uint16_t>(valeur));
    return octets;
  }

  static std::size_t Taille(const TInfoChamp& champ, const FormeStockee& forme) {
    switch (forme.genre) {
      case FormeStockee::Octet:
        return 1;
      case FormeStockee::Mot:
        return 2;
      case FormeStockee::SeptOctets:
        return 7;
      case FormeStockee::Court:
        return 2 + 2 * forme.capacite;
      case FormeStockee::Ansi:
        return 1 + forme.capacite;
      case FormeStockee::Zero:
        return 0;
      default:
        return champ.taille;
    }
  }

  Octets Valeur(const TXiClientServeur_& table, const TInfoChamp& champ, const FormeStockee& forme,
                const void* article) const {
    if (forme.genre == FormeStockee::Ansi) {
      return Ansi(EnCp1252(champ.De<std::string>(article)).substr(0, forme.capacite), forme.capacite);
    }
    if (forme.genre == FormeStockee::Court) {
      return Court(champ.De<std::string>(article).substr(0, forme.capacite), forme.capacite);
    }
    for (const auto& reference : table.References()) {
      if (&reference->GetChamp() != &champ || reference->ParIdent()) continue;
      const TXiClientServeur_* cible = reference->TableDest(article);
      return cible ? Cle(*cible, champ.De<Cardinal>(article), forme.genre == FormeStockee::Position) : Net(0u);
    }
    return {&champ.De<char>(article), champ.taille};
  }

  // How other articles name this one.
  Octets Cle(const TXiClientServeur_& table, Cardinal numero, bool parPosition) const {
    if (numero == 0 || !parPosition) return Net(table.NumeroEnIdent(numero));
    const TCardinalDynArray numeros = table.ListeArticlesParIdent();
    const auto rang = static_cast<Cardinal>(std::ranges::find(numeros, numero) - numeros.begin());
    return Net((rang + 1) * table.DispositionDe(FVersion).Taille());
  }

  // What a routine reads first: the state of a course; the partition of a resource, then its curriculum.
  Octets Routine(const TXiClientServeur_& table, Cardinal numero, int rang) const {
    const TBaseXiCX& base = FNet.BaseXiCX();
    if (&table == &base.Cours && FVersion < kParIdent && rang == 0)
      return Net(static_cast<char>(base.Cours.Get(numero).Etat));
    if (&table != &base.Ressource) return "";
    if (rang == 0) {
      const auto liens =
          base.RelationRessourcePartition.Filtrer(&TypeRelationRessourcePartition::NumeroRessource, numero);
      return liens.empty() ? ""
                           : Net(base.Partition.NumeroEnIdent(
                                 base.RelationRessourcePartition.Get(liens.front()).NumeroPartition));
    }
    const auto inscriptions = base.RessourceCursus.NumerosArticlesDeRessourceNumero(numero);
    return inscriptions.empty()
               ? ""
               : Cle(base.Cursus, base.RessourceCursus.Get(inscriptions.front()).NumeroCursus, FVersion < kParIdent);
  }

  // All values one after the other, without names.
  Octets ParametresAvant7() const {
    const TBaseXiCX& base = FNet.BaseXiCX();
    const TypeParametresTemps& grille = *base.ParametresTemps;
    Octets bloc = Mots({FVersion[0], FVersion[1], FVersion[2], grille.PlacesParJour, 0, grille.HeuresParJour,
                        grille.JoursOuvres.EnCardinal(), grille.PlacesParJour / 2, 0, 0, 0, 0}) +
                  Zeros(40) + Net(0, 0, 0, 0, 0, 0, 0, grille.PremiereDate) + SeptOctets({}) + Zeros(20);
    for (Cardinal place = 0; place < grille.PlacesParJour; ++place) {
      for (const TypePositionPlage position : {H_Debut, H_Fin}) {
        bloc += Ansi(base.LibelleHeure->Heure(position, place).StrHeure, 6) + Net(true, true);
      }
    }
    if (FVersion < kParIdent) bloc += Zeros(168);
    bloc += Net('\x24', "", false) + Ansi("Ecole", 255);
    bloc += Net(false, 0u, "", 0.0) + Net(false, 0.0, 0u, "", 0.0);  // copies
    bloc += Net(false) + Net(false, 0u);
    bloc += Net(0u, 0u, 0u, 0u, 0u, 0u, 0u, 0u, 0u) + Net(false);
    if (FVersion >= NumeroVersion{5, 0, 4}) bloc += Net("", false, '\0', 0.0, 0);
    if (FVersion >= NumeroVersion{6, 0, 5}) bloc += Net('\0');
    if (FVersion >= NumeroVersion{5, 0, 6}) bloc += Net(true);
    if (FVersion >= NumeroVersion{5, 0, 99}) bloc += Net(false);
    return bloc;
  }

  TNetBaseCX& FNet;
  NumeroVersion FVersion;
};
