using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>
/// The course of the event that has a board of its own. Orders there bring experience, experience makes levels, and each level pays.
/// </summary>
public sealed partial class AdditionalGridEventDataManager : SingletonCloudSavableDataManager<AdditionalGridEventDataManager, AdditionalGridEventData>
{
    private static readonly Course Event = new();

    /// <summary>A run has begun that she has not seen before.</summary>
    public static event Action? EventBecameAvailable;
    /// <summary>Both when a run begins, and when it goes on after a launch.</summary>
    public static event Action? EventStarted;
    /// <summary>True when she has passed the last level, and false when the time was up.</summary>
    public static event Action<bool>? EventFinished;
    /// <summary>Every second while it runs.</summary>
    public static event Action<TimeSpan>? TimerTicked;
    /// <summary>When she has seen what the new level paid.</summary>
    public static event Action<int>? NewLevelAchieved;
    public static event Action? PremiumBought;
    public static event Action? StartScreenSeen;

    public static string FeatureName => FeatureNames.ThematicEventField;

    /// <summary>It stays after the end, until the next one begins. Empty when there is none in sight.</summary>
    public static string EventId => SavedConfig is null ? Event.Definition?.Id ?? "" : Record.EventId;
    /// <summary>That of <see cref="EventId"/>.</summary>
    public static AdditionalGridEventConfig.EventConfig? CurrentConfig => SavedConfig ?? Event.Definition;
    public static AdditionalGridEventContent? CurrentContent => AdditionalGridEventContentConfig.Contents.GetValueOrDefault(EventId);
    /// <summary>Its board, built if need be.</summary>
    public static GameContainer? GameContainer => CurrentConfig is { } config ? GameService.GetGameContainer(config.Id) ?? BuildBoard(config, isNew: false) : null;

    /// <summary>From 1. When all is reached it is one above the last.</summary>
    public static int CurrentLevel => Record.CurrentLevel;
    /// <summary>On the way to the next level.</summary>
    public static int CurrentExp => Record.CurrentCurrency;
    /// <summary>From 0 to 1.</summary>
    public static float LevelProgress => CurrentConfig is null ? 0 : CurrentCheckpoint is { } next ? Math.Clamp((float)CurrentExp / next.ExpAmount, 0, 1) : 1;
    public static bool IsMaxLevel => CurrentConfig is { } config && CurrentLevel >= config.Rewards.LastLevel;
    public static bool IsNextLevelAvailable => CurrentCheckpoint is { } next && CurrentExp >= next.ExpAmount;

    public static DateTime EventStartDate => SavedWindow.Start;
    public static DateTime EventCompletionDate => SavedWindow.End;
    public static bool StartedByCalendar => SavedWindow.ByCalendar;
    /// <summary>Zero while none runs.</summary>
    public static TimeSpan TimeLeft => Event.IsRunning ? Event.TimeLeft : TimeSpan.Zero;
    public static Timer? Timer => Event.Timer;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureName) && Event.HasContent;
    public static bool IsEventStarted => IsUnlocked && HasRecord && Clock.Now >= EventStartDate;
    /// <summary>Also in later launches, until the next one begins.</summary>
    public static bool IsEventFinished => HasRecord && (Clock.Now >= EventCompletionDate || IsPastLastLevel);
    public static bool IsEventRunning => Event.IsRunning && !IsEventFinished;

    public static bool IsStartScreenSeen => Record.IsStartScreenSeen;
    public static bool IsFinishScreenSeen => Record.IsFinishScreeSeen;
    /// <summary>She has seen it begin and has come somewhere or paid for it, but has yet to see how it ended.</summary>
    public static bool IsFinishScreenDue => IsStartScreenSeen && !IsFinishScreenSeen && IsEventFinished && (CurrentExp > 0 || CurrentLevel > 1 || IsPremiumPurchased);
    /// <summary>Today.</summary>
    public static bool IsInfoScreenShown => Record.LastInfoShowDate.Date == Clock.Now.Date;
    /// <summary>She has the ticket, which is good for this run.</summary>
    public static bool IsPremiumPurchased => Record.IsPremiumPurchased;
    /// <summary>Null when it is not on sale.</summary>
    public static AdditionalGridEventTicketProduct? Ticket => PurchaseManager.GetProduct<AdditionalGridEventTicketProduct>(CurrentConfig?.Params.ProductId);

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("AdditionalMergeEventDataManager");

    private static AdditionalGridEventData Record => Instance.Data;
    /// <summary>None for an event that the settings no longer know. Its record waits for the next one.</summary>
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

    /// <summary>Whether this event runs now.</summary>
    public static bool IsCurrent(string? eventId) => IsEventRunning && EventId == eventId;

    public static void OnStartScreenSeen()
    {
        Record.IsStartScreenSeen = true;
        Instance.Save();
        StartScreenSeen.Raise();
        OnInfoPopupShown();
    }

    /// <summary>It comes unasked once a day.</summary>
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

    /// <summary>For a record that is not this game's yet.</summary>
    public static void BuildBoardOf(AdditionalGridEventData? record)
    {
        if (record is not null && AdditionalGridEventConfig.Configs.GetValueOrDefault(record.EventId) is { } config && !GameService.IsContainerExists(config.Id))
            BuildBoard(config, isNew: false);
    }

    /// <summary>Its time is up now, whatever the clock says: for the debug menu.</summary>
    public static void End()
    {
        if (!Event.IsRunning)
            return;
        Record.FinishTimestamp = LocalTime.ToUnixSeconds(Clock.Now);
        Instance.Save();
        Event.Finish();
    }

    /// <summary>She has left the board, or knows how it ended: what the next run has waited for is done.</summary>
    public static void SetUpNext() => Event.SetUp();

    // On the way to the next start it ticks too.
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

        /// <summary>Who comes back after weeks, with its board still on show, may be in time for the next one already. That begins when she has left.</summary>
        protected override bool IsResultDue => !GameService.CurrentGameContainer.IsMain || IsFinishScreenDue;

        /// <summary>Nothing is left to reach.</summary>
        public void Complete()
        {
            _isCompleted = true;
            // On its board she can go on beyond the time.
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
            // Record, empty board and first orders: all of it, or it begins once more.
            DataFolder.WriteTogether();
            if (isNew)
            {
                // A wrong date may have ended the last run before its ticket had paid anything.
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
            // At the last level she may play on, below the sign that tells the time.
            if (!_isCompleted)
                AdditionalGridEventDataManager.TimerTicked.Raise(TimeSpan.Zero);
            EventFinished.Raise(_isCompleted);
            AnalyticsDataManager.ResetEventData();
        }
    }
}
