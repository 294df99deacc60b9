/*
 * Reads the picnic from its data manager, and looks in the calendar for the next start while it is
 * off.
 */
using Lumora.Events;

namespace Lumora.Trials;

public sealed class KnownPicnic : KnownEvent
{
    public override string Name => "picnic";

    public override bool IsOn() => AdditionalGridEventDataManager.IsEventRunning;
    /// <summary>
    /// Null if the picnic is off and the calendar finds no next start.
    /// </summary>
    public override TimeSpan? Left() => IsOn() ? AdditionalGridEventDataManager.TimeLeft
        : CalendarConfig.TryGetNextStartDate(AdditionalGridEventDataManager.EventId, AdditionalGridEventDataManager.CurrentConfig?.StartTime ?? default, out var start) ? start - Clock.Now : null;
    public override DateTime End() => LocalTime.FromUnixSeconds(AdditionalGridEventDataManager.Instance.Data.FinishTimestamp);
    /// <summary>
    /// Level 3 with 250 experience gives 30,250, so a new level raises the sum even if the
    /// experience starts again from below 10,000.
    /// </summary>
    public override long Points() => AdditionalGridEventDataManager.CurrentLevel * 10_000L + AdditionalGridEventDataManager.CurrentExp;
    public override long Prizes() => AdditionalGridEventDataManager.CurrentLevel;
    public override string File() => AdditionalGridEventDataManager.Instance.RelativeFilePath;
}
