#include "services/interfaces/fichiers/format_impression.h"

#include "services/fichiers/proprietaires.h"

void Definir(IServiceFormatImpression& s, TServiceCX& c) {
  using Flux = std::shared_ptr<TFluxSerialisable>;
  TXiFormatImpression& formats = c.Base.FormatImpression;

  s.Creer = [&](const std::string& nom, TypeGenreFormatImpression genre, const Flux& flux) {
    const Cardinal fichier =
        FichiersDe(c).CreerFichier(TXiFormatImpression::ConstruireNomFichier(nom, genre),
                                   genre == GFI_Modele ? GenreFormatImpression : GenreDossierBase, ContenuDuFlux(flux));
    formats.Creer([&](TypeFormatImpression& format) {
      format.NomDuFormat = nom;
      format.GenreFormat = genre;
      format.NumeroFichierExterne = fichier;
      format.DateModification = Maintenant();
    });
  };
  s.ModifierNom = [&](Cardinal numero, const std::string& nom) {
    formats.Modifier(numero, [&](auto& format) {
      format.NomDuFormat = nom;
      format.DateModification = Maintenant();
    });
    FichiersDe(c).RenommerFichier(formats.Get(numero).NumeroFichierExterne,
                                  formats.ConstruireNomFichierDeFormatNumero(numero));
  };
  s.RecupererStreamFichier = RecuperationDuFichier(c, formats);
  s.ModifierStreamFichier = [&](Cardinal numero, const Flux& flux) {
    FichiersDe(c).EcrireContenu(formats.Get(numero).NumeroFichierExterne, ContenuDuFlux(flux), false);
    if (formats.Get(numero).GenreFormat != GFI_Modele) return;
    formats.Modifier(numero, [](TypeFormatImpression& format) { format.DateModification = Maintenant(); });
  };
  s.Supprimer = [&](Cardinal numero) { DetruireAvecSonFichier(c, formats, numero); };
  s.VerifierStreamFichier = [&](Cardinal numero, bool& synchrone) {
    const TypeFormatImpression* format = formats.TryGet(numero);
    synchrone = format && c.Base.FichierExterne.FichierSynchroneBase(format->NumeroFichierExterne).value_or(false);
  };
}
