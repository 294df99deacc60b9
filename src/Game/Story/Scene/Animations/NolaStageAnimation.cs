using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The heroine in an episode, in the look that the player gave her. Her view's reactions share the track with the stage's
/// clips, so they belong between the stage's operations.
/// </summary>
[Needs(typeof(StoryNolaView))]
public class NolaStageAnimation : BaseSkeletonStageAnimation
{
    public StoryNolaView NolaView => field ??= Get<StoryNolaView>()!;

    public virtual Task InitSkin() => SkinModificationBuilder.Current.ApplyTo(Skeleton);

    /// <summary>The scene is shown only afterwards.</summary>
    public Task PreloadSkin() => InitSkin();

    /// <summary>Changes the current look, not only this figure.</summary>
    public Task SetSkin(SkinSetData skinData)
    {
        skinData.ApplyTo(SkinModificationBuilder.Current);
        return SkinModificationBuilder.Current.ApplyTo(Skeleton);
    }
}
