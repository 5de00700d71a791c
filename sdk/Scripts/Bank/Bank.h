#pragma once

class VirtualGood;

// The way to the store. A desktop has none: the player is told so, and nothing is sold.
namespace Bank {

void Buy(const VirtualGood* good);

}  // namespace Bank
