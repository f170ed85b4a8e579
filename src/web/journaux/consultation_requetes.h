#pragma once

#include "http/fichiers/traitement_fichier.h"

// "/requetes/": requests and answers that were saved for developers, below "wwwroot/requetes". For this machine only.
class TTraitementRequeteConsultationRequetes : public TTraitementRequeteHttpFichier {
 public:
  explicit TTraitementRequeteConsultationRequetes(const std::filesystem::path& repertoireApplication)
      : FDossier(repertoireApplication / "wwwroot/requetes") {
    SetIpsAutorisees("127.0.0.1");
  }
  static bool TFiltreRequeteFichierRequetes(std::string_view chemin) { return chemin.starts_with(kPrefixe); }

 protected:
  std::string GetNomFichier(const TQoConnexionHttp& connexion) override;
  std::string_view GetTypeMime(std::string_view /*extension*/) const override { return "text/xml"; }

 private:
  static constexpr std::string_view kPrefixe = "/requetes/";

  const std::filesystem::path FDossier;
};
