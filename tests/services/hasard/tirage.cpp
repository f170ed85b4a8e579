#include "tests/services/hasard/tirage.h"

#include <fmt/ranges.h>

#include "application/version.h"
#include "domaine/tables.h"
#include "fondation/serialisation/flux.h"
#include "liaison/services/codec.h"

namespace {

using FormeTiree = TSerialisateurParametre::Genre;

bool Mentionne(std::string_view nom, std::string_view mot) { return nom.find(mot) != nom.npos; }

std::optional<TypeGenreRessource> GenreMentionne(std::string_view nom) {
  using enum TypeGenreRessource;
  for (const auto& [mot, genre] : {std::pair("Salle", Salle),
                                   {"Prof", Professeur},
                                   {"Classe", Classe},
                                   {"Diplome", Classe},
                                   {"Groupe", Groupe},
                                   {"TD", TD},
                                   {"Option", Option}}) {
    if (Mentionne(nom, mot)) return genre;
  }
  return std::nullopt;
}

template <typename T>
std::string Montrer(const T& valeur) {
  if constexpr (std::same_as<T, TypeDomaine>) {
    return valeur.EnChaine();
  } else if constexpr (std::same_as<T, std::string>) {
    return fmt::format("{:?}", valeur.substr(0, 40));
  } else if constexpr (std::same_as<T, TDateTime>) {
    return Montrer(valeur.jours);
  } else {
    return fmt::format("{}", valeur);
  }
}

template <typename T>
std::string Deposer(void* adresse, T valeur) {
  return Montrer(*static_cast<T*>(adresse) = std::move(valeur));
}

}  // namespace

IResultat AppelTire::Appeler() const {
  std::vector<void*> adresses;
  for (const auto& valeur : Valeurs) adresses.push_back(valeur.get());
  Operation->Appeler(adresses.data());
  const Codec* resultat = Operation->Codecs[0];
  return resultat && resultat->Type == typeid(IResultat) ? *static_cast<IResultat*>(adresses[0]) : nullptr;
}

AppelTire Tirage::Appel(const TServiceInvocable& service, const OperationBase& operation) {
  FBase = static_cast<const TBaseXiCX*>(service.ListeProxies.Base);
  FHostile = UneFoisSur(4);
  FSemaines.reset();
  FLongueur = UneFoisSur(2) ? 1 : 1 + Nombre(3);
  FAppel = {&operation, fmt::format("{}.{}", service.Identite.Nom, operation.Nom)};
  for (const Codec* codec : operation.Codecs) FAppel.Valeurs.push_back(codec ? codec->Creer() : nullptr);

  const TInfoMethodeServiceInvocable methode = operation.Decrire();
  const auto declares = std::span(methode.InfoParametres).last(operation.Codecs.size() - 1);
  std::vector<std::string> textes;
  for (std::size_t i = 1; i < operation.Codecs.size(); ++i) {
    const Codec& codec = *operation.Codecs[i];
    const TInfoParametreServiceInvocable& info = declares[i - 1];
    FAppel.Parametres[info.Nom] = FAppel.Valeurs[i].get();
    FAppel.ParElement |= codec.Type == typeid(TypeOptionOperationTableau);
    if (codec.Entrant()) textes.push_back(info.Nom + "=" + Remplir(codec, info, FAppel.Valeurs[i].get()));
  }
  FAppel.Texte = fmt::format("({})", fmt::join(textes, ", "));
  return FAppel;
}

