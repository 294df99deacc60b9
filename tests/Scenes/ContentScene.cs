namespace Lumora.Scenes;

/// <summary>Loads, places and downloads assets by their address, with troubles to choose.</summary>
public sealed class ContentScene : TestScene
{
    private readonly TrialContent _content = new();

    protected override GameOptions Content => _content.Options();

    protected override void Build() => new SceneObject("Content").Add<ContentPage>();
    protected override void ShowCameras() { }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }
}
