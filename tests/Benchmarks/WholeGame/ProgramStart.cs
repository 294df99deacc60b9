/*
 * Launches a program as a separate process several times per kind of save and measures when
 * certain lines appear in its error stream. Run prepares the save folders, Print repeats the
 * starts and turns them into one row per line, and Start times a single launch and ends the
 * process.
 */
using System.Diagnostics;
using Engine.Desktop;
using Lumora.Playthrough;
using Lumora.Story;

namespace Lumora.Benchmarks;

/// <summary>Starts a published program in a window, for a new player, for one with a finished house and for one after some days, and times the lines
/// of its log.</summary>
internal static class ProgramStart
{
    /// <summary>
    /// An odd number, so the median is a measured start with three on either side.
    /// </summary>
    private const int Starts = 7;

    private static readonly int[] Days = [3, 40];

    /// <summary>
    /// The lines must stand in the order in which the program writes them, as the log is read
    /// forwards once.
    /// </summary>
    private static readonly (string Line, double? Aim)[] Opening = [(LaunchPicture.ShownLine, 500), (EpisodeConfig.StartLine, 3000)];
    private static readonly (string Line, double? Aim)[] Home = [(LaunchPicture.ShownLine, 500), (LoadingPage.MainPageLine, 2000), (LoadingPage.EndLine, null)];

    public static void Run(string program, string? saves)
    {
        using var finished = new ScratchFolder();
        SavedHouse.Write(finished.Path);
        Print("A new player, ms since the process began", Opening, () =>
        {
            // Each start gets an empty folder of its own, or the second would find the save of the
            // first and not be a new player.
            using var empty = new ScratchFolder();
            return Start(program, empty.Path, Opening);
        });
        Print("With a finished house", Home, () => Start(program, finished.Path, Home));
        foreach (var day in saves is null ? [] : Days)
        {
            using var evening = new ScratchFolder();
            SavedDay.Of(day, seed: 1, saves).Unpack(evening.Path);
            Print($"After day {day}", Home, () => Start(program, evening.Path, Home));
        }
    }

    private static void Print(string title, (string Line, double? Aim)[] marks, Func<double[]> start)
    {
        // ToArray runs the starts once. Without it, each mark's row would start the program anew.
        var starts = Enumerable.Range(0, Starts).Select(_ => start()).ToArray();
        Figures.Heading(title);
        foreach (var (index, (line, aim)) in marks.Index())
            Figures.Row(line, starts.Select(times => Math.Round(times[index])), aim);
    }

    private static double[] Start(string program, string folder, (string Line, double? Aim)[] marks)
    {
        // The clock starts before the process does, so the system's time for creating it is
        // included.
        var watch = Stopwatch.StartNew();
        using var process = Process.Start(new ProcessStartInfo(program, ["--data", folder, "--size", "540x960", "--frames", "3000"]) { RedirectStandardError = true })!;
        try
        {
            return [.. marks.Select(mark => TimeOf(mark.Line))];
        }
        finally
        {
            // Runs also when a line is missing, so no window stays open. Waiting for the exit lets
            // the caller delete the folder afterwards.
            process.Kill();
            process.WaitForExit();
        }

        double TimeOf(string wanted)
        {
            // Reading goes on from where the last mark stopped, and other lines are dropped. Null
            // means that the stream has ended.
            while (process.StandardError.ReadLine() is { } line)
                if (line == wanted)
                    return watch.Elapsed.TotalMilliseconds;
            throw new InvalidOperationException($"{program} ended without \"{wanted}\"");
        }
    }
}
