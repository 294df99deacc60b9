using System.Diagnostics;
using System.Text;
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Playthrough;

/// <summary>The sensible player's first days: an hour to begin with, then three visits a day, each until the energy is gone. With every second seed
/// the player skips what can be skipped.</summary>
public sealed class Play(int seed, Diary diary)
{
    /// <summary>How many actions before a lesson's guidance the save for it was made, because the cause of a trap may lie so far back.</summary>
    private const int ActionsBeforeGuidance = 4;
    /// <summary>The days after which every room and story must be finished.</summary>
    private const int WholeGame = 40, WholeGameInTheEvening = 60, WholeGameWithoutBoard = 7;
    /// <summary>The days after which the player must have come to the end of every event, with enough visits a day.</summary>
    private const int WholeSeasons = 70;

    private const int DaysOfPlaying = 5;

    private static readonly double[] VisitHours = [12, 16, 21];
    private const double EarliestVisit = 8.5, LatestVisit = 22;
    private static readonly TimeSpan FirstVisit = TimeSpan.FromHours(1), LongestVisit = TimeSpan.FromMinutes(30);
    private static readonly TimeSpan LullWorthTelling = TimeSpan.FromMinutes(3);
    private const int IdlingWorthTelling = 60;

    private readonly SensiblePlayer _she = new(seed, diary);
    private readonly VisitNews _news = new();
    private readonly HashSet<string> _known = [];
    private readonly Accounts _accounts = new();
    private Belongings _owned = null!;
    private string[] _unfinished = [], _unmet = [];
    private DateTime _start, _lastNews;
    private TimeSpan _played, _lull;
    /// <summary>The lines of the file of reports since the last evening.</summary>
    private readonly List<string> _reports = [];
    private int _idled, _idling, _longestIdling;

    /// <summary>What is wrong with the downloads. A slow source is slow on all days, an offline one is gone on <see cref="OfflineDay"/>
    /// only.</summary>
    public SourceTrouble Source { get; init; }
    public int OfflineDay { get; init; } = 1;

    /// <summary>Whether the connection goes away in the middle of downloads, and comes back.</summary>
    public bool HasShakyConnection { get; init; }

    /// <summary>How many days the player stays away after each five days of playing.</summary>
    public int DaysAway { get; init; }

    /// <summary>The number of visits a day. Up to three are the last ones of the usual hours, more are spread over the day.</summary>
    public int Visits { get; init; } = VisitHours.Length;

    /// <summary>Whether the player plays against a game server, in a <see cref="CloudTrial"/>.</summary>
    public bool HasServer { get; init; }

    /// <summary>Whether the player also buys in the test store and watches videos.</summary>
    public bool IsSpender { get; init; }

    /// <summary>A folder for the files of each evening, and for those before each <see cref="Occasion"/> and each rare <see cref="Deal"/>.</summary>
    public string? Saves { get; init; }
    public SavedDay? LastEvening { get; private set; }

    /// <summary>The save with which the player goes on, and of which nothing may be missing. If null, a new game begins.</summary>
    public SavedDay? Start { get; init; }

    /// <summary>The name of a flow that the remote configuration asks for in place of the shipped one.</summary>
    public string? Flow { get; init; }

    private bool IsNewGame => Start is null;

    private IEnumerable<string> ExpectedErrors
    {
        get
        {
            // The game shows no message when the server is gone, but it does when a story does not download.
            if (HasServer)
                foreach (var source in (string[])["[Backend]", "[Cloud Save] Read ", "[ChampionsCupEvent] Error fetching "])
                    yield return source;
            if (Source == SourceTrouble.Offline || HasShakyConnection)
                yield return nameof(InternetReachabilityException);
        }
    }

