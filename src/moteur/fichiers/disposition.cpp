#include "moteur/fichiers/disposition.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <span>

#include "fondation/valeurs/chaine_courte.h"
#include "moteur/fichiers/pertes.h"
#include "moteur/tables/client_serveur.h"
#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "types/cryptage/cryptage.h"

namespace {

constexpr std::string_view kTitreLecture = "Erreur conversion déserialisation {}";
constexpr std::string_view kTitreEcriture = "Erreur conversion sérialisation {}";

template <typename T>
T PremierOctets(std::string_view octets) {
  T valeur{};
  std::memcpy(&valeur, octets.data(), std::min(sizeof(T), octets.size()));
  return valeur;
}

// A text of fixed capacity: its length on `octetsLongueur` bytes, then all the places.
std::string_view CaracteresCourts(std::string_view octets, Cardinal capacite, bool unicode) {
  const Cardinal longueur = unicode ? PremierOctets<std::uint16_t>(octets) : PremierOctets<std::uint8_t>(octets);
  if (longueur > capacite) {
    using Genre = EExceptionChaineCourte::Genre;
    throw EExceptionChaineCourte(unicode ? Genre::Unicode : Genre::Ansi, longueur, capacite);
  }
  return unicode ? octets.substr(2, 2 * longueur) : octets.substr(1, longueur);
}

std::string DepuisCaracteresCourts(std::string_view octets, const FormeStockee& forme) {
  const std::string_view texte = CaracteresCourts(octets, forme.capacite, forme.genre == FormeStockee::Court);
  if (forme.genre == FormeStockee::Ansi) return DepuisCp1252(texte);
  std::u16string unites(texte.size() / 2, u'\0');
  std::memcpy(unites.data(), texte.data(), texte.size());
  return DepuisUtf16(unites);
}

Octets EnCaracteresCourts(std::string_view texte, const FormeStockee& forme) {
  Octets octets;
  if (forme.genre == FormeStockee::Ansi) {
    const std::string caracteres = EnCp1252(texte).substr(0, forme.capacite);
    octets = static_cast<char>(caracteres.size()) + caracteres;
    octets.resize(1 + forme.capacite);
  } else {
    const std::u16string unites = EnUtf16(texte).substr(0, forme.capacite);
    const auto longueur = static_cast<std::uint16_t>(unites.size());
    octets.resize(2 + 2 * forme.capacite);
    std::memcpy(octets.data(), &longueur, 2);
    std::memcpy(octets.data() + 2, unites.data(), 2 * unites.size());
  }
  return octets;
}

Cardinal TailleStockee(const TInfoChamp& champ, const FormeStockee& forme, bool enBloc) {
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
    case FormeStockee::Hexadecimal:
      return 0;
    case FormeStockee::Position:
    case FormeStockee::Naturelle:
      break;
  }
  if (champ.genre == GenreChamp::Texte) return 0;
  return champ.estEnumeration && !enBloc ? 4 : champ.taille;
}

// Where stored values go: into zeroed memory that is known to hold them, or one by one to a formatter.
struct SortieEnMemoire {
  void Brut(std::string_view octets, std::size_t taille) {  // zeros follow, up to that size
    if (octets.size() == sizeof(Cardinal)) {
      std::memcpy(Position, octets.data(), sizeof(Cardinal));  // most are: this one is a single instruction
    } else {
      std::ranges::copy(octets, Position);
    }
    Position += taille;
  }
  void Nombre(Cardinal nombre) { Brut({reinterpret_cast<const char*>(&nombre), sizeof nombre}, sizeof nombre); }
  void Texte(std::string_view texte) {
    Nombre(static_cast<Cardinal>(texte.size()));
    Brut(texte, texte.size());
  }
  char* Position;
};

struct SortieFormatee {
  void Brut(std::string_view octets, std::size_t taille) {
    Formatter.WriteOctets(Octets(octets).append(taille - octets.size(), '\0'));
  }
  void Nombre(Cardinal nombre) { Formatter.Write(nombre); }
  void Texte(std::string_view texte) { Formatter.Write(texte); }
  IFormatter& Formatter;
};

}  // namespace

