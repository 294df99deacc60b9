using System.Diagnostics;

namespace Lumora.Playthrough;

/// <summary>Kills a playing process again and again, and now and then damages one of its files. Half of the kills come in the middle of a <see
/// cref="Deal"/>. The others belong to a profile that begins as a new game, on an evening, or just before an <see cref="Occasion"/> into which its
/// kills are aimed. One kill in five comes after the disk has filled up at that moment: while it is full, or when it has room again. The seed repeats
/// the action in which each kill comes, but not the microsecond, so a finding keeps its folder.</summary>
public sealed class Kill(int seed, Diary diary)
{
    private const int KillsOfANewGame = 15, KillsOfASave = 5, KillsOfADeal = 12;
    private const int MostReports = 90;
    /// <summary>The number of reports within which the player must get to an occasion that lies just ahead, and through it.</summary>
    private const int LongestWay = 400;
    /// <summary>The longest time for which the disk is full, in frames.</summary>
    private const int LongestShortage = 300;

    private readonly Random _chance = new(seed);
    private readonly Dictionary<string, int> _inside = Occasion.All.ToDictionary(static occasion => occasion.Name, static _ => 0);
    private DateTime _now;
    /// <summary>The first report of the profile, and the first and the last one of the last launch.</summary>
    private Belongings? _atFirst, _loaded, _last;
    private Damage? _damaged;
    private TimeSpan _startTime = TimeSpan.FromSeconds(1);
    private int _kills, _duringStart, _duringAction, _shortages, _damages, _garbled;

    /// <summary>The name of the only <see cref="Deal"/> into which all kills are aimed.</summary>
    public string? Only { get; init; }

    /// <summary>The names of the only <see cref="Occasion"/>s into which all kills are aimed.</summary>
    public string[]? Inside { get; init; }

    /// <param name="day">The day that the saves must reach. If they don't, it is played up to there first.</param>
    public string Run(int times, int day, string? saves)
    {
        using var scratch = new ScratchFolder();
        SavedDay.Of(day, seed, saves ??= scratch.Path);
        var watch = Stopwatch.StartNew();
        var evenings = SavedDay.All(saves, SavedDay.Evening);
        var aims = Occasion.All.Select(occasion => (Occasion: occasion, Saves: SavedDay.All(saves, occasion.Saves))).Where(aim => aim.Saves.Count > 0 && Inside?.Contains(aim.Occasion.Name) is not false).ToList();
        using var deals = new DealTrial(_chance, diary) { Latest = evenings.MaxBy(static evening => evening.Now)! };
        var starts = Deal.All.Where(deal => Only is null ? deal != Deal.Letter : deal.Name == Only)
            .Select(deal => (Deal: deal, Saves: deal.StartsIn(saves, evenings))).Where(static start => start.Saves.Count > 0).ToList();
        while (_kills + deals.Kills < times)
        {
            Console.WriteLine($"{_kills} and {deals.Kills} kills after {watch.Elapsed.TotalSeconds:0} s");
            if (Only is not null || (Inside is null && _chance.Next(2) == 0))
            {
                // A deal that was not available from some evening counts as tried there.
                var (deal, before) = starts.MinBy(start => deals.CountOf(start.Deal));
                deals.Run(deal, Any(before), Math.Min(KillsOfADeal, times - _kills - deals.Kills));
            }
            else if (Inside is null && _chance.Next(6) == 0)
                RunProfile(_chance.Next(3) == 0 ? null : Any(evenings), aim: null, times - deals.Kills);
            else
            {
                var (occasion, before) = aims.MinBy(aim => _inside[aim.Occasion.Name]);
                RunProfile(Any(before), occasion, times - deals.Kills);
            }
        }
        return $"kill: seed {seed}, {_kills + deals.Kills} kills, {_duringStart} during the start, {_duringAction} during an action, {_shortages + deals.Shortages} after the disk was full, "
            + $"{string.Join(", ", _inside.Select(static inside => $"{inside.Value} inside a {inside.Key}"))}, "
            + $"{deals.Kills} inside a deal ({deals.Figures}; {deals.ByLetter} kept by letter), "
            + $"{_damages} files damaged ({_garbled} of them still readable); took {watch.Elapsed.TotalSeconds:0} s";
    }

    private SavedDay Any(List<SavedDay> saves) => saves[_chance.Next(saves.Count)];

    private void RunProfile(SavedDay? start, Occasion? aim, int times)
    {
        using var data = new ScratchFolder { IsKept = true };
        start?.Unpack(data.Path);
        (_now, _atFirst, _loaded, _last, _damaged) = (start?.Now ?? new Handset(seed).Now, null, null, null, null);
        diary.Write(_now, $"a profile begins{(aim is null ? "" : $" before a {aim.Name}")}");
        var (end, isGarbled, isWhole) = (Math.Min(times, _kills + (start is null ? KillsOfANewGame : KillsOfASave)), false, true);
        for (; _kills < end && !isGarbled && (aim is null || !HasGained(aim, _last)); _kills++)
        {
            KillOnce(data.Path, aim);
            if (_damaged is null && _last is not null && _chance.Next(aim is null ? 10 : 30) == 0)
                (isGarbled, isWhole) = (!Spoil(data.Path), false);
        }

        // The last kill is checked too, and what the kills have interrupted must still come to its end.
        var owed = isWhole && aim is { MustCome: true } ? aim : null;
        var reports = 0;
        Live(data.Path, line => Belongings.IsReport(line) && (owed is null || HasGained(owed, Belongings.Parse(line)) || ++reports == LongestWay), TimeSpan.Zero);
        if (owed is not null && !HasGained(owed, _last))
            throw new Finding($"The game in {data.Path} does not get through its {owed.Name} any more");
        data.IsKept = false;
    }

