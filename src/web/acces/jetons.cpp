#include "web/acces/jetons.h"

#include <fmt/format.h>

#include "types/cryptage/cryptage.h"

namespace {

std::string TexteDeJeton() {
  constexpr TypeOptionsCodage kOptions{.avecChiffres = true, .melangerMinEtMaj = true};
  return TCustomCodage::GetRandomString(16, kOptions);
}

std::chrono::seconds AgeJeton(Boucle::Horloge::time_point creation, Boucle::Horloge::time_point maintenant) {
  return std::chrono::floor<std::chrono::seconds>(maintenant - creation);
}

constexpr std::string_view kPageJeton =
    "<html>\r\n"
    " <frameset rows=\"0,*\" framespacing=\"0\" frameborder=\"0\">\r\n"
    "  <frame name=\"{0}\" src=\"{2}framejeton\" noresize marginwidth=\"0\" marginheight=\"0\" scrolling=\"no\" "
    "frameborder=\"0\">\r\n"
    "  <frame name=\"ajax\" src=\"{2}enseignant?identifiant={1}\" noresize marginwidth=\"0\" marginheight=\"0\" "
    "scrolling=\"yes\" frameborder=\"0\">\r\n"
    " </frameset>\r\n"
    "</html>\r\n";

}  // namespace

THttpGestionJetonconnexionUtilisateur::Textes THttpGestionJetonconnexionUtilisateur::CreerJetonHttp(
    const TypeAccesJeton& acces, Date maintenant) {
  PurgerJetonsPerimes(maintenant);
  const Textes textes{TexteDeJeton(), TexteDeJeton()};
  FJetons.emplace(++FDerniereEntree, Jeton{textes, acces, maintenant});
  FParIdentification.emplace(textes.Identification, FDerniereEntree);
  return textes;
}

THttpGestionJetonconnexionUtilisateur::Utilisation THttpGestionJetonconnexionUtilisateur::UtiliserJetonHttp(
    const std::string& identification, Date maintenant) {
  Utilisation utilisation;
  if (const auto entree = FParIdentification.find(identification); entree != FParIdentification.end()) {
    utilisation = {entree->second, GetAcces(entree->second, maintenant)};
  }
  const std::uint8_t modalite = utilisation.Acces.Modalite;
  if (modalite == ModaliteAcces_Directe || modalite == ModaliteAcces_Unique) SupprimerJeton(utilisation.Entree);
  PurgerJetonsPerimes(maintenant);
  return utilisation;
}

std::string THttpGestionJetonconnexionUtilisateur::GetJetonAuthentification(Cardinal entree, Date maintenant) const {
  const Jeton* jeton = Trouver(entree, maintenant);
  return jeton ? jeton->textes.Authentification : TexteDeJeton();
}

TypeAccesJeton THttpGestionJetonconnexionUtilisateur::GetAcces(Cardinal entree, Date maintenant) const {
  const Jeton* jeton = Trouver(entree, maintenant);
  return jeton ? jeton->acces : TypeAccesJeton();
}

void THttpGestionJetonconnexionUtilisateur::SupprimerJeton(Cardinal entree) {
  const auto jeton = FJetons.find(entree);
  if (jeton == FJetons.end()) return;
  FParIdentification.erase(jeton->second.textes.Identification);
  FJetons.erase(jeton);
}

void THttpGestionJetonconnexionUtilisateur::SupprimerJetons(
    const std::function<bool(const TypeAccesJeton&)>& sontVises) {
  std::vector<Cardinal> entrees;
  for (const auto& [entree, jeton] : FJetons) {
    if (sontVises(jeton.acces)) entrees.push_back(entree);
  }
  for (const Cardinal entree : entrees) SupprimerJeton(entree);
}

bool THttpGestionJetonconnexionUtilisateur::EstJetonValide(const std::string& identification, Date maintenant) const {
  const auto entree = FParIdentification.find(identification);
  return entree != FParIdentification.end() && EstEntreeValide(entree->second, maintenant);
}

const THttpGestionJetonconnexionUtilisateur::Jeton* THttpGestionJetonconnexionUtilisateur::Trouver(
    Cardinal entree, Date maintenant) const {
  const auto jeton = FJetons.find(entree);
  return jeton != FJetons.end() && AgeJeton(jeton->second.creation, maintenant) < FDureeVieJeton ? &jeton->second
                                                                                                 : nullptr;
}

void THttpGestionJetonconnexionUtilisateur::PurgerJetonsPerimes(Date maintenant) {
  while (!FJetons.empty() && AgeJeton(FJetons.begin()->second.creation, maintenant) > FDureeVieJeton) {
    SupprimerJeton(FJetons.begin()->first);
  }
}

std::string THttpGestionJetonconnexionUtilisateur::ComposerPageJeton(const Textes& jeton) const {
  std::string site = IP_Publique;
  site.insert(std::min(site.find('/'), site.size()), ":" + Port_Public);
  return fmt::format(kPageJeton, jeton.Authentification, jeton.Identification, "http://" + site + "/");
}