DispositionArticle::DispositionArticle(const DeclarationTable& declaration, const std::vector<ElementStocke>& elements,
                                       const std::vector<std::unique_ptr<TReferencement>>& references)
    : FClasse(declaration.classe) {
  const auto referenceDe = [&](const TInfoChamp* champ) -> const TReferencement* {
    for (const auto& reference : references) {
      if (&reference->GetChamp() == champ && !reference->ParIdent()) return reference.get();
    }
    return nullptr;
  };
  for (const ElementStocke& element : elements) {
    const auto champs = declaration.ChampsDeNom(element.champ);
    if (element.champ.empty()) {
      FPas.push_back({nullptr, element.forme, element.taille, element.fonction ? &element.fonction : nullptr, nullptr,
                      element.relus});
    } else if (champs.empty()) {
      throw std::invalid_argument(declaration.classe + " : champ inexistant " + element.champ);
    }
    for (const TInfoChamp* champ : champs) FPas.push_back({champ, element.forme, 0, nullptr, referenceDe(champ), 0});
  }
  const bool enBloc = std::ranges::none_of(FPas, &Pas::EstTexteLibre);
  for (Pas& pas : FPas) {
    if (pas.champ) pas.taille = TailleStockee(*pas.champ, pas.forme, enBloc);
  }
  if (enBloc) {
    for (const Pas& pas : FPas) FTaille += pas.taille - pas.relus;
  }

  const TInfoChamp* ident = declaration.ChampDeNom("Ident");
  FPorteIdent = ident && std::ranges::find(FPas, ident, &Pas::champ) != FPas.end();
  FDependDuGenre = std::ranges::any_of(FPas, [](const Pas& pas) { return pas.champ && pas.champ->condition; });
  const auto dernierDuGenre = std::find_if(FPas.rbegin(), FPas.rend(), std::mem_fn(&Pas::DitLeGenre));
  FPasJusquAuGenre = static_cast<std::size_t>(FPas.rend() - dernierDuGenre);
  PreparerEcriture();
}

void DispositionArticle::PreparerEcriture() {
  for (const Pas& pas : FPas) {
    if (!pas.EstTexteLibre()) {
      FTailleSansTextesLibres += pas.taille;
      continue;
    }
    FTailleSansTextesLibres += sizeof(Cardinal);
    if (pas.forme.genre == FormeStockee::Hexadecimal) {
      FTailleSansTextesLibres += 2 * pas.champ->taille;
    } else {
      FTextesLibres.push_back(pas.champ);
    }
  }
}

bool DispositionArticle::Lire(Lecteur& lecteur, void* article, const void* genre, ContexteLecture& contexte) const {
  if (!EstFixe()) {
    LireValeurs(lecteur, article, genre, contexte);
    return true;
  }
  const std::string_view bloc = lecteur.ReadOctets(FTaille);
  if (bloc.front() == '\xFF' && bloc.find_first_not_of('\xFF') == std::string_view::npos) return false;
  Lecteur valeurs(bloc);
  LireValeurs(valeurs, article, genre, contexte);
  return true;
}

void DispositionArticle::LireGenre(Lecteur lecteur, void* genre, ContexteLecture contexte) const {
  contexte.erreurs = nullptr;  // the reading proper tells them
  for (const Pas& pas : std::span(FPas).first(FPasJusquAuGenre)) {
    lecteur.Reculer(pas.relus);
    const bool libre = pas.champ && pas.taille == 0 && pas.forme.genre != FormeStockee::Zero;
    const std::string_view octets = libre ? lecteur.ReadFlux() : lecteur.ReadOctets(pas.taille);
    if (!pas.DitLeGenre()) continue;
    pas.champ->Effacer(genre);
    Poser(pas, octets, genre, contexte);
  }
}

