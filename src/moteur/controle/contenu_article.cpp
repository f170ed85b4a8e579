#include "moteur/controle/contenu_article.h"

#include <fmt/format.h>

#include "moteur/tables/xi.h"
#include "plateforme/chiffres.h"
#include "types/cryptage/cryptage.h"
#include "types/temps/dates.h"

std::string DescriptionChamp(const TInfoChamp& champ) {
  return fmt::format("{} @{} : {}", champ.nom, champ.position, NomValeur(champ.genre));
}

std::string StrContenuChamp(const TInfoChamp& champ, const void* article) try {
  if (champ.enTexte) return champ.enTexte(&champ.De<char>(article));
  if (champ.EstBooleen()) return champ.De<bool>(article) ? "True" : "False";
  if (champ.estDate) return FormaterDate("yyyy-mm-dd hh:nn:ss", champ.De<TDateTime>(article));
  switch (champ.genre) {
    case GenreChamp::Octet:
      return std::to_string(champ.EnNombre(article));
    case GenreChamp::Entier:
      return champ.estSigne ? std::to_string(champ.De<Integer>(article)) : std::to_string(champ.De<Cardinal>(article));
    case GenreChamp::Reel:
      return fmt::format("{}", champ.De<double>(article));
    case GenreChamp::Domaine:
      return champ.De<TypeDomaine>(article).EnChaine();
    case GenreChamp::Texte:
      return champ.De<std::string>(article);
    case GenreChamp::Brut:
      break;
  }
  return EnHexa({&champ.De<char>(article), champ.taille});
} catch (const std::exception&) {
  return "<Invalide, exception dans TInfoChamp.StrContenuChamp>";
}

std::vector<std::string> StrContenu(const DeclarationTable& table, const void* article, NomsDesChamps noms) {
  std::vector<std::string> textes;
  for (const TInfoChamp& champ : table.champs) {
    textes.push_back((noms == NomsDesChamps::Avec ? champ.nom + ':' : "") +
                     (article ? StrContenuChamp(champ, article) : "<>"));
  }
  return textes;
}

std::vector<const TInfoChamp*> CompareContenus(const DeclarationTable& table, const void* a, const void* b) {
  std::vector<const TInfoChamp*> differents;
  for (const TInfoChamp& champ : table.champs) {
    if (!champ.MemesOctets(a, b)) differents.push_back(&champ);
  }
  return differents;
}

void TDebugStream::AjouterNomsChamps(const DeclarationTable& table) {
  for (const TInfoChamp& champ : table.champs) AjouterChaine(DescriptionChamp(champ));
}

void TDebugStream::AjouterStrContenu(const DeclarationTable& table, const void* article) {
  for (const std::string& texte : StrContenu(table, article, NomsDesChamps::Sans)) AjouterChaine(texte);
}

std::vector<std::string> TDebugStream::Decoder(std::string_view octets) {
  std::vector<std::string> chaines;
  for (Lecteur lecteur(octets); lecteur.Reste() >= sizeof(Integer);) {
    const auto longueur = lecteur.Read<Cardinal>();
    if (longueur > lecteur.Reste()) break;
    chaines.emplace_back(lecteur.ReadOctets(longueur));
  }
  return chaines;
}

namespace {

template <typename Remplir>
Octets BlocPourDebogueur(Remplir remplir) try {
  TDebugStream flux;
  remplir(flux);
  TBinaryFormatter bloc;
  bloc.Write(Cardinal{0xDEADBEEF});
  bloc.WriteFlux(flux.Contenu());
  return bloc.Prendre();
} catch (const std::exception&) {
  return {};
}

}  // namespace

Octets VueNomsChamps(const TXi& table) {
  return BlocPourDebogueur([&](TDebugStream& flux) { flux.AjouterNomsChamps(table.GetDeclaration()); });
}

Octets VueArticles(const TXi& table, Cardinal rang, Cardinal nombre, const TIndexXi* index) {
  return BlocPourDebogueur([&](TDebugStream& flux) {
    for (Cardinal i = 0; i < nombre; ++i) {
      const Cardinal numero = (index ? *index : table.IndexCreation()).NumeroDuRang(rang + i);
      flux.AjouterChaine(std::to_string(numero));
      flux.AjouterStrContenu(table.GetDeclaration(), table.Contenu(numero));
    }
  });
}
