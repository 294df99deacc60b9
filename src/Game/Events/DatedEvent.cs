using Lumora.Data;
using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>
/// What all dated events do alike: choose among their definitions, fetch the pictures, wait for the start and count down to the end.
/// An event's manager has one, keeps the saved record for it, and says what start and end mean.
/// </summary>
public abstract class DatedEvent<T> where T : class, IEventDefinition
{
    // Counts the set-ups. What an earlier one began stops when it finds another number here.
    private int _setUp;
    private bool _hasWarned;

    /// <summary>Every second, on the way to the start and to the end.</summary>
    public event Action<TimeSpan>? TimerTicked;

    /// <summary>The one that runs or comes next. It stays after the end, until another one is chosen.</summary>
    public T? Definition { get; private set; }
    /// <summary>That of <see cref="Definition"/>.</summary>
    public EventWindow Window { get; private set; }
    public bool IsRunning { get; private set; }
    /// <summary>All its pictures are on the device.</summary>
    public bool HasContent { get; private set; }
    /// <summary>Until the start, or until the end.</summary>
    public TimeSpan TimeLeft => Timer is { IsStarted: true } timer ? timer.TimeLeft : TimeSpan.Zero;
    public Timer? Timer { get; private set; }

    protected abstract string FeatureName { get; }
    protected abstract IEnumerable<T> Definitions { get; }
    /// <summary>The run that the record belongs to. Null before the first one.</summary>
    protected abstract EventWindow? SavedWindow { get; }
    /// <summary>That run has ended, by time or because nothing was left to reach.</summary>
    protected abstract bool IsSavedRunOver { get; }
    /// <summary>It is over for good, whatever the clock says: she knows how it ended, or nothing was left to reach.</summary>
    protected abstract bool IsSavedRunClosed { get; }
    /// <summary>Nothing has been reached in it, so that it has paid nothing either.</summary>
    protected abstract bool IsSavedRunUntouched { get; }
    /// <summary>She has yet to see how the last run ended. It keeps the next one waiting; call <see cref="SetUp"/> when she has.</summary>
    protected virtual bool IsResultDue => false;
    /// <summary>False while a new run waits for something else than its time, such as a popup; call <see cref="SetUp"/> then.</summary>
    protected virtual bool MayStart => true;
    /// <summary>False for one whose pictures are part of the game.</summary>
    protected virtual bool NeedsContent => true;

    /// <summary>Null when the settings have none: then it never starts.</summary>
    protected abstract EventContent? GetContent(T definition);
    /// <summary>It runs from here on. Not called for one that is over already.</summary>
    /// <param name="isNew">False when the record belongs to this run, as after a restart.</param>
    protected abstract void OnStarted(bool isNew);
    /// <summary>Marks the saved run as over. Also at the start of a game that was closed when its time was up.</summary>
    protected abstract void OnEnded();
    /// <summary>For a record that remembers its end: a wrong date had brought it, and is right again. The run then goes on.</summary>
    protected virtual void TakeEndBack() { }
    protected virtual void OnTimeIsUp() => Finish();

    public void Init()
    {
        // They all lead to a board.
        if (ConstantsConfig.IsMergelessFlow)
            return;
        if (!CalendarManager.IsUnlocked)
            CalendarManager.Unlocked += SetUp;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureName, SetUp);
        MainThreadHelper.ApplicationFocusChanged -= OnApplicationFocusChanged;
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
    }

    /// <summary>Starts it, or waits for what is missing. Does no harm at any time.</summary>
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

    /// <summary>Ends it now: its time is up, or nothing is left to reach.</summary>
    public void Finish()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        Timer?.Break();
        OnEnded();
        SetUp();
    }

    /// <summary>Its time was up while the game was closed. Or a wrong date had ended it, and is right again.</summary>
    private void SettleEnd()
    {
        if (SavedWindow is not { } saved)
            return;
        if (!IsSavedRunOver && Clock.Now >= saved.End)
            OnEnded();
        else if (IsSavedRunOver && !IsSavedRunClosed && saved.Holds(Clock.Now))
            TakeEndBack();
    }

    /// <summary>By a wrong date the run that is open has yet to begin. It is looked at again at midnight.</summary>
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

        var isNew = SavedWindow is not { } saved || !Window.IsSameRunAs(saved);
        if (!Window.Holds(Clock.Now))
            CountDown(Window.Start, SetUp);
        else if (isNew ? !MayStart : IsSavedRunClosed)
            CountDown(Window.End, SetUp);
        else
        {
            IsRunning = true;
            CountDown(Window.End, OnTimeIsUp);
            // A wrong date may have ended it.
            if (isNew && SavedWindow is { } last && IsSavedRunUntouched)
                BegunRunsDataManager.Remove(last);
            OnStarted(isNew);
            // Behind the event's own record: a game that is closed in between has the run all the same.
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

    // She may have been out to set the clock right.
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

    /// <summary>Her first run goes on to its end; otherwise the earliest start wins, and of equal ones the first definition.</summary>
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
        // A game that has come from another computer may have left the record there.
        var isFirst = SavedWindow is null && !Definitions.Any(static known => BegunRunsDataManager.Knows(known.EventId));
        var saved = SavedWindow.GetValueOrDefault();
        if (isFirst || !CalendarManager.IsUnlocked)
        {
            CalendarManager.ShouldEventStartByTrigger(new()
            {
                IsSavedTimeEmpty = isFirst,
                SavedStartTime = saved.Start,
                // One that the settings no longer know has had its first run.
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
