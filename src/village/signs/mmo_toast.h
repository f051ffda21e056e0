#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class TweenPlayer;
class Typewriter;
}  // namespace engine

namespace client {

// The scene's short message that writes itself and goes. A new one takes the place of the last.
class MMOToast : public engine::Component {
 public:
  inline static engine::Ref<MMOToast> instance;
  static void describe(engine::Description& d);

  // The model becomes the toast's own. The number lets its sender recognise it.
  static void Toast(const std::string& strText, float fDuration, engine::SceneObject* objModel = nullptr,
                    std::int32_t iToastID = 0);
  static void Close();
  static std::int32_t GetToastID();  // 0: none is up
  static engine::SceneObject* GetTransform();

  void OnButtonToast();  // hurries it: first the writing, then the rest

  void onCreate() override;

 private:
  enum class Phase : std::uint8_t { Gone, Writing, Written };

  void SetToast(const std::string& strText, float fDuration, engine::SceneObject* objModel, std::int32_t iToastID);
  void TakeModel(engine::SceneObject* objModel);
  void CloseToast();
  void OnFinishPlayToast();
  void OnFinishTypeWriterEffect();

  engine::Ref<engine::TweenPlayer> m_play;
  engine::Ref<engine::Label> m_labelMessage;
  engine::Ref<engine::Typewriter> m_kEffect;
  engine::Ref<engine::TweenPlayer> m_playModel;
  engine::Ref<engine::SceneObject> m_transModelPos;
  engine::Ref<engine::SceneObject> m_objModel;
  float m_fDuration = 0;  // after the writing
  Phase m_ePhase = Phase::Gone;
  std::int32_t m_iToastID = 0;
};

}  // namespace client
