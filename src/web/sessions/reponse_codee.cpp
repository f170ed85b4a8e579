#include "web/sessions/reponse_codee.h"

#include "http/cryptage_internet.h"

namespace {

constexpr std::size_t kTailleMaxCodeeSurBoucle = 64 << 10;  // it takes half a millisecond

struct CommuneCodee {
  TCodageClientLeger Suite;  // ready for what follows
  std::string Texte;
  Octets Deflate;
};

std::shared_ptr<const CommuneCodee> Coder(const ReponseCommune& commune, TZCompresseurHttp& compresseur) {
  if (const auto connue = commune.Codee.load()) return std::static_pointer_cast<const CommuneCodee>(connue);
  const auto codee = std::make_shared<CommuneCodee>();
  codee->Texte = codee->Suite.Coder(commune.Texte);
  codee->Texte.shrink_to_fit();
  codee->Deflate = compresseur.CompresserDebut(codee->Texte);
  commune.Codee.store(codee);
  return codee;
}

TContenuHttp::Formes Assembler(std::string corps, const Reponse& reponse, std::string_view cle,
                               TZCompresseurHttp& compresseur) {
  const auto commune = Coder(*reponse.Commune, compresseur);
  TCodageClientLeger suite = commune->Suite;
  const std::string fin = suite.Coder(reponse.Propre) + "##";
  corps += suite.Entete(cle);
  Octets deflate;
  deflate.reserve(corps.size() + commune->Deflate.size() + fin.size() + 16);
  TZCompresseurHttp::AjouterSansCompresser(deflate, corps, TypePartieDeflate::Debut);
  deflate += commune->Deflate;
  TZCompresseurHttp::AjouterSansCompresser(deflate, fin, TypePartieDeflate::Fin);
  corps.reserve(corps.size() + commune->Texte.size() + fin.size());
  corps.append(commune->Texte).append(fin);
  return {std::move(corps), std::move(deflate)};
}

}  // namespace

std::shared_ptr<TContenuHttp> CoderReponse(std::string corps, Reponse reponse, std::string_view cle,
                                           TypeCodageFlux codage, TZCompresseurHttp& compresseur) {
  const bool courte = !reponse.Commune && reponse.Propre.size() <= kTailleMaxCodeeSurBoucle;
  if (codage != TypeCodageFlux::ClientLeger || courte) {
    return std::make_shared<TContenuHttp>(corps + CoderFlux(reponse.Texte(), cle, codage));
  }
  if (!reponse.Commune) reponse = {std::make_shared<const ReponseCommune>(std::move(reponse.Propre)), {}};
  const std::size_t octets = reponse.Commune->Texte.size();
  if (octets <= kTailleMaxCodeeSurBoucle || reponse.Commune->Codee.load()) {
    auto [brut, deflate] = Assembler(std::move(corps), reponse, cle, compresseur);
    return std::make_shared<TContenuHttp>(std::move(brut), std::move(deflate));
  }
  return std::make_shared<TContenuHttp>(
      [corps = std::move(corps), reponse = std::move(reponse), cle = std::string(cle)] {
        TZCompresseurHttp compresseur;
        return Assembler(corps, reponse, cle, compresseur);
      },
      octets);
}
