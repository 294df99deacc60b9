/*
 * Checks when a dated event starts, resumes, ends or takes its end back, as the clock, the time
 * zone and the calendar change. The nested Fair is a small event whose saved state lives in the
 * fields of the test, so it outlasts the Fair object. Relaunch replaces that object as a new start
 * of the game would, and the new one decides from the saved fields what to do. Its callbacks write
 * words into a log, which Take returns and empties.
 */
using Lumora.Data;
using Lumora.Events;

namespace Lumora.Tests;

public class DatedEventTests : GameTest
{
    /// <summary>
    /// A local time without a zone. SetNow reads it in whatever zone the clock has at that moment.
    /// </summary>
    private static readonly DateTime Noon = new(2026, 3, 2, 12, 0, 0);

    /// <summary>The run that the event's manager has saved.</summary>
    private EventWindow? _saved;
    /// <summary>
    /// Answers that the event asks for through its overrides. Its callbacks change only the first
    /// two, and a start of either kind clears both. The others keep what a test has set.
    /// </summary>
    private bool _isOver, _isClosed, _isUntouched, _mayStart;
    private readonly List<string> _log = [];
    /// <summary>
    /// The event of the present launch. Callbacks compare themselves with it to find out whether
    /// they come from an earlier one.
    /// </summary>
    private Fair _fair = null!;

