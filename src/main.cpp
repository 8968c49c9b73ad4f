#include "engine/base/log.h"

int main() {
    engine::LogInfo("Scale Street");
    return 0;
}
