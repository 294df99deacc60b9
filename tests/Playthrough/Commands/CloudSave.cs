namespace Lumora.Playthrough;

/// <summary>A server that holds a late evening's game, for a device that has an older one.</summary>
public sealed class CloudSave : IDisposable
{
    private readonly ScratchFolder _folder = new();
    private readonly ServerProcess _server;
    private readonly byte[] _device;

    public CloudSave(SavedDay late, int seed)
    {
        _server = new(_folder.Path);
        using var handset = new Handset(seed) { Server = _server.Login, Files = new(late.Files), Now = late.Now.AddHours(1) };
        CloudTrial.LookAtHome(handset, savePeriods: 1.5);
        _device = handset.Files[CloudTrial.DeviceIdFile];
    }

    public (string Address, string Key) Login => _server.Login;

    public SavedDay OnItsDevice(SavedDay older) => older with { Files = new(older.Files) { [CloudTrial.DeviceIdFile] = _device } };

    public void Dispose()
    {
        _server.Dispose();
        _folder.Dispose();
    }
}
