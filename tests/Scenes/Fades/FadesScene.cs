namespace Lumora.Scenes;

/// <summary>Fades, punches, shakes and cross-fades by key press; also the storage alert, the update banner and the frame rate.</summary>
public sealed class FadesScene : TestScene
{
    protected override void Build() => Resources.Load<SceneObject>("Trials/Fades/Board")!.Copy();

    public override async Task Play(Player player)
    {
        var table = Scene.FindAll<FadesTable>().Single();
        foreach (var key in table.Keys)
        {
            Player.Press(key);
            await Wait.Seconds(0.4, Game.Running);
        }
        await Wait.Seconds(1, Game.Running);
        Expect(Alert.Open.Count == 1, "one alert about the storage");
        Alert.Open[0].Choose(0);
        Expect(player.Find("Fresh tea") is not null, "the new words");
        Expect(player.Find("CrossFade") is null, "no copies left behind");
        await player.Tap("Restart");
        await Wait.Seconds(0.5, Game.Running);
        Expect(player.Find("UpdateBanner") is null, "no banner after the tap");
    }
}
