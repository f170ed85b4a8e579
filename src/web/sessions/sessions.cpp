#include "web/sessions/sessions.h"

#include <fmt/format.h>

#include <algorithm>

#include "web/sessions/codage_flux.h"
#include "web/sessions/erreur_session.h"

namespace {

constexpr Cardinal kNombreSessions = 9999;
constexpr std::chrono::seconds kInactiviteMinimale{60};  // before others may take the place of a visitor
constexpr Cardinal kPlacesParPersonne = 20;              // who has signed in keeps that many, whatever comes
constexpr std::size_t kTailleCodeChemin = 80;

std::shared_ptr<TContenuHttp> Erreur(TypeHttpErreurRequete erreur) {
  return std::make_shared<TContenuHttp>(RenvoyerErreur(erreur));
}

}  // namespace

Objet_AnalyseRequeteXML::Objet_AnalyseRequeteXML(ServicesSessions services) : FServices(std::move(services)) {
  FSessions.reserve(kNombreSessions);
  for (Cardinal numero = 1; numero <= kNombreSessions; ++numero) FSessions.emplace_back(numero);
}

std::shared_ptr<TContenuHttp> Objet_AnalyseRequeteXML::Execute(Cardinal session, const TypeAppelFonction& appel) {
  FDerniereSessionConsultee = 0;
  if (session == 0) {
    Objet_SessionXML* nouvelle = AllouerSession(appel);
    if (!nouvelle) return Erreur(HttpErreurRequete_ToutesLesSessionsOccupees);
    FDerniereSessionConsultee = FDerniereSessionAllouee;
    return nouvelle->Execute(appel);
  }
  if (session > kNombreSessions || FSessions[session - 1].EstLibre()) {
    return Erreur(HttpErreurRequete_PageExpiree_1);
  }
  if (session != appel.SessionVerifiee &&
      !TesterLaValiditeDuNumeroOrdrePourLaSession(session, appel.NumeroOrdre, appel.Adresse, appel.Date)) {
    return Erreur(HttpErreurRequete_PageExpiree_2);
  }
  FDerniereSessionConsultee = session;
  if (appel.Fichier && EstAuthentifiee(session)) FaireDeLaPlace(FSessions[session - 1].IdentUtilisateur(), appel);
  return FSessions[session - 1].Execute(appel);
}

Objet_SessionXML* Objet_AnalyseRequeteXML::AllouerSession(const TypeAppelFonction& appel) {
  Objet_SessionXML* choisie = ProchaineSessionLiberable(appel.Date);
  if (!choisie) choisie = SessionAReprendre(appel.Adresse, appel.Date);
  if (!choisie) return nullptr;
  choisie->PrendreLaSession(FServices, appel);
  FDerniereSessionAllouee = static_cast<Cardinal>(choisie - FSessions.data()) + 1;
  return choisie;
}

Objet_SessionXML* Objet_AnalyseRequeteXML::ProchaineSessionLiberable(Date maintenant) {
  for (Cardinal pas = 0; pas < kNombreSessions; ++pas) {
    Objet_SessionXML& session = FSessions[(FDerniereSessionAllouee + pas) % kNombreSessions];
    if (session.EstLiberable(maintenant)) return &session;
  }
  return nullptr;
}

// First a place of who holds most: an address that has more than the newcomer's will have, or somebody who has signed
// in too often. Then one whose visitor has gone, or any of the newcomer's own address: its browser opens another one
// without a word. Among those, the one that has been idle for longest.
Objet_SessionXML* Objet_AnalyseRequeteXML::SessionAReprendre(TIPAddress adresse, Date maintenant) {
  const TComptesVisiteurs::Compte sien = FServices.Comptes.DeLAdresse(adresse);
  Objet_SessionXML* choisie = nullptr;
  std::pair pire{Cardinal{0}, Date::duration::min()};  // calls are dated by their header: its body may be late
  for (Objet_SessionXML& session : FSessions) {
    const bool estVoisine = session.Compte() == sien, estAnonyme = estVoisine || !session.EstAuthentifie();
    const Cardinal places = session.Compte()->Sessions, admises = estAnonyme ? sien->Sessions + 1 : kPlacesParPersonne;
    const std::pair candidate{places > admises ? places : 0, maintenant - session.DerniereRequete()};
    const bool estPartie = estAnonyme && candidate.second > kInactiviteMinimale;
    if (!(places > admises || estPartie || estVoisine) || candidate < pire) continue;
    pire = candidate;
    choisie = &session;
  }
  return choisie;
}

