/*
 * Works out when three desktop notifications of the bake-off are due and what they say. Each
 * GetExecutionTime reads the present state of MergeChallengeDataManager and returns a moment, or
 * Never while its condition fails. No result is stored, so an answer holds only until that state
 * changes.
 */
using Lumora.Meta;
using static Lumora.Events.MergeChallengeDataManager;

namespace Lumora.Events;

/// <summary>Base class of the bake-off's desktop notifications.</summary>
public abstract class MergeChallengeNotification : BaseNotificationScheduler
{
    public override int Priority => 1;
    public override string Title => MergeChallengeConfig.GlobalParams.Title;
}

public sealed class MergeChallengeStartNotification : MergeChallengeNotification
{
    public override string Id => "MergeChallengeEventStart";
    public override string Message => MergeChallengeConfig.NotifiersData.EventStartText;
    public override DateTime EndTime => EventCompletionTime;

    /// <summary>
    /// Between two runs StartDate is that of the next run; during a run it lies in the past.
    /// </summary>
    public override DateTime GetExecutionTime(DateTime now) => IsUnlocked ? StartDate : Never;
}

/// <summary>Says some hours before the end that the bake-off will end soon.</summary>
public sealed class MergeChallengeBeforeCompletionNotification : MergeChallengeNotification
{
    private static readonly TimeSpan Before = TimeSpan.FromHours(8);

    public override string Id => "MergeChallengeEventBeforeCompletion";
    public override string Message => MergeChallengeConfig.NotifiersData.BeforeCompletionText;
    public override DateTime EndTime => EventCompletionTime;
    public override bool AnnouncesEnd => true;

    /// <summary>
    /// Only the end is compared with now: an end at 20:00 gives 12:00, even at 15:00.
    /// </summary>
    public override DateTime GetExecutionTime(DateTime now) => IsUnlocked && EventCompletionTime > now ? EventCompletionTime - Before : Never;
}

/// <summary>Says that the bake-off has ended and that the player can still take a prize.</summary>
public sealed class MergeChallengeCompletionNotification : MergeChallengeNotification
{
    public override string Id => "MergeChallengeEventCompletion";
    public override string Message => MergeChallengeConfig.NotifiersData.EventCompletionText;

    /// <summary>
    /// Depends on the room being furnished, whose price decides whether the prize can be taken.
    /// </summary>
    public override DateTime GetExecutionTime(DateTime now) => IsUnlocked && IsEventRunning && IsCurrentCheckPointCollectable ? EventCompletionTime : Never;
}
