using System.Diagnostics;

namespace Lumora.Playthrough;

/// <summary>One launch of the <see cref="Victim"/>. It ends by being killed.</summary>
public sealed class VictimProcess : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    private readonly string _folder;
    private readonly Process _process;
    private readonly System.Threading.Timer _watchdog;
    private readonly Task<string> _complaint;
    private string? _report;
    private bool _isGone;

    /// <param name="options">Further arguments, such as the deal to make.</param>
    public VictimProcess(string folder, DateTime now, int seed, params string[] options)
    {
        _folder = folder;
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(VictimProcess).Assembly.Location);
        foreach (var word in (string[])[Victim.Command, folder, $"{now.Ticks}", "--seed", $"{seed}", .. options])
            start.ArgumentList.Add(word);
        // The delay is hexadecimal. The process does not live long enough for a second compilation to pay.
        start.Environment["DOTNET_TC_CallCountingDelayMs"] = "4000";
        start.Environment["DOTNET_EnableWriteXorExecute"] = "0";
        _process = Process.Start(start)!;
        _watchdog = new(_ => Kill(), null, Patience, Timeout.InfiniteTimeSpan);
        _complaint = _process.StandardError.ReadToEndAsync();
    }

    /// <summary>The last report of the player's belongings, among the lines read so far.</summary>
    public Belongings Last => Belongings.Parse(_report ?? throw DidNotPlayOn());

    /// <summary>The next line that the process prints, or null when it has ended.</summary>
    public string? ReadLine()
    {
        var line = _process.StandardOutput.ReadLine();
        if (line is not null && Belongings.IsReport(line))
            _report = line;
        return line;
    }

    /// <returns>The line for which the condition holds.</returns>
    public string Await(Func<string, bool> isIt)
    {
        while (ReadLine() is { } line)
            if (isIt(line))
                return line;
        throw DidNotPlayOn();
    }

    /// <summary>Lets the game go on from <see cref="Victim.Ready"/>.</summary>
    public void GoOn() => _process.StandardInput.WriteLine();

    /// <summary>Fills the game's disk for so many frames. With a deal, this also lets the game go on from <see cref="Victim.Ready"/>.</summary>
    public void FillDisk(int frames) => _process.StandardInput.WriteLine(frames);

    /// <summary>Kills the process. Any thread may call this at any time.</summary>
    public void Kill()
    {
        lock (_watchdog)
            if (!_isGone)
                _process.Kill();
    }

    /// <summary>The lines that the process had printed before the kill and nobody has read.</summary>
    public string[] ReadRest()
    {
        _process.WaitForExit();
        // What follows the last line break was cut off.
        return _process.StandardOutput.ReadToEnd().Split(Environment.NewLine)[..^1];
    }

    public Finding DidNotPlayOn() => new($"The game in {_folder} did not play on. {_complaint.Result}");

    public void Dispose()
    {
        _watchdog.Dispose();
        Kill();
        lock (_watchdog)
            _isGone = true;
        _process.WaitForExit();
        _process.Dispose();
    }
}
