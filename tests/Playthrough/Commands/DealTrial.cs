namespace Lumora.Playthrough;

/// <summary>Kills the game in the middle of a <see cref="Deal"/>. The deal is first made undisturbed, which shows what it takes and gives. Each
/// killed one must then have brought exactly that, or have left everything as it was.</summary>
public sealed class DealTrial(Random chance, Diary diary) : IDisposable
{
    /// <summary>The most energy that may come back by itself during a deal.</summary>
    private const int RecoveredEnergy = 5;
    /// <summary>The most frames before a kill, in half of the kills. The others come at a change in the data folder.</summary>
    private const int MostFrames = 6;
    /// <summary>The longest time for which the disk is full, in frames. One deal in five begins on a full disk.</summary>
    private const int LongestShortage = 60;

    /// <summary>A deal that nothing has cut off.</summary>
    /// <param name="Changes">How often the deal has changed the data folder.</param>
    private sealed record Whole(Dictionary<string, long> Gain, Belongings After, int Changes);

    private readonly Dictionary<string, int> _kept = [], _undone = [], _missed = [];

    /// <summary>The seed of all launches for one deal, so that the player always buys the same thing.</summary>
    private int _seed;

    private CloudSave? _cloud;

    /// <summary>The game that the cloud holds when an older one finds it there.</summary>
    public required SavedDay Latest { get; init; }

    public int Kills { get; private set; }
    public int ByLetter { get; private set; }
    public int Shortages { get; private set; }
    /// <summary>For each deal, how often it was kept, undone and not available.</summary>
    public string Figures => string.Join(", ", _kept.Keys.Union(_undone.Keys).Union(_missed.Keys).Order(StringComparer.Ordinal)
        .Select(deal => $"{deal} {_kept.GetValueOrDefault(deal)}+{_undone.GetValueOrDefault(deal)}-{_missed.GetValueOrDefault(deal)}"));

    public int CountOf(Deal deal) => _kept.GetValueOrDefault(deal.Name) + _undone.GetValueOrDefault(deal.Name) + _missed.GetValueOrDefault(deal.Name);

    /// <summary>Kills the game in the deal, starting from the save. Nothing happens when the deal is not available from there.</summary>
    public void Run(Deal deal, SavedDay start, int kills)
    {
        using var ready = new ScratchFolder();
        (deal == Deal.Restore ? (_cloud ??= new(Latest, chance.Next())).OnItsDevice(start) : start).Unpack(ready.Path);
        // On a later day the visit begins at a new hour.
        var days = deal.Days == 0 ? 0 : chance.Next(1, deal.Days + 1);
        Run(deal, ready.Path, days == 0 ? start.Now.AddMinutes(1) : start.Now.Date.AddDays(days).AddHours(chance.Next(7, 20)), kills);
    }

    public void Dispose() => _cloud?.Dispose();

    private void Run(Deal deal, string ready, DateTime now, int kills)
    {
        // A letter comes in the middle of another deal, so that one's seed is kept.
        _seed = deal == Deal.Letter ? _seed : chance.Next();
        diary.Write(now, $"{deal.Name} is sought");
        using (var first = Launch(ready, deal, now))
            if (first.Await(IsAnswer) == Victim.NoDeal)
            {
                Miss(deal);
                return;
            }
            else if (deal.Turn is null)
                now = first.Last.Time;

        if (Rehearse(deal, ready, now) is not { } whole)
        {
            Miss(deal);
            return;
        }
        for (var end = Kills + kills; Kills < end;)
        {
            using var folder = new ScratchFolder { IsKept = true };
            Copy(ready, folder.Path);
            var game = Launch(folder.Path, deal, now);
            for (var isOver = false; !isOver && Kills < end;)
            {
                // With each purchase the player has fewer gems for the next.
                if (game.Await(IsAnswer) == Victim.NoDeal)
                {
                    game.Dispose();
                    folder.IsKept = false;
                    return;
                }
                var before = game.Last;
                KillInside(game, folder.Path, whole.Changes);
                game.Dispose();
                game = Launch(folder.Path, deal, before.Time);
                game.Await(Belongings.IsReport);
                isOver = Judge(deal, folder.Path, before, game.Last, whole) && (!deal.IsEndless || HasLetter(game));
            }
            game.Dispose();
            if (deal != Deal.Letter && HasLetter(game))
                Run(Deal.Letter, folder.Path, game.Last.Time, kills: 3);
            folder.IsKept = false;
        }
    }

    private void Miss(Deal deal) => _missed[deal.Name] = _missed.GetValueOrDefault(deal.Name) + 1;

    private static bool IsAnswer(string line) => line is Victim.Ready or Victim.NoDeal;
    private static bool HasLetter(VictimProcess game) => game.Last.AmountOf(Belongings.Letters) > 0;

    private VictimProcess Launch(string folder, Deal deal, DateTime now)
    {
        string[] server = deal == Deal.Restore ? ["--server", _cloud!.Login.Address, "--server-key", _cloud.Login.Key] : [];
        return new(folder, now.AddSeconds(chance.Next(1, 60)), _seed, ["--deal", deal.Name, .. server]);
    }

