#pragma once

#include <functional>
#include <string>

// Bought bundles on their way into the player's storage. Each waits until the own town is loaded, and again
// whenever a reload comes before the save that holds it.
namespace PurchaseCredits {

// A transaction that the save knows is only confirmed; an empty one is always new.
void Add(const std::string& sku, const std::string& transaction, std::function<void()> onStored);
// Credits what waits, if now is the time.
void Step();
// The current player was saved, or is being read anew.
void OnSaved();
void OnReload();

}  // namespace PurchaseCredits