void Objet_AnalyseRequeteXML::TerminerSessions(const std::function<bool(const Objet_SessionXML&)>& sontVisees) {
  for (Objet_SessionXML& session : FSessions) {
    if (sontVisees(session)) session.Terminer();
  }
}

// What he has uploaded for other entries goes when he has no room left: a broken connection, or a page that he has
// left, leaves it behind.
void Objet_AnalyseRequeteXML::FaireDeLaPlace(Cardinal identUtilisateur, const TypeAppelFonction& televersement) {
  for (Objet_SessionXML& session : FSessions) {
    if (session.EstLiberable(televersement.Date)) session.Terminer();
  }
  if (FServices.Saisies.ADeLaPlace(televersement.IDFichier, *televersement.Fichier,
                                   *FServices.Comptes.DeLaPersonne(identUtilisateur))) {
    return;
  }
  for (Objet_SessionXML& session : FSessions) {
    if (session.IdentUtilisateur() == identUtilisateur) session.OublierFichiers(televersement.IDSaisie);
  }
}

bool Objet_AnalyseRequeteXML::EstAuthentifiee(Cardinal session) const {
  return session > 0 && session <= kNombreSessions && FSessions[session - 1].EstAuthentifie();
}

std::string Objet_AnalyseRequeteXML::RenvoyerListeDesSessionsHTML(Date maintenant) const {
  constexpr std::pair<const char*, int> kColonnes[] = {
      {"Session", 50}, {"IP", 90},  {"Première requête", 120}, {"Dernière requête", 120}, {"Total requête", 80},
      {"Espace", 80},  {"Nom", 300}};
  std::string page = R"(<HEAD><TABLE cellpadding="0" cellspacing="0"><TR>)";
  for (const auto& [titre, largeur] : kColonnes) {
    page += fmt::format(R"(<TD class="titre" style="width:{}px">{}</TD>)", largeur, titre);
  }
  page += R"(<TD class="fintitre" style="width:5px"></TD></TR>)";
  for (const Objet_SessionXML& session : FSessions) {
    if (!session.EstLibre()) page += session.InformationSurLASessionHTML(maintenant);
  }
  return page + "</TABLE>";
}

bool Objet_AnalyseRequeteXML::TesterLaValiditeDuNumeroOrdrePourLaSession(Cardinal session, std::string_view ordre,
                                                                         TIPAddress adresse, Date maintenant) const {
  if (session == 0) return true;
  return session <= kNombreSessions && FSessions[session - 1].TesterLaValiditeDuNumeroOrdre(ordre, adresse, maintenant);
}

void Objet_AnalyseRequeteXML::SurEvenementPostSurCommunicationAvecServeur(TQoConnexionHttp& connexion) const {
  const std::string chemin = NormaliserChemin(connexion.Chemin);
  const std::string_view page = std::string_view(chemin).substr(0, chemin.find('z'));
  if (page != "/appelfonction" && page != "/uploadfichier") return;
  const auto appel = LireCheminAppel(chemin);
  const bool valide = appel && TesterLaValiditeDuNumeroOrdrePourLaSession(appel->Session, appel->NumeroOrdre,
                                                                          connexion.AdresseClient(), connexion.Tour);
  connexion.Chemin = valide ? appel->Chemin : "/ErreurSurPost";
  if (valide && EstAuthentifiee(appel->Session)) {
    connexion.Compte = FServices.Comptes.DeLaPersonne(FSessions[appel->Session - 1].IdentUtilisateur());
  }
}

std::optional<TypeCheminAppel> LireCheminAppel(std::string_view chemin) {
  const std::size_t debut = chemin.find('z');
  if (debut == std::string_view::npos) return TypeCheminAppel{.Chemin = std::string(chemin)};
  const std::size_t fin = chemin.find('y', debut);
  if (fin != debut + kTailleCodeChemin + 1) return {};
  const std::string_view code = chemin.substr(debut + 1, kTailleCodeChemin);
  const std::size_t separateur = std::min(code.find('n'), code.size());
  TypeCheminAppel appel{.Chemin = std::string(chemin.substr(0, debut)).append(chemin.substr(fin + 1)),
                        .Session = LireNombre(code.substr(0, separateur))};
  if (separateur < code.size()) appel.NumeroOrdre = code.substr(separateur + 1);
  return appel;
}
