#pragma once

#include "core/lumo/LumoValue.h"
#include "core/math/Fp.h"

class Lumo;

// What a script can reach: its host gives the language all functions, methods and variables. A host overrides what it
// has; without variables, a script that names one ends with an error.
class ILumoExtension {
 public:
  virtual ~ILumoExtension() = default;

  // For the host's own use; the interpreter never calls it.
  virtual void ResetLumo(Lumo&) {}
  virtual void OnLumoInitialize(Lumo&) {}
  // A run has reached the end of its text.
  virtual void OnLumoFinished(Lumo&) {}

  virtual void SetLumoFlagVariable(Lumo& lumo, int index, bool value);
  virtual bool GetLumoFlagVariable(Lumo& lumo, int index);
  virtual void SetLumoNumberVariable(Lumo& lumo, int index, Fp value);
  virtual Fp GetLumoNumberVariable(Lumo& lumo, int index);
  virtual void SetLumoValueVariable(Lumo& lumo, int index, const LumoValue& value);
  virtual void GetLumoValueVariable(Lumo& lumo, int index, LumoValue& value);

  // Carries out the function whose name the code holds from nameStart to nameEnd: Lumo::IsEqual tells which one it is,
  // Lumo::GetArgument reads its arguments. False when the host doesn't know it.
  virtual bool DoLumoFunction(Lumo& lumo, int nameStart, int nameEnd, LumoValue& returnValue) = 0;
  virtual bool DoLumoMethod(Lumo&, int /*nameStart*/, int /*nameEnd*/, LumoValue& /*target*/, LumoValue& /*result*/) {
    return false;
  }

  // Told of the first error of a run; may change the value that the run returns. Nobody uses its answer.
  virtual bool OnLumoError(Lumo&, int /*errorCode*/, LumoValue& /*returnValue*/) { return false; }
};
