/*
 * Takes one message at a time through writing, written and gone. The static calls pass to the
 * scene's instance, where SetToast starts the window's tween and the typewriter together; the end
 * of the writing starts the countdown to CloseToast. The phase tells the finish handlers and the
 * button whether their event still counts, as one may arrive after the toast was closed.
 */
#include "village/signs/mmo_toast.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/typewriter.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {

void MMOToast::describe(engine::Description& d) {
  d.child("Label_Message", &MMOToast::m_labelMessage).child("Label_Message", &MMOToast::m_kEffect);
  d.child("ModelPos", &MMOToast::m_playModel).child("ModelPos/Pos", &MMOToast::m_transModelPos);
  d.operation("OnButtonToast", &MMOToast::OnButtonToast);
}

void MMOToast::onCreate() {
  // A second toast in the scene removes itself here, before it has added handlers or replaced the
  // instance.
  if (instance) return object().destroy();
  instance = this;
  m_play = object().get<engine::TweenPlayer>();
  if (m_play) m_play->onFinished.handlers.add([this] { OnFinishPlayToast(); });
  if (m_kEffect) m_kEffect->onFinished.handlers.add([this] { OnFinishTypeWriterEffect(); });
  object().setActive(false);
}

void MMOToast::Toast(const std::string& strText, float fDuration, engine::SceneObject* objModel,
                     std::int32_t iToastID) {
  if (instance) {
    instance->SetToast(strText, fDuration, objModel, iToastID);
  } else if (objModel) {
    // The caller has given the model away, so with no toast to take it, it must be destroyed here.
    objModel->destroy();
  }
}

void MMOToast::Close() {
  if (instance) instance->CloseToast();
}

std::int32_t MMOToast::GetToastID() { return instance ? instance->m_iToastID : 0; }
engine::SceneObject* MMOToast::GetTransform() { return instance ? &instance->object() : nullptr; }

void MMOToast::SetToast(const std::string& strText, float fDuration, engine::SceneObject* objModel,
                        std::int32_t iToastID) {
  // The last toast's countdown may still run and would close this one too early.
  cancelCalls();
  m_iToastID = iToastID;
  m_fDuration = fDuration;
  m_ePhase = Phase::Writing;
  SetLabelText(m_labelMessage, strText);
  TakeModel(objModel);
  if (m_play) {
    ShowStart(*m_play);
    m_play->playForward();
  }
  if (m_kEffect) m_kEffect->restart();
}

void MMOToast::TakeModel(engine::SceneObject* objModel) {
  if (m_playModel) m_playModel->object().setActive(false);
  if (m_objModel) m_objModel->destroyNow();
  m_objModel = objModel;
  if (objModel == nullptr || !m_transModelPos) return;
  objModel->setLayerBelow(m_transModelPos->layer());
  objModel->setParent(m_transModelPos.get());
  objModel->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
}

// The model pops up once the toast is in its place.
void MMOToast::OnFinishPlayToast() {
  if (m_ePhase == Phase::Gone || !m_objModel || !m_playModel) return;
  ShowStart(*m_playModel);
  m_playModel->playForward();
}

void MMOToast::OnFinishTypeWriterEffect() {
  // Finishing the effect from CloseToast may lead here as well; by then the phase is Gone, so no
  // new countdown starts.
  if (m_ePhase != Phase::Writing) return;
  m_ePhase = Phase::Written;
  callLater(m_fDuration, [this] { CloseToast(); });
}

void MMOToast::OnButtonToast() {
  if (m_ePhase == Phase::Written) {
    CloseToast();
  } else if (m_kEffect) {
    m_kEffect->finish();
  }
}

void MMOToast::CloseToast() {
  cancelCalls();
  // Must be set before the effect is finished below, or the handler would take it for the end of
  // the writing.
  m_ePhase = Phase::Gone;
  m_iToastID = 0;
  if (m_kEffect) m_kEffect->finish();
  if (m_playModel) m_playModel->object().setActive(false);
  if (m_play) m_play->playBackward();
}

}  // namespace client
