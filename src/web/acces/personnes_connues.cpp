#include "web/acces/personnes_connues.h"

#include "domaine/base_xi.h"
#include "domaine/eleves/eleve.h"
#include "domaine/ressources/ressource.h"

namespace {

std::size_t ResumerNoms(std::string_view nom, std::string_view prenom, std::string_view code = "") {
  return std::hash<std::string>()(std::string(nom).append(1, '\n').append(prenom).append(1, '\n').append(code));
}
std::size_t ResumerPersonne(const TypeRessource& ressource) {
  return ResumerNoms(ressource.Nom, ressource.Prenom, ressource.Code);
}
std::size_t ResumerPersonne(const TypeEleve& eleve) { return ResumerNoms(eleve.Nom, eleve.Prenom); }

void RetenirPersonnes(std::unordered_map<Cardinal, std::size_t>& connues, const auto& table) {
  connues.clear();
  for (const Cardinal numero : table.Numeros()) {
    const auto& personne = table.Get(numero);
    connues.emplace(personne.Ident, ResumerPersonne(personne));
  }
}

bool EstUneAutrePersonne(const std::unordered_map<Cardinal, std::size_t>& connues, const auto& table, Cardinal ident) {
  const auto connue = connues.find(ident);
  if (connue == connues.end()) return false;
  const Cardinal numero = table.IdentEnNumero(ident);
  return numero == 0 || ResumerPersonne(table.Get(numero)) != connue->second;
}

}  // namespace

void PersonnesConnues::Retenir(const TBaseXiCX& base) {
  RetenirPersonnes(FRessources, base.Ressource);
  RetenirPersonnes(FEleves, base.Eleve);
}

bool PersonnesConnues::EstUnAutre(const TBaseXiCX& base, TypeHttpRessourceInternet genre, Cardinal ident) const {
  return genre == RessourceInternetEtudiants ? EstUneAutrePersonne(FEleves, base.Eleve, ident)
                                             : EstUneAutrePersonne(FRessources, base.Ressource, ident);
}
