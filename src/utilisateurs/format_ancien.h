#pragma once

#include "moteur/fichiers/net_formatter.h"
#include "utilisateurs/base_xi_utilisateurs.h"

inline constexpr std::uint16_t kSignatureBaseUtilisateurs = 341;

// User bases without a header: four sections, each with a version of its own (documents/utilisateurs.md). Whatever does
// not begin with today's signature is taken for one. Their version is 1.0.0.0, without the name of a product.
class TNetFormatterBaseUtilisateursAncienne : public TNetFormatter {
 public:
  TNetFormatterBaseUtilisateursAncienne()
      : TNetFormatter("TNetFormatterBaseUtilisateursAncienne", Lecteur::Encodage::Cp1252) {}

  TypeProduitOrsolen GetProduitOrsolen() const override { return PQO_BASEUTILISATEUR; }
  bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const override;
  int InfosVersionFichier(std::string_view debut, TypeVersion& version) const override;
  // One data item a section, under the name of its table.
  TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const override;
};

// Fills `table`, one of `base`, from its item of such a skeleton.
void LireSectionAncienne(Lecteur& section, const TXiClientServeur_& table, TBaseXiUtilisateurs& base);
