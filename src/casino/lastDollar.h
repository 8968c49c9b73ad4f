#pragma once

namespace casino {

/// Whether the player can stake that much. The casino takes nobody's last dollar: a little more has to be in the
/// pocket, and whoever hasn't got it is told so.
bool CanStake(int dollars, bool tellWhyNot = true);

}  // namespace casino
