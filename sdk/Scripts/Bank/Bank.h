#pragma once

class VirtualGood;

// The way to the store.
namespace Bank {

void Buy(const VirtualGood* bundle);

}  // namespace Bank