void DispositionArticle::LireValeurs(Lecteur& lecteur, void* article, const void* genre,
                                     ContexteLecture& contexte) const {
  // Converted last: wrong digits then lose this article alone, and the next one is read from its first byte.
  std::vector<std::pair<const TInfoChamp*, std::string_view>> hexadecimaux;
  for (const Pas& pas : FPas) {
    if (pas.relus != 0) lecteur.Reculer(pas.relus);
    if (pas.forme.genre == FormeStockee::Hexadecimal) {
      hexadecimaux.emplace_back(pas.champ, lecteur.ReadFlux());
      continue;
    }
    if (pas.champ && pas.champ->genre == GenreChamp::Texte && pas.taille == 0 &&
        pas.forme.genre == FormeStockee::Naturelle) {
      const bool enOctets = pas.champ->enTexte != nullptr;  // it has a text of its own: these bytes are none
      std::string texte = enOctets ? std::string(lecteur.ReadFlux()) : lecteur.Read<std::string>();
      if (pas.Concerne(genre)) pas.champ->De<std::string>(article) = std::move(texte);
      continue;
    }
    const std::string_view octets = pas.taille == 0 ? std::string_view() : lecteur.ReadOctets(pas.taille);
    if (!pas.Concerne(genre)) continue;
    if (pas.champ) {
      Poser(pas, octets, article, contexte);
    } else if (pas.fonction) {
      (*pas.fonction)(article, octets, contexte);
    }
  }
  for (const auto& [champ, chiffres] : hexadecimaux) {
    HexaEnOctetsVerifie(chiffres, champ->taille).copy(&champ->De<char>(article), champ->taille);
  }
}

void DispositionArticle::Poser(const Pas& pas, std::string_view octets, void* article,
                               ContexteLecture& contexte) const {
  const TInfoChamp& champ = *pas.champ;
  if (champ.genre == GenreChamp::Texte && pas.forme.genre != FormeStockee::Zero) {
    champ.De<std::string>(article) = DepuisCaracteresCourts(octets, pas.forme);
  } else if (champ.genre == GenreChamp::Octet && !octets.empty()) {
    const auto valeur = PremierOctets<Cardinal>(octets);
    if (valeur <= champ.derniereValeur) {
      champ.De<std::uint8_t>(article) = static_cast<std::uint8_t>(valeur);
    } else if (!champ.estEnumeration) {
      champ.De<std::uint8_t>(article) = champ.derniereValeur;  // a Boolean: any other byte is true
    } else {
      AjouterAErreur(contexte.erreurs,
                     std::make_shared<TErreur>(fmt::format("Valeur hors bornes {} ({})", champ.nomType, valeur)),
                     fmt::format(kTitreLecture, FClasse));
    }
  } else {
    if (octets.size() < champ.taille) champ.Effacer(article);
    octets.copy(&champ.De<char>(article), octets.size());
  }
}

void DispositionArticle::TrouverNumeros(void* article, const void* genre, ContexteLecture& contexte) const {
  for (const Pas& pas : FPas) {
    if (!pas.SeTraduit(article) || pas.forme.genre == FormeStockee::Zero || !pas.Concerne(genre)) continue;
    const TXiClientServeur_* table = pas.reference->TableDest(article);
    auto& valeur = pas.champ->De<Cardinal>(article);
    valeur = pas.forme.genre == FormeStockee::Position
                 ? DeserialiserPosition(table, static_cast<Integer>(valeur), pas.reference->RegleStockee(), FClasse,
                                        contexte)
                 : IdentEnNumeroReference(table, valeur, pas.reference->RegleStockee(), FClasse, contexte.erreurs);
  }
}

template <typename Sortie>
void DispositionArticle::EcrireValeurs(Sortie& sortie, const void* article, IResultat& erreurs) const {
  for (const Pas& pas : FPas) {
    const bool concerne = pas.champ && pas.Concerne(article);
    const bool texte = pas.champ && pas.champ->genre == GenreChamp::Texte;
    if (pas.forme.genre == FormeStockee::Hexadecimal) {
      sortie.Texte(EnHexa({&pas.champ->De<char>(article), pas.champ->taille}));
    } else if (texte && pas.forme.genre == FormeStockee::Naturelle) {
      sortie.Texte(concerne ? pas.champ->De<std::string>(article) : std::string_view());
    } else if (!concerne || pas.taille == 0) {
      sortie.Brut({}, pas.taille);
    } else if (texte) {
      sortie.Brut(EnCaracteresCourts(pas.champ->De<std::string>(article), pas.forme), pas.taille);
    } else if (pas.SeTraduit(article)) {
      sortie.Nombre(NumeroEnIdentReference(pas.reference->TableDest(article), pas.champ->De<Cardinal>(article),
                                           pas.reference->RegleStockee(), FClasse, erreurs));
    } else {
      sortie.Brut({&pas.champ->De<char>(article), std::min(pas.taille, pas.champ->taille)}, pas.taille);
    }
  }
}

