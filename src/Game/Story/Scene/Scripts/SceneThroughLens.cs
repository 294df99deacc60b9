namespace Lumora.Story;

/// <summary>
/// A scene in which somebody looks through binoculars or a camera. What lies round the lens fills the picture at every shape and zoom.
/// </summary>
public abstract class SceneThroughLens : DefaultEpisodeScene
{
    /// <summary>
    /// The figure of everything that surrounds the lens. The staging says when it is shown, and the camera gives it its place and size.
    /// </summary>
    [Stored] private BaseSkeletonStageAnimation _screen = null!;

    public override void Move(Vector2 position)
    {
        base.Move(position);
        if (Performer.IsInTheWings(_screen.Skeleton))
            return;
        var screen = _screen.Transform;
        screen.Position = new(position, screen.Position.Z);
        if (View is { Zoom: > 0 and var zoom })
            screen.LocalScale = new(1 / zoom, 1 / zoom, 1);
    }

    // The photo at the end is taken without the lens.
    protected override void OnStoryCompleted(EpisodeConfig episode)
    {
        base.OnStoryCompleted(episode);
        _screen.Object.SetActive(false);
    }
}
