#include "liaison/fichiers/ordre_telechargement.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/documents/fichier_externe.h"
#include "moteur/netbase/net_base.h"
#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"

IResultat TOrdreTelechargementFichierExterne::Traiter(const ContexteOrdre& contexte) {
  // A client answers nobody.
  FCompteRendu = contexte.Client ? LireBout(contexte.Programme.Exiger<TNetBase>()) : CRFEX_ErreurIndetermine;
  return nullptr;
}

// The client compares the whole with its checksum. To read a large file here for that would hold up everybody else.
TypeCompteRenduActionFichierExterne TOrdreTelechargementFichierExterne::LireBout(const TNetBase& netBase) try {
  const auto& base = dynamic_cast<const TBaseXiCX&>(netBase.BaseXi());
  if (FIBase != base.RangBase() || FPosition < 0 || FTailleATelecharger < 0) return CRFEX_ErreurIndetermine;
  const TXiFichierExterne& fichiers = base.FichierExterne;
  const Cardinal numero = fichiers.IdentEnNumero(FIdentFichierExterne);
  if (numero == 0) return CRFEX_ArticleInexistant;
  const std::filesystem::path chemin = fichiers.CheminComplet(numero);
  const std::optional<EtatFichier> etat = TryEtat(chemin);
  if (!etat) return CRFEX_FichierInexistant;
  const TypeFichierExterne& article = fichiers.Get(numero);
  if (!std::cmp_equal(etat->taille, article.Taille)) return CRFEX_FichierDesynchroniseBase;
  Octets bout(static_cast<std::size_t>(std::clamp<std::int64_t>(article.Taille - FPosition, 0, FTailleATelecharger)),
              '\0');
  bout.resize(LireMorceau(OuvrirEnLecture(chemin), static_cast<std::uint64_t>(FPosition), bout.data(), bout.size()));
  const bool entier = std::cmp_equal(bout.size(), article.Taille);
  if (entier && Md5().Ajouter(bout).EnHexa() != article.Checksum) return CRFEX_FichierDesynchroniseBase;
  FStream = std::move(bout);
  return CRFEX_OK;
} catch (const std::system_error&) {
  return CRFEX_FichierVerrouille;
}

IResultat TOrdreTelechargementFichierExterne::TraiterReponseAsynchrone(const ContexteOrdre& contexte) {
  if (auto* cache = contexte.Programme.Chercher<IGestionnaireCacheFichiersExternes>()) {
    cache->NotificationArriveeFlux(FIdentFichierExterne, FGuidSession, FStream, FCompteRendu);
  }
  return nullptr;
}

void TOrdreTelechargementFichierExterne::EcrireIdentite(IFormatter& formatter) const {
  formatter.Write(FIBase);
  formatter.Write(FIdentFichierExterne);
  formatter.Write(FGuidSession);
}

void TOrdreTelechargementFichierExterne::LireIdentite(Lecteur& lecteur) {
  FIBase = lecteur.Read<Cardinal>();
  FIdentFichierExterne = lecteur.Read<Cardinal>();
  FGuidSession = lecteur.Read<std::string>();
}

void TOrdreTelechargementFichierExterne::SerialiserRequete(IFormatter& formatter) const {
  TRequeteReseau::SerialiserRequete(formatter);
  EcrireIdentite(formatter);
  formatter.Write(FPosition);
  formatter.Write(FTailleATelecharger);
}

void TOrdreTelechargementFichierExterne::DeserialiserRequete(Lecteur& lecteur) {
  TRequeteReseau::DeserialiserRequete(lecteur);
  LireIdentite(lecteur);
  FPosition = lecteur.Read<std::int64_t>();
  FTailleATelecharger = lecteur.Read<std::int64_t>();
}

void TOrdreTelechargementFichierExterne::SerialiserReponse(IFormatter& formatter) const {
  TRequeteReseau::SerialiserReponse(formatter);
  EcrireIdentite(formatter);
  formatter.WriteFlux(FStream);
  formatter.Write(Cardinal{FCompteRendu});
}

void TOrdreTelechargementFichierExterne::DeserialiserReponse(Lecteur& lecteur) {
  TRequeteReseau::DeserialiserReponse(lecteur);
  LireIdentite(lecteur);
  FStream = lecteur.ReadFlux();
  const Cardinal compteRendu = lecteur.Read<Cardinal>();
  FCompteRendu = compteRendu <= CRFEX_ErreurSuppressionFichierPhysique
                     ? static_cast<TypeCompteRenduActionFichierExterne>(compteRendu)
                     : CRFEX_ErreurIndetermine;
}
