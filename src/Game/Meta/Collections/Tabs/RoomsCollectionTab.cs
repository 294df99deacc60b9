using System.Globalization;

namespace Lumora.Meta;

/// <summary>Has a tab for each style of furniture, and opens the first one that has rewards.</summary>
public sealed class RoomsCollectionTab : BaseCollectionTab
{
    protected override void Init(bool withFade)
    {
        var start = CollectionsDataManager.Tiers.FirstOrDefault(static tier => CollectionsDataManager.GetNotificationCount(tier) > 0, CollectionsDataManager.Tiers[0]);
        foreach (var tier in CollectionsDataManager.Tiers)
            AddButton<RoomTabButton>().Init(tier, CollectionsDataManager.KeyFormat.Replace("{0}", tier.ToString(CultureInfo.InvariantCulture)), tier == start, CreateTabContainer(), withFade);
        PlaceButtons(withFade);
    }
}
