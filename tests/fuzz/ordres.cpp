// salle: liaison
#include "application/information_application.h"
#include "domaine/net_base.h"
#include "liaison/liaison.h"
#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/transport.h"
#include "liaison/utilisateurs/client_base_utilisateur.h"
#include "moteur/fichiers/formats.h"

namespace {

struct ClientDeFuzz {
  ClientDeFuzz() {
    DeclarerClassesLiaison();
    programme.Offrir<TNetBase>(netBase);
  }

  Hote programme;
  TBaseXiCX base{0};
  TNetBaseCX netBase{
      base, {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()}};
  TGestionBaseUtilisateurs utilisateurs{modeCli};
  ClientBaseUtilisateur copie{programme, utilisateurs, base};
};

}  // namespace

// The data of a network order: read as an answer, then as a request, which a client with a new base executes.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static ClientDeFuzz client;
  const std::string_view donnees(reinterpret_cast<const char*>(octets), taille);
  TContexteSerialisation* const contexte = &client.base.ContexteSerialisation();
  TPremierOrdre envoye;
  LireReponse(envoye, donnees, contexte);
  AttendUneReponse(donnees);
  try {
    const auto ordre = LireRequete(donnees, contexte);
    for (const std::string_view dort : {"TPREMIERORDRE", "TDEUXIEMEORDRE", "TTROISIEMEORDRE"}) {
      if (MajusculesAscii(donnees).find(dort) != std::string::npos) return 0;  // for as long as it is told to
    }
    client.utilisateurs.Liberer();
    client.netBase.CreerBaseMemoire({}, true);
    ordre->TraiterLocalement({client.programme});
    EcrireReponse(*ordre, contexte);
  } catch (const std::exception& erreur) {
    EcrireReponse(erreur, contexte);
  }
  return 0;
}
