/*
 * Turns a MessageSkinne into a modal box and its button into a TModalResult. The two public
 * functions go through replaceable pointers; by default both reach MontrerOuEmpiler, which answers
 * without a box, shows one through Montrer, or leaves a copy of the message in the queue of
 * TQoCustomMessage. Montrer builds a box for the texts or, when there is a Controle, one whose
 * frame borrows that control while it is shown. AfficherResultat makes such a message from a
 * result and its descendants.
 */
#include "controles/boites/message_skinne.h"

#include <QLayout>
#include <QPointer>
#include <memory>

#include "application/langues/traductions.h"
#include "controles/boites/messages_n_check_box.h"
#include "controles/peau/gestion_skin.h"

namespace {

constexpr Texte RS_DetailResultat{"AffichageResultat_RS_Detail", "Détail :"};

TQoBDBoutons BoutonsDe(int drapeaux) {
  using enum TQoBDBouton;
  // The test for mbOK compares the whole sum: 4 + 8 = 12 gives QoBCancel and QoBOK, while 8 alone
  // or 1 + 8 = 9 gives QoBFermer.
  const std::pair<int, TQoBDBouton> correspondances[] = {
      {mbYes, QoBYes},         {mbNo, QoBNo},
      {mbCancel, QoBCancel},   {mbOK, drapeaux == (mbCancel | mbOK) ? QoBOK : QoBFermer},
      {mbRetry, QoBRetry},     {mbYesToAll, QoBYesToAll},
      {mbNoToAll, QoBNoToAll},
  };
  TQoBDBoutons boutons;
  // Bits outside the table are ignored, and 0 gives an empty set.
  for (const auto& [drapeau, bouton] : correspondances) {
    if ((drapeaux & drapeau) != 0) boutons.Ajouter(bouton);
  }
  return boutons;
}

bool EstEmpilable(const MessageSkinne& message) {
  // A queued message can only answer mrNone, so a question cannot wait. Nor can a control, held by
  // a bare pointer that may be dangling by the time its turn comes.
  return !message.Controle &&
         (message.Type == GenreMessageSkinne::Erreur || message.Type == GenreMessageSkinne::Information);
}

// A template because QoMessage belongs to each AvecNCheckBox and not to the common base, which is
// all the caller gets back.
template <typename Boite>
std::unique_ptr<TQoCustomBoiteDeDialogue> AvecTextes(std::unique_ptr<Boite> boite, std::string_view titre,
                                                     std::string_view texte) {
  boite->QoMessage().SetTitreMessage(titre);
  boite->QoMessage().SetTexteMessage(texte);
  boite->setAccessibleDescription(EnQt(texte));
  return boite;
}

std::unique_ptr<TQoCustomBoiteDeDialogue> BoitePourTextes(const MessageSkinne& message, TQobsSkinData* skin) {
  const auto& [texte, titre] = std::tie(message.Texte, message.Titre);
  // Errors, information and confirmations take their window caption from the box class, and Titre
  // goes inside the frame. For the other kinds Titre is the window caption and the title in the
  // frame stays empty.
  switch (message.Type) {
    case GenreMessageSkinne::Erreur:
    case GenreMessageSkinne::Information:
      return AvecTextes(std::make_unique<TQoInformationNCheckBox>(nullptr, skin), titre, texte);
    case GenreMessageSkinne::Confirmation:
      return AvecTextes(std::make_unique<TQoConfirmationNCheckBox>(nullptr, BoutonsDe(message.Boutons), skin), titre,
                        texte);
    case GenreMessageSkinne::Aide:
      return AvecTextes(std::make_unique<TQoMrFicheNCheckBox>(nullptr, titre, skin), "", texte);
    default:
      return AvecTextes(
          std::make_unique<TQoSkinBoiteDeDialogueNCheckBox>(nullptr, BoutonsDe(message.Boutons), titre, skin), "",
          texte);
  }
}

std::unique_ptr<TQoCustomBoiteDeDialogue> BoitePourControle(const MessageSkinne& message, TQobsSkinData* skin) {
  const TQoCustomFrameClass cadre = ClasseDeCadre<TQoFrame>;
  // Texte is not used here, and Titre only for help and the default case.
  switch (message.Type) {
    case GenreMessageSkinne::Erreur:
    case GenreMessageSkinne::Information:
      return std::make_unique<TQoInformation>(nullptr, cadre, skin);
    case GenreMessageSkinne::Confirmation:
      return std::make_unique<TQoConfirmation>(nullptr, BoutonsDe(message.Boutons), cadre, skin);
    case GenreMessageSkinne::Aide:
      return std::make_unique<TQoMrFiche>(nullptr, message.Titre, cadre, skin);
    default:
      return std::make_unique<TQoSkinBoiteDeDialogue>(nullptr, BoutonsDe(message.Boutons), message.Titre, cadre, skin);
  }
}

// Keeps the place of a control that leaves its parent, and puts it back there. Either may go meanwhile.
class Emprunt {
 public:
  explicit Emprunt(QWidget& controle)
      : FControle(&controle),
        FRemplacant(new QWidget(controle.parentWidget())),
        FPlace(controle.geometry()),
        FCache(controle.isHidden()) {
    FRemplacant->hide();
    Remplacer(controle, *FRemplacant);
  }
  ~Emprunt() {
    if (FControle && FRemplacant) {
      FControle->setParent(FRemplacant->parentWidget());
      Remplacer(*FRemplacant, *FControle);
      FControle->setGeometry(FPlace);
      FControle->setHidden(FCache);
    }
    delete FRemplacant;
  }

