namespace Lumora.Story;

/// <summary>Somebody looks through binoculars or a camera. What lies round the lens fills the picture at every shape and zoom.</summary>
public abstract class SceneThroughLens : DefaultEpisodeScene
{
    /// <summary>A role of the staging, which says when it is seen. Its place and size are the camera's.</summary>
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

    // The photo at the end is taken without it.
    protected override void OnStoryCompleted(EpisodeConfig episode)
    {
        base.OnStoryCompleted(episode);
        _screen.Object.SetActive(false);
    }
}