    public string Run(int days)
    {
        using var folder = Flow is null ? null : RemoteFlow.MakeFolder(Flow, Start);
        using var handset = new Handset(seed) { Folder = folder?.Path, HasAds = IsSpender, ExpectedErrors = [.. ExpectedErrors] };
        _she.Spending = IsSpender ? new(_she) : null;
        if (Start is not null)
            (handset.Files, handset.Now) = (new(Start.Files), Start.Now);
        using var cloud = HasServer ? new CloudTrial(handset, seed) : null;
        _start = _lastNews = handset.Now;
        diary.FirstTime += kind => Tell($"first {kind}");
        if (Saves is not null)
            KeepOccasions(handset, Saves);

        var watch = Stopwatch.StartNew();
        // Before a day offline, a player who comes back downloads little more than what is on the screen.
        handset.Trouble = !IsNewGame && Source == SourceTrouble.Offline ? SourceTrouble.Slow : TroubleOn(day: 1);
        if (IsNewGame)
            // With missions fewer levels fill the energy up, so the first visit may end early.
            Visit(handset, FirstVisit, leavesWithoutEnergy: Flow is not null, "first hour");
        else
            ComeBack(handset, Start!);
        var firstHour = watch.Elapsed;
        for (var day = 0; day < days; day++)
            PlayDay(handset, day + (IsNewGame ? 1 : 2) + day / DaysOfPlaying * DaysAway);
        var isWholeGame = IsNewGame && days >= (Flow == "Mergeless" ? WholeGameWithoutBoard : Visits > 1 ? WholeGame : WholeGameInTheEvening);
        var hasSeenAll = Flow is null && days >= WholeSeasons && Visits >= VisitHours.Length;
        if (isWholeGame && (string[])[.. _unfinished, .. Flow is null ? _unmet : [], .. hasSeenAll ? Milestones.InSeasons(HasServer).Except(_known) : []] is { Length: > 0 } missing)
            throw new Finding($"After {days} days the player has not seen: {string.Join(", ", missing)}");
        foreach (var currency in (Currency[])[Currency.Energy, Currency.Gems, Currency.Bucks, Currency.EventEnergy])
            Console.WriteLine(_accounts.Sources(currency));
        foreach (var run in _news.Figures)
            Console.WriteLine(run);
        return $"play: seed {seed}, {days} days, {_played.TotalMinutes:0} minutes, {diary.CountOf(Deeds.Merge)} merges, {diary.CountOf(Deeds.Deliver)} orders, "
            + $"{diary.CountOf(Deeds.Sell)} sales, {diary.CountOf(Deeds.Store)} things stored and {diary.CountOf(Deeds.TakeOut)} taken back, {diary.CountOf(Deeds.BuyLook)} looks, "
            + $"{diary.CountOf(Deeds.Choice)} right and {diary.CountOf(Deeds.WrongChoice)} wrong answers, {diary.CountOf(Deeds.Miss)} misses; the longest lull of the first hour lasted {_lull.TotalSeconds:0} s; "
            + $"idle with energy left for at most {_longestIdling} s; "
            + $"{diary.CountOf(Deeds.Purchase)} purchases, {diary.CountOf(Deeds.Video)} videos; "
            + $"{diary.CountOf(Deeds.Skip)} skips; two visits in a row have brought nothing {_news.Lulls} times; "
            + (isWholeGame && Flow is null ? "never met: nothing; " : "")
            + (cloud is null ? "" : $"{cloud.LoseAndRestore()}; ")
            + $"the first hour took {firstHour.TotalSeconds:0.0} s, all {watch.Elapsed.TotalSeconds:0.0} s";
    }

    // An occasion shows at the player's next action, so the files are those of the action before.
    private void KeepOccasions(Handset handset, string folder)
    {
        var (before, current, count, prizes) = ((SavedDay?)null, (Occasion?)null, 0, new Dictionary<KnownEvent, long>());
        var (earlier, wasLed) = (new Queue<SavedDay>(), false);
        _she.Acting += isActing =>
        {
            if (!isActing)
                return;
            var occasion = Occasion.Of(_she);
            if (occasion is not null && occasion != current && occasion.Saves == occasion.Name)
                before?.Write(folder, occasion.Name, ++count);
            if (LessonPlay.IsDue && !wasLed && earlier.TryPeek(out var earliest))
                earliest.Write(folder, SavedDay.Guidance, ++count);
            wasLed = LessonPlay.IsDue;
            if (Deal.All.FirstOrDefault(deal => deal.IsRare && deal.SealedBy.Contains(_she.Doing)) is { } deal)
                before?.Write(folder, deal.Name, ++count);
            foreach (var known in KnownEvent.All)
            {
                if (known.Prizes() > prizes.GetValueOrDefault(known, long.MaxValue))
                    before?.Write(folder, known.Payment, ++count);
                prizes[known] = known.Prizes();
            }
            (before, current) = (new(handset.ReadFiles(), Clock.UtcNow), occasion);
            earlier.Enqueue(before);
            if (earlier.Count > ActionsBeforeGuidance)
                earlier.Dequeue();
        };
    }

