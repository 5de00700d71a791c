/*
 * Remembers for each asset, by address, the nodes it was read from, and looks fields up there by
 * key. The nodes are not copied, so they must stay in place until Forget.
 */
#include "engine/content/GivenFields.h"

#include <algorithm>
#include <unordered_map>

#include "engine/content/ContentFile.h"

namespace {

std::unordered_map<const DataAsset*, const std::vector<ContentNode>*> given;

}  // namespace

void GivenFields::Note(const DataAsset& asset, const std::vector<ContentNode>& nodes) {
    given[&asset] = &nodes;
}

bool GivenFields::Has(const DataAsset& asset, std::string_view field) {
    auto nodes = given.find(&asset);
    return nodes != given.end() &&
           std::ranges::find(*nodes->second, field, &ContentNode::key) != nodes->second->end();
}

void GivenFields::Forget() {
    given.clear();
}
