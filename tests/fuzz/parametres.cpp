// salle: domaine
// A settings block of any version and content. What it leaves in the base can be written, and reads back the same.
#include <cstdlib>

#include "moteur/netbase/exceptions_net.h"
#include "tests/domaine/base.h"

namespace {

struct NetBaseOuverte : TNetBaseCX {
  using TNetBaseCX::TNetBaseCX;
  Octets Ecrire() {
    TBinaryFormatter formatter;
    EcrireParametres(formatter);
    return formatter.Prendre();
  }
  void Lire(std::string_view octets) {
    Lecteur lecteur(octets);
    LireParametres(lecteur);
  }
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static BaseCX base;
  static NetBaseOuverte netBase(base.Xi, base.Net.Environnement());
  netBase.OuvrirBase();
  netBase.SetVersion(netBase.GetVersionEcriture(), true);
  try {
    netBase.Lire({reinterpret_cast<const char*>(octets), taille});
  } catch (const EReadError&) {
    return 0;
  } catch (const EExceptionNet&) {
    return 0;
  }
  const Octets ecrit = netBase.Ecrire();
  netBase.Lire(ecrit);
  if (netBase.Ecrire() != ecrit) std::abort();
  return 0;
}
