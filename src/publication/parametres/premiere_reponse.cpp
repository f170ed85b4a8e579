#include "publication/parametres/premiere_reponse.h"

#include "publication/parametres/http_parametres.h"
#include "publication/publication.h"

namespace {

void ParametresPremiereRequete(Appel& a) {
  const SitePublication& site = a.publication.Site;
  a.x.CreerBoolean("AvecDebug", site.AvecDebug);
  a.x.CreerBoolean("AvecFenetreDebug", site.AvecFenetreDebug);
  if (!EstPublieEspace(a.reglages, a.espace)) return;
  GetParametresGeneraux(a);
  SerialiserParametresPublication(a);
  a.x.Inserer(a.publication.Traductions(a.espace));
}

void SessionPremiereRequete(Appel& a) {
  if (!EstPublieEspace(a.reglages, a.espace)) return;
  a.x.CreerString("ChallengeBis", a.session.ChallengeBis);
  a.x.CreerCardinal("NumeroSession", a.session.Numero);
}

}  // namespace

constinit const Fonction kFonctionParametres{.Nom = "FonctionParametres",
                                             .Ecrire = ParametresPremiereRequete,
                                             .Droit = PourTous,
                                             .Depend = {TypeRevision::Parametres},
                                             .EcrireSession = SessionPremiereRequete};
