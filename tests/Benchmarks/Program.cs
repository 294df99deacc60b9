using System.Diagnostics;
using BenchmarkDotNet.Running;

namespace Benchmarks;

/// <summary>
/// Without arguments: every measure in a few seconds, as one table. With arguments (such as --filter *) the same
/// measures run under BenchmarkDotNet, which takes minutes and tells small differences apart.
/// </summary>
internal static class Program
{
    private static readonly TimeSpan LongEnough = TimeSpan.FromMilliseconds(10);

    private static void Main(string[] args)
    {
        if (args.Length > 0)
        {
            BenchmarkSwitcher.FromTypes([typeof(Benchmark)]).Run(args);
            return;
        }

        Console.WriteLine($"{"",-64}{"µs",10}{"bytes",10}");
        foreach (var measure in Measures.All)
        {
            using var trial = measure.Begin();
            var (time, bytes) = Try(trial.Step);
            Console.WriteLine($"{measure.Name,-64}{time,10:0.00}{bytes,10}");
        }
    }

    private static (double Microseconds, long Bytes) Try(Action step)
    {
        var count = 1;
        while (Time(step, count) < LongEnough)
            count *= 2;

        var best = TimeSpan.MaxValue;
        long bytes = 0;
        for (var round = 0; round < 20; round++)
        {
            // The compiler's second tier arrives meanwhile.
            if (round < 5)
                Thread.Sleep(120);
            var before = GC.GetAllocatedBytesForCurrentThread();
            var time = Time(step, count);
            bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / count;
            best = time < best ? time : best;
        }
        return (best.TotalMicroseconds / count, bytes);
    }

    private static TimeSpan Time(Action step, int count)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < count; i++)
            step();
        return Stopwatch.GetElapsedTime(start);
    }
}
