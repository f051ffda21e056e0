/*
 * Registers the classes of the screens by calling one function for each group; a new group needs
 * its header and its call added here.
 */
#include "screens/classes.h"

#include "screens/bag/classes.h"
#include "screens/common/classes.h"
#include "screens/looks/classes.h"
#include "screens/mail/classes.h"
#include "screens/money/classes.h"
#include "screens/people/classes.h"
#include "screens/quiz/classes.h"

namespace client {

void RegisterScreensClasses() {
  RegisterScreensCommonClasses();
  RegisterScreensBagClasses();
  RegisterScreensLooksClasses();
  RegisterScreensMailClasses();
  RegisterScreensMoneyClasses();
  RegisterScreensPeopleClasses();
  RegisterScreensQuizClasses();
}

}  // namespace client
