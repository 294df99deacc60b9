namespace Lumora.Story;

/// <summary>
/// A scene in which somebody looks through binoculars or a camera. What lies round the lens fills the picture at every shape and zoom.
/// </summary>
public abstract class SceneThroughLens : DefaultEpisodeScene
{
    /// <summary>
    /// What lies round the lens. It is a role of the staging, which says when it is seen, but has its place and size from the camera.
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
