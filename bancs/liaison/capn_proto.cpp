// 220 bytes there and back, in the clear.
#include <capnp/ez-rpc.h>
#include <fmt/format.h>

#include "mesures.h"
#include "plateforme/processus.h"
#include "tests/serveur/processus.h"

namespace {

constexpr unsigned kOctetsAppel = 220;

struct Echo final : capnp::Capability::Server {
  DispatchCallResult dispatchCall(std::uint64_t, std::uint16_t,
                                  capnp::CallContext<capnp::AnyPointer, capnp::AnyPointer> appel) override {
    appel.getResults().setAs<capnp::Data>(appel.getParams().getAs<capnp::Data>());
    return {kj::READY_NOW, false};
  }
};

}  // namespace

int ServirCapnProto() {
  capnp::EzRpcServer serveur(kj::heap<Echo>(), "127.0.0.1");
  fmt::print(stderr, "port {}\n", serveur.getPort().wait(serveur.getWaitScope()));
  kj::NEVER_DONE.wait(serveur.getWaitScope());
  return 0;
}

double MesurerCapnProto(const std::filesystem::path& dossier) {
  const Processus serveur({{CheminExecutable(), "--servir", "capnp"}, dossier / "capnp"});
  capnp::EzRpcClient client("127.0.0.1", serveur.PortApres("port "));
  capnp::Capability::Client echo = client.getMain();
  return MesurerAppel(serveur.Pid(), [&] {
    auto appel = echo.typelessRequest(1, 0, nullptr);
    appel.initAs<capnp::Data>(kOctetsAppel);
    appel.send().wait(client.getWaitScope());
  });
}
