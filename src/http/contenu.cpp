#include "http/contenu.h"

#include <array>

#include "plateforme/chiffres.h"

namespace {

TBloc EnMemoire(Octets octets) {
  const std::uint64_t taille = octets.size();
  return {std::move(octets), {}, taille};
}

Octets LireBloc(const TBloc& bloc) {
  if (!bloc.fichier) return bloc.octets;
  Octets octets(bloc.taille, '\0');
  octets.resize(LireMorceau(bloc.fichier, 0, octets.data(), octets.size()));
  return octets;
}

// Empty when the file is better sent as it is, or the copy would need more than `place`.
TBloc DeflaterFichier(const TBloc& brut, std::uint64_t place) {
  try {
    TZCompresseurHttp compresseur;
    if (!compresseur.PeutValoirLaPeine(brut.fichier, brut.taille)) return {};
    const EtatFichier avant = Etat(brut.fichier);
    TBloc deflate{{}, CreerFichierProvisoire()};
    deflate.taille = compresseur.CompresserFichier(brut.fichier, deflate.fichier, place);
    const EtatFichier apres = Etat(brut.fichier);
    const bool estReste = apres.taille == brut.taille && apres.modification == avant.modification;
    const bool tient = deflate.taille <= place;
    if (estReste && tient && TZCompresseurHttp::VautLaPeine(brut.taille, deflate.taille)) return deflate;
  } catch (const std::filesystem::filesystem_error&) {  // no room for a second one
  }
  return {};
}

}  // namespace

TContenuHttp::TContenuHttp(Octets octets) : FBrut(EnMemoire(std::move(octets))) {}

TContenuHttp::TContenuHttp(Octets octets, Octets deflate)
    : FBrut(EnMemoire(std::move(octets))), FDeflate(EnMemoire(std::move(deflate))) {}

TContenuHttp::TContenuHttp(Descripteur fichier, std::uint64_t taille, std::shared_ptr<std::uint64_t> place)
    : FBrut{{}, std::move(fichier), taille}, FPlace(std::move(place)) {}

TContenuHttp::~TContenuHttp() {
  if (FPlace && FDeflate && FDeflate->fichier) *FPlace += FDeflate->taille;
}

TContenuHttp::TContenuHttp(std::function<Formes()> fabriquer, std::size_t octets)
    : FFabriquer(std::make_shared<const std::function<Formes()>>(std::move(fabriquer))), FOctetsAvant(octets) {}

std::optional<TTravailLong> TContenuHttp::Fabriquer() {
  if (!FFabriquer) return {};
  const auto formes = std::make_shared<Formes>();
  return TTravailLong{.Calculer = [formes, fabriquer = FFabriquer] { *formes = (*fabriquer)(); },
                      .Retenir =
                          [formes, suivi = weak_from_this()] {
                            const auto contenu = suivi.lock();
                            if (contenu && contenu->FFabriquer) contenu->Prendre(std::move(*formes));
                          },
                      .Objet = FFabriquer};
}

void TContenuHttp::Prendre(Formes formes) {
  FBrut = EnMemoire(std::move(formes.Brut));
  FDeflate = EnMemoire(std::move(formes.Deflate));
  FFabriquer.reset();
  FOctetsAvant = 0;
}

const TBloc& TContenuHttp::Brut() {
  if (FFabriquer) Prendre((*FFabriquer)());
  return FBrut;
}

std::string TContenuHttp::CalculerMd5() const {
  Md5 md5;
  if (!FBrut.fichier) return md5.Ajouter(FBrut.octets).EnHexa();
  std::array<char, 1 << 16> tampon;
  std::uint64_t position = 0;
  while (const std::size_t lus = LireMorceau(FBrut.fichier, position, tampon.data(), tampon.size())) {
    md5.Ajouter({tampon.data(), lus});
    position += lus;
  }
  return md5.EnHexa();
}

std::size_t TContenuHttp::OctetsRetenus() const {
  return FOctetsAvant + FBrut.octets.capacity() + (FDeflate ? FDeflate->octets.capacity() : 0);
}

const TBloc* TContenuHttp::Deflate(TZCompresseurHttp& compresseur) {
  if (!FDeflate && FBrut.fichier && FBrut.taille > kTailleMaxSurBoucle) return nullptr;
  if (!FDeflate) {
    const Octets octets = LireBloc(FBrut);
    FDeflate =
        EnMemoire(FBrut.fichier ? compresseur.CompresserPourGarder(octets) : compresseur.CompresserBytes(octets));
    if (FBrut.fichier && !TZCompresseurHttp::VautLaPeine(FBrut.taille, FDeflate->taille)) FDeflate = TBloc();
  }
  return FDeflate->taille > 0 ? &*FDeflate : &FBrut;
}

TTravailLong TContenuHttp::PreparerDeflate() {
  const auto deflate = std::make_shared<TBloc>();
  const auto contenu = shared_from_this();
  const std::uint64_t place = FPlace ? *FPlace : FBrut.taille;
  return {.Calculer = [contenu, deflate, place] { *deflate = DeflaterFichier(contenu->FBrut, place); },
          .Retenir = [contenu, deflate] { contenu->GarderCopie(std::move(*deflate)); },
          .Objet = contenu};
}

void TContenuHttp::GarderCopie(TBloc deflate) {
  if (FPlace && deflate.taille > *FPlace) deflate = {};
  if (FPlace) *FPlace -= deflate.taille;
  FDeflate = std::move(deflate);
}
