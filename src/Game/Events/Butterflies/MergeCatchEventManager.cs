using Lumora.Data;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>
/// Runs the butterfly event. Butterflies settle on tokens of the main board, and are caught by merging or delivering the token. The count completes
/// the levels of the trophy road, and gives the player a place on a leaderboard with neighbours.
/// </summary>
public static partial class MergeCatchEventManager
{
    private static readonly Course Event = new();
    private static bool _isStartPopupShown;

    /// <summary>Raised when a new run of the butterfly event begins, before butterflies settle on the board.</summary>
    public static event Action? EventBecameAvailable;
    /// <summary>Raised when a run of the butterfly event begins, and when it goes on after a launch of the game.</summary>
    public static event Action? EventStarted;
    public static event Action? EventCompleted;
    public static event Action<TimeSpan>? TimerTicked
    {
        add => Event.TimerTicked += value;
        remove => Event.TimerTicked -= value;
    }

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeCatchEvent) && CurrentConfig is { GeneralParams.IsEnabled: true };
    public static bool IsRunning => Event.IsRunning;
    /// <summary>The rules of the butterfly event that is running or, if none is, of the next or the last one.</summary>
    public static MergeCatchEventConfig.MergeCatchConfig? CurrentConfig => Event.Definition ?? MergeCatchEventConfig.Configs.GetValueOrDefault(MergeCatchEventDataManager.EventId);
    public static MergeCatchEventContent? CurrentContent => MergeCatchEventContentConfig.Contents.GetValueOrDefault(EventId);
    public static string EventId => CurrentConfig?.GeneralParams.EventId ?? "";
    public static DateTime StartTime => Event.Window.Start;
    public static DateTime EndTime => Event.Window.End;
    /// <summary>Counts down to the end of the butterfly event or, between two runs, to the start of the next.</summary>
    public static Timer? Timer => Event.Timer;
    public static TimeSpan TimeLeft => Event.TimeLeft;
    public static int CollectedButterflies => MergeCatchEventDataManager.CollectedButterflies;
    public static int ButterfliesOnFieldCount => MergeCatchEventDataManager.OccupiedTokens.Count;

    /// <summary>
    /// Whether home has to show the popup that invites the player to the event. The player's very first run only begins when this popup is shown.
    /// </summary>
    public static bool ShowStartPopup => IsUnlocked && Event.HasContent && Event.Window.Holds(Clock.Now) && !ShowEndPopup && !Event.IsRunClosed
        && (!MergeCatchEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.ButterflyEvent));

    /// <summary>Whether home has to show the player's place in the last run. Players who have caught no butterfly do not see it.</summary>
    public static bool ShowEndPopup => IsUnlocked && !IsRunning && CollectedButterflies > 0 && !MergeCatchEventDataManager.IsLeaderboardRewardReceived && IsSavedRunOver;

    private static bool IsSavedRunOver => MergeCatchEventDataManager.Window is { } saved && saved.End <= Clock.Now;

    public static void Init()
    {
        // This flow has no board.
        if (ConstantsConfig.IsMergelessFlow)
            return;
        MergeCatchEventDataManager.Init();
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.MergeCatchEvent, static () =>
        {
            if (MergeCatchEventDataManager.UnlockTime == 0)
                MergeCatchEventDataManager.OnEventFeatureUnlocked();
        });
        Event.Init();
    }

    /// <summary>Called when the event's start popup begins to open, which begins the player's first run.</summary>
    public static void OnStartPopupShown()
    {
        if (IsRunning)
            MergeCatchEventDataManager.OnStartScreenSeen();
        _isStartPopupShown = !IsRunning && Event.Window.Holds(Clock.Now);
        Event.SetUp();
    }

    /// <summary>Starts the event's next run, or the countdown to it, after a popup has closed that had delayed it.</summary>
    internal static void SetUpNext() => Event.SetUp();

    private static void OnLessonCompleted(TutorialId id)
    {
        if (id != TutorialId.ButterflyEventLeaderboard)
            return;
        TutorialController.Complete -= OnLessonCompleted;
        Event.Finish();
    }

    private sealed class Course : DatedEvent<MergeCatchEventConfig.MergeCatchConfig>
    {
        protected override string FeatureName => FeatureNames.MergeCatchEvent;
        protected override IEnumerable<MergeCatchEventConfig.MergeCatchConfig> Definitions => MergeCatchEventConfig.Configs.Values.Where(static config => config.GeneralParams.IsEnabled);
        protected override EventWindow? SavedWindow => MergeCatchEventDataManager.Window;
        protected override bool IsSavedRunOver => MergeCatchEventManager.IsSavedRunOver;
        protected override bool IsSavedRunClosed => MergeCatchEventDataManager.IsLeaderboardRewardReceived;
        protected override bool IsSavedRunUntouched => CollectedButterflies == 0;
        // While the leaderboard is open it would otherwise count down to the next run.
        protected override bool IsResultDue => ShowEndPopup || BasePopup.Top is MergeCatchEventLeaderboardPopup;
        protected override bool MayStart => MergeCatchEventDataManager.IsStartScreenSeen || _isStartPopupShown;

        protected override EventContent? GetContent(MergeCatchEventConfig.MergeCatchConfig definition) =>
            MergeCatchEventContentConfig.Contents.GetValueOrDefault(definition.GeneralParams.EventId);

        protected override void OnStarted(bool isNew)
        {
            Log.Info($"Butterfly event started at {Window.Start} and will be finished at {Window.End}. Will last for {(Window.End - Clock.Now).ToTimerText()}");
            // Saved together with its butterflies: after a crash in between, the run would go on without any.
            DataFolder.WriteTogether();
            MergeCatchEventDataManager.StartEvent(Window, isNew, _isStartPopupShown);
            _isStartPopupShown = false;
            if (isNew)
            {
                EventBecameAvailable.Raise();
                ReleaseButterflies();
            }
            UpdateLeaderboardBots();
            EventsWidgetsPanel.Add<TrophyRoadWidget>();
            FollowBoard();
            EventStarted.Raise();
        }

        protected override void OnTimeIsUp()
        {
            Log.Info("[ButterflyEvent] Event timer completed.");
            LeaveBoard();
            if (MergeCatchEventLeaderboardTutorial.IsAwaited)
                TutorialController.Complete += OnLessonCompleted;
            else
                Finish();
        }

        protected override void OnEnded()
        {
            EventsWidgetsPanel.Remove<TrophyRoadWidget>();
            EventCompleted.Raise();
        }
    }
}
