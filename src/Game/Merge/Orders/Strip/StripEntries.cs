using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>All that stands on the order strip beside the orders. A feature joins with a line here, and an event in its <see cref="LiveEvent"/>.</summary>
public static class StripEntries
{
    /// <summary>In the order in which they start at an opening; on the strip their ranks decide, and only among equals this order.</summary>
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
