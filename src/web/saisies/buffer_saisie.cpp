#include "web/saisies/buffer_saisie.h"

#include <algorithm>
#include <sstream>

#include "http/connexion.h"
#include "plateforme/textes.h"
#include "regles/web/xml_donnees_produit.h"

namespace {

constexpr Texte RS_SaisieRefusee{"BufferSaisie_RS_SaisieRefusee", "Une saisie n'a pas été enregistrée"};
constexpr Texte RS_SaisieIncertaine{"BufferSaisie_RS_SaisieIncertaine", "Une saisie n'a peut-être pas été enregistrée"};
constexpr Texte RS_DetailsSaisie{"BufferSaisie_RS_DetailsSaisie", "%s, %s : %s"};

std::string NomDeLaSaisie(TypeGenreSaisie genre) {
  switch (genre) {
    case GS_MotDePasse:
      return Texte{"BufferSaisie_RS_MotDePasse", "Mot de passe"}();
    case GS_Indisponibilites:
      return Texte{"BufferSaisie_RS_Indisponibilites", "Indisponibilités"}();
    case GS_ReservationDeSalle:
      return Texte{"BufferSaisie_RS_ReservationDeSalle", "Demande de salle"}();
    case GS_Programme:
      return Texte{"BufferSaisie_RS_Programme", "Programme et documents"}();
    case GS_IdentiteCAS:
      return Texte{"BufferSaisie_RS_IdentiteCAS", "Identifiant du portail"}();
    case GS_Absences:
      return Texte{"BufferSaisie_RS_Absences", "Appel"}();
  }
  return {};
}

constexpr Cardinal kDepartsParTour = 100;  // then newcomers join the next one: further entries have their turn too
constexpr std::size_t kEchecsRetenus = 5000, kLongueurMaxEchec = 2000;

std::size_t TailleSaisie(const TypeEnregistrementRequeteHttp& saisie) {
  return saisie.Parametres.size() + saisie.IDSaisieClientLeger.size();
}

std::size_t TailleFichier(std::string_view nom, std::string_view contenu) {
  constexpr std::size_t kFrais = 1024;  // or empty ones would cost nothing
  return contenu.size() + nom.size() + kFrais;
}

}  // namespace

TypeReponseEcritureRequete THttpBufferSaisieClientLeger::Accueil() const {
  return EstPlein() ? RER_BufferPlein : EstSature() ? RER_BufferSature : FEstArrete ? RER_BufferArrete : RER_OK;
}

// The portal speaks for a whole school.
bool THttpBufferSaisieClientLeger::EncombreLesAutres(Cardinal identAuteur) const {
  if (identAuteur == 0) return false;
  std::size_t occupees = FRequetes.size(), taille = FTailleDocuments;
  for (const TypeEnregistrementRequeteHttp& saisie : FRequetes) {
    if (saisie.IdentAuteur != identAuteur) continue;
    ++occupees;
    taille += TailleSaisie(saisie);
  }
  return occupees > kSeuilSaturation || taille > kTailleMaxTotale;
}

// The present one, since who comes first gets the room. Who has entries that wait already is behind his last.
Cardinal THttpBufferSaisieClientLeger::ProchainTour(Cardinal identAuteur) const {
  Cardinal tour = FDeparts < kDepartsParTour ? FTour : FTour + 1;
  for (const TypeEnregistrementRequeteHttp& saisie : FRequetes) {
    if (saisie.IdentAuteur == identAuteur && saisie.EtatRequeteHttp == ER_Enregistree) tour = saisie.Tour + 1;
  }
  return tour;
}

Cardinal THttpBufferSaisieClientLeger::EcrireRequeteSaisie(TypeEnregistrementRequeteHttp saisie,
                                                           pugi::xml_node document) {
  if (Accueil() != RER_OK || EncombreLesAutres(saisie.IdentAuteur)) return 0;
  Xml genre;
  genre.CreerCardinal(kVariableGenreSaisie, saisie.GenreSaisieClientLeger);
  TXmlDonneesProduit::Retirer(document, kVariableGenreSaisie);
  TXmlDonneesProduit::Ajouter(document, genre);
  std::ostringstream texte;
  document.print(texte, "", pugi::format_raw, pugi::encoding_utf8);
  saisie.Parametres = std::move(texte).str();
  saisie.RequeteId = ++FIdentRequete;
  saisie.Tour = ProchainTour(saisie.IdentAuteur);
  Tracer("EcrireRequeteSaisie", saisie);
  FTailleDocuments += TailleSaisie(saisie);
  const auto suivante = std::ranges::upper_bound(FRequetes, saisie.Tour, {}, &TypeEnregistrementRequeteHttp::Tour);
  FRequetes.insert(suivante, std::move(saisie));
  if (SurEcriture) SurEcriture();
  return FIdentRequete;
}