    private SourceTrouble TroubleOn(int day) => Source == SourceTrouble.Offline && day != OfflineDay ? SourceTrouble.None : Source;

    private void PlayDay(Handset handset, int day)
    {
        handset.Trouble = TroubleOn(day);
        // A third of the frames are enough once the timing of the first hour has been judged.
        handset.FrameLength = 0.1;
        var hours = Visits <= VisitHours.Length ? VisitHours[^Visits..] : [.. Enumerable.Range(0, Visits).Select(visit => EarliestVisit + visit * (LatestVisit - EarliestVisit) / (Visits - 1))];
        foreach (var hour in hours)
        {
            handset.Now = _start.Date.AddDays(day - 1).AddHours(hour);
            Visit(handset, LongestVisit, leavesWithoutEnergy: true, hour == hours[^1] ? "evening" : null);
        }
        // The first day needs the second room. On a later one everything that the player wants may already be downloaded.
        if (day == 1 && handset.Trouble == SourceTrouble.Offline && diary.CountOf(Deeds.NoContent) == 0)
            throw new Finding("The player has been offline all day, and was never told");
        LastEvening = new(handset.ReadFiles(), handset.Now, _owned);
        if (Saves is not null)
            LastEvening.Write(Saves, SavedDay.Evening, day);
    }

    private void Tell(string what) => Console.WriteLine($@"day {(Clock.UtcNow.Date - _start.Date).Days + 1,2} {Clock.UtcNow:HH\:mm\:ss}  {what}");

    private void Visit(Handset handset, TimeSpan longest, bool leavesWithoutEnergy, string? title)
    {
        var (taps, stories) = (diary.CountOf(Deeds.Produce), diary.CountOf(Deeds.Story));
        handset.Launch(_accounts.Listen);
        if (HasShakyConnection)
            ShakeConnection().Forget();
        FeaturesUnlockDataManager.FeatureUnlocked += feature => diary.Count($"use of \"{feature}\"");
        handset.Play(() => _she.PlayUntil(() =>
        {
            _accounts.Check();
            NoteProgress();
            _news.Watch();
            NoteIdling();
            // A lesson is played to its end, because what it pays is only saved then.
            return (Clock.RealTime >= longest.TotalSeconds || (leavesWithoutEnergy && _she.IsOutOfEnergy)) && !BaseDataManager.RestrictSave;
        }));
        // With the stars of an old save the player may watch stories for the whole visit.
        var hasWatched = Clock.RealTime >= longest.TotalSeconds && diary.CountOf(Deeds.Story) > stories;
        if (diary.CountOf(Deeds.Produce) == taps && !hasWatched && !ConstantsConfig.IsMergelessFlow)
            throw new Finding("The player has not come to use any energy in a whole visit");
        if (_she.IsOutOfEnergy && ClubScreen.Waiting > 0)
            Tell($"the player leaves {ClubScreen.Waiting} rewards in the club");
        _played += TimeSpan.FromSeconds(Clock.RealTime);
        _unfinished = [.. Milestones.Ends.Except(_known)];
        _unmet = [.. Milestones.Chains.Except(_known), .. FeaturesUnlockConfig.TriggersData.Keys.Where(static feature => !FeaturesUnlockDataManager.IsFeatureUnlocked(feature))];
        Tell($"the visit brought {_news.Tell()}");
        if (!IsSpender)
            _accounts.CheckPrizes(_news.Runs);
        // The last reports are written a frame later.
        handset.Play(static () => Wait.Frames(2, Game.Running));
        _reports.AddRange(_accounts.CheckReports());
        if (title is not null)
        {
            Tell($"{title}: {Progress()}");
            Tell($"the file of reports has grown by {_reports.Count} lines, {_reports.Sum(Encoding.UTF8.GetByteCount) / 1000} kB");
            if (Saves is not null)
                File.AppendAllLines(Path.Combine(Directory.CreateDirectory(Saves).FullName, "reports.jsonl"), _reports);
            _reports.Clear();
        }
        _owned = Belongings.Read(isActing: false);
        handset.Close();
    }

