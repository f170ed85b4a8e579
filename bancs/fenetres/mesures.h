#pragma once

// Each prints its figures beside their targets; false when one is missed.
bool MesurerListe();
