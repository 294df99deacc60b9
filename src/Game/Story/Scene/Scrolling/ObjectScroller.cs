namespace Lumora.Story;

/// <summary>Moves its object through a box around the parent's origin. The object's picture repeats after the width of that box.</summary>
public sealed class ObjectScroller : BaseScroller
{
    [Stored] private Vector2 _bound;

    private Vector2 _halfSize;

    protected override void OnWake() => _halfSize = _bound * 0.5f;
    protected override void OnUpdate() => Scroll(Transform, Vector2.Zero, _halfSize);
}
