#pragma once

#include <functional>

#include "moteur/modifications/publisher.h"
#include "plateforme/types.h"

enum TypeOperation {
  cNotifGenerique,
  cNotifAvantCreation,
  cNotifApresCreation,
  cNotifAvantModification,
  cNotifApresModification,
  cNotifAvantSuppression,
  cNotifApresSuppression
};
enum TypeOperationOuverture { cNotifAvantOuverture, cNotifApresOuverture, cNotifAvantFermeture, cNotifApresFermeture };
enum TypeOperationAPIHebdo {
  cNotifAnnulationCours,
  cNotifApresModifSubstitut,
  cNotifAvantSupprSubstitut,
  cNotifApresSupprSubstitut
};

std::string_view TexteOperation(TypeOperation operation);  // "ApresModification"

// The events of the user interface and the words that every publisher of a base shares.
class TPublisherStd : public TPublisher {
 public:
  // "API", the object; then the operation and the identifier, unless generic and 0.
  static TypeChemin EvenementApi(std::string_view objet, TypeOperation operation = cNotifGenerique,
                                 Cardinal identifiant = 0);
  void NotifierApi(std::string_view objet, TypeOperation operation = cNotifGenerique, Cardinal identifiant = 0,
                   const void* argument = nullptr);
  // "HEBDO", the operation, the identifiers.
  static TypeChemin EvenementApiHebdo(TypeOperationAPIHebdo operation, Cardinal identifiant = 0);
  static TypeChemin EvenementApiHebdo(TypeOperationAPIHebdo operation, Cardinal identifiant1, Cardinal identifiant2);
  void NotifierApiHebdo(const TypeChemin& evenement, const void* argument = nullptr);

  // For callbacks, which receive only the words that follow their path.
  static TypeOperation QuelleOperation(std::string_view mot);  // cNotifGenerique for any other word
  static Cardinal QuelArticle(std::string_view mot);           // 0 when not a number
  static Cardinal Article(TypeEvenement evenement);
  static TypeOperation OpEtArticle(TypeEvenement evenement, Cardinal& article);
  static TypeOperation NetXiOpEtArticle(TypeEvenement evenement, Cardinal& article, std::string& nomClasse);
  static TypeOperation OpEtParametre(TypeEvenement evenement, std::string& nomParametre);

  // Silence the "API" events. They nest.
  void InhiberAffichage();
  void DesinhiberAffichage();
  // A mark for those who would notify "API" events; it silences nothing by itself. They nest.
  void BloquerApi() { ++FCompteurBlocageApi; }
  void DebloquerApi() { FCompteurBlocageApi -= FCompteurBlocageApi > 0 ? 1 : 0; }
  bool GetBlocageApi() const { return FCompteurBlocageApi > 0; }

 protected:
  virtual bool NotificationsSuspendues() const = 0;

 private:
  int FCompteurInhibitionAffichage = 0;
  int FCompteurBlocageApi = 0;
};

// The events of one base: its tables, and its settings sets. Subscriptions outlive a reading of the base, which
// announces no article and numbers them anew: who keeps something drawn from the base also listens to
// TBaseXi::SurOuverture.
class TPublisherBaseXi : public TPublisherStd {
 public:
  // `enSimulation` tells that the changes of the moment are a trial: nobody hears of them.
  explicit TPublisherBaseXi(std::function<bool()> enSimulation) : FEnSimulation(std::move(enSimulation)) {}

  // A table by the name of its class, all of them without; one operation or all; one article or all.
  [[nodiscard]] AbonnementEvenement AbonnerXiCS(TypeCallbackNotification callback, std::string_view classe = {},
                                                TypeOperation operation = cNotifGenerique, Cardinal article = 0);
  void NotifierXiCS(std::string_view classe, TypeOperation operation, Cardinal article, const void* argument = nullptr);

  [[nodiscard]] AbonnementEvenement AbonnerParametreBase(TypeCallbackNotification callback, std::string_view ensemble,
                                                         std::string_view parametre = {},
                                                         TypeOperation operation = cNotifGenerique);
  void NotifierParametreBase(std::string_view ensemble, TypeOperation operation, std::string_view parametre,
                             const void* argument = nullptr);

 protected:
  bool NotificationsSuspendues() const override { return FEnSimulation(); }

 private:
  std::function<bool()> FEnSimulation;
};
