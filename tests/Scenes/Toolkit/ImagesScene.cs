namespace Lumora.Scenes;

/// <summary>Every way in which pictures are drawn, side by side.</summary>
public sealed class ImagesScene : TestScene
{
    protected override void Build() => Scene.Load("Trials/Toolkit/Images");
}
