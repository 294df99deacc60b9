using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Lumora.Benchmarks;

/// <summary>How long this thread has had a processor: the time of a frame without its waits and a busy machine's interruptions.</summary>
internal static class ThreadTime
{
    private const int ThreadClock = 3;

    /// <summary>The time in milliseconds. Only Linux counts finely enough; elsewhere this is the time that has passed.</summary>
    public static double Milliseconds => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out Reading time);

    private readonly record struct Reading(long Seconds, long Nanoseconds);
}
