using System.Diagnostics;
using Engine.Desktop;
using Lumora.Playthrough;

namespace Lumora.Benchmarks;

/// <summary>Starts a published program in a window, each time as a new player, and times the lines of its log.</summary>
internal static class ProgramStart
{
    private const int Starts = 7;

    private static readonly (string Line, double? Aim)[] Marks = [(LaunchPicture.ShownLine, 500), (LoadingPage.MainPageLine, 2000), (LoadingPage.EndLine, null)];

    public static void Run(string program)
    {
        var starts = Enumerable.Range(0, Starts).Select(_ => Start(program)).ToArray();
        Figures.Heading("Milliseconds since the process began");
        foreach (var (index, (line, aim)) in Marks.Index())
            Figures.Row(line, starts.Select(times => Math.Round(times[index])), aim);
    }

    private static double[] Start(string program)
    {
        using var folder = new ScratchFolder();
        var watch = Stopwatch.StartNew();
        using var process = Process.Start(new ProcessStartInfo(program, ["--data", folder.Path, "--size", "540x960", "--frames", "3000"]) { RedirectStandardError = true })!;
        try
        {
            return [.. Marks.Select(mark => TimeOf(mark.Line))];
        }
        finally
        {
            process.Kill();
            process.WaitForExit();
        }

        double TimeOf(string wanted)
        {
            while (process.StandardError.ReadLine() is { } line)
                if (line == wanted)
                    return watch.Elapsed.TotalMilliseconds;
            throw new InvalidOperationException($"{program} ended without \"{wanted}\"");
        }
    }
}
