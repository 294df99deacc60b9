using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>
/// Lists what stands on the order strip beside the orders. A new feature adds a line here, and a new event names its entries in its
/// <see cref="LiveEvent"/>.
/// </summary>
public static class StripEntries
{
    /// <summary>
    /// Creates all entries, in the order in which they start. On the order strip they are sorted by rank, and those of equal rank keep this order.
    /// </summary>
    public static StripEntry[] Create() =>
    [
        new DailyChallengeEntry(),
        .. LiveEvent.All.SelectMany(static known => known.StripEntries),
        new BattlePassEntry(),
        new MissionsEntry(),
        new SpecialOrderEntry(),
        new GoAwayEntry(),
        new UnlockSlotEntry(),
    ];
}
