#include "domaine/publicationsurinternet.h"

TXiPublicationSurInternet::TXiPublicationSurInternet(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiPublicationSurInternet", "PUBLICATIONSURINTERNET").champ("Ident", &R::Ident).fichier(".PSI")) {
}
