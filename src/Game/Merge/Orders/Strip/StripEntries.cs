using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>All that stands on the order strip beside the orders. A feature joins with a line here.</summary>
public static class StripEntries
{
    /// <summary>In the order in which they start at an opening; on the strip their ranks decide.</summary>
    public static StripEntry[] Create() =>
    [
        new DailyChallengeEntry(),
        new ButterfliesEntry(),
        new BattlePassEntry(),
        new SecondFieldEntry(),
        new SwitchFieldEntry(),
        new MergeChallengeEntry(),
        new CurrencyFarmingEntry(),
        new MissionsEntry(),
        new SpecialOrderEntry(),
        new GoAwayEntry(),
        new UnlockSlotEntry(),
    ];
}
