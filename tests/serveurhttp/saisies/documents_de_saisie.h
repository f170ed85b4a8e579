#pragma once

#include <fmt/format.h>

#include "domaine/tables.h"
#include "placement/diagnostic_reservation.h"
#include "regles/occupation/demi_jours.h"
#include "regles/ressources/salles.h"

// The documents of documents/saisies.md, and what a teacher of the demonstration school may well enter.

inline std::string Nombre(std::string_view nom, Cardinal valeur) {
  return fmt::format(R"(<{0} T="1">{1}</{0}>)", nom, valeur);
}
inline std::string Chaine(std::string_view nom, std::string_view valeur) {
  return fmt::format(R"(<{0} T="3">{1}</{0}>)", nom, valeur);
}
inline std::string Semaines(std::string_view nom, std::string_view valeur) {
  return fmt::format(R"(<{0} T="8">[{1}]</{0}>)", nom, valeur);
}
inline std::string Balise(std::string_view nom, std::string_view attributs = "", std::string_view contenu = "") {
  return fmt::format("<{0} {1}>{2}</{0}>", nom, attributs, contenu);
}
inline std::string N(const TXiClientServeur_& table, Cardinal numero) {
  return fmt::format(R"( N="{}" )", table.NumeroEnIdent(numero));
}

inline std::string DemiJour(Cardinal jour, Cardinal demiJour, std::string_view semaines) {
  return fmt::format(R"(<ListeJour><Jour G="{}"><DemiJour G="{}" E="2">{}</DemiJour></Jour></ListeJour>)", jour,
                     demiJour, semaines);
}
inline std::string Demande(Cardinal place, std::string_view semaines, std::string_view suite, Cardinal duree = 2) {
  return Balise("Demande", R"(E="1" G="0")",
                Nombre("Duree", duree) + Semaines("Domaine", semaines) + Nombre("Place", place) + std::string(suite));
}
inline std::string Demandes(std::string_view demandes) { return Balise("ListeDemandes", "", demandes); }
inline std::string Programmes(std::string_view programmes) { return Balise("ListeProgrammes", "", programmes); }
inline std::string Documents(std::string_view attributs) {
  return Balise("ListeDocumentJoints", "", Balise("DocumentJoint", attributs));
}

struct Enseignant {
  Enseignant(const TBaseXiCX& base, const std::string& identifiant)
      : Base(base),
        Numero(base.Ressource.FIndexParGenreEtIdentifiant.Trouver(TypeGenreRessource::Professeur, identifiant)) {}

  std::string Lui() const { return Balise("RessourceInternet", R"(G="0")" + N(Base.Ressource, Numero)); }
  // The places at which he can have that room for an hour, in that week.
  TCardinalDynArray PlacesLibres(Cardinal salle, Cardinal semaine) const {
    const DiagnosticReservation diagnostic(Base, 0, 2, TypeDomaine::Semaine(semaine), {Numero, salle});
    TCardinalDynArray places;
    for (Cardinal place = 0; place < Base.ParametresTemps->PlacesParSemaine; place += 2) {
      if (diagnostic.Raisons(place).EstVide()) places.push_back(place);
    }
    return places;
  }
  Cardinal Salle() const { return SallesAccessiblesALaReservation(Base).at(0); }
  Cardinal Programme() const { return Base.Programme.NumerosArticlesDeRessourceNumero(Numero).at(0); }

  const TBaseXiCX& Base;
  const Cardinal Numero;
};
