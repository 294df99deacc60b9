using Lumora.Data;

namespace Lumora.Playthrough;

/// <summary>Gives a handset a server that is under <see cref="Siege"/> during the play. In the end the data folder is lost, and the cloud must bring
/// everything back.</summary>
public sealed class CloudTrial : IDisposable
{
    public const string DeviceIdFile = "device-id";
    private const double Patience = 60;

    private readonly ScratchFolder _folder = new();
    private readonly Handset _handset;
    private readonly Siege _siege;

    public CloudTrial(Handset handset, int seed)
    {
        _handset = handset;
        _siege = new(_folder.Path, seed);
        handset.Server = _siege.Login;
    }

    /// <summary>Loses the data folder and restores the game from the cloud, between two launches. Returns a text for the line of figures.</summary>
    public string LoseAndRestore()
    {
        var siege = _siege.End();
        // Nothing is forced: what the last visit has left to send goes out by itself.
        var before = LookAtHome(_handset, savePeriods: 1.5);
        _siege.Restart();
        _handset.Files = new() { [DeviceIdFile] = _handset.Files[DeviceIdFile] };

        // Each request takes a frame. In long frames the loading would end before the check, and the offer would wait for the board.
        _handset.FrameLength = 1 / 60.0;
        _handset.Launch();
        _handset.Play(static async () =>
        {
            await WaitFor(static () => SensiblePlayer.Facing is CloudSavePopup, "The cloud save was not offered");
            await new Player().Tap("Take");
            await WaitFor(static () => Application.IsQuitAsked, "The cloud save was not restored");
        });
        _handset.Close();

        return before.LostIn(LookAtHome(_handset, savePeriods: 0), damagedFile: null) is [_, ..] lost
            ? throw new Finding($"The cloud save has not brought back: {string.Join(", ", lost)}")
            : $"all {before.Items.Count} belongings came back from the cloud; {siege}";
    }

    public void Dispose()
    {
        _siege.Dispose();
        _folder.Dispose();
    }

    private static async Task WaitFor(Func<bool> condition, string finding)
    {
        await Wait.Until(() => condition() || Clock.RealTime > Patience, Game.Running);
        if (!condition())
            throw new Finding(finding);
    }

    /// <summary>Launches the game, in which the player only looks. After a whole save period the cloud has everything that the player owns.</summary>
    public static Belongings LookAtHome(Handset handset, double savePeriods)
    {
        handset.Launch();
        handset.Play(async () =>
        {
            await WaitFor(BasePage.IsOpened<MainPage>, "The main page has not come");
            await Wait.Seconds(savePeriods * ConstantsConfig.SavePeriod, Game.Running);
        });
        var belongings = Belongings.Read(isActing: false);
        handset.Close();
        return belongings;
    }
}
