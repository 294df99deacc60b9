using Lumora.Data;

namespace Lumora.Playthrough;

/// <summary>Gives a handset a server. In the end that server is killed and her data folder lost, and she must get everything back.</summary>
public sealed class CloudTrial : IDisposable
{
    private const string DeviceIdFile = "device-id";
    private const double Patience = 60;

    private readonly ScratchFolder _folder = new();
    private readonly Handset _handset;
    private ServerProcess _server;

    public CloudTrial(Handset handset)
    {
        _handset = handset;
        _server = new(_folder.Path);
        handset.Server = _server.Login;
    }

    /// <summary>Between two launches. The result is for the line of figures.</summary>
    public string LoseAndRestore()
    {
        // Nothing is forced: what her last visit left goes out by itself.
        var before = LookAtHome(savePeriods: 1.5);
        _server.Dispose();
        _server = new(_folder.Path);
        _handset.Server = _server.Login;
        _handset.Files = new() { [DeviceIdFile] = _handset.Files[DeviceIdFile] };

        // Each request takes a frame. In long ones the loading would be over before the check, and the offer wait for the board.
        _handset.FrameLength = 1 / 60.0;
        _handset.Launch();
        _handset.Play(static async () =>
        {
            await WaitFor(static () => SensiblePlayer.Facing is CloudSavePopup, "The cloud save was not offered");
            await new Player().Tap("Take");
            await WaitFor(static () => Application.IsQuitAsked, "The cloud save was not restored");
        });
        _handset.Close();

        return before.LostIn(LookAtHome(savePeriods: 0), damagedFile: null) is [_, ..] lost
            ? throw new Finding($"The cloud save has not brought back: {string.Join(", ", lost)}")
            : $"all {before.Items.Count} belongings came back from the cloud";
    }

    public void Dispose()
    {
        _server.Dispose();
        _folder.Dispose();
    }

    private static async Task WaitFor(Func<bool> condition, string finding)
    {
        await Wait.Until(() => condition() || Clock.RealTime > Patience, Game.Running);
        if (!condition())
            throw new Finding(finding);
    }

    private Belongings LookAtHome(double savePeriods)
    {
        _handset.Launch();
        _handset.Play(async () =>
        {
            await WaitFor(BasePage.IsOpened<MainPage>, "The main page has not come");
            await Wait.Seconds(savePeriods * ConstantsConfig.SavePeriod, Game.Running);
        });
        var belongings = Belongings.Read(isActing: false);
        _handset.Close();
        return belongings;
    }
}
