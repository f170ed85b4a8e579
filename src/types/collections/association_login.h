// Only the product's other programs use it.
#pragma once

#include "types/collections/association.h"
#include "types/cryptage/login_crypte.h"

// A login scrambled twice is one key. HexadecimalEnLoginCrypte reads the text form that files and orders hold.
template <typename T>
using TAssociationLoginHexaObjet = TAssociation<TypeLoginCrypte, std::shared_ptr<T>>;
