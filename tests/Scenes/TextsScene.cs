namespace Lumora.Scenes;

/// <summary>Every way in which texts are drawn, side by side.</summary>
public sealed class TextsScene : TestScene
{
    protected override void Build() => Scene.Load("Trials/Texts");
    protected override void ShowCameras() { }
}
