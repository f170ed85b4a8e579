/*
 * Works out the weeks in which a resource has courses and writes them with the weeks that the
 * visitor may consult. DomaineDePresence unites the weeks of all resources that the request
 * covers, each computed by DomainePresenceRessource from the relations between resource and
 * courses. The result is cut down to the consultable weeks only when it is written.
 */
#include "publication/cours/domaine_presence.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "publication/parametres/periode_consultation.h"
#include "publication/ressources/donnees_ressource.h"
#include "regles/affichage/textes.h"
#include "regles/cours/cours.h"

namespace {

// A course with a reservation request counts only under Avec, and then even if it is not placed.
// Any other course has to be placed.
bool EstCoursPresent(const TBaseXiCX& base, Cardinal numero, CoursDemandes demandes) {
  const TypeCours& cours = base.Cours.Get(numero);
  if (!THttpDonneesRessource::EstCoursPublie(base, cours)) return false;
  const bool demande = TRequetesCours::GetNumeroDemandeDeReservation(base, numero) != 0;
  return demande ? demandes == CoursDemandes::Avec : cours.EstPlace();
}

}  // namespace

TypeDomaine DomainePresenceRessource(const TBaseXiCX& base, Cardinal ressource, CoursDemandes demandes) {
  TypeDomaine presence;
  for (const Cardinal numero : base.RelationCours.RelationsDeRessource(ressource)) {
    const TypeRelationCours& relation = base.RelationCours.Get(numero);
    const TypeDomaine semaines = relation.DomaineRelation & base.Cours.Get(relation.NumeroCours).DomaineCours;
    // Weeks already present cannot change the result, so the course behind them is not examined.
    if (!presence.Contient(semaines) && EstCoursPresent(base, relation.NumeroCours, demandes)) presence |= semaines;
  }
  return presence;
}

void DomaineDePresence(Appel& a) {
  // Without a resource in the request, a default one goes through the same steps.
  const RessourceInternet ressource = a.GetRessourceInternet().value_or(RessourceInternet());
  const CoursDemandes demandes = a.GetBoolean("AvecCoursDemande") ? CoursDemandes::Avec : CoursDemandes::Sans;
  TypeDomaine presence;
  for (const Cardinal numero : THttpDonneesRessource::GetListeRessources(a.base, ressource,
                                                                         {.AvecTdOption = a.GetBoolean("AvecTdOption"),
                                                                         .AvecPromotion = a.GetBoolean("AvecPromotion"),
                                                                         .AvecLien = a.GetBoolean("AvecLien")})) {
    presence |= DomainePresenceRessource(a.base, numero, demandes);
  }
  const TypeDomaine consultation = SemainesConsultables(a, ressource);

  Xml::Element infos(a.x, "INFOSRESSOURCE");
  a.x.CreerDomaine("PeriodeConsultation", consultation);
  // Mobile spaces get the consultation period alone.
  if (!EstUnEspaceMobile(a.espace)) a.x.CreerDomaine("DOMAINEPRESENCE", presence & consultation);
  a.x.CreerCategorie("RessourceInternet",
                     {.G = ressource.Genre, .N = ressource.Ident(a.base), .L = ressource.Libelle(a.base)});
  // The long name is for rooms only, and only if the settings ask for it.
  if (ressource.Genre == RessourceInternetSalles &&
      a.reglages.Categorie("Ressource", RessourceInternetSalles).GetBoolean("AfficherLibelleLongSurBandeau")) {
    a.x.CreerString("NOMLONGRESSOURCE", StrSalleNumero(a.base, ressource.Numero, {.NomComplet = true}));
  }
}

void InfosRessourceVides(Appel& a) {
  Xml::Element infos(a.x, "INFOSRESSOURCE");
  // Both domains are written even though they are empty, so the elements are there for whoever
  // reads the answer.
  a.x.CreerDomaine("PeriodeConsultation", {});
  a.x.CreerDomaine("DOMAINEPRESENCE", {});
  a.x.CreerString("NOMRESSOURCE", "");
}