std::string Tirage::Remplir(const Codec& codec, const TInfoParametreServiceInvocable& info, void* valeur) {
  const TSerialisateurParametre& forme = *info.Serialisateur;
  const auto entier = [&](const TSerialisateurParametre& de) {
    return de.Tables.empty() ? Entier(info.Nom) : Numero(Table(de), info.Nom);
  };
  const std::type_info& type = codec.Type;
  if (type == typeid(Cardinal)) return Deposer(valeur, entier(forme));
  if (type == typeid(Integer)) return Deposer(valeur, static_cast<Integer>(entier(forme)));
  if (type == typeid(std::uint16_t)) return Deposer(valeur, static_cast<std::uint16_t>(entier(forme)));
  if (type == typeid(std::uint8_t)) return Deposer(valeur, static_cast<std::uint8_t>(entier(forme)));
  if (type == typeid(bool)) return Deposer(valeur, UneFoisSur(2));
  if (type == typeid(double)) return Deposer(valeur, Reel(0));
  if (type == typeid(TDateTime)) return Deposer(valeur, TDateTime(Reel(FBase->ParametresTemps->PremiereDate.jours)));
  if (type == typeid(std::string)) return Deposer(valeur, Texte());
  if (type == typeid(TypeDomaine)) return Deposer(valeur, Semaines());
  if (type == typeid(TCardinalDynArray)) {
    return RemplirTableau<Cardinal>(valeur, [&] { return entier(*forme.Parties[0].Serialisateur); });
  }
  if (type == typeid(std::vector<bool>)) return RemplirTableau<bool>(valeur, [&] { return UneFoisSur(2); });
  if (type == typeid(std::vector<std::string>)) return RemplirTableau<std::string>(valeur, [&] { return Texte(); });
  if (type == typeid(std::vector<TypeDomaine>)) return RemplirTableau<TypeDomaine>(valeur, [&] { return Semaines(); });
  if (type == typeid(std::shared_ptr<TFluxSerialisable>)) {
    if (Hostile()) return "null";
    const Octets contenu = Texte();
    *static_cast<std::shared_ptr<TFluxSerialisable>*>(valeur) = std::make_shared<TFluxSerialisable>(contenu);
    return Montrer(contenu);
  }
  if (forme.Forme == FormeTiree::Article) return RemplirArticle(*Table(forme), valeur);
  return forme.Forme == FormeTiree::Raw ? RemplirOctet(codec, valeur) : "{}";
}

// An enumeration, a set or a version: its codec knows which bytes stand for a value.
std::string Tirage::RemplirOctet(const Codec& codec, void* valeur) {
  Trajet trajet{};
  for (Cardinal octet = Nombre(256);; octet = Nombre(octet)) {
    const Octets octets = static_cast<char>(octet) + Octets(sizeof(TypeVersion), '\0');
    Lecteur lecteur(octets);
    try {
      codec.Lire(trajet, lecteur, valeur);
      return Montrer(octet);
    } catch (const EReadError&) {
    }
  }
}

// One of the table, with a few fields changed.
std::string Tirage::RemplirArticle(const TXiClientServeur_& table, void* article) {
  const DeclarationTable& declaration = table.GetDeclaration();
  const Cardinal modele = NumeroExistant(table);
  modele == 0 ? table.InitialiserArticle_(article) : declaration.gestion->affecter(article, table.Contenu(modele));
  std::string texte = Montrer(modele);
  for (Cardinal reste = 1 + Nombre(3); reste > 0; --reste) {
    const TInfoChamp& champ = declaration.champs[Nombre(declaration.champs.size())];
    void* const adresse = &champ.De<char>(article);
    texte += " " + champ.nom + ":";
    if (champ.genre == GenreChamp::Texte) texte += Deposer(adresse, Texte());
    if (champ.genre == GenreChamp::Domaine) texte += Deposer(adresse, Semaines());
    if (champ.genre == GenreChamp::Entier) texte += Deposer(adresse, Entier(champ.nom));
    if (champ.genre == GenreChamp::Octet) {
      texte += Deposer(adresse, static_cast<std::uint8_t>(Nombre(champ.derniereValeur + 1u)));
    }
  }
  return texte;
}

template <typename T>
std::string Tirage::RemplirTableau(void* valeur, const auto& tirer) {
  std::vector<std::string> textes;
  for (std::size_t reste = Hostile() ? Nombre(6) : FLongueur; reste > 0; --reste) {
    const T element = tirer();
    static_cast<std::vector<T>*>(valeur)->push_back(element);
    textes.push_back(Montrer(element));
  }
  return fmt::format("{{{}}}", fmt::join(textes, " "));
}

// Null for a kind without articles. A kind that comes later in the call is still the first one.
const TXiClientServeur_* Tirage::Table(const TSerialisateurParametre& forme) const {
  std::size_t genre = 0;
  if (forme.Forme == FormeTiree::NumeroEtGenre && FAppel.Parametres.contains(forme.Parties[0].Nom)) {
    genre = FAppel.Valeur<std::uint8_t>(forme.Parties[0].Nom);
  }
  for (const auto& table : FBase->Tables()) {
    if (genre < forme.Tables.size() && table->GetDeclaration().nom == forme.Tables[genre]) return table.get();
  }
  return nullptr;
}

Cardinal Tirage::Numero(const TXiClientServeur_* table, std::string_view nom) {
  if (!table) return Nombre(3);
  if (!FAppel.PremiereTable) FAppel.PremiereTable = table;
  Cardinal numero = NumeroExistant(*table);
  if (Hostile()) {
    numero = Parmi<Cardinal>({0, 0, 1, table->NumeroParDefaut(), table->NombreArticles() + 50, 0xFFFFFFFF});
  } else if (table == &FBase->Ressource && !UneFoisSur(6)) {
    const auto genre = GenreMentionne(nom) ? GenreMentionne(nom) : GenreMentionne(FAppel.Nom);
    for (int essai = 0; genre && essai < 60 && FBase->Ressource.Get(numero).Genre != *genre; ++essai) {
      numero = NumeroExistant(*table);
    }
  }
  if (table->Existe(numero)) Retenir(*table, numero);
  return numero;
}

