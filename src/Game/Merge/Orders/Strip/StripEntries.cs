using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>Lists what stands on the strip beside the orders. A feature joins with a line here, an event in its <see cref="LiveEvent"/>.</summary>
public static class StripEntries
{
    /// <summary>Creates the entries in the order in which they start. On the strip they stand by rank, and equal ones in this order.</summary>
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
