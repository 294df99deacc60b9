using Lumora.Data;
using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>
/// The schedule that all events with dates share. It chooses which event comes next, downloads its pictures, waits for the start and counts down to
/// the end. Each event's manager has a subclass of this, which keeps the saved state and says what happens at the start and the end.
/// </summary>
public abstract class DatedEvent<T> where T : class, IEventDefinition
{
    // Number of the latest call of SetUp. What an earlier call began stops when it finds another number here.
    private int _setUp;
    private bool _hasWarned;

    /// <summary>Raised every second with the time left: first until the event's start, then until its end.</summary>
    public event Action<TimeSpan>? TimerTicked;

    /// <summary>The settings of the event that is running or comes next. After the end they stay until another event is chosen.</summary>
    public T? Definition { get; private set; }
    /// <summary>Start and end of the event that <see cref="Definition"/> describes.</summary>
    public EventWindow Window { get; private set; }
    public bool IsRunning { get; private set; }
    /// <summary>Whether all pictures of the event are on the device.</summary>
    public bool HasContent { get; private set; }
    /// <summary>The time until the event's start or, while it runs, until its end. Zero when nothing is counted down.</summary>
    public TimeSpan TimeLeft => Timer is { IsStarted: true } timer ? timer.TimeLeft : TimeSpan.Zero;
    public Timer? Timer { get; private set; }
    /// <summary>Whether the event's present run does not go on, because it has been played to its end or a wrong date has ended it.</summary>
    public bool IsRunClosed => !IsRunNew && IsSavedRunClosed;

    private bool IsRunNew => SavedWindow is not { } saved || !Window.IsSameRunAs(saved);

    protected abstract string FeatureName { get; }
    protected abstract IEnumerable<T> Definitions { get; }
    /// <summary>Start and end of the event's run in the save. Null before the first one.</summary>
    protected abstract EventWindow? SavedWindow { get; }
    /// <summary>Whether the event's run in the save has ended: its time was up, or the player had reached everything.</summary>
    protected abstract bool IsSavedRunOver { get; }
    /// <summary>
    /// Whether the event's run in the save cannot go on even if the clock is set back: the player has seen its result or reached everything.
    /// </summary>
    protected abstract bool IsSavedRunClosed { get; }
    /// <summary>Whether the player has achieved nothing in the event's run in the save, so that it has not paid anything either.</summary>
    protected abstract bool IsSavedRunUntouched { get; }
    /// <summary>
    /// Whether the player still has to see the result of the event's last run. The next run waits for that. Call <see cref="SetUp"/> afterwards.
    /// </summary>
    protected virtual bool IsResultDue => false;
    /// <summary>
    /// Whether a new run of the event may begin now. A subclass returns false while something else delays it, such as a popup, and calls
    /// <see cref="SetUp"/> afterwards.
    /// </summary>
    protected virtual bool MayStart => true;
    /// <summary>Whether the event has pictures that must be downloaded. False for an event whose pictures are part of the game.</summary>
    protected virtual bool NeedsContent => true;

    /// <summary>Returns the references to an event's pictures. Null when the settings have none; such an event never starts.</summary>
    protected abstract EventContent? GetContent(T definition);
    /// <summary>Called when a run of the event begins, and when it goes on after a launch of the game. Not called for a run that is over.</summary>
    /// <param name="isNew">Whether the run is new. False when the saved record belongs to it, as after a launch.</param>
    protected abstract void OnStarted(bool isNew);
    /// <summary>
    /// Called when a run of the event ends, to save that. If the time was up while the game was closed, this is called at the next launch.
    /// </summary>
    protected abstract void OnEnded();
    /// <summary>
    /// Called when a wrong date had ended the event's run and has been corrected. Removes the end from the save, so that the run goes on.
    /// </summary>
    protected virtual void TakeEndBack() { }
    protected virtual void OnTimeIsUp() => Finish();