    /// <summary>
    /// NUnit by default uses one object for the tests of a class, so the fields are reset here.
    /// Calendar, clock and features have to be ready before Init, which may start the first run at
    /// once.
    /// </summary>
    [SetUp]
    public void Begin()
    {
        (_saved, _isOver, _isClosed, _isUntouched, _mayStart) = (null, false, false, false, true);
        _log.Clear();
        Clock.Zone = TimeZoneInfo.Utc;
        SetNow(Noon);
        ReadCalendar();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Calendar, forced: true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.TikTok, forced: true);
        (_fair = new(this)).Init();
    }

    [Test]
    public void TheFirstRunLastsItsLengthAndLaterOnesFollowTheCalendar()
    {
        Assert.That(Take(), Is.EqualTo(["new"]));
        // The first run begins at midnight of the present day, not at noon, and lasts from 2 to 5
        // March by the definition's three days.
        Assert.That((_saved!.Value.Start, _saved.Value.End, _saved.Value.ByCalendar), Is.EqualTo((Noon.Date, Noon.Date.AddDays(3), false)));

        // The first run ends while the game is closed, at a time when the calendar has another run under way.
        Relaunch(Noon.AddDays(4));
        Assert.That(Take(), Is.EqualTo(["end", "new"]));
        // The calendar names 7 March as the last day, and that day still counts, so the run ends
        // at the midnight after it.
        Assert.That((_saved.Value.End, _saved.Value.ByCalendar), Is.EqualTo((new DateTime(2026, 3, 8), true)));
        Relaunch(Noon.AddDays(5));
        Assert.That(Take(), Is.EqualTo(["again"]));

        // Nothing is left to reach in this run. It stays over, and the next one begins at its own time.
        _isClosed = true;
        _fair.Finish();
        Run.Step(3);
        Relaunch(Noon.AddDays(5).AddHours(1));
        // The one end comes from Finish. The relaunch adds nothing, although the calendar's run
        // would go on until midnight.
        Assert.That((Take(), _fair.IsRunning), Is.EqualTo((new[] { "end" }, false)));
        Relaunch(new(2026, 3, 20));
        Assert.That(Take(), Is.EqualTo(["new"]));
    }

    [Test]
    public void AFlightWestOrEastIsNoNewRun()
    {
        Relaunch(Noon.AddDays(4));
        Take();
        foreach (var zone in (ReadOnlySpan<string>)["Pacific/Honolulu", "Pacific/Kiritimati", "Europe/Berlin"])
        {
            // The zone has to change before Relaunch, which converts the local time by it. 13:00
            // on 6 March is 23:00 UTC that day in Honolulu, but 23:00 UTC on the 5th in
            // Kiritimati. The clock thus goes back by 24 hours between the two, and the run still
            // resumes.
            Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
            Relaunch(Noon.AddDays(4).AddHours(1));
            Assert.That(Take(), Is.EqualTo(["again"]), zone);
        }
    }

    [Test]
    public void AWrongClockLosesNothing()
    {
        Take();
        var saved = _saved;
        // The present date lies in an earlier run of the calendar. It is only believed from the next day on.
        Relaunch(Noon.AddDays(-20));
        // On 10 February the saved run neither ends nor gives way to the calendar's run of 9 to 12
        // February.
        Assert.That((_saved, _fair.IsRunning, _log.Count), Is.EqualTo((saved, false, 0)));
        Relaunch(Noon);
        Assert.That(Take(), Is.EqualTo(["again"]));
        Relaunch(Noon.AddDays(-20));
        // The game stays open until the next day, still in February. Now the earlier date is
        // believed and the February run begins.
        SetNow(Noon.AddDays(-19));
        Run.Step(120);
        Assert.That(Take(), Is.EqualTo(["new"]));
    }

    [Test]
    public void AnEndByAWrongDateIsTakenBackUnlessThePlayerKnowsOfIt()
    {
        Take();
        foreach (var isClosed in (ReadOnlySpan<bool>)[false, true])
        {
            // On 10 March the first run is over, the calendar's run of 5 to 7 March has passed and
            // the next is still to come, so there is only an end.
            Relaunch(Noon.AddDays(8));
            Assert.That(Take(), Is.EqualTo(["end"]));
            // Set after the end has been logged, as if the player had been told of it. The second
            // round relies on the first having resumed the run.
            _isClosed = isClosed;
            Relaunch(Noon.AddDays(1));
            Assert.That(Take(), Is.EqualTo(isClosed ? [] : new[] { "back", "again" }));
        }
    }

    [Test]
    public void ARunInWhichThePlayerHadSomethingDoesNotBeginAnew([Values] bool isUntouched)
    {
        Take();
        Relaunch(new(2026, 3, 6));
        _isUntouched = isUntouched;
        Relaunch(new(2026, 3, 20));
        // The run of 2 March gives way to that of the 5th, and this one to that of the 19th.
        Assert.That(Take(), Is.EqualTo(["end", "new", "end", "new"]));
        // The later run is believed until midnight, so nothing happens before.
        Relaunch(new(2026, 3, 6));
        Assert.That(Take(), Is.Empty);
        Relaunch(new(2026, 3, 7));
        // On the next day the earlier date is believed. The run of 5 March begins anew only if the
        // player had nothing in the later one, which would otherwise be lost.
        Assert.That(Take(), Is.EqualTo(isUntouched ? new[] { "new" } : []));
    }

    [Test]
    public void ARunThatTheCalendarMovesWhileItIsUnderWayBeginsAnewAtOnce()
    {
        Relaunch(new(2026, 3, 6));
        Take();
        ReadCalendar("03.03.2026");
        Relaunch(new(2026, 3, 6));
        // The run has the same last day but a new start, so it counts as another run. It begins
        // without an end for the old one and without waiting for the next day.
        Assert.That((Take().Single(), _fair.IsRunning, _saved!.Value.Start), Is.EqualTo(("new", true, new DateTime(2026, 3, 3))));
        Relaunch(new(2026, 3, 7));
        Assert.That(Take(), Is.EqualTo(["again"]));
    }

    [Test]
    public void AGameWhoseRecordIsOnAnotherComputerKeepsToTheCalendar()
    {
        Take();
        // The set-up also began without a saved run and got a first run at once. Here one has
        // already taken place, so the event waits for the calendar's date instead.
        _saved = null;
        Relaunch(Noon);
        Assert.That((Take().Length, _fair.Window.Start), Is.EqualTo((0, new DateTime(2026, 3, 5))));
        Relaunch(new(2026, 3, 6));
        Assert.That(Take(), Is.EqualTo(["new"]));
    }

    [Test]
    public void AResultThatWaitsHoldsTheNextOneBack()
    {
        Take();
        _fair.IsWaiting = true;
        SetNow(Noon.AddDays(4));
        Run.Step(120);
        // The calendar has a run under way on 6 March, but it doesn't begin while the result of
        // the last one is due.
        Assert.That(Take(), Is.EqualTo(["end"]));
        _fair.IsWaiting = false;
        _fair.SetUp();
        _fair.SetUp();
        Run.Step(3);
        Assert.That(Take(), Is.EqualTo(["new"]), "overlapping set-ups start it once");
    }

    [Test]
    public void OnlyANewRunWaitsForItsPopup()
    {
        Take();
        _mayStart = false;
        Relaunch(Noon.AddHours(1));
        // A saved run resumes even though nothing may start. Only the new run on 6 March is held
        // back.
        Assert.That(Take(), Is.EqualTo(["again"]));
        Relaunch(Noon.AddDays(4));
        Assert.That(Take(), Is.EqualTo(["end"]));
        _mayStart = true;
        _fair.SetUp();
        Assert.That(Take(), Is.EqualTo(["new"]));
    }

    [Test]
    public void ARunThatNobodyHasSeenMakesRoomForTheNext()
    {
        _mayStart = false;
        Relaunch(new(2026, 3, 6));
        _isClosed = true;
        // The log still holds the start from the set-up. The run that waits already has its
        // window: from midnight on 6 March to the midnight after the 7th are two days.
        Assert.That((Take(), _fair.TimeLeft), Is.EqualTo((new[] { "new", "end" }, TimeSpan.FromDays(2))));
        _mayStart = true;
        SetNow(new(2026, 3, 20));
        Run.Step(120);
        // The waiting run has passed unseen. It leaves neither a start nor an end behind, only the
        // start of the run of 19 March.
        Assert.That(Take(), Is.EqualTo(["new"]));
    }

    /// <summary>
    /// Replaces the shared calendar. Dates are day, month, year, the last day is included, and the
    /// id has to match the definition's EventId.
    /// </summary>
    private static void ReadCalendar(string start = "05.03.2026") => CalendarConfig.Instance.FromJson(
        $$"""{ "_eventsDates": [{ "_id": "Fair", "_dates": [["09.02.2026", "12.02.2026"], ["{{start}}", "07.03.2026"], ["19.03.2026", "21.03.2026"]] }] }""");

    /// <summary>
    /// Plays a new start of the game at the given local time. The old timer is stopped first, and
    /// the saved fields are left alone so that the new object finds them.
    /// </summary>
    private void Relaunch(DateTime now)
    {
        SetNow(now);
        _fair.Timer?.Break();
        (_fair = new(this)).Init();
        Run.Step(3);
    }

    /// <summary>
    /// ConvertTimeToUtc throws when a date is marked as UTC or local and the zone is a different
    /// one, so the mark is removed first.
    /// </summary>
    private static void SetNow(DateTime local) => Clock.SetUtcNow(TimeZoneInfo.ConvertTimeToUtc(DateTime.SpecifyKind(local, DateTimeKind.Unspecified), Clock.Zone));

    /// <summary>
    /// The steps come first, so that what is still pending gets into the log. The result is a copy,
    /// since the list is emptied.
    /// </summary>
    private string[] Take()
    {
        Run.Step(3);
        string[] log = [.. _log];
        _log.Clear();
        return log;
    }

    private sealed class Definition : IEventDefinition
    {
        public string EventId => "Fair";
        public TimeSpan StartTime => TimeSpan.Zero;
        public TimeSpan Duration => TimeSpan.FromDays(3);
    }

    private sealed class Fair(DatedEventTests test) : DatedEvent<Definition>
    {
        public bool IsWaiting { get; set; }

        protected override string FeatureName => FeatureNames.TikTok;
        protected override IEnumerable<Definition> Definitions { get; } = [new()];
        protected override EventWindow? SavedWindow => test._saved;
        protected override bool IsSavedRunOver => test._isOver;
        protected override bool IsSavedRunClosed => test._isClosed;
        protected override bool IsSavedRunUntouched => test._isUntouched;
        protected override bool IsResultDue => IsWaiting;
        protected override bool MayStart => test._mayStart;
        /// <summary>
        /// Lets a run start although GetContent returns null.
        /// </summary>
        protected override bool NeedsContent => false;

        protected override EventContent? GetContent(Definition definition) => null;

        protected override void OnStarted(bool isNew)
        {
            // Events of an earlier launch are still subscribed, and are ignored.
            if (test._fair != this)
                return;
            (test._saved, test._isOver, test._isClosed) = (Window, false, false);
            test._log.Add(isNew ? "new" : "again");
        }

        /// <summary>
        /// The saved window stays, and only the flag tells that the run is over. That is what
        /// allows an end to be taken back later.
        /// </summary>
        protected override void OnEnded()
        {
            if (test._fair != this)
                return;
            test._isOver = true;
            test._log.Add("end");
        }

        /// <summary>
        /// OnStarted follows with isNew false, which is why the log reads back, again.
        /// </summary>
        protected override void TakeEndBack()
        {
            test._isOver = false;
            test._log.Add("back");
        }
    }
}
