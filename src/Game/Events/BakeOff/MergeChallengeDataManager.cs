using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The course of the bake-off. What she earns on the main board is counted once more, and pays for one step after another. She takes the
/// prize of a step from the strip, also after the end, until the next bake-off begins.
/// </summary>
public sealed class MergeChallengeDataManager : SingletonCloudSavableDataManager<MergeChallengeDataManager, MergeChallengeData>
{
    private static readonly Course Event = new();

    /// <summary>More has been counted.</summary>
    public static event Action? CurrencyChanged;
    public static event Action? CheckPointCompleted;
    /// <summary>A run begins that she has not seen before; the last one's record is still there.</summary>
    public static event Action? EventBecameAvailable;
    public static event Action? EventStarted, EventFinished;
    public static event Action? StartScreenShown;
    public static event Action<TimeSpan>? TimerTicked { add => Event.TimerTicked += value; remove => Event.TimerTicked -= value; }

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeChallenge);
    public static string EventId => MergeChallengeConfig.GlobalParams.EventId;
    /// <summary>That of the run that lasts or comes next.</summary>
    public static DateTime StartDate => Event.Window.Start;
    public static DateTime EventCompletionTime => Event.Window.End;
    /// <summary>Until the end, or until the next start.</summary>
    public static TimeSpan TimeLeft => Event.TimeLeft;

    public static bool IsEventRunning => Event.IsRunning;
    /// <summary>The last run is over, and no other has begun.</summary>
    public static bool IsEventCompleted => !IsEventRunning && IsSaved && Clock.Now >= DateTimeConverter.ToDateTime(Record.BufferedEndDate);
    /// <summary>Its button may stand at home, also some hours before the start.</summary>
    public static bool IsEventBadgeAvailable =>
        IsUnlocked && Event.Definition is { } definition && Event.Window.Start - definition.HoursBeforeEvent <= Clock.Now && Clock.Now < Event.Window.End;

    public static bool IsStartScreenShown => Record.StartPopupShown;
    public static int CollectedCurrency => Record.CollectedCurrency;
    public static int CollectedCurrencySum => Record.CollectedCurrencySum;
    /// <summary>Of the next step; also the number of those taken.</summary>
    public static int CurrentCheckPointIndex => Record.CurrentCheckPointIndex;
    public static IReadOnlyList<EventCheckPoint> CheckPoints => MergeChallengeConfig.ProgressBarParams.CheckPoints;
    public static bool IsAllCheckPointsCollected => CurrentCheckPointIndex >= CheckPoints.Count;
    /// <summary>Its prize can be taken now, for the price of the room that she is in.</summary>
    public static bool IsCurrentCheckPointCollectable => IsSaved && GetCurrentCheckpointPrice() is > 0 and var price && CollectedCurrency >= price;

    /// <summary>She has not yet seen how it ended, or has a prize left.</summary>
    public static bool ShowEndPopup => IsEventCompleted && (IsResultDue || IsCurrentCheckPointCollectable);

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(nameof(MergeChallengeDataManager));

    private static MergeChallengeData Record => Instance.Data;
    /// <summary>Not when the settings no longer know the saved one.</summary>
    private static bool IsSaved => Record.BufferedStartDate > 0 && Record.EventId == EventId;
    // Without anything to tell, the next run would wait for a popup that nobody opens.
    private static bool IsResultDue => !Record.IsResultShowed && (IsCurrentCheckPointCollectable || (IsStartScreenShown && CollectedCurrency > 0));

    public static void Init() => Event.Init();

    /// <summary>-1 when all are taken, or when it has none in this room.</summary>
    public static int GetCurrentCheckpointPrice() => IsAllCheckPointsCollected ? -1 : CheckPoints[CurrentCheckPointIndex].GetCurrentRoomPrice();
    /// <summary>Of the nearest one that there is.</summary>
    public static int GetCheckpointPrice(int index) => GetCheckpoint(index)?.GetCurrentRoomPrice() ?? -1;
    public static IReadOnlyList<MergeChallengeTokenReward> GetCheckpointRewards(int index) => GetCheckpoint(index)?.Rewards ?? [];

    /// <summary>For what she has earned on the main board. Her own balance has been paid already.</summary>
    public static void Count(Currency currency, int amount)
    {
        if (!IsEventRunning || amount <= 0 || currency != MergeChallengeConfig.ProgressBarParams.CollectableCurrency)
            return;
        Record.CollectedCurrency += amount;
        Record.CollectedCurrencySum += amount;
        Instance.Save();
        CurrencyChanged.Raise();
    }

    /// <summary>Pays the step and goes on to the next, in one write. Nothing of it is seen: whoever asked for it lets the prize fly.</summary>
    public static bool CollectCurrentCheckPoint()
    {
        if (!IsCurrentCheckPointCollectable)
            return false;
        Pay();
        CheckPointCompleted.Raise();
        return true;
    }

    /// <summary>From here on its card stands in the strip.</summary>
    public static void OnStartPopupShown()
    {
        if (IsStartScreenShown || !IsSaved)
            return;
        Record.StartPopupShown = true;
        Instance.Save();
        StartScreenShown.Raise();
    }

    /// <summary>She knows how it ended, or will not hear of it any more. The next one may come.</summary>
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
        // It ends by its time alone: who has all the prizes still sees the baker.
        protected override bool IsSavedRunOver => SavedWindow is { } saved && Clock.Now >= saved.End;
        // Its prizes can be taken at any time, and the end pays none.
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
                // What she has reached in the last one is hers.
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

        // Called only while the game runs: she has been there.
        protected override void OnEnded()
        {
            Record.IsResultShowed = true;
            Instance.Save();
            EventFinished.Raise();
        }
    }
}
