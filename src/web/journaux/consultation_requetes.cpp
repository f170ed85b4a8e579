#include "web/journaux/consultation_requetes.h"

#include "http/arguments.h"

std::string TTraitementRequeteConsultationRequetes::GetNomFichier(const TQoConnexionHttp& connexion) {
  const auto nom = std::filesystem::path(DecoderUrl(connexion.Chemin.substr(kPrefixe.size()))).lexically_normal();
  const bool dehors = nom.empty() || nom.is_absolute() || *nom.begin() == "..";
  return dehors ? std::filesystem::path() : FDossier / nom;
}
