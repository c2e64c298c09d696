/*
 * Answers for a host without variables: each access reports LumoError::Syntax, and a read also
 * gives false, zero or the error value. Within Lumo::CallHost a first error becomes minus the
 * callback's number, such as -1005 for SetLumoFlagVariable.
 */
#include "core/lumo/ILumoExtension.h"

#include "core/lumo/Lumo.h"

void ILumoExtension::SetLumoFlagVariable(Lumo& lumo, int, bool) {
  lumo.Error(LumoError::Syntax);
}

bool ILumoExtension::GetLumoFlagVariable(Lumo& lumo, int) {
  lumo.Error(LumoError::Syntax);
  return false;
}

void ILumoExtension::SetLumoNumberVariable(Lumo& lumo, int, Fp) {
  lumo.Error(LumoError::Syntax);
}

Fp ILumoExtension::GetLumoNumberVariable(Lumo& lumo, int) {
  lumo.Error(LumoError::Syntax);
  return Fp::Zero;
}

void ILumoExtension::SetLumoValueVariable(Lumo& lumo, int, const LumoValue&) {
  lumo.Error(LumoError::Syntax);
}

void ILumoExtension::GetLumoValueVariable(Lumo& lumo, int, LumoValue& value) {
  value = lumo.Error(LumoError::Syntax);
}
