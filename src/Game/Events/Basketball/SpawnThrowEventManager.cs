using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>
/// The course of the basketball event. A generator throws balls onto the board, and each that is dragged onto the hoop scores.
/// </summary>
public static class SpawnThrowEventManager
{
    private static readonly Course Event = new();

    /// <summary>Both when a run begins, and when it goes on after a launch.</summary>
    public static event Action? EventAvailable, EventStarted;
    /// <summary>A checkpoint has been completed.</summary>
    public static event Action? EventMilestone;
    public static event Action? EventFinished;
    public static event Action? StartPopupShown;
    /// <summary>The former event's id, and that of the one that starts.</summary>
    public static event Action<string, string>? EventIdChanged;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SpawnThrowEvent);
    public static bool IsRunning => Event.IsRunning;
    public static DateTime StartTime => SpawnThrowEventDataManager.StartTime;
    public static DateTime EndTime => SpawnThrowEventDataManager.EndTime;
    /// <summary>Until the end, or until the next start.</summary>
    public static Timer? Timer => Event.Timer;
    public static string EventId => SpawnThrowEventDataManager.EventId;
    public static SpawnThrowConfig? CurrentConfig => Event.Definition ?? SpawnThrowEventDataManager.CurrentConfig;
    public static SpawnThrowEventContent CurrentContent => SpawnThrowEventContentConfig.Contents[CurrentConfig!.EventId];
    public static bool IsEventFinished => SpawnThrowEventDataManager.EventFinished;
    public static string CurrentCheckpoint => SpawnThrowEventDataManager.CurrentCheckpoint;
    public static int CurrentProgress => SpawnThrowEventDataManager.CurrentProgress;
    public static bool MaxValueReached => CurrentConfig is { Tasks.Count: > 0 } config && CurrentProgress >= config.GetMaxProgress();
    /// <summary>How many checkpoints are complete.</summary>
    public static int MilestoneNumber => CurrentConfig is { } config ? config.GetCheckpointNumber(CurrentCheckpoint) - (MaxValueReached ? 0 : 1) : 0;
    public static bool ShowStartPopup => IsRunning && !SpawnThrowEventDataManager.IsStartPopupShown;
    public static bool ShowEndPopup => IsEventFinished && !SpawnThrowEventDataManager.EndPopupShown;

    public static void Init()
    {
        if (ConstantsConfig.IsMergelessFlow)
            return;
        // The game was closed before the winning ball had been counted on screen.
        if (MaxValueReached && !IsEventFinished)
            End();
        Event.Init();
    }

    /// <summary>For the start or the end, whichever is due. An end that cannot be shown counts as shown, or there would never be another event.</summary>
    public static SpawnThrowEventPopupViewParam GetPopupParam() =>
        ShowStartPopup ? new() { State = SpawnThrowEventPopupState.Start } : new() { State = SpawnThrowEventPopupState.End, Rejected = OnEndPopupShown };

    /// <summary>Scores, and pays every checkpoint that the points have passed, in one write.</summary>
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

    /// <summary>Those completed since the given one was being filled.</summary>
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

    /// <summary>Those completed since she had so many points. None is left for the balls that she throws after the last one.</summary>
    public static List<string> GetStepsSince(int points) =>
        CurrentConfig is { } config && points < config.GetMaxProgress() ? GetClaimedCheckpoints(config.GetReachedCheckpoint(points)) : [];

    public static IEnumerable<CollectionReward> GetPrizesSince(int points) => GetStepsSince(points).Select(static id => CurrentConfig!.GetReward(id)).OfType<CollectionReward>();

    public static void OnStartPopupShown()
    {
        SpawnThrowEventDataManager.OnStartPopupShown();
        if (IsRunning)
            StartPopupShown.Raise();
    }

    /// <summary>The next one may come now.</summary>
    public static void OnEndPopupShown()
    {
        SpawnThrowEventDataManager.OnEndPopupShown();
        Event.SetUp();
    }

    /// <summary>What the points have won has been shown, or will not be any more: after the last prize the event is over.</summary>
    public static void OnPointsSeen()
    {
        if (!IsRunning || !MaxValueReached)
            return;
        Event.Finish();
        if (GameService.MainGameContainer.GameController is { WhileOpen.IsCancellationRequested: false })
            ShowEnd();
    }

    /// <summary>Home shows it later where it does not come now. A lesson would keep it out of reach.</summary>
    private static void ShowEnd()
    {
        if (ShowEndPopup && !TutorialController.IsRunning)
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
            if (!BasePage.OpenInProgress && BasePopup.IsStackEmpty)
                ShowEnd();
        }
    }
}
