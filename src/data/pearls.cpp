/*
 * Turns products and weekly places into pearls; other products give 0, and trial_rank_tier picks
 * the entry of RANK_PEARLS.
 */
#include "data/pearls.h"

#include "data/trial.h"

int pack_pearls(ProductId product)
{
    switch (product) {
    case ProductId::pearls_small: return 200;
    case ProductId::pearls_medium: return 550;
    case ProductId::pearls_large: return 1200;
    case ProductId::pearls_huge: return 2600;
    default: return 0;
    }
}

int rank_pearls(int rank, int players)
{
    return RANK_PEARLS[trial_rank_tier(rank, players)];
}
