using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>Lists everything that stands on the order strip beside the orders. A feature joins with a line here, and an event in its
/// <see cref="LiveEvent"/>.</summary>
public static class StripEntries
{
    /// <summary>Creates the entries in the order in which they start at an opening. On the strip their ranks decide, and this order only among equal
    /// ranks.</summary>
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
