using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>
/// Runs the event that has a board of its own. Completed orders on that board give experience, which raises the player's level in the event, and each
/// level pays a reward.
/// </summary>
public sealed partial class AdditionalGridEventDataManager : SingletonCloudSavableDataManager<AdditionalGridEventDataManager, AdditionalGridEventData>
{
    private static readonly Course Event = new();

    /// <summary>Raised when a run of the event with its own board begins that the player has not seen before.</summary>
    public static event Action? EventBecameAvailable;
    /// <summary>Raised when a run of the event with its own board begins, and when it goes on after a launch of the game.</summary>
    public static event Action? EventStarted;
    /// <summary>Raised when the event ends: with true if the player has completed the last level, with false if the time was up.</summary>
    public static event Action<bool>? EventFinished;
    /// <summary>Raised every second with the time left, while the event runs.</summary>
    public static event Action<TimeSpan>? TimerTicked;
    /// <summary>Raised with the new level, after the player has seen the rewards for reaching it.</summary>
    public static event Action<int>? NewLevelAchieved;
    public static event Action? PremiumBought;
    public static event Action? StartScreenSeen;

    public static string FeatureName => FeatureNames.ThematicEventField;

    /// <summary>The id of the event with its own board that is running, was the last to run or comes next. Empty when there is none.</summary>
    public static string EventId => SavedConfig is null ? Event.Definition?.Id ?? "" : Record.EventId;
    /// <summary>The rules of the event that <see cref="EventId"/> names.</summary>
    public static AdditionalGridEventConfig.EventConfig? CurrentConfig => SavedConfig ?? Event.Definition;
    public static AdditionalGridEventContent? CurrentContent => AdditionalGridEventContentConfig.Contents.GetValueOrDefault(EventId);
    /// <summary>The event's own board, which is created when this is first read. Null when no event is known.</summary>
    public static GameContainer? GameContainer => CurrentConfig is { } config ? GameService.GetGameContainer(config.Id) ?? BuildBoard(config, isNew: false) : null;

    /// <summary>The player's level in the event, from 1. When the last level has been completed, it is one higher than that.</summary>
    public static int CurrentLevel => Record.CurrentLevel;
    /// <summary>The experience that the player has gained towards the next level of the event.</summary>
    public static int CurrentExp => Record.CurrentCurrency;
    /// <summary>How much of the experience for the next level the player has gained, from 0 to 1.</summary>
    public static float LevelProgress => CurrentConfig is null ? 0 : CurrentCheckpoint is { } next ? Math.Clamp((float)CurrentExp / next.ExpAmount, 0, 1) : 1;
    public static bool IsMaxLevel => CurrentConfig is { } config && CurrentLevel >= config.Rewards.LastLevel;
    public static bool IsNextLevelAvailable => CurrentCheckpoint is { } next && CurrentExp >= next.ExpAmount;

