using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Switches for testers, such as one that skips ads. This class also reports exceptions from anywhere in the game.</summary>
public sealed class DebugService
{
    /// <summary>The shortest time in seconds between two reported exceptions. It limits the reports of a fault that occurs in every frame.</summary>
    private const double SecondsBetweenExceptions = 6;

    private static DebugService? _instance;

    private readonly PKThreadService _threads = PKThreadService.Instance;
    private double _lastException = double.NegativeInfinity;

    public static DebugService Instance => _instance ??= new();

    /// <summary>Whether rewarded videos are skipped for testing: each counts as available and watched, and none is shown.</summary>
    public static bool RewardedDisabled { get; set; }
    /// <summary>Whether interstitials are skipped for testing: each counts as available and closed, and none is shown.</summary>
    public static bool InterstitialDisabled { get; set; }

    /// <summary>A text that is added to every reported exception.</summary>
    public string? ExceptionContext { get; set; }

    public void OnLogWritten(LogEntry entry)
    {
        if (entry.Level == LogLevel.Exception)
            Report(entry.Text, entry.Stack);
    }

    private void Report(string message, string? stackTrace) => _threads.RunOnMainThread(() =>
    {
        if (!Game.IsRunning || Clock.RealTime - _lastException < SecondsBetweenExceptions)
            return;
        _lastException = Clock.RealTime;
        var record = new { message, stackTrace, scene = Scene.Active.Name, context = ExceptionContext };
        PKUtils.HandleError($"[DebugService]: exception: {JsonConvert.SerializeObject(record)}");
    });
}