    public void Init()
    {
        // All dated events lead to a board, which this flow does not have.
        if (ConstantsConfig.IsMergelessFlow)
            return;
        if (!CalendarManager.IsUnlocked)
            CalendarManager.Unlocked += SetUp;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureName, SetUp);
        MainThreadHelper.ApplicationFocusChanged -= OnApplicationFocusChanged;
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
    }

    /// <summary>Starts the event or, if something is missing, waits for it. Can be called at any time.</summary>
    public void SetUp()
    {
        if (IsRunning || !FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureName))
            return;
        var setUp = ++_setUp;
        Timer?.Break();
        BackgroundContentDownloader.DownloadCompleted -= OnDownloadCompleted;
        SettleEnd();
        if (setUp != _setUp || IsHeldBack() || IsResultDue)
            return;

        if (Choose() is not var (definition, window))
        {
            if (!_hasWarned)
                Log.Warning($"[{FeatureName}] No event is in sight");
            _hasWarned = true;
            return;
        }
        (Definition, Window) = (definition, window);
        FetchAndStart(definition, setUp).Forget();
    }

    /// <summary>Ends the running event now, because its time is up or the player has reached everything.</summary>
    public void Finish()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Timer?.Break();
        OnEnded();
        SetUp();
    }

    /// <summary>
    /// Ends the saved run of the event if its time was up while the game was closed. If a wrong date had ended the run, it goes on instead.
    /// </summary>
    private void SettleEnd()
    {
        if (SavedWindow is not { } saved)
            return;
        if (!IsSavedRunOver && Clock.Now >= saved.End)
            OnEnded();
        else if (IsSavedRunOver && !IsSavedRunClosed && saved.Holds(Clock.Now))
            TakeEndBack();
    }

    /// <summary>
    /// Whether the event's unfinished run in the save would only begin in the future, so that the present date must be wrong. If so, this is checked
    /// again at midnight.
    /// </summary>
    private bool IsHeldBack()
    {
        if (IsSavedRunOver || SavedWindow is not { } saved || !SavedMoments.IsRunAhead(FeatureName, saved.Start)
            || Definitions.FirstOrDefault(known => known.EventId == saved.EventId) is not { } own)
            return false;
        (Definition, Window) = (own, saved);
        CountDown(Clock.Now.Date.AddDays(1), SetUp);
        return true;
    }

    private async Task FetchAndStart(T definition, int setUp)
    {
        var hasContent = await IsContentHere(definition);
        if (setUp != _setUp)
            return;
        HasContent = hasContent;
        if (!hasContent)
        {
            BackgroundContentDownloader.DownloadCompleted += OnDownloadCompleted;
            return;
        }

        var isNew = IsRunNew;
        if (!Window.Holds(Clock.Now))
            CountDown(Window.Start, SetUp);
        else if (isNew ? !MayStart : IsSavedRunClosed)
            CountDown(Window.End, SetUp);
        else
        {
            IsRunning = true;
            CountDown(Window.End, OnTimeIsUp);
            // A wrong date may have ended the last run before anything was reached in it. It may begin again then.
            if (isNew && SavedWindow is { } last && IsSavedRunUntouched)
                BegunRunsDataManager.Remove(last);
            OnStarted(isNew);
            // Added after the event has saved its own record: if the game is closed in between, the player still has the run.
            BegunRunsDataManager.Add(Window);
        }
    }

    private async Task<bool> IsContentHere(T definition)
    {
        if (!NeedsContent)
            return true;
        if (GetContent(definition) is not { } content)
            return false;
        try
        {
            if (await content.IsAllContentDownloaded())
                return true;
            content.StartContentDownload();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"[{FeatureName}] Cant load {definition.EventId} Content. {e}");
        }
        return false;
    }

    // The player may have left the game to correct the clock.
    private void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus && !IsRunning && !IsSavedRunClosed && SavedWindow is { } saved && saved.Holds(Clock.Now))
            SetUp();
    }

    private void OnDownloadCompleted(ResourceLocation location) => SetUp();

    private void CountDown(DateTime moment, Action then)
    {
        Timer?.Break();
        (Timer = new()).StartTimer(moment, then, left => TimerTicked.Raise(left));
    }

    /// <summary>
    /// Chooses which event comes next. An event whose first run is under way goes on to its end. Otherwise it is the one that starts first.
    /// </summary>
    private (T, EventWindow)? Choose()
    {
        var now = Clock.Now;
        var choices = Definitions
            .Select(definition => (Definition: definition, Window: GetWindow(definition)))
            .Where(choice => now < choice.Window.End && choice.Window.End != DateTime.MaxValue)
            .OrderBy(choice => choice.Window.ByCalendar || !choice.Window.Holds(now))
            .ThenBy(static choice => choice.Window.Start)
            .ToArray();
        return choices.Length > 0 ? choices[0] : null;
    }

    private EventWindow GetWindow(T definition)
    {
        var id = definition.EventId;
        // A save from another computer may lack the event's own record, so the list of begun runs is asked too.
        var isFirst = SavedWindow is null && !Definitions.Any(static known => BegunRunsDataManager.Knows(known.EventId));
        var saved = SavedWindow.GetValueOrDefault();
        if (isFirst || !CalendarManager.IsUnlocked)
        {
            CalendarManager.ShouldEventStartByTrigger(new()
            {
                IsSavedTimeEmpty = isFirst,
                SavedStartTime = saved.Start,
                // When the saved run belongs to another event, the first run has been used up.
                SavedEndTime = saved.EventId == id ? saved.End : default,
                EventStartTime = definition.StartTime,
                Duration = definition.Duration,
            }, out var firstStart, out var firstEnd);
            return new(id, firstStart, firstEnd, ByCalendar: false);
        }

        if (!saved.ByCalendar && saved.EventId == id && saved.HoldsOrIsNear(Clock.Now))
            return saved;
        CalendarManager.ShouldEventStartByCalendar(id, definition.StartTime, out var start, out var end);
        var run = new EventWindow(id, start, end, ByCalendar: true);
        if (run.IsSameRunAs(saved) || !run.Holds(Clock.Now) || BegunRunsDataManager.Find(run) is null)
            return run;
        CalendarConfig.TryGetNextStartDate(id, definition.StartTime, out start);
        CalendarConfig.TryGetNextEndDate(id, definition.StartTime, out end);
        return run with { Start = start, End = end };
    }
}
