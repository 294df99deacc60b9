using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Runs the basketball event. Generators throw balls onto the board, and each ball that is dragged onto the hoop scores.</summary>
public static class SpawnThrowEventManager
{
    private static readonly Course Event = new();

    /// <summary>Raised when a run of the basketball event begins or goes on, just before <see cref="EventStarted"/>.</summary>
    public static event Action? EventAvailable;
    /// <summary>Raised when a run of the basketball event begins, and when it goes on after a launch of the game.</summary>
    public static event Action? EventStarted;
    /// <summary>Raised when the player has completed a checkpoint of the basketball event.</summary>
    public static event Action? EventMilestone;
    public static event Action? EventFinished;
    public static event Action? StartPopupShown;
    /// <summary>Raised when a basketball event with another id than the last one begins, with the old id and the new one.</summary>
    public static event Action<string, string>? EventIdChanged;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SpawnThrowEvent);
    public static bool IsRunning => Event.IsRunning;
    public static DateTime StartTime => SpawnThrowEventDataManager.StartTime;
    public static DateTime EndTime => SpawnThrowEventDataManager.EndTime;
    /// <summary>Counts down to the end of the basketball event or, between two events, to the start of the next.</summary>
    public static Timer? Timer => Event.Timer;
    public static string EventId => SpawnThrowEventDataManager.EventId;
    public static SpawnThrowConfig? CurrentConfig => Event.Definition ?? SpawnThrowEventDataManager.CurrentConfig;
    public static SpawnThrowEventContent CurrentContent => SpawnThrowEventContentConfig.Contents[CurrentConfig!.EventId];
    public static bool IsEventFinished => SpawnThrowEventDataManager.EventFinished;
    public static string CurrentCheckpoint => SpawnThrowEventDataManager.CurrentCheckpoint;
    public static int CurrentProgress => SpawnThrowEventDataManager.CurrentProgress;
    public static bool MaxValueReached => CurrentConfig is { Tasks.Count: > 0 } config && CurrentProgress >= config.GetMaxProgress();
    /// <summary>The number of checkpoints that the player has completed in the basketball event.</summary>
    public static int MilestoneNumber => CurrentConfig is { } config ? config.GetCheckpointNumber(CurrentCheckpoint) - (MaxValueReached ? 0 : 1) : 0;
    public static bool ShowStartPopup => IsRunning && !SpawnThrowEventDataManager.IsStartPopupShown;
    public static bool ShowEndPopup => IsEventFinished && !SpawnThrowEventDataManager.EndPopupShown;

    public static void Init()
    {
        if (ConstantsConfig.IsMergelessFlow)
            return;
        // The game may have been closed before the widget had counted the last ball, which ends the event.
        if (MaxValueReached && !IsEventFinished)
            End();
        Event.Init();
    }

    /// <summary>
    /// Returns the data with which the popup shows the start or the end of the basketball event, whichever is due. If the end cannot be shown, it
    /// counts as seen, because no other event could begin otherwise.
    /// </summary>
    public static SpawnThrowEventPopupViewParam GetPopupParam() =>
        ShowStartPopup ? new() { State = SpawnThrowEventPopupState.Start } : new() { State = SpawnThrowEventPopupState.End, Rejected = OnEndPopupShown };

    /// <summary>
    /// Adds the points for a ball that has gone through the hoop, and pays the rewards of the checkpoints that they complete. Both are saved
    /// together.
    /// </summary>
    public static void OnBallCollected()
    {
        if (!IsRunning || CurrentConfig is not { } config)
            return;
        var (seen, before) = (CurrentCheckpoint, CurrentProgress);
        DataFolder.WriteTogether();
        SpawnThrowEventDataManager.AddPoints(config.BallPoints);
        foreach (var prize in GetPrizesSince(before))
            Pay(prize);
        EventsWidgetsPanel.Update<SpawnThrowEventWidget>(0).Forget();
        if (CurrentCheckpoint != seen || MaxValueReached)
            EventMilestone.Raise();
    }

    public static void CollectDebugBalls(int count)
    {
        for (var i = 0; i < count; i++)
            OnBallCollected();
    }

    /// <summary>Returns the checkpoints that the player has completed since working on the given one.</summary>
    public static List<string> GetClaimedCheckpoints(string seenCheckpoint)
    {
        List<string> claimed = [];
        if (CurrentConfig is not { } config)
            return claimed;
        var end = config.GetIndex(CurrentCheckpoint) + (MaxValueReached ? 1 : 0);
        for (var i = Math.Max(config.GetIndex(seenCheckpoint), 0); i < end; i++)
            claimed.Add(config.GetCheckpoint(i));
        return claimed;
    }

    /// <summary>
    /// Returns the checkpoints that the player has completed since having the given number of points. After the last checkpoint, further balls
    /// complete none.
    /// </summary>
    public static List<string> GetStepsSince(int points) =>
        CurrentConfig is { } config && points < config.GetMaxProgress() ? GetClaimedCheckpoints(config.GetReachedCheckpoint(points)) : [];

    public static IEnumerable<CollectionReward> GetPrizesSince(int points) => GetStepsSince(points).Select(static id => CurrentConfig!.GetReward(id)).OfType<CollectionReward>();

    public static void OnStartPopupShown()
    {
        SpawnThrowEventDataManager.OnStartPopupShown();
        if (IsRunning)
            StartPopupShown.Raise();
    }

    /// <summary>Notes that the player has seen the result of the basketball event, so that the next one may begin.</summary>
    public static void OnEndPopupShown()
    {
        SpawnThrowEventDataManager.OnEndPopupShown();
        Event.SetUp();
    }

    /// <summary>
    /// Called when the counter beside the board has shown all points, or will not show the rest. If the last checkpoint is completed, the event ends.
    /// </summary>
    public static void OnPointsSeen()
    {
        if (!IsRunning || !MaxValueReached)
            return;
        Event.Finish();
        if (GameService.MainGameContainer.GameController is { WhileOpen.IsCancellationRequested: false })
            ShowEnd();
    }

    /// <summary>
    /// Opens the popup with the result of the basketball event. It is not opened during a lesson, which would block it, or a change of pages. Home
    /// then shows it later.
    /// </summary>
    private static void ShowEnd()
    {
        if (ShowEndPopup && !TutorialController.IsRunning && !BasePage.OpenInProgress)
            BasePopup.Open<SpawnThrowEventPopup>(GetPopupParam());
    }

    private static void End()
    {
        SpawnThrowEventDataManager.OnEventFinished();
        EventsWidgetsPanel.Remove<SpawnThrowEventWidget>();
        EventFinished.Raise();
    }

    private static void Pay(CollectionReward reward)
    {
        if (reward.CurrencyAmount > 0)
            PlayerDataManager.Receive(reward.CurrencyAmount, reward.Currency, GamePlacement.BasketballEventReward, CurrencyBarUpdateType.None);
        if (reward.TokenRewardAmount > 0)
            GameService.MainGameContainer.MergeRewardManager.Keep(new(reward.TokenReward.Type, reward.TokenReward.Level), reward.TokenRewardAmount);
    }

    private sealed class Course : DatedEvent<SpawnThrowConfig>
    {
        protected override string FeatureName => FeatureNames.SpawnThrowEvent;
        protected override IEnumerable<SpawnThrowConfig> Definitions => SpawnThrowEventConfig.Configs.Values;
        protected override bool IsSavedRunOver => IsEventFinished;
        protected override bool IsSavedRunClosed => IsEventFinished && (MaxValueReached || SpawnThrowEventDataManager.EndPopupShown);
        protected override bool IsSavedRunUntouched => CurrentProgress == 0;
        protected override bool IsResultDue => ShowEndPopup;
        protected override EventWindow? SavedWindow => StartTime == DateTime.MinValue ? null : new(EventId, StartTime, EndTime, SpawnThrowEventDataManager.StartedByCalendar);

        protected override EventContent? GetContent(SpawnThrowConfig definition) => SpawnThrowEventContentConfig.Contents.GetValueOrDefault(definition.EventId);

        protected override void OnStarted(bool isNew)
        {
            if (EventId != Window.EventId)
                EventIdChanged.Raise(EventId, Window.EventId);
            SpawnThrowEventDataManager.StartEvent(Window, Definition!.GetReachedCheckpoint(0), isNew);
            EventsWidgetsPanel.Add<SpawnThrowEventWidget>();
            EventAvailable.Raise();
            EventStarted.Raise();
        }

        protected override void OnEnded() => End();
        protected override void TakeEndBack() => SpawnThrowEventDataManager.TakeEndBack();

        protected override void OnTimeIsUp()
        {
            base.OnTimeIsUp();
            if (BasePopup.IsStackEmpty)
                ShowEnd();
        }
    }
}
