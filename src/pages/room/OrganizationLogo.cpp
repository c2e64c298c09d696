/*
 * Clears the image, then looks up the character's organization and shows its logo, unless there is
 * none or it is the group set aside for independents.
 */
#include "pages/room/OrganizationLogo.h"

#include "data/tables/CharaTables.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"

bool LoadOrganizationLogo(const engine::Ref<ImageEx>& image, int32_t charaId) {
  LoadSupportUtility::ShowNothing(image.Get());
  const auto chara = CharaContainer::Find(charaId);
  const int32_t organization = chara ? chara->organizationid1 : 0;
  if (organization < 1 || organization == OutGameSettings::Current().uiSettings.pmcIndependentGroupID) return false;
  // The answer is about the character, so it holds even without an image.
  if (!image) return true;
  // Organization 12 has the logo 12001.
  ShowPicture(image, LoadSupportUtility::GetPMCLogoAssetPath(organization * 1000 + 1));
  return true;
}
