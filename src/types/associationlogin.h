#pragma once

#include "types/association.h"
#include "types/logincrypte.h"

// A login scrambled twice is one key. HexadecimalEnLoginCrypte reads the text form that files and orders hold.
template <typename T>
using TAssociationLoginHexaObjet = TAssociation<TypeLoginCrypte, std::shared_ptr<T>>;
