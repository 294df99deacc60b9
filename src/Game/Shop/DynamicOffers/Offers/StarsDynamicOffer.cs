using Lumora.Data;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.Shop;

/// <summary>Offers stars, more often to a player who can already pay for a story. It does not come when all episodes are played.</summary>
public sealed class StarsDynamicOffer(DynamicOfferData data) : CurrencyDynamicOffer(data)
{
    private const int StarsCountIndex = 0;

    public override Currency Currency => Currency.Stars;
    public override RewardAdsPlacement AdsPlacement => RewardAdsPlacement.dynamic_offer_stars;
    public override GamePlacement GamePlacement => GamePlacement.DynamicOffer_Stars;
    public override bool IsAvailable => base.IsAvailable && StoryManager.HasEpisodesForStars;

    private static bool CanAffordStory => PersonManager.Persons.Any(static person => person.IsUnlocked() && StoryManager.FindNextEpisode(person) is { IsLevelReached: true } next
        && !next.IsStoryPurchased() && next.RequiredStars < PlayerDataManager.Stars);

    protected override (int Count, int Price, int Weight) Calculate() =>
        Data.IntegerAt(StarsCountIndex) is { } count ? (count, (int)Data.Price, WeightIf(CanAffordStory)) : default;
}
