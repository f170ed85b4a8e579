#pragma once

#include <tuple>

#include "liaison/services/codec.h"
#include "liaison/services/service.h"
#include "types/semaines/domaine.h"
#include "types/temps/duree.h"

// How each type travels. For the few files that call Declarer, with the headers of the tables that their services name:
// codecs are compiled there alone.
namespace parametres {

using Genre = TSerialisateurParametre::Genre;

// Numbers, dates, sets, and what is stored as it stands in memory.
template <typename T>
struct Forme {
  static void Ecrire(const Trajet&, IFormatter& f, const T& v) { f.Write(v); }
  static void Lire(Trajet&, Lecteur& l, T& v) { v = l.Read<T>(); }
  static TSerialisateurParametre Decrire(const Trajet&) {
    return {Genre::Raw, std::same_as<T, long double> ? 10 : Integer{sizeof(T)}};
  }
};

// What travels as a simpler value.
template <typename T, typename Simple, Simple (*Simplifier)(const T&), T (*Retablir)(Simple)>
struct FormeSimplifiee : Forme<Simple> {
  static void Ecrire(const Trajet&, IFormatter& f, const T& v) { f.Write(Simplifier(v)); }
  static void Lire(Trajet&, Lecteur& l, T& v) { v = Retablir(l.Read<Simple>()); }
};

inline std::int64_t BitsDuDomaine(const TypeDomaine& domaine) { return domaine.EnInt64(); }
inline TypeDomaine DomaineDesBits(std::int64_t bits) { return TypeDomaine::DepuisInt64(bits) & TypeDomaine::Complet(); }
template <>
struct Forme<TypeDomaine> : FormeSimplifiee<TypeDomaine, std::int64_t, BitsDuDomaine, DomaineDesBits> {};

inline double JoursDeLaDuree(const TypeDuree& duree) { return duree.FValeur; }
inline TypeDuree DureeDesJours(double jours) { return jours; }
template <>
struct Forme<TypeDuree> : FormeSimplifiee<TypeDuree, double, JoursDeLaDuree, DureeDesJours> {};

// One byte here, not the four of the formatter.
template <Enumere T>
struct Forme<T> : Forme<std::uint8_t> {
  static void Ecrire(const Trajet&, IFormatter& f, T v) { f.Write(static_cast<std::uint8_t>(v)); }
  static void Lire(Trajet&, Lecteur& l, T& v) {
    v = static_cast<T>(l.Read<std::uint8_t>());
    if (NomValeur(v).empty()) throw EReadError();
  }
};

template <>
inline TSerialisateurParametre Forme<std::string>::Decrire(const Trajet&) {
  return {Genre::String};
}

template <typename T>
TInfoParametreServiceInvocable Partie(const Trajet& t, std::string_view nom, Integer offset = 0) {
  return {std::string(nom), offset, {}, Forme<T>::Decrire(t)};
}

template <typename T>
struct Forme<std::vector<T>> {
  using V = Valeur<std::vector<T>>;
  static void Ecrire(const Trajet& t, IFormatter& f, const V& v) {
    f.Write(static_cast<Integer>(v.size()));
    for (const auto& element : v) Forme<T>::Ecrire(t, f, element);
  }
  static void Lire(Trajet& t, Lecteur& l, V& v) {
    v.clear();
    for (std::size_t reste = l.ReadNombre(); reste > 0; --reste) {
      Valeur<T> element{};
      Forme<T>::Lire(t, l, element);
      v.push_back(std::move(element));
    }
  }
  static TSerialisateurParametre Decrire(const Trajet& t) {
    return {.Forme = Genre::TableauDynamique, .Parties = {Partie<T>(t, "Elements")}};
  }
};

template <typename T, std::size_t N>
struct Forme<std::array<T, N>> {
  using V = Valeur<std::array<T, N>>;
  static void Ecrire(const Trajet& t, IFormatter& f, const V& v) {
    for (const auto& element : v) Forme<T>::Ecrire(t, f, element);
  }
  static void Lire(Trajet& t, Lecteur& l, V& v) {
    for (auto& element : v) Forme<T>::Lire(t, l, element);
  }
  static TSerialisateurParametre Decrire(const Trajet& t) {
    return {.Forme = Genre::TableauTailleFixe, .Taille = N, .Parties = {Partie<T>(t, "Elements")}};
  }
};

template <>
inline TSerialisateurParametre Forme<TGuid>::Decrire(const Trajet& t) {
  return {.Forme = Genre::Record,
          .Taille = sizeof(TGuid),
          .Parties = {Partie<Cardinal>(t, "D1"), Partie<std::uint16_t>(t, "D2", 4), Partie<std::uint16_t>(t, "D3", 6),
                      Partie<std::array<std::uint8_t, 8>>(t, "D4", 8)}};
}

template <typename R>
requires requires(const R* r) { ChampsTransmis(r); }
struct Forme<R> {
  static void Ecrire(const Trajet& t, IFormatter& f, const R& v) {
    Champs([&]<typename V>(ChampTransmis<R, V> champ) { Forme<V>::Ecrire(t, f, v.*champ.Membre); });
  }
  static void Lire(Trajet& t, Lecteur& l, R& v) {
    Champs([&]<typename V>(ChampTransmis<R, V> champ) { Forme<V>::Lire(t, l, v.*champ.Membre); });
  }
  static TSerialisateurParametre Decrire(const Trajet& t) {
    TSerialisateurParametre record{Genre::Record};
    Champs([&]<typename V>(ChampTransmis<R, V> champ) {
      record.Taille +=
          record.Parties.emplace_back(Partie<V>(t, champ.Nom, record.Taille)).Serialisateur->TailleMemoire();
    });
    return record;
  }
  static void Champs(auto visiter) {
    std::apply([&](auto... champs) { (visiter(champs), ...); }, ChampsTransmis(static_cast<const R*>(nullptr)));
  }
};

template <typename T>
inline constexpr TGuid kInterfaceDe{};  // none: a plain object
template <typename T>
requires requires { T::kInterface; }
inline constexpr TGuid kInterfaceDe<T> = T::kInterface;
template <>
inline constexpr TGuid kInterfaceDe<TResultat> = "{AC15BF1D-9D54-4066-8558-52E28EF62EC8}"_guid;

template <typename T>
struct Forme<std::shared_ptr<T>> {
  static constexpr bool kEstObjet = kInterfaceDe<T> == TGuid();
  static void Ecrire(const Trajet&, IFormatter& f, const std::shared_ptr<T>& v) {
    f.SerialiserObjet(v.get(), FormatSerialisation::Complet);
  }
  static void Lire(Trajet&, Lecteur& l, std::shared_ptr<T>& v) {
    const auto objet = l.DeserialiserObjet(FormatSerialisation::Complet);
    v = std::dynamic_pointer_cast<T>(objet);
    if (objet && !v) throw EReadError();
  }
  static TSerialisateurParametre Decrire(const Trajet&) {
    return {.Forme = kEstObjet ? Genre::Object : Genre::Interface, .Guid = kInterfaceDe<T>};
  }
};

template <typename Table>
struct Forme<Numero<Table>> {
  static void Ecrire(const Trajet& t, IFormatter& f, Cardinal v) { f.Write(t.EnIdent(t.Table(typeid(Table)), v)); }
  static void Lire(Trajet& t, Lecteur& l, Cardinal& v) { v = t.EnNumero(t.Table(typeid(Table)), l.Read<Cardinal>()); }
  static TSerialisateurParametre Decrire(const Trajet& t) {
    return {.Forme = Genre::NumeroArticle, .Tables = {t.NomTable(typeid(Table))}};
  }
};

template <std::size_t Parametre, typename... Tables>
struct Forme<NumeroSelon<Parametre, Tables...>> {
  static const TXiClientServeur_& Table(const Trajet& t, std::uint8_t genre) {
    const std::type_info* const classes[] = {&typeid(Tables)...};
    return t.Table(genre < sizeof...(Tables) ? *classes[genre] : typeid(void));
  }
  static void Ecrire(const Trajet& t, IFormatter& f, Cardinal v) {
    f.Write(t.Genre(Parametre));
    f.Write(t.EnIdent(Table(t, t.Genre(Parametre)), v));
  }
  static void Lire(Trajet& t, Lecteur& l, Cardinal& v) {
    const std::uint8_t genre = t.GenresLus.emplace_back(Parametre, l.Read<std::uint8_t>()).second;
    v = t.EnNumero(Table(t, genre), l.Read<Cardinal>());
  }
  // The operation puts the other parameter in the place of its position.
  static TSerialisateurParametre Decrire(const Trajet& t) {
    return {.Forme = Genre::NumeroEtGenre, .Taille = Parametre, .Tables = {t.NomTable(typeid(Tables))...}};
  }
};

template <typename Table, typename R>
struct Forme<Article<Table, R>> {
  static void Ecrire(const Trajet& t, IFormatter& f, const R& v) { t.EcrireArticle(typeid(Table), f, &v); }
  static void Lire(Trajet& t, Lecteur& l, R& v) { t.LireArticle(typeid(Table), l, &v); }
  static TSerialisateurParametre Decrire(const Trajet& t) {
    return {.Forme = Genre::Article, .Taille = sizeof(R), .Tables = {t.NomTable(typeid(Table))}};
  }
};

template <typename P>
struct CodecDe {
  using F = Forme<typename Parametre<P>::Declare>;
  using V = Valeur<P>;
  static constexpr bool kSurPlace = Parametre<P>::kPassage == Passage::Valeur && requires { requires F::kEstObjet; };