bool THttpBufferSaisieClientLeger::ADeLaPlace(std::string_view nom, std::string_view contenu,
                                              const TCompteVisiteur& auteur) const {
  return *FTailleFichiers + auteur.Fichiers + 2 * TailleFichier(nom, contenu) <= kTailleMaxTotale;
}

TypeReponseEcritureRequete THttpBufferSaisieClientLeger::AjouterStream(std::shared_ptr<TDictionnaireFlux>& fichiers,
                                                                       std::string_view nom, std::string_view contenu,
                                                                       const TComptesVisiteurs::Compte& auteur) {
  if (const TypeReponseEcritureRequete refus = Accueil()) return refus;
  if (contenu.size() > kTailleMaxFichier || !ADeLaPlace(nom, contenu, *auteur)) return RER_BufferPlein;
  if (!fichiers) fichiers = std::make_shared<TDictionnaireFlux>();
  const std::size_t taille = TailleFichier(nom, contenu);
  const auto rendre = [total = FTailleFichiers, auteur, taille](TFluxSerialisable* flux) {
    *total -= taille;
    auteur->Fichiers -= taille;
    delete flux;
  };
  auto copie = std::make_unique<TFluxSerialisable>(Octets(contenu));
  *FTailleFichiers += taille;
  auteur->Fichiers += taille;
  fichiers->Ajouter(nom, std::shared_ptr<TFluxSerialisable>(copie.release(), rendre));
  return RER_OK;
}

const TypeEnregistrementRequeteHttp* THttpBufferSaisieClientLeger::UneRequeteSaisiesEstEnAttente(
    Cardinal requete) const {
  const auto saisie = std::ranges::find(FRequetes, requete, &TypeEnregistrementRequeteHttp::RequeteId);
  return saisie != FRequetes.end() ? &*saisie : nullptr;
}

const EchecSaisie* THttpBufferSaisieClientLeger::Echec(Cardinal requete, Cardinal identAuteur) const {
  const auto echec = FEchecs.find(requete);
  return echec != FEchecs.end() && identAuteur != 0 && echec->second.IdentAuteur == identAuteur ? &echec->second
                                                                                                : nullptr;
}

const TypeEnregistrementRequeteHttp& THttpBufferSaisieClientLeger::LireRequete() {
  TypeEnregistrementRequeteHttp& saisie = FRequetes.front();
  if (std::exchange(FTour, saisie.Tour) != saisie.Tour) FDeparts = 0;
  ++FDeparts;
  saisie.EtatRequeteHttp = ER_EnCoursDeTraitement;
  Tracer("LireRequete", saisie, saisie.Fichiers ? saisie.Fichiers->GetTaille() : 0);
  return saisie;
}

void THttpBufferSaisieClientLeger::SupprimerRequete(std::optional<EchecSaisie> echec) {
  Oublier(FRequetes.front(), std::move(echec));
  FRequetes.pop_front();
}

// The one that is being sent ends with its call.
void THttpBufferSaisieClientLeger::Abandonner(
    const std::string& motif, const std::function<bool(const TypeEnregistrementRequeteHttp&)>& sontVisees) {
  std::erase_if(FRequetes, [&](const TypeEnregistrementRequeteHttp& saisie) {
    if (saisie.EtatRequeteHttp == ER_EnCoursDeTraitement || (sontVisees && !sontVisees(saisie))) {
      return false;
    }
    Oublier(saisie, EchecSaisie{ES_Refusee, motif});
    return true;
  });
}

void THttpBufferSaisieClientLeger::Oublier(const TypeEnregistrementRequeteHttp& saisie,
                                           std::optional<EchecSaisie> echec) {
  Tracer("SupprimerRequete", saisie);
  FTailleDocuments -= TailleSaisie(saisie);
  if (!echec) return;
  echec->Message.resize(CouperUtf16(echec->Message, kLongueurMaxEchec).size());
  FJournal.AjoutEvenement(
      "Application", RS_PrioriteWarning(), echec->Genre == ES_Refusee ? RS_SaisieRefusee() : RS_SaisieIncertaine(),
      RS_DetailsSaisie(NomDeLaSaisie(saisie.GenreSaisieClientLeger), saisie.Auteur, echec->Message));
  FEchecs.emplace(saisie.RequeteId, EchecRetenu{*std::move(echec), saisie.IdentAuteur});
  if (FEchecs.size() > kEchecsRetenus) FEchecs.erase(FEchecs.begin());
}

void THttpBufferSaisieClientLeger::Tracer(std::string_view operation, const TypeEnregistrementRequeteHttp& saisie,
                                          std::size_t taille) {
  if (!Trace.Ecrit(1)) return;
  Trace.FormatterEtTracer(1, "{}> IdRequete : {}; IdSaisie : {}; Genre : {};{}", operation, saisie.RequeteId,
                          PourJournal(saisie.IDSaisieClientLeger), int{saisie.GenreSaisieClientLeger},
                          taille != 0 ? fmt::format(" taille : {};", taille) : "");
}
