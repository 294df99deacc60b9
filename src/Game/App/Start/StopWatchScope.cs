/*
 * Gives each instance its own stopwatch, which runs from construction until disposal writes the
 * time under the caller's id.
 */
using System.Diagnostics;
using System.Globalization;

namespace Lumora;

#pragma warning disable RS0030 // The clocks of the game stand still inside a frame.

/// <summary>Logs how many milliseconds a <c>using</c> block took.</summary>
public sealed class StopWatchScope(string id) : IDisposable
{
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();

    public void Dispose()
    {
        _stopwatch.Stop();
        // Invariant culture keeps the decimal point on every device: 1.5 ms is never logged as
        // "1,5".
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"[StopWatch] {id} - {_stopwatch.Elapsed.TotalMilliseconds}"));
    }
}
