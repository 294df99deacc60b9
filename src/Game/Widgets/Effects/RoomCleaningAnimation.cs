namespace Lumora;

/// <summary>The cloud of dust and foam over an object in a room while it is cleaned. It is taken from the recycler.</summary>
public sealed class RoomCleaningAnimation : Element, IRecyclable
{
    public enum RoomCleaningAnimationType { Small = 0, Big = 1 }

    private const float Spare = 1.05f;
    private const float LargestScale = 2;
    /// <summary>The least distance from the edges of the screen at scale 1, in units of the world.</summary>
    private const float Margin = 1.3f;

    [Stored] private SkeletonAnimation _animation = null!;
    /// <summary>The size of the area that the cloud covers at scale 1.</summary>
    [Stored] private Vector2 _size;
    [Stored] private string _smallAnimationName = "";
    [Stored] private string _bigAnimationName = "";

    /// <summary>Returns the scale at which the cloud covers an object. It is never below 1.</summary>
    public float GetScale(Bounds objectBounds)
    {
        var share = Math.Max(objectBounds.Size.X / _size.X, objectBounds.Size.Y / _size.Y);
        return share > 1 ? Math.Min(share * Spare, LargestScale) : 1;
    }

    public Task PlayAndRelease(Vector3 targetPosition, Bounds objectBounds, RoomCleaningAnimationType animationType)
    {
        var clip = animationType switch
        {
            RoomCleaningAnimationType.Small => _smallAnimationName,
            RoomCleaningAnimationType.Big => _bigAnimationName,
            _ => throw new ArgumentOutOfRangeException(nameof(animationType), animationType, null),
        };
        var scale = GetScale(objectBounds);
        Scale = new(scale, scale, 1);
        Position = new(OnScreen(targetPosition.AsVector2(), Margin * scale), targetPosition.Z - 5);
        return Play(clip, Alive).DoneWith(Alive);
    }

    private Vector2 OnScreen(Vector2 place, float margin)
    {
        if (Camera == null)
            return place;
        var view = Camera.GetBounds();
        return Vector2.Max(Vector2.Min(place, view.Max.AsVector2() - new Vector2(margin)), view.Min.AsVector2() + new Vector2(margin));
    }

    private async Task Play(string clip, CancellationToken alive)
    {
        await _animation.Play(clip, alive);
        Recycler.Release(this);
    }
}
