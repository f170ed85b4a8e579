#include "moteur/modifications/publisher_base.h"

#include <algorithm>
#include <array>

#include "plateforme/textes.h"

namespace {

constexpr std::array<std::string_view, 7> kOperations = {"NotifGenerique",    "AvantCreation",     "ApresCreation",
                                                         "AvantModification", "ApresModification", "AvantSuppression",
                                                         "ApresSuppression"};
constexpr std::array<std::string_view, 4> kOperationsHebdo = {"NotifAnnulation", "NotifApModifSubst",
                                                              "NotifAvSupprSubst", "NotifApSupprSubst"};

// The words that say nothing are left out, unless an article follows the operation.
TypeChemin CheminOperation(std::string_view racine, std::string_view objet, TypeOperation operation, Cardinal article) {
  TypeChemin chemin{std::string(racine)};
  if (!objet.empty()) chemin.emplace_back(objet);
  if (operation != cNotifGenerique || article != 0) chemin.emplace_back(TexteOperation(operation));
  if (article != 0) chemin.push_back(std::to_string(article));
  return chemin;
}

TypeChemin CheminParametre(std::string_view ensemble, std::string_view parametre, TypeOperation operation) {
  TypeChemin chemin = CheminOperation("PARAMBASE", ensemble, operation, 0);
  if (!parametre.empty()) chemin.emplace_back(parametre);
  return chemin;
}

std::string_view MotOuVide(TypeEvenement evenement, std::size_t rang) {
  return rang < evenement.size() ? std::string_view(evenement[rang]) : std::string_view();
}

}  // namespace

std::string_view TexteOperation(TypeOperation operation) { return kOperations[operation]; }

TypeChemin TPublisherStd::EvenementApi(std::string_view objet, TypeOperation operation, Cardinal identifiant) {
  return CheminOperation("API", objet, operation, identifiant);
}

void TPublisherStd::NotifierApi(std::string_view objet, TypeOperation operation, Cardinal identifiant,
                                const void* argument) {
  if (!NotificationsSuspendues()) Notifier(EvenementApi(objet, operation, identifiant), argument);
}

TypeChemin TPublisherStd::EvenementApiHebdo(TypeOperationAPIHebdo operation, Cardinal identifiant) {
  TypeChemin chemin{"HEBDO", std::string(kOperationsHebdo[operation])};
  if (identifiant != 0) chemin.push_back(std::to_string(identifiant));
  return chemin;
}

TypeChemin TPublisherStd::EvenementApiHebdo(TypeOperationAPIHebdo operation, Cardinal identifiant1,
                                            Cardinal identifiant2) {
  return {"HEBDO", std::string(kOperationsHebdo[operation]), std::to_string(identifiant1),
          std::to_string(identifiant2)};
}

void TPublisherStd::NotifierApiHebdo(const TypeChemin& evenement, const void* argument) {
  if (!NotificationsSuspendues()) Notifier(evenement, argument);
}

TypeOperation TPublisherStd::QuelleOperation(std::string_view mot) {
  const auto trouvee = std::ranges::find(kOperations, mot);
  return trouvee == kOperations.end() ? cNotifGenerique : static_cast<TypeOperation>(trouvee - kOperations.begin());
}

Cardinal TPublisherStd::QuelArticle(std::string_view mot) { return EnNombre<Cardinal>(mot).value_or(0); }

Cardinal TPublisherStd::Article(TypeEvenement evenement) { return QuelArticle(MotOuVide(evenement, 0)); }

TypeOperation TPublisherStd::OpEtArticle(TypeEvenement evenement, Cardinal& article) {
  article = QuelArticle(MotOuVide(evenement, 1));
  return QuelleOperation(MotOuVide(evenement, 0));
}

TypeOperation TPublisherStd::NetXiOpEtArticle(TypeEvenement evenement, Cardinal& article, std::string& nomClasse) {
  nomClasse = MotOuVide(evenement, 0);
  article = QuelArticle(MotOuVide(evenement, 2));
  return QuelleOperation(MotOuVide(evenement, 1));
}

TypeOperation TPublisherStd::OpEtParametre(TypeEvenement evenement, std::string& nomParametre) {
  nomParametre = MotOuVide(evenement, 1);
  return QuelleOperation(MotOuVide(evenement, 0));
}

void TPublisherStd::InhiberAffichage() {
  if (FCompteurInhibitionAffichage++ == 0) ActivationEvenement({"API"}, false);
}

void TPublisherStd::DesinhiberAffichage() {
  if (FCompteurInhibitionAffichage == 0) return;
  if (--FCompteurInhibitionAffichage == 0) ActivationEvenement({"API"}, true);
}

AbonnementEvenement TPublisherBaseXi::AbonnerXiCS(TypeCallbackNotification callback, std::string_view classe,
                                                  TypeOperation operation, Cardinal article) {
  return Abonner(CheminOperation("XICS", classe, operation, article), std::move(callback));
}

void TPublisherBaseXi::NotifierXiCS(std::string_view classe, TypeOperation operation, Cardinal article,
                                    const void* argument) {
  if (!EstEcoute({"XICS", classe}) || NotificationsSuspendues()) return;
  Notifier(CheminOperation("XICS", classe, operation, article), argument);
}

AbonnementEvenement TPublisherBaseXi::AbonnerParametreBase(TypeCallbackNotification callback, std::string_view ensemble,
                                                           std::string_view parametre, TypeOperation operation) {
  return Abonner(CheminParametre(ensemble, parametre, operation), std::move(callback));
}

void TPublisherBaseXi::NotifierParametreBase(std::string_view ensemble, TypeOperation operation,
                                             std::string_view parametre, const void* argument) {
  Notifier(CheminParametre(ensemble, parametre, operation), argument);
}
