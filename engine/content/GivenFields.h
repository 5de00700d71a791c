#pragma once

#include <string_view>
#include <vector>

class DataAsset;
struct ContentNode;

// Which fields content gives its assets, as long as it is being read: until after the last AfterLoad. So an
// asset can take from elsewhere what its author left open.
namespace GivenFields {

void Note(const DataAsset& asset, const std::vector<ContentNode>& nodes);
bool Has(const DataAsset& asset, std::string_view field);
void Forget();

}  // namespace GivenFields
