#pragma once

namespace customers {

/// How sums are reckoned at the till: dollars in single precision, halves of a cent to the even one.
namespace till {

float RoundToCents(double dollars);

/// Whole dollars that somebody hands over. Who pays in tens (0), twenties (1) or fifties (3) gives one more than needed
/// when the sum comes out even; others (2) pay to the next dollar.
int Offer(double total, int habit);
float ChangeDue(int offered, double total);
/// Nobody counts the cents: they may be missing, and almost a dollar too much is kept without a word.
bool IsAccepted(float change, float due);

/// The sum after another piece of money was added, or taken away.
float Add(float sum, float piece);

}  // namespace till
}  // namespace customers
