using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>Switches for testers, and the way from an exception anywhere in the game to the SDK's error event.</summary>
public sealed class DebugService
{
    /// <summary>A fault in every frame must not flood the reports.</summary>
    private const double SecondsBetweenExceptions = 6;

    private static DebugService? _instance;

    private readonly PKThreadService _threads = PKThreadService.Instance;
    private double _lastException = double.NegativeInfinity;

    public static DebugService Instance => _instance ??= new();

    /// <summary>Ads of the kind count as available and as watched, and none is shown.</summary>
    public static bool RewardedDisabled { get; set; }
    /// <inheritdoc cref="RewardedDisabled"/>
    public static bool InterstitialDisabled { get; set; }

    /// <summary>Goes out with every reported exception.</summary>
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
