using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Runs the flower event. The flowers that the player collects complete one step after the other. The prize of a step is paid on the order strip or,
/// if it could not be shown there, when the player leaves the board.
/// </summary>
public sealed class CurrencyFarmingEventDataManager : SingletonCloudSavableDataManager<CurrencyFarmingEventDataManager, CurrencyFarmingData>
{
    private static readonly Course Event = new();

    public static event Action? CheckPointCompleted;
    /// <summary>Raised when a run of the flower event begins that the player has not seen before.</summary>
    public static event Action? EventBecameAvailable;
    public static event Action? EventFinished, StartScreenSeen;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.CurrencyFarmingEvent);
    /// <summary>The id of the flower event that is running or was the last to run. Empty before the first run.</summary>
    public static string EventId => Record.EventId;
    public static int CurrentCurrency => Record.CollectedCurrency;
    public static int CurrentCurrencySum => Record.CollectedCurrencySum;
    public static int CurrentCheckpointIndex => Record.CurrentCheckPointIndex;
    public static bool IsStartScreenSeen => Record.IsStartScreenSeen;
    public static bool IsFinishScreenSeen => Record.IsFinishScreenSeen;

    /// <summary>The rules of the flower event that is running or was the last to run. Null when the settings no longer have it.</summary>
    public static CurrencyFarmingEventConfig.EventConfig? CurrentConfig => CurrencyFarmingEventConfig.Configs.GetValueOrDefault(EventId);
    public static CurrencyFarmingEventContent CurrentContent => CurrencyFarmingEventContentConfig.Contents[EventId];
    public static DateTime EventStartDate => Event.Window.Start;
    public static DateTime EventCompletionDate => LocalTime.FromUnixSeconds(Record.BufferedFinishTime);
    public static bool StartedByCalendar => Record.StartedByCalendar;
    public static bool IsEventStarted => Event.IsRunning;
    public static bool IsEventRunning => Event.IsRunning;
    public static bool IsEventFinished => !IsEventRunning || !IsNextCheckPointExists;
    /// <summary>
    /// Whether home still has to show the result of the last flower event. Players who have not seen the event begin do not see the result either.
    /// </summary>
    public static bool IsFinishScreenDue => IsStartScreenSeen && !IsFinishScreenSeen && Record.IsEnded && CurrencyFarmingEventContentConfig.Contents.ContainsKey(EventId);
    /// <summary>Counts down to the end of the flower event or, between two runs, to the start of the next.</summary>
    public static Timer? Timer => Event.Timer;
    public static TimeSpan TimeLeft => Event.TimeLeft;

    public static bool IsNextCheckPointExists => NextCheckpoint is not null;
    public static bool IsLastCheckpointCompleted => !IsNextCheckPointExists;
    public static CurrencyFarmingEventCheckPoint? NextCheckpoint => GetCheckPoint(CurrentCheckpointIndex + 1);
    /// <summary>The step of the flower event that the player has completed last. Null before the first.</summary>
    public static CurrencyFarmingEventCheckPoint? PreviousCheckpoint => GetCheckPoint(CurrentCheckpointIndex);
    public static bool CanCollectNextCheckpoint => NextCheckpoint is { } next && CurrentCurrency >= next.CurrencyAmount;

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("FlowersEventDataManager");

    private static CurrencyFarmingData Record => Instance.Data;

    public static void Init() => Event.Init();

    /// <summary>Adds flowers to those that the player has collected. They count at once, although they are still flying on screen.</summary>
    public static void ApplyCurrency(int value)
    {
        Record.CollectedCurrency += value;
        Record.CollectedCurrencySum += value;
        Instance.Save();
    }

    /// <summary>
    /// Pays the prize of the next step and moves on to the following one, both in one save. Tokens go to the main board. The caller shows how the
    /// prize flies there.
    /// </summary>
    public static void CollectCurrentCheckPoint()
    {
        if (!IsEventRunning || !CanCollectNextCheckpoint)
            return;
        Pay();
        CheckPointCompleted.Raise();
        if (!IsNextCheckPointExists)
            Event.Finish();
    }

    public static void OnStartScreenSeen()
    {
        Record.IsStartScreenSeen = true;
        Instance.Save();
        StartScreenSeen.Raise();
    }

    public static void OnFinishScreenSeen()
    {
        Record.IsFinishScreenSeen = true;
        Instance.Save();
        // The next run may have waited for this.
        Event.SetUp();
    }

    private static CurrencyFarmingEventCheckPoint? GetCheckPoint(int number) => CurrentConfig?.ProgressParams.CheckPoints.GetValueOrDefault(number);

    private static void Pay()
    {
        var step = NextCheckpoint!;
        DataFolder.WriteTogether();
        Record.CollectedCurrency -= step.CurrencyAmount;
        Record.CurrentCheckPointIndex++;
        if (step.HasCurrencyReward)
            PlayerDataManager.Receive(step.CurrencyReward.Amount, step.CurrencyReward.Currency, GamePlacement.CurrencyFarming, CurrencyBarUpdateType.None);
        else if (step.TokenReward is { TokenAmount: > 0 } tokens)
            GameService.MainGameContainer.MergeRewardManager.Keep(new(tokens.TokenType, tokens.TokenLevel, tokens.LootId), tokens.TokenAmount);
        Instance.Save();
    }

    /// <summary>Pays all steps that the player had completed when the event ended, even if the game was closed then.</summary>
    private static void PayReached()
    {
        while (CanCollectNextCheckpoint)
        {
            var step = NextCheckpoint!;
            Pay();
            if (step.HasCurrencyReward)
                MainTopBar.CatchUp(step.CurrencyReward.Currency);
        }
    }

    private static void OnPageClosed(BasePage page)
    {
        if (page is MergePage)
            TryApplyReward();
    }

    /// <summary>Pays a step that was completed while the order strip could not show it.</summary>
    private static void TryApplyReward()
    {
        var step = NextCheckpoint;
        if (!CanCollectNextCheckpoint)
            return;
        CollectCurrentCheckPoint();
        if (step!.HasCurrencyReward)
            MainTopBar.CatchUp(step.CurrencyReward.Currency);
    }

    private sealed class Course : DatedEvent<CurrencyFarmingEventConfig.EventConfig>
    {
        protected override string FeatureName => FeatureNames.CurrencyFarmingEvent;
        protected override IEnumerable<CurrencyFarmingEventConfig.EventConfig> Definitions => CurrencyFarmingEventConfig.Configs.Values;
        protected override bool IsSavedRunOver => Record.IsEnded;
        protected override bool IsSavedRunClosed => Record.IsEnded && (IsFinishScreenSeen || IsLastCheckpointCompleted);
        protected override bool IsSavedRunUntouched => CurrentCurrencySum == 0;
        protected override bool IsResultDue => IsFinishScreenDue;
        protected override EventWindow? SavedWindow => Record.BufferedStartDate == 0 ? null
            : new(EventId, LocalTime.FromUnixSeconds(Record.BufferedStartDate), LocalTime.FromUnixSeconds(Record.BufferedFinishTime), StartedByCalendar);

        protected override EventContent? GetContent(CurrencyFarmingEventConfig.EventConfig definition) =>
            CurrencyFarmingEventContentConfig.Contents.GetValueOrDefault(definition.EventId);

        protected override void OnStarted(bool isNew)
        {
            if (isNew)
            {
                // The last run has no end if its days were taken from the calendar or the clock was set back.
                if (!Record.IsEnded)
                    PayReached();
                Instance.Data = new() { EventId = Window.EventId };
            }
            (Record.BufferedStartDate, Record.BufferedFinishTime, Record.StartedByCalendar) =
                (LocalTime.ToUnixSeconds(Window.Start), LocalTime.ToUnixSeconds(Window.End), Window.ByCalendar);
            Instance.Save();
            BasePage.CloseComplete += OnPageClosed;
            if (isNew)
                EventBecameAvailable.Raise();
            TryApplyReward();
        }

        protected override void OnEnded()
        {
            BasePage.CloseComplete -= OnPageClosed;
            DataFolder.WriteTogether();
            PayReached();
            Record.IsEnded = true;
            Instance.Save();
            EventFinished.Raise();
        }

        protected override void TakeEndBack()
        {
            Record.IsEnded = false;
            Instance.Save();
        }
    }
}
