using Lumora.Data;

namespace Lumora.Playthrough;

/// <summary>Gives a handset a server, which is under <see cref="Siege"/> while she plays. In the end her data folder is lost, and she must get everything back.</summary>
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

    /// <summary>Between two launches. The result is for the line of figures.</summary>
    public string LoseAndRestore()
    {
        var siege = _siege.End();
        // Nothing is forced: what her last visit left goes out by itself.
        var before = LookAtHome(_handset, savePeriods: 1.5);
        _siege.Restart();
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

    /// <summary>One launch, in which she only looks. After a whole save period the cloud has what she owns.</summary>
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