// 0 when the table is empty.
Cardinal Tirage::NumeroExistant(const TXiClientServeur_& table) {
  const TCardinalDynArray& voisins = FVoisins[table.NomClasse()];
  if (!voisins.empty() && !UneFoisSur(3)) {
    const Cardinal ident = voisins[voisins.size() - 1 - Nombre(std::min<std::size_t>(voisins.size(), 4))];
    if (const Cardinal numero = table.IdentEnNumero(ident)) return numero;
  }
  if (const Cardinal dernier = table.IdentEnNumero(table.GetCompteurIdent()); dernier && UneFoisSur(4)) return dernier;
  return table.NombreArticles() == 0 ? 0 : Parmi(table.NumerosArticles());
}

// With what it names, and what one article of each table names together with it.
void Tirage::Retenir(const TXiClientServeur_& table, Cardinal numero) {
  const auto noter = [&](const TXiClientServeur_& de, Cardinal article) {
    FVoisins[de.NomClasse()].push_back(de.NumeroEnIdent(article));
    for (const auto& reference : de.References()) {
      const TXiClientServeur_* cible = reference->TableDest(de.Contenu(article));
      const Cardinal designe = reference->GetChamp().De<Cardinal>(de.Contenu(article));
      if (cible && cible->Existe(designe)) FVoisins[cible->NomClasse()].push_back(cible->NumeroEnIdent(designe));
    }
  };
  for (const TReferencement* inverse : table.ReferencesInverses()) {
    const TCardinalDynArray lies = table.NumerosReferencantsPourArticle(numero, inverse->Owner());
    if (!lies.empty()) noter(inverse->Owner(), Parmi(lies));
  }
  noter(table, numero);
  if (&table == &FBase->Cours) FAppel.IdentsCours.push_back(table.NumeroEnIdent(numero));
  if (&table == &FBase->RelationCours) Retenir(FBase->Cours, FBase->RelationCours.Get(numero).NumeroCours);
}

Cardinal Tirage::Entier(std::string_view nom) {
  const TypeParametresTemps& temps = *FBase->ParametresTemps.operator->();
  if (Hostile()) {
    return Parmi<Cardinal>({0, 7, 53, 256, 70000, temps.PlacesParJour, temps.NONPLACE, temps.NONPLACE + 1, 0x7FFFFFFF,
                            0x80000000, 0xFFFFFFFE, 0xFFFFFFFF});
  }
  if (Mentionne(nom, "Fin") || Mentionne(nom, "Dernier")) return 3 + Nombre(3);
  if (nom == "ANombreSemaine" && FSemaines) return FSemaines->NombreSemaines();
  if (nom == "APlace" || nom == "APlaceFutur") return UneFoisSur(5) ? temps.NONPLACE : Nombre(temps.PlacesParSemaine);
  return UneFoisSur(8) ? Nombre(40) : Nombre(5);
}

double Tirage::Reel(double origine) {
  using Limites = std::numeric_limits<double>;
  if (Hostile()) return Parmi<double>({0, -1, 1e300, -1e300, origine + 0.5, Limites::quiet_NaN(), Limites::infinity()});
  return origine + Nombre(40);
}

std::string Tirage::Texte() {
  using namespace std::string_literals;
  if (!Hostile()) return Parmi<std::string>({"Nord", "nord", "Été ", "a.pdf", "06"}) + Montrer(Nombre(12));
  return Parmi<std::string>({"", " ", "..", "../../x", "..\\..\\x", "/x", "a\0b"s, "a\r\nb", "%s{}", "+33", "漢字😀",
                             "漢文😀", std::string(300, 'x'), std::string(29, 'y') + "😀" + Montrer(Nombre(3))});
}

TypeDomaine Tirage::Semaines() {
  if (Hostile()) return TypeDomaine::DepuisInt64(std::int64_t{Nombre(1 << 30)} << Nombre(24)) & TypeDomaine::Complet();
  if (FSemaines && !UneFoisSur(3)) return *FSemaines;
  if (UneFoisSur(3)) return UneFoisSur(3) ? TypeDomaine() : TypeDomaine::Complet();
  const Cardinal debut = 1 + Nombre(20);
  return FSemaines.emplace(TypeDomaine::Intervalle(debut, debut + Nombre(12)));
}