void DispositionArticle::Ecrire(IFormatter& formatter, const void* article, IResultat& erreurs) const {
  if (EstFixe()) return formatter.WriteOctets(EnOctets(article, erreurs));
  SortieFormatee sortie{formatter};
  EcrireValeurs(sortie, article, erreurs);
}

Octets DispositionArticle::EnOctets(const void* article, IResultat& erreurs, std::size_t marge) const {
  std::size_t auPlus = marge + FTailleSansTextesLibres;
  for (const TInfoChamp* champ : FTextesLibres) auPlus += champ->De<std::string>(article).size();
  Octets octets(auPlus, '\0');
  SortieEnMemoire sortie{octets.data() + marge};
  EcrireValeurs(sortie, article, erreurs);
  octets.resize(static_cast<std::size_t>(sortie.Position - octets.data()));
  return octets;
}

// --- References

namespace {

struct Recherche {
  std::string_view titre, detail;
  std::string_view classe;
  IResultat& erreurs;
};

// What a reference becomes that names no article.
Cardinal Remplacant(const TXiClientServeur_& table, SiAbsent siAbsent, Integer cle, const Recherche& recherche) {
  if (siAbsent == SiAbsent::Defaut) return table.NumeroParDefaut();
  if (siAbsent == SiAbsent::Erreur) {
    const std::string absent = "Article inexistant " + table.NomClasse();
    const std::string detail = fmt::format(fmt::runtime(recherche.detail), absent, cle);
    AjouterAErreur(recherche.erreurs,
                   cle == 0 ? std::make_shared<TErreurReferenceVide>(detail) : std::make_shared<TErreur>(detail),
                   fmt::format(fmt::runtime(recherche.titre), recherche.classe));
  }
  return 0;
}

}  // namespace

Cardinal IdentEnNumeroReference(const TXiClientServeur_* table, Cardinal ident, const RegleReference& regle,
                                std::string_view classe, IResultat& erreurs) {
  if (!table) return 0;
  if (const Cardinal numero = table->IdentEnNumero(ident)) return numero;
  return Remplacant(*table, ident == 0 ? regle.zeroLu : regle.inconnuLu, static_cast<Integer>(ident),
                    {kTitreLecture, "{} - IDENT = {}", classe, erreurs});
}

Cardinal NumeroEnIdentReference(const TXiClientServeur_* table, Cardinal numero, const RegleReference& regle,
                                std::string_view classe, IResultat& erreurs) {
  if (!table) return 0;
  if (const Cardinal ident = table->NumeroEnIdent(numero)) return ident;
  const std::string_view detail = regle.erreurEcrite.empty() ? "{} - Numero = {}" : regle.erreurEcrite;
  return Remplacant(*table, numero == 0 ? regle.zeroEcrit : regle.inconnuEcrit, static_cast<Integer>(numero),
                    {kTitreEcriture, detail, classe, erreurs});
}

Cardinal DeserialiserPosition(const TXiClientServeur_* table, Integer position, const RegleReference& regle,
                              std::string_view classe, ContexteLecture& contexte) {
  if (!table || !contexte.positions) return 0;
  const Cardinal numero = position == 0 ? 0 : contexte.positions->NumeroDeLaPosition(*table, position);
  if (numero != 0) return numero;
  return Remplacant(*table, position == 0 ? regle.zeroLu : regle.inconnuLu, position,
                    {kTitreLecture, "{} - Position = {}", classe, contexte.erreurs});
}
