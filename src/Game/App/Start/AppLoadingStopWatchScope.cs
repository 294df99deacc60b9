using System.Diagnostics;
using System.Globalization;

namespace Lumora;

#pragma warning disable RS0030 // The clocks of the game stand still inside a frame.

/// <summary>Logs how many seconds a <c>using</c> block took, and how many have passed since the first such block. It helps to find slow steps of the
/// start.</summary>
public sealed class AppLoadingStopWatchScope(string tag) : IDisposable
{
    private static Stopwatch? _stopwatch;

    private readonly TimeSpan _startTimeSpan = Total;

    private static TimeSpan Total => (_stopwatch ??= Stopwatch.StartNew()).Elapsed;

    public void Dispose()
    {
        var total = Total;
        Log.Warning(string.Create(CultureInfo.InvariantCulture,
            $"[AppLoadingStopWatchScope] [{tag}] duration: {(total - _startTimeSpan).TotalSeconds}, total: {total.TotalSeconds}"));
    }
}