    /// <returns>The undisturbed deal, or null when the player went another way this time and did not come to it.</returns>
    private Whole? Rehearse(Deal deal, string ready, DateTime now)
    {
        using var folder = new ScratchFolder { IsKept = true };
        Copy(ready, folder.Path);
        var changes = 0;
        Belongings before;
        using (var made = Launch(folder.Path, deal, now))
        {
            if (made.Await(IsAnswer) == Victim.NoDeal)
            {
                folder.IsKept = false;
                return null;
            }
            before = made.Last;
            using var watcher = Watch(folder.Path, () => changes++);
            made.GoOn();
            made.Await(static line => line == Victim.Done);
        }
        using var after = Launch(folder.Path, deal, before.Time.AddMinutes(1));
        after.Await(Belongings.IsReport);
        var whole = new Whole(Change(before, after.Last, deal), after.Last, changes);
        if (whole.Gain.Count == 0)
            throw new Finding($"The {deal.Name} in {folder.Path} has neither taken nor given anything");
        diary.Write(now, $"{deal.Name}: {Describe(whole.Gain)}");
        folder.IsKept = false;
        return whole;
    }

    private void KillInside(VictimProcess game, string folder, int changes)
    {
        var isFull = FileSizes.CanBeLimited && chance.Next(5) == 0;
        var (frames, left) = isFull ? (chance.Next(3 * LongestShortage), 0) : chance.Next(2) == 0 ? (chance.Next(MostFrames), 0) : (int.MaxValue, chance.Next(1, changes + 1));
        using var watcher = Watch(folder, () =>
        {
            if (--left == 0)
                game.Kill();
        });
        if (isFull)
        {
            game.FillDisk(chance.Next(1, LongestShortage));
            Shortages++;
        }
        else
        {
            game.GoOn();
        }
        while (frames-- > 0 && game.ReadLine() is not (null or Victim.Done))
        {
        }
        Thread.SpinWait(chance.Next(100_000));
        game.Kill();
        Kills++;
    }

    /// <returns>Whether the deal has been kept.</returns>
    private bool Judge(Deal deal, string folder, Belongings before, Belongings after, Whole whole)
    {
        var change = Change(before, after, deal);
        var isByLetter = deal != Deal.Letter && change.Remove(Belongings.Letters);
        ByLetter += isByLetter ? 1 : 0;
        var counts = change.Count > 0 ? _kept : _undone;
        counts[deal.Name] = counts.GetValueOrDefault(deal.Name) + 1;
        diary.Write(after.Time, $"{deal.Name} {(change.Count == 0 ? "undone" : isByLetter ? "kept, by letter" : "kept")}");
        if (change.Count == 0)
            return deal.Turn is null ? false : throw new Finding($"After a kill the {deal.Name} has not come in {folder}");
        // The player may do other things on the way, so a restored game is compared as a whole.
        var isAnother = deal.IsDrawn && change.Values.Any(static amount => amount < 0) && change.Values.Any(static amount => amount > 0);
        if (deal == Deal.Restore ? Change(whole.After, after).Count > 0 : !isAnother && !IsWhole(change, whole.Gain, deal.Postponed))
            throw new Finding($"After a kill during the {deal.Name} the game in {folder} has changed by {Describe(change)}. The whole deal is {Describe(whole.Gain)}");
        return true;
    }

    /// <param name="deal">The deal under way. Unless it waits for an event to begin or end, such changes are left out.</param>
    public static Dictionary<string, long> Change(Belongings before, Belongings after, Deal? deal = null)
    {
        var (old, now) = (before.Items.ToDictionary(static item => item.Name, static item => item.Amount), after.Items.ToDictionary(static item => item.Name, static item => item.Amount));
        return old.Keys.Union(now.Keys).ToDictionary(static name => name, name => now.GetValueOrDefault(name) - old.GetValueOrDefault(name))
            .Where(line => !IsNothing(line.Key, line.Value) && (deal?.Turn is not null || !KnownEvent.IsTurn(line.Key, line.Value))).ToDictionary();
    }

    /// <param name="postponed">The beginning of the lines that may come later, as in <see cref="Deal.Postponed"/>.</param>
    public static bool IsWhole(Dictionary<string, long> change, Dictionary<string, long> gain, string? postponed) =>
        change.Keys.Union(gain.Keys).All(name => IsNothing(name, change.GetValueOrDefault(name) - gain.GetValueOrDefault(name))
            || (postponed is not null && name.StartsWith(postponed) && change.GetValueOrDefault(name) < gain.GetValueOrDefault(name)));

    private static bool IsNothing(string name, long change) => name == Belongings.Energy ? Math.Abs(change) <= RecoveredEnergy : change == 0;

    public static string Describe(Dictionary<string, long> changes) =>
        string.Join(", ", changes.OrderBy(static line => line.Key, StringComparer.Ordinal).Select(static line => $"{line.Key} {line.Value:+0;-0}"));

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }

    private static FileSystemWatcher Watch(string folder, Action changed)
    {
        var watcher = new FileSystemWatcher(folder) { NotifyFilter = NotifyFilters.FileName | NotifyFilters.LastWrite | NotifyFilters.Size };
        watcher.Created += (_, _) => changed();
        watcher.Changed += (_, _) => changed();
        watcher.Renamed += (_, _) => changed();
        watcher.Deleted += (_, _) => changed();
        watcher.EnableRaisingEvents = true;
        return watcher;
    }
}