  static std::shared_ptr<void> Creer() { return std::make_shared<V>(); }
  static void Vider(void* v) { *static_cast<V*>(v) = V(); }
  static void Ecrire(const Trajet& t, IFormatter& f, const void* adresse) {
    const V& v = *static_cast<const V*>(adresse);
    if constexpr (kSurPlace) {
      if (t.EstReponse) return v ? v->SerialiserTout(f, FormatSerialisation::Complet) : void();
    }
    F::Ecrire(t, f, v);
  }
  static void Lire(Trajet& t, Lecteur& l, void* adresse) {
    V& v = *static_cast<V*>(adresse);
    if constexpr (kSurPlace) {
      if (t.EstReponse) return v ? v->DeserialiserTout(l, FormatSerialisation::Complet) : void();
    }
    F::Lire(t, l, v);
  }
  static constexpr Codec kCodec{Parametre<P>::kPassage, kSurPlace, typeid(V), Creer, Vider, Ecrire, Lire, F::Decrire};
};

template <typename R, typename... P>
inline constexpr const Codec* kCodecs[] = {&CodecDe<Sortie<R>>::kCodec, &CodecDe<P>::kCodec...};
template <typename... P>
inline constexpr const Codec* kCodecs<void, P...>[] = {nullptr, &CodecDe<P>::kCodec...};

}  // namespace parametres

template <typename R, typename... P>
Operation<R(P...)>::Operation(TServiceInvocable& service, std::string_view nom, std::string_view declaration)
    : OperationBase(service, {}, nom, declaration, parametres::kCodecs<R, P...>) {}

template <typename R, typename... P>
Operation<R(P...)>::Operation(TServiceADroits& service, DroitDAppel droit, std::string_view nom,
                              std::string_view declaration)
    : OperationBase(service, droit, nom, declaration, parametres::kCodecs<R, P...>) {}
