#pragma once

#include "application/langues/traductions.h"
#include "domaine/table.h"
#include "types/graphisme/couleurs.h"

inline constexpr Texte SupEtatNomSiteDefaut{"SupEtatNomSiteDefaut", "Site principal"};

struct TypeSite {
  Cardinal Ident = 0;
  std::string Nom;  // 30 characters
  TColor Couleur = clBtnFace;
  bool EstParDefaut = false;
};

// What a default site is asked for.
enum class TypeGenreSiteDe : std::uint8_t { Site, SiteDeCours, SiteDeSalle };

// The premises of the school.
class TXiSite : public TXiCX<TypeSite> {
 public:
  explicit TXiSite(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  static constexpr Cardinal GetNumeroSitePasDeSite() { return 0; }
  // Courses get no site: they take place where their rooms are.
  Cardinal GetNumeroSiteParDefaut(TypeGenreSiteDe pour) const {
    return pour == TypeGenreSiteDe::SiteDeCours ? GetNumeroSitePasDeSite() : FNumeroSitePrincipal;
  }
  std::string GetNom(Cardinal site) const;    // empty for no site
  TColor GetColCouleur(Cardinal site) const;  // clBtnFace for no site

  bool EstModifiable(Cardinal numero) const override { return numero != FNumeroSitePrincipal; }
  bool EstSupprimable(Cardinal numero) const override { return numero != FNumeroSitePrincipal; }

  NombreSuivi FNumeroSitePrincipal{*this};

  IndexUnique<&R::Nom> FIndexParNom{*this};
  IndexMultiple<&R::EstParDefaut> FIndexParEstParDefaut{*this};

 protected:
  void ApresLecture(R& site, ContexteLecture& contexte) const override;
};