 private:
  static void Remplacer(QWidget& ancien, QWidget& nouveau) {
    QLayout* const disposition = ancien.parentWidget() ? ancien.parentWidget()->layout() : nullptr;
    // replaceWidget hands over the layout item of the old widget, which must be deleted here; it
    // is null when the widget was not in the layout. Without a layout, the saved geometry alone
    // restores the place.
    if (disposition) delete disposition->replaceWidget(&ancien, &nouveau);
  }

  const QPointer<QWidget> FControle;
  const QPointer<QWidget> FRemplacant;
  const QRect FPlace;
  const bool FCache;
};

TModalResult Montrer(const MessageSkinne& message, std::chrono::milliseconds delai) {
  QWidget* const controle = message.Controle;
  const auto boite = (controle ? BoitePourControle : BoitePourTextes)(message, SkinDataDe(kSkinBoites));
  // Declared after the box so that it is destroyed before it, as it keeps a reference to it.
  TQoCustomDelai fermeture(*boite);
  fermeture.SetDelai(delai);
  if (!controle) return BoutonEnModalResult(boite->Afficher());

  // Also declared after the box: the control must be back with its parent before the box destroys
  // its frame and the children in it.
  const Emprunt emprunt(*controle);
  boite->Cadre()->resize(controle->size());
  boite->RetaillerBoite();
  controle->setParent(boite->Cadre());
  controle->setGeometry(boite->Cadre()->rect());
  // Needed because setParent has just hidden the control.
  controle->show();
  return BoutonEnModalResult(boite->Afficher());
}

TModalResult MontrerOuEmpiler(const MessageSkinne& message, std::chrono::milliseconds delai) {
  if (!message.Afficher) {
    // An error that is not shown answers mrYes, as a question does; only information and help
    // answer mrOk.
    return message.Type == GenreMessageSkinne::Information || message.Type == GenreMessageSkinne::Aide ? mrOk : mrYes;
  }
  // The other kinds are shown at once, even over a message already on the screen. With Traiter
  // false, an error or an information is queued even when the screen is free.
  if (!EstEmpilable(message) || (message.Traiter && !TQoCustomMessage::UnMessageEstAffiche()))
    return Montrer(message, delai);
  // The message is captured by copy, since the caller's may be gone when the task runs. The delay
  // counts from the display, not from now.
  TQoCustomMessage::Empiler([message, delai] { Montrer(message, delai); });
  return mrNone;
}

}  // namespace

TModalResult AfficherMessageSkinne(const MessageSkinne& message) { return ProcAfficherMessageSkinne(message); }

void AfficherMessageSkinneAvecDelai(const MessageSkinne& message, std::chrono::milliseconds delai) {
  ProcAfficherMessageSkinneAvecDelai(message, delai);
}

TModalResult AfficherMessageSkinneParDefaut(const MessageSkinne& message) { return MontrerOuEmpiler(message, {}); }

void AfficherMessageSkinneAvecDelaiParDefaut(const MessageSkinne& message, std::chrono::milliseconds delai) {
  MontrerOuEmpiler(message, delai);
}

TModalResult AfficherResultat(const IResultat& resultat, std::string titre, bool ignorerAnnulation) {
  // Null is tested first, so that the result can be dereferenced afterwards.
  if (!resultat || (ignorerAnnulation && resultat->GetEstAnnulation())) return mrOk;
  return AfficherMessageSkinne(
      {TexteCompletResultat(resultat), std::move(titre),
       resultat->GetEstUneErreur() ? GenreMessageSkinne::Erreur : GenreMessageSkinne::Information});
}

std::string TexteCompletResultat(const IResultat& resultat) {
  std::string texte = resultat->GetMessage();
  const IResultats descendants = resultat->Descendants();
  // A result "A" with descendants "B" and "C" gives A, a blank line, the heading, a blank line,
  // then B and C on their own lines.
  if (!descendants.empty()) texte += "\r\n\r\n" + RS_DetailResultat() + "\r\n";
  for (const IResultat& descendant : descendants) texte += "\r\n" + descendant->GetMessage();
  return texte;
}
