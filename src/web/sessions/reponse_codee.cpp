#include "web/sessions/reponse_codee.h"

#include "http/cryptage_internet.h"

namespace {

struct CommuneCodee {
  TCodageClientLeger Suite;  // ready for what follows
  std::string Texte;
  Octets Deflate;
};

const CommuneCodee& Coder(const ReponseCommune& commune, TZCompresseurHttp& compresseur) {
  if (!commune.Codee) {
    const auto codee = std::make_shared<CommuneCodee>();
    codee->Texte = codee->Suite.Coder(commune.Texte);
    codee->Texte.shrink_to_fit();
    codee->Deflate = compresseur.CompresserDebut(codee->Texte);
    commune.Codee = codee;
  }
  return *static_cast<const CommuneCodee*>(commune.Codee.get());
}

}  // namespace

std::shared_ptr<TContenuHttp> CoderReponse(std::string corps, const Reponse& reponse, std::string_view cle,
                                           TypeCodageFlux codage, TZCompresseurHttp& compresseur) {
  if (!reponse.Commune || codage != TypeCodageFlux::ClientLeger) {
    return std::make_shared<TContenuHttp>(corps + CoderFlux(reponse.Texte(), cle, codage));
  }
  const CommuneCodee& commune = Coder(*reponse.Commune, compresseur);
  TCodageClientLeger suite = commune.Suite;
  const std::string fin = suite.Coder(reponse.Propre) + "##";
  corps += suite.Entete(cle);
  Octets deflate;
  deflate.reserve(corps.size() + commune.Deflate.size() + fin.size() + 16);
  TZCompresseurHttp::AjouterSansCompresser(deflate, corps, TypePartieDeflate::Debut);
  deflate += commune.Deflate;
  TZCompresseurHttp::AjouterSansCompresser(deflate, fin, TypePartieDeflate::Fin);
  corps.reserve(corps.size() + commune.Texte.size() + fin.size());
  corps.append(commune.Texte).append(fin);
  return std::make_shared<TContenuHttp>(std::move(corps), std::move(deflate));
}
