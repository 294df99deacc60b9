using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Runs the bake-off. What the player earns on the main board is also counted here, and pays for one step after the other. The prize of a step is
/// taken on the order strip, even after the end, until the next bake-off begins.
/// </summary>
public sealed class MergeChallengeDataManager : SingletonCloudSavableDataManager<MergeChallengeDataManager, MergeChallengeData>
{
    private static readonly Course Event = new();

    /// <summary>Raised when the player has earned something that counts toward the next step.</summary>
    public static event Action? CurrencyChanged;
    public static event Action? CheckPointCompleted;
    /// <summary>Raised when a new run of the bake-off begins. The saved progress is still that of the last run.</summary>
    public static event Action? EventBecameAvailable;
    public static event Action? EventStarted, EventFinished;
    public static event Action? StartScreenShown;
    public static event Action<TimeSpan>? TimerTicked { add => Event.TimerTicked += value; remove => Event.TimerTicked -= value; }

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeChallenge);
    public static string EventId => MergeChallengeConfig.GlobalParams.EventId;
    /// <summary>When the present run of the bake-off began or, between two runs, when the next one begins.</summary>
    public static DateTime StartDate => Event.Window.Start;
    public static DateTime EventCompletionTime => Event.Window.End;
    /// <summary>The time until the bake-off ends or, between two runs, until the next one begins.</summary>
    public static TimeSpan TimeLeft => Event.TimeLeft;

    public static bool IsEventRunning => Event.IsRunning;
    /// <summary>Whether the last run of the bake-off is over and no other has begun.</summary>
    public static bool IsEventCompleted => !IsEventRunning && IsSaved && Clock.Now >= DateTimeConverter.ToDateTime(Record.BufferedEndDate);
    /// <summary>Whether the event's button may be shown at home, which begins some hours before the start.</summary>
    public static bool IsEventBadgeAvailable =>
        IsUnlocked && Event.Definition is { } definition && Event.Window.Start - definition.HoursBeforeEvent <= Clock.Now && Clock.Now < Event.Window.End;

    public static bool IsStartScreenShown => Record.StartPopupShown;
    public static int CollectedCurrency => Record.CollectedCurrency;
    public static int CollectedCurrencySum => Record.CollectedCurrencySum;
    /// <summary>The index of the next step, which is also the number of steps whose prize has been taken.</summary>
    public static int CurrentCheckPointIndex => Record.CurrentCheckPointIndex;
    public static IReadOnlyList<EventCheckPoint> CheckPoints => MergeChallengeConfig.ProgressBarParams.CheckPoints;
    public static bool IsAllCheckPointsCollected => CurrentCheckPointIndex >= CheckPoints.Count;
    /// <summary>Whether the player has earned the price of the next step, in the room that is being furnished, and can take its prize.</summary>
    public static bool IsCurrentCheckPointCollectable => IsSaved && GetCurrentCheckpointPrice() is > 0 and var price && CollectedCurrency >= price;

    /// <summary>Whether home has to show the result of the last bake-off: the player has not seen it yet, or can still take a prize.</summary>
    public static bool ShowEndPopup => IsEventCompleted && (IsResultDue || IsCurrentCheckPointCollectable);

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(nameof(MergeChallengeDataManager));

    private static MergeChallengeData Record => Instance.Data;
    /// <summary>Whether the saved progress belongs to the bake-off that the settings describe now.</summary>
    private static bool IsSaved => Record.BufferedStartDate > 0 && Record.EventId == EventId;
    // A run in which the player has earned nothing has no result to show, and must not delay the next run.
    private static bool IsResultDue => !Record.IsResultShowed && (IsCurrentCheckPointCollectable || (IsStartScreenShown && CollectedCurrency > 0));

    public static void Init() => Event.Init();

    /// <summary>Returns the price of the next step. -1 when all prizes are taken, or when the step has no price in the present room.</summary>
    public static int GetCurrentCheckpointPrice() => IsAllCheckPointsCollected ? -1 : CheckPoints[CurrentCheckPointIndex].GetCurrentRoomPrice();
    /// <summary>Returns the price of a step in the present room, or -1 when it has none. An index out of range means the nearest step.</summary>
    public static int GetCheckpointPrice(int index) => GetCheckpoint(index)?.GetCurrentRoomPrice() ?? -1;
    public static IReadOnlyList<MergeChallengeTokenReward> GetCheckpointRewards(int index) => GetCheckpoint(index)?.Rewards ?? [];

    /// <summary>Counts what the player has earned on the main board. This does not change the player's balance.</summary>
    public static void Count(Currency currency, int amount)
    {
        if (!IsEventRunning || amount <= 0 || currency != MergeChallengeConfig.ProgressBarParams.CollectableCurrency)
            return;
        Record.CollectedCurrency += amount;
        Record.CollectedCurrencySum += amount;
        Instance.Save();
        CurrencyChanged.Raise();
    }

    /// <summary>
    /// Pays the prize of the next step and moves on to the following one, in one save. The caller shows the prize on its way to
    /// the board. False when the step's price has not been earned.
    /// </summary>
    public static bool CollectCurrentCheckPoint()
    {
        if (!IsCurrentCheckPointCollectable)
            return false;
        Pay();
        CheckPointCompleted.Raise();
        return true;
    }

    /// <summary>Notes that the player has seen the event begin. Its card appears on the order strip from then on.</summary>
    public static void OnStartPopupShown()
    {
        if (IsStartScreenShown || !IsSaved)
            return;
        Record.StartPopupShown = true;
        Instance.Save();
        StartScreenShown.Raise();
    }

    /// <summary>Notes that the player has seen the result, or that it cannot be shown. The next run may begin now.</summary>
    public static void OnResultShown()
    {
        if (!IsEventCompleted || Record.IsResultShowed)
            return;
        Record.IsResultShowed = true;
        Instance.Save();
        Event.SetUp();
    }

    private static EventCheckPoint? GetCheckpoint(int index) => CheckPoints.Count == 0 ? null : CheckPoints[Math.Clamp(index, 0, CheckPoints.Count - 1)];

    private static void Pay()
    {
        var (step, price) = (CheckPoints[CurrentCheckPointIndex], GetCurrentCheckpointPrice());
        DataFolder.WriteTogether();
        foreach (var reward in step.Rewards)
            GameService.MainGameContainer.MergeRewardManager.Keep(reward.Token, reward.Amount);
        Record.CollectedCurrency -= price;
        Record.CurrentCheckPointIndex++;
        Instance.Save();
    }

    private sealed class Course : DatedEvent<EventGlobalParams>
    {
        protected override string FeatureName => FeatureNames.MergeChallenge;
        protected override IEnumerable<EventGlobalParams> Definitions => [MergeChallengeConfig.GlobalParams];
        // The run ends by its time alone: a player who has taken all prizes can still open its popup.
        protected override bool IsSavedRunOver => SavedWindow is { } saved && Clock.Now >= saved.End;
        // A run that a wrong date has ended can always go on, because the end itself pays nothing.
        protected override bool IsSavedRunClosed => false;
        protected override bool IsSavedRunUntouched => CollectedCurrencySum == 0;
        protected override bool IsResultDue => IsEventCompleted && MergeChallengeDataManager.IsResultDue;
        protected override bool NeedsContent => false;
        protected override EventWindow? SavedWindow => Record.BufferedStartDate == 0 ? null
            : new(Record.EventId, DateTimeConverter.ToDateTime(Record.BufferedStartDate), DateTimeConverter.ToDateTime(Record.BufferedEndDate), Record.StartedByCalendar);

        protected override EventContent? GetContent(EventGlobalParams definition) => null;

        protected override void OnStarted(bool isNew)
        {
            DataFolder.WriteTogether();
            if (isNew)
            {
                // Pays the prizes that the player has earned in the last run and not taken.
                while (IsCurrentCheckPointCollectable)
                    Pay();
                EventBecameAvailable.Raise();
                Instance.Data = new();
            }
            (Record.EventId, Record.StartedByCalendar, Record.IsResultShowed) = (Window.EventId, Window.ByCalendar, false);
            (Record.BufferedStartDate, Record.BufferedEndDate) = (DateTimeConverter.ToTimestamp(Window.Start), DateTimeConverter.ToTimestamp(Window.End));
            Instance.Save();
            EventStarted.Raise();
        }

        // Called only while the game runs, so the player has noticed the end and no popup has to tell of it.
        protected override void OnEnded()
        {
            Record.IsResultShowed = true;
            Instance.Save();
            EventFinished.Raise();
        }
    }
}
