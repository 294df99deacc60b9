using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// Nola in an episode, in the look that the player gave her. The reactions of her view share the track with the stage's clips, so play them only
/// between the stage's operations.
/// </summary>
[Needs(typeof(StoryNolaView))]
public class NolaStageAnimation : BaseSkeletonStageAnimation
{
    public StoryNolaView NolaView => field ??= Get<StoryNolaView>()!;

    public virtual Task InitSkin() => SkinModificationBuilder.Current.ApplyTo(Skeleton);

    /// <summary>Puts the current look on Nola's figure before the scene is shown.</summary>
    public Task PreloadSkin() => InitSkin();

    /// <summary>Puts a set on Nola. This changes the current look, and not only this figure.</summary>
    public Task SetSkin(SkinSetData skinData)
    {
        skinData.ApplyTo(SkinModificationBuilder.Current);
        return SkinModificationBuilder.Current.ApplyTo(Skeleton);
    }
}
