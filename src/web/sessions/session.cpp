#include "web/sessions/session.h"

#include <fmt/format.h>

#include "http/reponse.h"
#include "types/temps/dates.h"
#include "web/sessions/codage_flux.h"
#include "web/sessions/erreur_session.h"
#include "web/sessions/reponse_codee.h"

namespace {

constexpr std::chrono::seconds kTempsExpiration{1800};

// How far a browser may be ahead of the answers that it has read.
constexpr Cardinal kFenetreClaire = 5, kFenetreCryptee = 15;

constexpr std::size_t kTailleMaxVisite = 40;

}  // namespace

void Objet_SessionXML::PrendreLaSession(const ServicesSessions& services, const TypeAppelFonction& appel) {
  FServices = &services;
  FAdresseIP = appel.Adresse;
  FVisite = appel.Visite.substr(0, kTailleMaxVisite);
  FPremiereRequete = FDerniereRequete = appel.Date;
  FNumeroOrdre = FDejaServis = 0;
  FUtilisateur = std::make_unique<Objet_SessionutilisateurXML>(services, FNumero);
  Imputer();
}

// Who has signed in answers for his place himself: his address may be that of a whole school.
void Objet_SessionXML::Imputer() {
  const Cardinal ident = IdentUtilisateur();
  TComptesVisiteurs& comptes = FServices->Comptes;
  if (FCompte) --FCompte->Sessions;
  FCompte = ident != 0 ? comptes.DeLaPersonne(ident) : comptes.DeLAdresse(FAdresseIP);
  ++FCompte->Sessions;
}

void Objet_SessionXML::Terminer() { FUtilisateur.reset(); }

void Objet_SessionXML::OublierFichiers(std::string_view saufIDSaisie) {
  if (!FUtilisateur) return;
  std::erase_if(FUtilisateur->Saisie.Fichiers, [&](const auto& saisie) { return saisie.first != saufIDSaisie; });
}

bool Objet_SessionXML::EstLiberable(Date maintenant) const {
  return !FUtilisateur || std::chrono::floor<std::chrono::seconds>(maintenant - FDerniereRequete) > kTempsExpiration;
}

bool Objet_SessionXML::TesterLaValiditeDuNumeroOrdre(std::string_view ordre, TIPAddress adresse,
                                                     Date maintenant) const {
  return !EstLiberable(maintenant) && PeutVenirDe(adresse) && AvanceAdmise(ordre) != 0;
}

// Who has signed in has a key. Without one numbers can be guessed: a call from elsewhere would leave the visitor
// behind. If it is his own, from a new address, his browser opens another session. The portal of the school goes on
// where a visitor began.
bool Objet_SessionXML::PeutVenirDe(TIPAddress adresse) const {
  return adresse == FAdresseIP || EstAuthentifie() || (*FServices->Parametres).EstPortailAutorise(adresse);
}

// Behind the same address too: numbers begin again with the program, while pages stay open. Others may share that of
// the portal: it names a teacher, and then gets an answer that it alone can read.
bool Objet_SessionXML::EstDeLaMemePage(const TypeAppelFonction& appel) const {
  if (EstAuthentifie() || appel.IdentCas != TypeIdent()) return true;
  const std::string_view visite = std::string_view(appel.Visite).substr(0, kTailleMaxVisite);
  return FVisite.empty() ? appel.Adresse == FAdresseIP : visite == FVisite;
}

// Once somebody has signed in, only who has the key can write a number that counts, and it counts once: browsers
// and proxies send a request again when its connection breaks.
Cardinal Objet_SessionXML::AvanceAdmise(std::string_view ordre) const {
  const bool authentifie = EstAuthentifie();
  const std::string numero = authentifie ? std::string(AvantRemplissage(DechiffrerFlux(ordre, FUtilisateur->CleAES)))
                                         : DecoderFlux(ordre, "", TypeCodageFlux::AES);
  const Cardinal avance = LireNombre(numero) - FNumeroOrdre;
  return avance < (authentifie ? kFenetreCryptee : kFenetreClaire) && !(FDejaServis >> avance & 1) ? avance : 0;
}

std::shared_ptr<TContenuHttp> Objet_SessionXML::Execute(const TypeAppelFonction& appel) {
  if (FUtilisateur && !FUtilisateur->ProlongerAcces()) Terminer();
  if (!FUtilisateur || !EstDeLaMemePage(appel)) {
    return std::make_shared<TContenuHttp>(RenvoyerErreur(HttpErreurRequete_PageExpiree_2));
  }
  FDerniereRequete = appel.Date;
  const bool authentifie = EstAuthentifie();
  const Cardinal avance = authentifie ? AvanceAdmise(appel.NumeroOrdre) : 0;
  if (authentifie && avance == 0) return std::make_shared<TContenuHttp>("");
  // The call that signs in is still answered without the key: the browser finds it in the answer.
  const std::string cle = FUtilisateur->CleAES;
  const bool enClair = authentifie && appel.Cryptage == "Aucun";
  const bool enAes = authentifie && appel.Cryptage == "AES";
  const TypeCodageFlux codage = enClair ? TypeCodageFlux::Aucun : TypeCodageFlux::ClientLeger;
  TypeAppelFonction decode = appel;
  decode.Parametre = DecoderFlux(appel.Parametre, cle, enAes ? TypeCodageFlux::AES : codage);
  if (decode.Parametre.empty()) {
    if (FNumeroOrdre == 0) Terminer();  // nobody has learnt its number
    return std::make_shared<TContenuHttp>(RenvoyerErreur(HttpErreurRequete_PageExpiree_3));
  }
  Reponse reponse = FUtilisateur->Execute(decode);
  Imputer();
  FDejaServis = static_cast<std::uint16_t>((FDejaServis | 1u << avance) >> 1);
  return CoderReponse(std::to_string(FNumero) + "##" + ProchainNumeroOrdre(cle) + "&&", std::move(reponse), cle, codage,
                      FServices->Compresseur);
}

std::string Objet_SessionXML::ProchainNumeroOrdre(std::string_view cle) {
  return CoderFlux(std::to_string(++FNumeroOrdre), cle, TypeCodageFlux::AES);
}

std::string Objet_SessionXML::InformationSurLASessionHTML(Date maintenant) const {
  const auto heure = [&](Date date) {
    return DateHeureEnChaine(Maintenant() -
                             std::chrono::duration<double, std::chrono::days::period>(maintenant - date).count());
  };
  const std::string espace = FUtilisateur ? std::to_string(FUtilisateur->Espace) : "";
  const std::string nom = FUtilisateur ? FUtilisateur->Utilisateur().Libelle(FServices->Reponses.Base) : "";
  return fmt::format("<TR><TD>{}</TD><TD>{}</TD><TD>{}</TD><TD>{}</TD><TD>{}</TD><TD>{}</TD><TD>{}</TD><TD></TD></TR>",
                     FNumero, FAdresseIP.EnChaine(), heure(FPremiereRequete), heure(FDerniereRequete), FNumeroOrdre,
                     espace, EnReferencesHtml(nom));
}
