#include "platform/ui/TemplateCheck.h"