    private bool HasGained(Occasion aim, Belongings? now) => now?.AmountOf(aim.Gain) > _atFirst?.AmountOf(aim.Gain);

    private void KillOnce(string folder, Occasion? aim)
    {
        var share = _chance.NextDouble();
        if (_chance.Next(aim is null ? 8 : 20) == 0)
        {
            Live(folder, isTime: null, share * _startTime);
            _duringStart++;
            return;
        }

        // The frame is drawn so that early ones are more likely: after an earlier kill only the rest of the occasion is left.
        var (reports, frames) = aim is null ? (_chance.Next(1, MostReports), 0) : (LongestWay, _chance.Next(_chance.Next(aim.Frames) + 2));
        var isInside = false;
        var occasion = Live(folder, IsTime, share * TimeSpan.FromMilliseconds(aim is null ? 20 : 1));
        _duringAction += _last!.IsActing ? 1 : 0;
        if (occasion != "")
            _inside[occasion]++;

        bool IsTime(string line)
        {
            if (Belongings.IsReport(line))
                return --reports == 0;
            isInside |= line == aim?.Name;
            return isInside && (line == "" || frames-- == 0);
        }
    }

    /// <summary>Launches the game and kills it.</summary>
    /// <param name="isTime">Hears the lines that the game prints, and says when the delay begins. Without it, the delay runs from the launch.</param>
    /// <returns>The name of the occasion that was on in the last frame, or an empty text.</returns>
    private string Live(string folder, Func<string, bool>? isTime, TimeSpan delay)
    {
        var (now, watch) = ((_last?.Time ?? _now).AddSeconds(_chance.Next(1, 60)), Stopwatch.StartNew());
        using var victim = new VictimProcess(folder, now, _chance.Next());
        List<string> lines = [];
        var isDue = isTime is null;
        while (!isDue && victim.ReadLine() is { } line)
        {
            _startTime = lines.Count == 0 ? watch.Elapsed : _startTime;
            lines.Add(line);
            _atFirst ??= Belongings.Parse(line);
            isDue = isTime!(line);
        }
        if (isTime is not null && isDue && FileSizes.CanBeLimited && _chance.Next(5) == 0)
            FillDisk(victim, lines);
        // A sleep takes whole milliseconds, and a purchase is over within a few.
        for (var end = watch.Elapsed + delay; watch.Elapsed < end;)
            Thread.Sleep(end - watch.Elapsed > TimeSpan.FromMilliseconds(2) ? 1 : 0);
        victim.Kill();
        lines.AddRange(victim.ReadRest());
        if (!isDue)
            throw victim.DidNotPlayOn();

        var (reports, occasion) = (lines.FindAll(Belongings.IsReport), lines.FindLast(static line => !Belongings.IsReport(line)) ?? "");
        diary.Write(now, $"launched, and killed after {reports.Count} reports{(occasion == "" ? "" : $", inside a {occasion}")}");
        if (reports.Count > 0)
        {
            var loaded = Belongings.Parse(reports[0]);
            Check(folder, loaded);
            (_loaded, _last, _damaged) = (loaded, Belongings.Parse(reports[^1]), null);
        }
        return occasion;
    }

    private void FillDisk(VictimProcess victim, List<string> lines)
    {
        var frames = _chance.Next(1, LongestShortage);
        diary.Write(_now, $"the disk is full for {frames} frames");
        victim.FillDisk(frames);
        _shortages++;
        for (var left = _chance.Next(2 * LongestShortage); left > 0 && victim.ReadLine() is { } line; left -= Belongings.IsReport(line) ? 0 : 1)
            lines.Add(line);
    }

    private void Check(string folder, Belongings loaded)
    {
        foreach (var before in (Belongings?[])[_last?.BeforeKill(loaded), _loaded?.Lasting()])
            if (before?.LostIn(loaded, _damaged?.File) is [_, ..] lost)
                throw new Finding($"The game in {folder} has lost {string.Join(", ", lost)}");
        if (_damaged is { IsUnreadable: true, File: var name, Bytes: var bytes } && !Holds(name + ".damaged", bytes) && !Holds(name, bytes))
            throw new Finding($"The damaged file {name} in {folder} was not kept aside");

        // A record that nothing has asked for yet still lies under its own name.
        bool Holds(string file, byte[] content) => File.Exists(Path.Combine(folder, file)) && File.ReadAllBytes(Path.Combine(folder, file)).SequenceEqual(content);
    }

    /// <returns>Whether the game can notice the damage. If it can't, the profile ends.</returns>
    private bool Spoil(string folder)
    {
        // A file with a newer one waiting beside it is left out, because it may be replaced without ever being read.
        var saves = Directory.GetFiles(folder).Where(static file => Damage.Threatens(Path.GetFileName(file)) && !File.Exists(file + ".unfinished")).Order(StringComparer.Ordinal).ToArray();
        var file = saves[_chance.Next(saves.Length)];
        _damaged = Damage.To(Path.GetFileName(file), File.ReadAllBytes(file), _chance);
        File.WriteAllBytes(file, _damaged.Bytes);
        _damages++;
        diary.Write(_last!.Time, _damaged.Kind);
        _garbled += _damaged.IsNoticeable ? 0 : 1;
        return _damaged.IsNoticeable;
    }
}
