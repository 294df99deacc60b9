using System.Diagnostics;
using BenchmarkDotNet.Running;
using Lumora.Benchmarks;
using Lumora.Playthrough;
using Velmoran;

/// <summary>Without arguments it prints every measure in a few seconds, as one table. With arguments (such as --filter *) the same measures run under
/// BenchmarkDotNet, which takes minutes and tells small differences apart. "frames", "home", "travel", "shop", "album", "cartoons", "memory", "hear"
/// and "start PROGRAM" measure the whole game, "server" its server, and "sounds" the recipes.</summary>
internal static class Program
{
    private static readonly TimeSpan LongEnough = TimeSpan.FromMilliseconds(1);

    private static void Main(string[] args)
    {
        // Lessons would hold the player up.
        Handset.IsOwnerTaught = true;
        Action run = args switch
        {
            [] => PrintTable,
            ["frames"] => PlayedFrames.Run,
            ["home"] => PlayedFrames.StandingHome,
            ["travel"] => static () => Travel.Run(1080, []),
            ["travel", var width, .. var stories] => () => Travel.Run(int.Parse(width), stories),
            ["shop"] => static () => ShopOpening.Run(onBoard: false),
            ["shop", "board"] => static () => ShopOpening.Run(onBoard: true),
            ["album"] => AlbumOpening.Run,
            ["sounds", .. var words] => () => SoundTable.Print(words),
            ["hear"] => static () => HeardGame.Run(null),
            ["hear", var folder] => () => HeardGame.Run(folder),
            ["cartoons"] => CartoonPlay.Run,
            ["server"] => ServerLoad.Run,
            ["server", "attack"] => ServerLoad.RunAttack,
            ["memory"] => LongPlay.Run,
            ["start", var program] => () => ProgramStart.Run(program, saves: null),
            ["start", var program, var saves] => () => ProgramStart.Run(program, saves),
            _ => () => BenchmarkSwitcher.FromTypes([typeof(Benchmark)]).Run(args),
        };
        run();
    }

    private static void PrintTable()
    {
        Console.WriteLine($"{"",-64}{"µs",10}{"bytes",10}{"draws",8}");
        foreach (var measure in Measures.All)
        {
            using var trial = measure.Begin();
            var (time, bytes) = Try(trial.Step);
            Console.WriteLine($"{measure.Name,-64}{time,10:0.00}{bytes,10}{Engine.Game.Current.Options.Gpu?.DrawCalls,8}");
        }
    }

    private static (double Microseconds, long Bytes) Try(Action step)
    {
        // The runtime compiles busy code again, and better, a moment later.
        for (var warmUp = 0; warmUp < 5; warmUp++)
        {
            Time(step, 40);
            Thread.Sleep(120);
        }
        var count = 1;
        while (Enumerable.Range(0, 5).Min(_ => Time(step, count)) < LongEnough)
            count *= 2;

        // Many short rounds are timed, and the one in the middle counts, because a busy machine interrupts some of them.
        const int Rounds = 200;
        var times = new TimeSpan[Rounds];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var round = 0; round < Rounds; round++)
            times[round] = Time(step, count);
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / (Rounds * count);
        Array.Sort(times);
        return (times[Rounds / 2].TotalMicroseconds / count, bytes);
    }

    private static TimeSpan Time(Action step, int count)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < count; i++)
            step();
        return Stopwatch.GetElapsedTime(start);
    }
}
