namespace Lumora.Story;

/// <summary>The heroine in an episode, in the look that the player gave her.</summary>
public class NolaStageAnimation : BaseSkeletonStageAnimation
{
    public virtual Task InitSkin() => Task.CompletedTask; //LATER2

    public Task PreloadSkin() => InitSkin();
}
