// What the shop sells for money.
#pragma once

#include "data/table.h"

struct Product {
    ProductId id{};
    std::string_view icon{};
    Text name{};
    Text price{};
    Text badge{};
    Text desc{};
    Text where{}; // to find what was bought
};

std::span<Product const> products();
Product const* find_product(ProductId id);
ClassId skin_class(ProductId id); // whose skin it is; none: something else

// Bonuses that were sold one by one; the prosperity pack holds all four.
inline constexpr IdSet<ProductId> RETIRED{
    ProductId::xp_pack, ProductId::gold_pack, ProductId::offline_xp_pack, ProductId::offline_gold_pack};

// Never owned, so they can be bought again and again.
inline constexpr IdSet<ProductId> CONSUMABLE{
    ProductId::pearls_small, ProductId::pearls_medium, ProductId::pearls_large, ProductId::pearls_huge};

inline constexpr bool SIMULATED_PURCHASES = true; // granted at once, nobody pays

inline constexpr int STARTER_PACK_DAYS = 3; // of a new game, in which it is on offer
inline constexpr int STARTER_PACK_SHARDS = 50;

// The section of things bought once and for ever, in the order of the page.
inline constexpr std::array FOREVER_ORDER{ProductId::gambit_pack,       ProductId::prosperity_pack,
                                          ProductId::prosperity_rest,   ProductId::xp_pack,
                                          ProductId::gold_pack,         ProductId::offline_xp_pack,
                                          ProductId::offline_gold_pack, ProductId::auto_upgrade_pack,
                                          ProductId::offline_cap_pack,  ProductId::no_ads,
                                          ProductId::wardrobe_pack};
