#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "fondation/serialisation/formatter.h"
#include "mesures.h"

namespace {

// What a stored article is made of.
struct Nombres {
  Cardinal ident = 0, ressource = 0, cours = 0;
  std::uint8_t genre = 0;
  bool fixe = false;
  std::int64_t semaines = 0;
  double date = 0;
  MSGPACK_DEFINE(ident, ressource, cours, genre, fixe, semaines, date)

  std::uint64_t Poids() const {
    return ident + ressource + cours + genre + fixe + static_cast<std::uint64_t>(semaines);
  }
};
struct Personne {
  Cardinal ident = 0;
  std::string nom, prenom;
  MSGPACK_DEFINE(ident, nom, prenom)

  std::uint64_t Poids() const { return ident + nom.size() + static_cast<std::uint8_t>(prenom.back()); }
};

void Ecrire(TBinaryFormatter& formatter, const Nombres& n) {
  formatter.Write(n.ident);
  formatter.Write(n.ressource);
  formatter.Write(n.cours);
  formatter.Write(n.genre);
  formatter.Write(n.fixe);
  formatter.Write(n.semaines);
  formatter.Write(n.date);
}
void Ecrire(TBinaryFormatter& formatter, const Personne& personne) {
  formatter.Write(personne.ident);
  formatter.Write(personne.nom);
  formatter.Write(personne.prenom);
}

// Braces read their fields in the order in which they were written.
void Lire(Lecteur& lecteur, Nombres& n) {
  n = {lecteur.Read<Cardinal>(), lecteur.Read<Cardinal>(),     lecteur.Read<Cardinal>(), lecteur.Read<std::uint8_t>(),
       lecteur.Read<bool>(),     lecteur.Read<std::int64_t>(), lecteur.Read<double>()};
}
void Lire(Lecteur& lecteur, Personne& personne) {
  personne = {lecteur.Read<Cardinal>(), lecteur.Read<std::string>(), lecteur.Read<std::string>()};
}

template <typename T>
Octets EcrireTout(const std::vector<T>& articles) {
  TBinaryFormatter formatter;
  for (const T& article : articles) Ecrire(formatter, article);
  return formatter.Prendre();
}

template <typename T>
msgpack::sbuffer EmballerTout(const std::vector<T>& articles) {
  msgpack::sbuffer tampon;
  for (const T& article : articles) msgpack::pack(tampon, article);
  return tampon;
}

template <typename T>
std::uint64_t LireTout(const Octets& octets) {
  std::uint64_t somme = 0;
  T article;
  for (Lecteur lecteur(octets); !lecteur.Fini(); somme += article.Poids()) Lire(lecteur, article);
  return somme;
}

template <typename T>
std::uint64_t DeballerTout(const msgpack::sbuffer& tampon) {
  std::uint64_t somme = 0;
  T article;
  msgpack::zone zone;
  for (std::size_t position = 0; position < tampon.size(); somme += article.Poids()) {
    msgpack::unpack(zone, tampon.data(), tampon.size(), position).convert(article);
    zone.clear();
  }
  return somme;
}

template <typename T>
void ComparerStockage(std::string_view nom, const std::vector<T>& articles) {
  const std::size_t nombre = articles.size();
  Comparer(
      fmt::format("write {}", nom), nombre, [&] { return EcrireTout(articles).size() > nombre; }, kMessagePack,
      [&] { return EmballerTout(articles).size() > nombre; });
  const Octets octets = EcrireTout(articles);
  const msgpack::sbuffer tampon = EmballerTout(articles);
  Comparer(
      fmt::format("read {}", nom), nombre, [&] { return LireTout<T>(octets); }, kMessagePack,
      [&] { return DeballerTout<T>(tampon); });
}

void ComparerCopie(const std::vector<Nombres>& articles) {
  const std::size_t nombre = articles.size();
  const auto copier = [&] {
    Octets copie;
    for (const Nombres& article : articles) copie.append(reinterpret_cast<const char*>(&article), sizeof(article));
    return copie;
  };
  Comparer(
      "write 7 numbers", nombre, [&] { return EcrireTout(articles).size() > nombre; }, kCopie,
      [&] { return copier().size() > nombre; });
  const Octets octets = EcrireTout(articles), copie = copier();
  Comparer(
      "read 7 numbers", nombre, [&] { return LireTout<Nombres>(octets); }, kCopie,
      [&] {
        std::uint64_t somme = 0;
        Nombres article;
        for (std::size_t position = 0; position < copie.size(); position += sizeof(article)) {
          std::memcpy(&article, copie.data() + position, sizeof(article));
          somme += article.Poids();
        }
        return somme;
      });
}

}  // namespace

void MesurerStockage() {
  Hasard hasard;
  std::vector<Nombres> nombres;
  std::vector<Personne> personnes;
  for (Cardinal i = 1; i <= 20'000; ++i) {
    nombres.push_back({i, hasard(2000), hasard(20000), static_cast<std::uint8_t>(i % 6), i % 2 == 0,
                       static_cast<std::int64_t>(hasard(1 << 30)) << 20, 40'000.5 + i});
    personnes.push_back({i, std::string(4 + hasard(16), 'n'), std::string(4 + hasard(8), 'p')});
  }
  ComparerStockage("7 numbers", nombres);
  ComparerCopie(nombres);
  ComparerStockage("a number and 2 texts", personnes);
}
