#include <gtest/gtest.h>

#include "fondation/serialisation/proprietes_publiees.h"
#include "fondation/valeurs/array_of.h"

namespace {

struct OrdreTraceDEssai : TSerializable {
  std::string_view NomClasse() const override { return "OrdreTraceDEssai"; }
  TProprietePubliee<Cardinal> Numero{*this, "Numero", 3};
  TProprietePubliee<TObject> Objet{*this, "Objet"};
};

TEST(Traces, ObjectsTellWhatTheyHold) {
  EXPECT_EQ(OrdreTraceDEssai().TraceDebug(),
            "OrdreTraceDEssai\r\n"
            "  TParametreCardinal\r\n    CARDINAL\r\n    Valeur = 3\r\n"
            "  TParametreObject\r\n    TOBJECT\r\n    Valeur = $00000000\r\n    NIL\r\n");
  EXPECT_EQ(TracerValeur(TDateTime(40000.5)), "TDateTime\r\nValeur = 06/07/2009 12:00:00\r\n");
  TArrayOfString tableau;
  tableau.AjouterElement("a");
  EXPECT_TRUE(tableau.TraceDebug().ends_with("NIL\r\nElements\r\n0\r\nSTRING\r\nValeur = a\r\n"));
  tableau.TraceActive = false;
  EXPECT_EQ(tableau.TraceDebug(), "");
}

TEST(Traces, EachHasItsSwitch) {
  OrdreTraceDEssai ordre;
  ordre.Objet.TraceActive = false;
  EXPECT_TRUE(ordre.TraceDebug().ends_with("Valeur = 3\r\n"));
  ordre.TraceActive = false;
  EXPECT_EQ(ordre.TraceDebug(), "");
}

}  // namespace
