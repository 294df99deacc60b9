using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>
/// Reads the remote configuration from the data folder or, if there is none, the one that ships with the game. The file is checked once a second, so
/// that changes take effect while the game runs.
/// </summary>
public sealed class RemoteConfigFile(BridgeWorker worker, PellkitBridgeCallbacks callbacks)
{
    public const string Shipped = "Pellkit/pellkit_remote_config.json";
    /// <summary>The path of the remote configuration within the data folder.</summary>
    public const string Name = $"{PellkitBridge.Folder}/remote_config.json";

    private const double SecondsBetweenLooks = 1;

    private readonly string? _path = DataFolder.Path is { } folder ? Path.GetFullPath(Path.Combine(folder, Name)) : null;
    private double _nextLook = Clock.RealTime + SecondsBetweenLooks;
    /// <summary>The text of the configuration that was read last, whether or not it was valid. Used only by the thread that reads the file.</summary>
    private string? _seen;
    private Action? _look;

    public void DeliverAndWatch()
    {
        worker.Post(() =>
        {
            if (!DeliverOwn())
                callbacks.OnRemoteConfigUpdated(Shipped);
            else
                worker.Answer(MakeSureOfOne);
        });
        if (_path is not null)
            MainThreadHelper.ApplicationUpdate += OnUpdate;
    }

    // The SDK reads the file again, and may find it incomplete while it is being written. The loading of the game waits for a
    // configuration without a limit, so the shipped one is delivered then.
    private void MakeSureOfOne()
    {
        if (!RemoteConfigProvider.IsInitialized)
            callbacks.OnRemoteConfigUpdated(Shipped);
    }

    private void OnUpdate()
    {
        if (Clock.RealTime < _nextLook)
            return;
        _nextLook = Clock.RealTime + SecondsBetweenLooks;
        worker.Post(_look ??= () => DeliverOwn());
    }

    private bool DeliverOwn()
    {
        if (_path is null || PKFiles.ReadText(_path) is not { } text || text == _seen)
            return false;
        _seen = text;
        try
        {
            RemoteConfig.Parse(text);
        }
        catch (JsonException e)
        {
            Complain(e.Message);
            return false;
        }
        callbacks.OnRemoteConfigUpdated(_path);
        return true;
    }

    private void Complain(string reason) => worker.Answer(() => Log.Error($"[Pellkit] {Name} is empty or broken and was left out. {reason}"));
}