    private static async Task ShakeConnection()
    {
        for (var turn = 0; ; turn++)
        {
            DebugVariables.Trouble = turn % 2 == 1 ? SourceTrouble.Offline : turn % 8 == 6 ? SourceTrouble.None : SourceTrouble.Slow;
            await Wait.RealSeconds(5 + turn * 7 % 20, Game.Running);
        }
    }

    /// <summary>Launches the game a moment after the save, and checks that everything is there. What the player already knows is no news.</summary>
    private void ComeBack(Handset handset, SavedDay start)
    {
        handset.Launch(_accounts.Listen);
        handset.Play(static () => SensiblePlayer.Look());
        var found = Belongings.Read(isActing: false);
        if (start.Owned is { } owned && owned.LostIn(found, damagedFile: null).Concat(owned.Orders.Except(found.Orders).Select(static order => $"the order for {order}")).ToList() is [_, ..] lost)
            throw new Finding($"The player has come back, and lacks {string.Join(", ", lost)}");
        _known.UnionWith(Milestones.Reached);
        _news.Tell();
        _accounts.CheckPrizes(_news.Runs);
        // The first hour of a save is not judged.
        _played = TimeSpan.FromSeconds(Clock.RealTime);
        Tell($"back again, with everything from before: {Progress()}");
        handset.Close();
    }

    /// <summary>Counts the seconds in a row in which the player has energy, and nothing to do with it.</summary>
    private void NoteIdling()
    {
        var idled = diary.CountOf(Deeds.NoCharges) + diary.CountOf(Deeds.NoOrder);
        if (idled == _idled && _idling >= IdlingWorthTelling)
            Tell($"with {PlayerDataManager.GetQuantity(Currency.Energy)} energy left the player had nothing to do for {_idling} s");
        (_idling, _idled) = (idled > _idled ? _idling + 1 : 0, idled);
        _longestIdling = Math.Max(_longestIdling, _idling);
    }

    private void NoteProgress()
    {
        var known = _known.Count;
        foreach (var milestone in Milestones.Reached.Where(_known.Add))
            Tell(milestone);
        if (_played > TimeSpan.Zero)
            return;

        var novelties = Milestones.Novelties.Where(_known.Add).ToList();
        var lull = Clock.UtcNow - _lastNews;
        _lull = lull > _lull ? lull : _lull;
        if (_known.Count == known)
            return;
        if (lull > LullWorthTelling)
            Tell($"a lull of {lull.TotalSeconds:0} s ends: {string.Join(", ", novelties.DefaultIfEmpty("see above"))}");
        _lastNews = Clock.UtcNow;
    }

    private string Progress()
    {
        var board = GameService.MainGameContainer.MergeDataManager;
        return $"level {PlayerDataManager.Level}, {PlayerDataManager.Likes} likes, {PlayerDataManager.Bucks} bucks, {PlayerDataManager.Stars} stars, {PlayerDataManager.Gems} gems, "
            + $"{HouseDataManager.GetCompletedPinsCount()} tasks of the house, {diary.CountOf(Deeds.Restyle)} pieces in another style, at work in the {RoomManager.CurrentRoom}, "
            + $"{diary.CountOf(Deeds.Deliver)} orders, {diary.CountOf(Deeds.Produce) - _accounts.SpentAtEvents} energy used, {(_accounts.SpentAtEvents > 0 ? $"{_accounts.SpentAtEvents} shells, " : "")}{board.GetAvailableCellsCount()} cells open, {board.GetFreeCellsCount()} free, "
            + $"{diary.CountOf(Deeds.NoCharges)} s waited for generators, {_played.TotalMinutes:0} minutes played";
    }
}
