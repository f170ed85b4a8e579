#include "fenetres/publication/page_publication.h"

#include <QPainter>

#include "application/systeme/raccourcis.h"
#include "controles/peau/images.h"
#include "fenetres/publication/reglages.h"

namespace {

constexpr Texte RS_SitePublie{"PagePublication_RS_SitePublie", "Le site est publié"};
constexpr Texte RS_SiteArrete{"PagePublication_RS_SiteArrete", "Le site n'est pas publié"};
constexpr Texte RS_SiteArreteDetail{"PagePublication_RS_SiteArreteDetail",
                                    "Personne ne peut consulter les emplois du temps."};
constexpr Texte RS_AdresseDuSite{"PagePublication_RS_AdresseDuSite", "Adresse du site"};
constexpr Texte RS_Publier{"PagePublication_RS_Publier", "Publier le site"};
constexpr Texte RS_Arreter{"PagePublication_RS_Arreter", "Arrêter la publication"};
constexpr Texte RS_VoirLeSite{"PagePublication_RS_VoirLeSite", "Voir le site"};
constexpr Texte RS_QuestionArret{"PagePublication_RS_QuestionArret",
                                 "Arrêter la publication ? Plus personne ne pourra consulter le site."};
constexpr Texte RS_OngletAdresses{"PagePublication_RS_OngletAdresses", "Adresses"};
constexpr Texte RS_OngletIntegration{"PagePublication_RS_OngletIntegration", "Intégration"};
constexpr Texte RS_OngletPortail{"PagePublication_RS_OngletPortail", "Portail (ENT)"};
constexpr Texte RS_OngletOptions{"PagePublication_RS_OngletOptions", "Options"};

QPixmap Voyant(bool allume) {
  QImage image = NouvelleImage({32, 32});
  QPainter peintre(&image);
  peintre.setRenderHint(QPainter::Antialiasing);
  peintre.setPen(Qt::NoPen);
  QColor couleur = allume ? QColor(0x2E, 0x9E, 0x4F) : QColor(0x8A, 0x8A, 0x8A);
  peintre.setBrush(couleur);
  peintre.drawEllipse(QPointF(16, 16), 7, 7);
  couleur.setAlpha(45);
  peintre.setBrush(couleur);
  peintre.drawEllipse(QPointF(16, 16), 15, 15);
  peintre.end();
  return QPixmap::fromImage(image);
}

}  // namespace

PagePublication::PagePublication(Poste& poste) : Page(poste.SurChangement), FPoste(poste) {
  QVBoxLayout* const page = Colonne(this);
  page->setSpacing(2 * kEspace);
  page->addLayout(CreerEtat());
  auto* affichages = new Onglets;
  page->addWidget(affichages, 1);
  const auto ajouter = [affichages](QWidget* affichage, const char* nom, const Texte& titre) {
    affichage->setObjectName(nom);
    affichages->addTab(affichage, EnQt(titre()));
  };
  ajouter(new ReglagesAdresses(poste), "PUB_HTTP_ADRESSE", RS_OngletAdresses);
  ajouter(new ReglagesIntegration(poste), "PUB_HTTP_INTEGRATION", RS_OngletIntegration);
  ajouter(new ReglagesPortail(poste), "PUB_HTTP_ENT", RS_OngletPortail);
  ajouter(new ReglagesOptions(poste), "PUB_HTTP_OPTIONS", RS_OngletOptions);
}

QLayout* PagePublication::CreerEtat() {
  QLabel* const voyant = Etiquette("");
  QLabel* const etat = Intertitre("", 11);
  QLabel* const adresse = TexteACopier(RS_AdresseDuSite());
  adresse->setWordWrap(true);
  FPrincipal = Bouton(RS_Publier(), [this] { Basculer(); });
  TQobsSkinButton* const voir =
      Bouton(RS_VoirLeSite(), [this] { OuvrirSurLeBureau(FPoste.Adresse(FPoste.Site.UrlEspace(HttpEspace_Accueil))); });
  Suivre([=, this] {
    const bool ouvert = FPoste.SiteOuvert();
    voyant->setPixmap(Voyant(ouvert));
    etat->setText(EnQt(ouvert ? RS_SitePublie() : RS_SiteArrete()));
    adresse->setText(EnQt(ouvert ? FPoste.Adresse(FPoste.Site.UrlEspace(HttpEspace_Accueil)) : RS_SiteArreteDetail()));
    FPrincipal->SetCaption(ouvert ? RS_Arreter() : RS_Publier());
    voir->setEnabled(ouvert);
  });

  QVBoxLayout* const textes = Colonne();
  textes->setSpacing(2);
  textes->addWidget(etat);
  textes->addWidget(adresse);
  QHBoxLayout* const rangee = Rangee({voyant, voir, FPrincipal});
  rangee->insertSpacing(1, 4);
  rangee->insertLayout(2, textes, 1);
  return rangee;
}

void PagePublication::Basculer() {
  if (!FPoste.SiteOuvert()) return FPoste.DemarrerPublication();
  if (FPoste.Confirmer(RS_QuestionArret())) FPoste.ArreterPublication();
}
