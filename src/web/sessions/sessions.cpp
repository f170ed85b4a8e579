#include "web/sessions/sessions.h"

#include <algorithm>

#include "web/sessions/codage_flux.h"
#include "web/sessions/erreur_session.h"

namespace {

constexpr Cardinal kNombreSessions = 9999;
constexpr std::chrono::seconds kInactiviteMinimale{60};  // before others may take the place of a visitor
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
    Objet_SessionXML* nouvelle = AllouerSession(appel.Date);
    if (!nouvelle) return Erreur(HttpErreurRequete_ToutesLesSessionsOccupees);
    FDerniereSessionConsultee = FDerniereSessionAllouee;
    return nouvelle->Execute(appel);
  }
  if (session > kNombreSessions || FSessions[session - 1].EstLibre()) {
    return Erreur(HttpErreurRequete_PageExpiree_1);
  }
  if (session != appel.SessionVerifiee &&
      !TesterLaValiditeDuNumeroOrdrePourLaSession(session, appel.NumeroOrdre, appel.Date)) {
    return Erreur(HttpErreurRequete_PageExpiree_2);
  }
  FDerniereSessionConsultee = session;
  return FSessions[session - 1].Execute(appel);
}

// The next place in turn that is free, else the one whose visitor has been away for longest.
Objet_SessionXML* Objet_AnalyseRequeteXML::AllouerSession(Date maintenant) {
  Objet_SessionXML* choisie = nullptr;
  Date plus_ancienne = maintenant - kInactiviteMinimale;
  for (Cardinal pas = 0; pas < kNombreSessions; ++pas) {
    Objet_SessionXML& session = FSessions[(FDerniereSessionAllouee + pas) % kNombreSessions];
    if (session.EstLiberable(maintenant)) {
      choisie = &session;
      break;
    }
    const auto derniere = session.DerniereRequeteSansUtilisateur();
    if (derniere && *derniere < plus_ancienne) {
      plus_ancienne = *derniere;
      choisie = &session;
    }
  }
  if (!choisie) return nullptr;
  choisie->PrendreLaSession(FServices, maintenant);
  FDerniereSessionAllouee = static_cast<Cardinal>(choisie - FSessions.data()) + 1;
  return choisie;
}

bool Objet_AnalyseRequeteXML::TesterLaValiditeDuNumeroOrdrePourLaSession(Cardinal session, std::string_view ordre,
                                                                         Date maintenant) const {
  if (session == 0) return true;
  return session <= kNombreSessions && FSessions[session - 1].TesterLaValiditeDuNumeroOrdre(ordre, maintenant);
}

void Objet_AnalyseRequeteXML::SurEvenementPostSurCommunicationAvecServeur(TQoConnexionHttp& connexion) const {
  const std::string chemin = NormaliserChemin(connexion.Chemin);
  const std::string_view page = std::string_view(chemin).substr(0, chemin.find('z'));
  if (page != "/appelfonction" && page != "/uploadfichier") return;
  const auto appel = LireCheminAppel(chemin);
  const bool valide =
      appel && TesterLaValiditeDuNumeroOrdrePourLaSession(appel->Session, appel->NumeroOrdre, connexion.Tour);
  connexion.Chemin = valide ? appel->Chemin : "/ErreurSurPost";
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
