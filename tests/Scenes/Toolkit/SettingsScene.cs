namespace Lumora.Scenes;

/// <summary>The settings popup, made of the toolkit's parts. Its picture is compared with the one that the game should look like.</summary>
public sealed class SettingsScene : TestScene
{
    protected override void Build() => Scene.Load("Trials/Toolkit/Settings");

    public override async Task Play(Player player)
    {
        var sound = (await player.See("Sound/Toggle")).Get<Toggle>()!;
        await player.Tap("Sound/Toggle");
        Expect(!sound.Value, "a tap switches the sound off");
        await player.Drag("Sound/Toggle", "Save");
        Expect(sound.Value, "and a drag that ends somewhere else counts as a tap");
    }
}
