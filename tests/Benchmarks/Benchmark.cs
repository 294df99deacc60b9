/*
 * Runs each entry of Measures.All under BenchmarkDotNet: setup begins a trial, the timed method
 * calls its step, and cleanup disposes its game.
 */
using BenchmarkDotNet.Attributes;

namespace Lumora.Benchmarks;

[InProcess, MemoryDiagnoser]
public class Benchmark
{
    private Trial _trial = null!;

    public static IEnumerable<Measure> All => Measures.All;

    [ParamsSource(nameof(All))]
    public Measure Measure { get; set; } = null!;

    [GlobalSetup]
    public void Begin() => _trial = Measure.Begin();

    [GlobalCleanup]
    public void End() => _trial.Dispose();

    [Benchmark]
    public void Step() => _trial.Step();
}