    public static DateTime EventStartDate => SavedWindow.Start;
    public static DateTime EventCompletionDate => SavedWindow.End;
    public static bool StartedByCalendar => SavedWindow.ByCalendar;
    /// <summary>The time until the event ends. Zero while none runs.</summary>
    public static TimeSpan TimeLeft => Event.IsRunning ? Event.TimeLeft : TimeSpan.Zero;
    public static Timer? Timer => Event.Timer;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureName) && Event.HasContent;
    public static bool IsEventStarted => IsUnlocked && HasRecord && Clock.Now >= EventStartDate;
    /// <summary>Whether the last run of the event is over. This is saved, and stays true until the next run begins.</summary>
    public static bool IsEventFinished => HasRecord && (Clock.Now >= EventCompletionDate || IsPastLastLevel);
    public static bool IsEventRunning => Event.IsRunning && !IsEventFinished;

    public static bool IsStartScreenSeen => Record.IsStartScreenSeen;
    public static bool IsFinishScreenSeen => Record.IsFinishScreeSeen;
    /// <summary>
    /// Whether home still has to show that the event has ended. Only players who saw it begin, and who gained experience or bought the ticket, are
    /// shown this.
    /// </summary>
    public static bool IsFinishScreenDue => IsStartScreenSeen && !IsFinishScreenSeen && IsEventFinished && (CurrentExp > 0 || CurrentLevel > 1 || IsPremiumPurchased);
    /// <summary>Whether the popup that reminds the player of the event has been shown today.</summary>
    public static bool IsInfoScreenShown => Record.LastInfoShowDate.Date == Clock.Now.Date;
    /// <summary>Whether the player has bought the ticket that adds a second reward to each level. It is valid for one run of the event.</summary>
    public static bool IsPremiumPurchased => Record.IsPremiumPurchased;
    /// <summary>The product that sells the event's ticket. Null when it is not on sale.</summary>
    public static AdditionalGridEventTicketProduct? Ticket => PurchaseManager.GetProduct<AdditionalGridEventTicketProduct>(CurrentConfig?.Params.ProductId);

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("AdditionalMergeEventDataManager");

    private static AdditionalGridEventData Record => Instance.Data;
    /// <summary>The rules of the event to which the save belongs. Null when the settings no longer have that event.</summary>
    private static AdditionalGridEventConfig.EventConfig? SavedConfig => AdditionalGridEventConfig.Configs.GetValueOrDefault(Record.EventId);
    private static bool HasRecord => SavedConfig is not null;
    private static CheckpointData? CurrentCheckpoint => CurrentConfig?.Rewards.GetCheckpoint(CurrentLevel);
    public static bool IsPastLastLevel => CurrentConfig is { } config && CurrentLevel > config.Rewards.LastLevel;
    private static EventWindow SavedWindow => HasRecord
        ? new(Record.EventId, LocalTime.FromUnixSeconds(Record.StartTimestamp), LocalTime.FromUnixSeconds(Record.FinishTimestamp), Record.StartedByCalendar)
        : Event.Window;

    public static void Init()
    {
        Event.TimerTicked -= OnTimerTicked;
        Event.TimerTicked += OnTimerTicked;
        PurchaseManager.UndeliveredFound -= OnUndeliveredFound;
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        Event.Init();
    }

    /// <summary>Whether the event with the given id runs now.</summary>
    public static bool IsCurrent(string? eventId) => IsEventRunning && EventId == eventId;

    public static void OnStartScreenSeen()
    {
        Record.IsStartScreenSeen = true;
        Instance.Save();
        StartScreenSeen.Raise();
        OnInfoPopupShown();
    }

    /// <summary>Notes that the popup that reminds the player of the event has been shown today.</summary>
    public static void OnInfoPopupShown()
    {
        Record.LastInfoShowDate = Clock.Now.Date;
        Instance.Save();
    }

    public static void OnFinishScreenSeen()
    {
        Record.IsFinishScreeSeen = true;
        Instance.Save();
    }

    /// <summary>
    /// Creates the event's board for a cloud save that is about to replace the local one, so that the save of that board can be replaced too.
    /// </summary>
    public static void BuildBoardOf(AdditionalGridEventData? record)
    {
        if (record is not null && AdditionalGridEventConfig.Configs.GetValueOrDefault(record.EventId) is { } config && !GameService.IsContainerExists(config.Id))
            BuildBoard(config, isNew: false);
    }

    /// <summary>Ends the event now, whatever the clock says. Used by the debug menu.</summary>
    public static void End()
    {
        if (!Event.IsRunning)
            return;
        Record.FinishTimestamp = LocalTime.ToUnixSeconds(Clock.Now);
        Instance.Save();
        Event.Finish();
    }

    /// <summary>
    /// Starts the event's next run or the countdown to it, if it only had to wait until the player had left the event's board or seen the last
    /// result.
    /// </summary>
    public static void SetUpNext() => Event.SetUp();

    // The schedule also counts down to the next start, which is not reported here.
    private static void OnTimerTicked(TimeSpan left)
    {
        if (Event.IsRunning)
            TimerTicked.Raise(left);
    }

    private static GameContainer BuildBoard(AdditionalGridEventConfig.EventConfig config, bool isNew)
    {
        (GameService.EventBoardSettings, GameService.EventBoardId) = (new(config.Params.EnergyConfig, config.Field, config.StorageConfig), config.Id);
        return GameService.TryCreateGameContainer(config.Id, resetManagersData: isNew)!;
    }

    private sealed class Course : DatedEvent<AdditionalGridEventConfig.EventConfig>
    {
        private bool _isCompleted;

        protected override string FeatureName => AdditionalGridEventDataManager.FeatureName;
        protected override IEnumerable<AdditionalGridEventConfig.EventConfig> Definitions => AdditionalGridEventConfig.Configs.Values;
        protected override bool IsSavedRunOver => IsEventFinished;
        protected override bool IsSavedRunClosed => IsFinishScreenSeen || IsPastLastLevel;
        protected override bool IsSavedRunUntouched => CurrentExp == 0 && CurrentLevel == 1;
        protected override EventWindow? SavedWindow => Record.StartTimestamp == 0 ? null
            : new(Record.EventId, LocalTime.FromUnixSeconds(Record.StartTimestamp), LocalTime.FromUnixSeconds(Record.FinishTimestamp), Record.StartedByCalendar);

        /// <summary>
        /// Whether the event's next run has to wait, because the page with the last run's board still exists or the player has not seen the result.
        /// </summary>
        protected override bool IsResultDue => BasePage.IsRegistered<EventMergePage>() || IsFinishScreenDue;

        /// <summary>Ends the event's run because the player has completed the last level.</summary>
        public void Complete()
        {
            _isCompleted = true;
            // The player may have played on after the time was up, without leaving the event's board.
            if (IsRunning)
                Finish();
            else
                OnEnded();
            _isCompleted = false;
        }

        protected override EventContent? GetContent(AdditionalGridEventConfig.EventConfig definition) =>
            AdditionalGridEventContentConfig.Contents.GetValueOrDefault(definition.Id);

        protected override void OnStarted(bool isNew)
        {
            // The record, the empty board and its first orders are written together: if one is missing after a crash, the run begins again.
            DataFolder.WriteTogether();
            if (isNew)
            {
                // A wrong date may have ended the last run before its ticket had paid anything. The ticket is valid for this run then.
                Instance.Data = new() { EventId = Window.EventId, IsPremiumPurchased = IsPremiumPurchased && CurrentLevel == 1 };
                SpecialOffersManager.RemoveTriggerData(ShopTriggerType.SecondField);
                AnalyticsDataManager.ResetEventData();
            }
            (Record.StartTimestamp, Record.FinishTimestamp, Record.StartedByCalendar) =
                (LocalTime.ToUnixSeconds(Window.Start), LocalTime.ToUnixSeconds(Window.End), Window.ByCalendar);
            Instance.Save();
            var isKnown = GameService.IsContainerExists(Window.EventId);
            var board = BuildBoard(Definition!, isNew);
            if (isNew)
                board.MergeDataManager.EnergyController.SetInitialEnergy();
            else if (!isKnown && StartupManager.IsInitedOnce)
                board.InitOnStartup();
            SpecialOffersManager.InitAdditionalGridEventOffers();
            if (isNew)
                EventBecameAvailable.Raise();
            EventStarted.Raise();
        }

        protected override void OnEnded()
        {
            // After the last level the player may go on playing, with the time left still on screen.
            if (!_isCompleted)
                AdditionalGridEventDataManager.TimerTicked.Raise(TimeSpan.Zero);
            EventFinished.Raise(_isCompleted);
            AnalyticsDataManager.ResetEventData();
        }
    }
}
