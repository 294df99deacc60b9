using Lumora.Data;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>
/// The course of the butterfly event. Butterflies settle on things of the main board; merging or delivering the thing catches them. Her
/// count leads along a road of prizes, and up a table of neighbours.
/// </summary>
public static partial class MergeCatchEventManager
{
    private static readonly Course Event = new();
    private static bool _isStartPopupShown;

    /// <summary>A new run begins. Its butterflies settle after that.</summary>
    public static event Action? EventBecameAvailable;
    /// <summary>Both when a run begins, and when it goes on after a launch.</summary>
    public static event Action? EventStarted;
    public static event Action? EventCompleted;
    public static event Action<TimeSpan>? TimerTicked
    {
        add => Event.TimerTicked += value;
        remove => Event.TimerTicked -= value;
    }

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeCatchEvent) && CurrentConfig is { GeneralParams.IsEnabled: true };
    public static bool IsRunning => Event.IsRunning;
    /// <summary>Of the run that is on, or else of the next or the last one.</summary>
    public static MergeCatchEventConfig.MergeCatchConfig? CurrentConfig => Event.Definition ?? MergeCatchEventConfig.Configs.GetValueOrDefault(MergeCatchEventDataManager.EventId);
    public static MergeCatchEventContent? CurrentContent => MergeCatchEventContentConfig.Contents.GetValueOrDefault(EventId);
    public static string EventId => CurrentConfig?.GeneralParams.EventId ?? "";
    public static DateTime StartTime => Event.Window.Start;
    public static DateTime EndTime => Event.Window.End;
    /// <summary>Until the end, or until the next start.</summary>
    public static Timer? Timer => Event.Timer;
    public static TimeSpan TimeLeft => Event.TimeLeft;
    public static int CollectedButterflies => MergeCatchEventDataManager.CollectedButterflies;
    public static int ButterfliesOnFieldCount => MergeCatchEventDataManager.OccupiedTokens.Count;

    /// <summary>The first run of all begins with this popup; later ones begin by themselves, and still have theirs.</summary>
    public static bool ShowStartPopup => IsUnlocked && Event.HasContent && Event.Window.Holds(Clock.Now) && !ShowEndPopup
        && (!MergeCatchEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.ButterflyEvent));

    /// <summary>Who has caught nothing has no place to be told.</summary>
    public static bool ShowEndPopup => IsUnlocked && !IsRunning && CollectedButterflies > 0 && !MergeCatchEventDataManager.IsLeaderboardRewardReceived && IsSavedRunOver;

    private static bool IsSavedRunOver => MergeCatchEventDataManager.Window is { } saved && saved.End <= Clock.Now;

    public static void Init()
    {
        // The flow without a board.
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

    /// <summary>The popup begins to open, and with it the run.</summary>
    public static void OnStartPopupShown()
    {
        if (IsRunning)
            MergeCatchEventDataManager.OnStartScreenSeen();
        _isStartPopupShown = !IsRunning && Event.Window.Holds(Clock.Now);
        Event.SetUp();
    }

    /// <summary>What the next run has waited for is done.</summary>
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
        // The table would count down to the next run while she still looks at it.
        protected override bool IsResultDue => ShowEndPopup || BasePopup.Top is MergeCatchEventLeaderboardPopup;
        protected override bool MayStart => MergeCatchEventDataManager.IsStartScreenSeen || _isStartPopupShown;

        protected override EventContent? GetContent(MergeCatchEventConfig.MergeCatchConfig definition) =>
            MergeCatchEventContentConfig.Contents.GetValueOrDefault(definition.GeneralParams.EventId);

        protected override void OnStarted(bool isNew)
        {
            Log.Info($"Butterfly event started at {Window.Start} and will be finished at {Window.End}. Will last for {(Window.End - Clock.Now).ToTimerText()}");
            // With its butterflies, or a killed game would go on without them.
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
