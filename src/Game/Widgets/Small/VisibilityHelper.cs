namespace Lumora;

/// <summary>Raises events when the renderer beside it comes into the view of a camera, and when no camera sees it any more.</summary>
public sealed class VisibilityHelper : Component
{
    public event Action? BecameVisible;
    public event Action? BecameInvisible;

    protected override void OnBecameVisible() => BecameVisible.Raise();
    protected override void OnBecameInvisible() => BecameInvisible.Raise();
}
