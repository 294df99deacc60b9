using System.Diagnostics;
using System.Text.Json;
using ProtoBuf;

namespace Lumora.Playthrough;

/// <summary>
/// Kills a playing process again and again, and now and then damages one of its files. The seed repeats the action in
/// which each kill comes, but not the microsecond: a finding keeps its folder.
/// </summary>
public sealed class Kill(int seed, Diary diary)
{
    /// <summary>Then a new profile begins: the first orders and gifts are where most files change together.</summary>
    private const int KillsOfAProfile = 25;
    private const int MostReports = 90;
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private readonly Random _chance = new(seed);
    private Belongings? _last;
    private (string Name, byte[] Bytes)? _damaged;
    private TimeSpan _startTime = TimeSpan.FromSeconds(1);
    private int _duringStart, _duringAction, _damages, _garbled;

    [ProtoContract]
    private sealed class AnyRecord;

    public string Run(int times)
    {
        var watch = Stopwatch.StartNew();
        for (var done = 0; done < times;)
            done += RunProfile(Math.Min(KillsOfAProfile, times - done));
        return $"kill: seed {seed}, {times} kills, {_duringStart} during the start, {_duringAction} during an action, "
            + $"{_damages} files damaged ({_garbled} of them still readable); took {watch.Elapsed.TotalSeconds:0} s";
    }

    private int RunProfile(int kills)
    {
        using var data = new ScratchFolder { IsKept = true };
        (_last, _damaged) = (null, null);
        var done = 0;
        for (var isGarbled = false; done < kills && !isGarbled; done++)
        {
            var reports = _chance.Next(8) == 0 ? 0 : _chance.Next(1, MostReports);
            Live(data.Path, reports);
            _duringStart += reports == 0 ? 1 : 0;
            _duringAction += reports > 0 && _last!.IsActing ? 1 : 0;
            if (_damaged is null && _last is not null && _chance.Next(10) == 0)
                isGarbled = !Damage(data.Path);
        }
        // The last kill is checked too.
        Live(data.Path, 1);
        data.IsKept = false;
        return done;
    }

    /// <summary>Launches the game, and kills it soon after that many reports.</summary>
    private void Live(string folder, int reports)
    {
        var now = (_last?.Time ?? new Handset(seed).Now).AddSeconds(_chance.Next(1, 60));
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(Kill).Assembly.Location);
        foreach (var word in (string[])[Victim.Command, folder, $"{now.Ticks}", "--seed", $"{_chance.Next()}"])
            start.ArgumentList.Add(word);
        var (watch, share) = (Stopwatch.StartNew(), _chance.NextDouble());
        using var victim = Process.Start(start)!;
        using var watchdog = new System.Threading.Timer(_ => victim.Kill(), null, Patience, Timeout.InfiniteTimeSpan);
        var complaint = victim.StandardError.ReadToEndAsync();

        List<string> lines = [];
        while (lines.Count < reports && victim.StandardOutput.ReadLine() is { } line)
        {
            _startTime = lines.Count == 0 ? watch.Elapsed : _startTime;
            lines.Add(line);
        }
        Thread.Sleep(share * (reports == 0 ? _startTime : TimeSpan.FromMilliseconds(20)));
        victim.Kill();
        victim.WaitForExit();
        diary.Write(now, $"launched, and killed after {lines.Count} reports");
        if (lines.Count < reports)
            throw new Finding($"The game in {folder} did not play on. {complaint.Result}");

        // What follows the last line break was cut off.
        lines.AddRange(victim.StandardOutput.ReadToEnd().Split('\n')[..^1]);
        if (lines.Count == 0)
            return;
        Check(folder, JsonSerializer.Deserialize<Belongings>(lines[0])!);
        (_last, _damaged) = (JsonSerializer.Deserialize<Belongings>(lines[^1]), null);
    }

    private void Check(string folder, Belongings loaded)
    {
        if (_last?.LostIn(loaded, _damaged?.Name) is [_, ..] lost)
            throw new Finding($"The game in {folder} has lost {string.Join(", ", lost)}");
        if (_damaged is var (name, bytes) && IsUnreadable(name, bytes) && !Holds(name + ".damaged", bytes) && !Holds(name, bytes))
            throw new Finding($"The damaged file {name} in {folder} was not kept aside");

        // A record that nothing has asked for yet still lies under its own name.
        bool Holds(string file, byte[] content) => File.Exists(Path.Combine(folder, file)) && File.ReadAllBytes(Path.Combine(folder, file)).SequenceEqual(content);
    }

    private static bool IsUnreadable(string name, byte[] bytes)
    {
        try
        {
            if (Path.GetExtension(name) == ".json")
                JsonDocument.Parse(bytes).Dispose();
            else
                Serializer.Deserialize<AnyRecord>(bytes.AsMemory());
            return false;
        }
        catch (Exception)
        {
            return true;
        }
    }

    /// <returns>
    /// False when the file still reads as a record, only a wrong one. Saves carry no checksum, so the game cannot know:
    /// it must start and keep the other records, and then the profile ends.
    /// </returns>
    private bool Damage(string folder)
    {
        var saves = Directory.GetFiles(folder).Where(static file => Path.GetExtension(file) is "" or ".json").Order(StringComparer.Ordinal).ToArray();
        var file = saves[_chance.Next(saves.Length)];
        var (bytes, cuts) = (File.ReadAllBytes(file), _chance.Next(2) == 0);
        var from = _chance.Next(4) == 0 ? 0 : _chance.Next(bytes.Length);
        if (cuts)
            bytes = bytes[..from];
        else
            _chance.NextBytes(bytes.AsSpan(from, Math.Min(bytes.Length - from, _chance.Next(4, 200))));
        File.WriteAllBytes(file, bytes);
        _damaged = (Path.GetFileName(file), bytes);
        _damages++;
        diary.Write(_last!.Time, $"{Path.GetFileName(file)} {(cuts ? "cut" : "overwritten")} at byte {from}");
        var isNoticeable = bytes.Length == 0 || IsUnreadable(file, bytes);
        _garbled += isNoticeable ? 0 : 1;
        return isNoticeable;
    }
}
