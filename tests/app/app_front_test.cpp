/*
 * Checks that the front reached through ClientFront::current() joins the present prefix with
 * "voice" on each call, so a changed prefix counts at once.
 */
#include "app/app_front.h"

#include <gtest/gtest.h>

#include "tables/string_manager.h"

namespace client {
namespace {

TEST(AppFrontTest, VoicesComeFromTheBundleThatWasDownloaded) {
  AppFront front;
  StringManager::ms_strBundleVoiceStart = "english_";
  EXPECT_EQ(ClientFront::current().GetVoiceBundle(), "english_voice");
  StringManager::ms_strBundleVoiceStart = "korean_";
  EXPECT_EQ(ClientFront::current().GetVoiceBundle(), "korean_voice");
}

}  // namespace
}  // namespace client
