/*
 * Makes the components of the village's signs known to the engine: first the pickers with their
 * items, then the toast, the name and speech signs, BillboardSettingOnce and the sign-in view.
 */
#include "village/signs/classes.h"

#include "engine/scene/class_info.h"
#include "village/signs/mmo_emoji_box.h"
#include "village/signs/mmo_emoji_item.h"
#include "village/signs/mmo_speech_box.h"
#include "village/signs/mmo_speech_item.h"
#include "village/signs/mmo_toast.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/mmo_user_speech.h"
#include "village/signs/sign_in_view.h"

namespace client {

void RegisterVillageSignsClasses() {
  engine::registerClasses<MMOEmojiBox, MMOEmojiItem, MMOSpeechBox, MMOSpeechItem>();
  engine::registerClasses<MMOToast, MMOUserName, BillboardSettingOnce, MMOUserSpeech, SignInView>();
}

}  // namespace client
