using System.Globalization;

namespace Lumora.Meta;

/// <summary>A tab for each style of furniture. It opens on the one she has most of, unless another pays.</summary>
public sealed class RoomsCollectionTab : BaseCollectionTab
{
    protected override void Init(bool withFade)
    {
        var start = CollectionsDataManager.Tiers.MaxBy(static tier => (CollectionsDataManager.GetNotificationCount(tier) > 0, CollectionsDataManager.GetFurnitureCount(tier)));
        foreach (var tier in CollectionsDataManager.Tiers)
            AddButton<RoomTabButton>().Init(tier, CollectionsDataManager.KeyFormat.Replace("{0}", tier.ToString(CultureInfo.InvariantCulture)), tier == start, CreateTabContainer(), withFade);
        PlaceButtons(withFade);
    }
}
