namespace Lumora.House;

/// <summary>Rubbish or damage in a room. It goes in a cloud of dust.</summary>
public sealed class BrokenRoomObject : RoomObject
{
    [Stored] private SpriteRenderer _spriteRenderer = null!;

    private bool _removed;

    /// <summary>Makes the object removable once more, after it was removed. The caller has to show it.</summary>
    public override void Install() => _removed = false;

    public override Task RemoveAsync()
    {
        if (_removed)
            return Task.CompletedTask;
        _removed = true;
        return Task.WhenAll(RoomDust.Play(_spriteRenderer), PlayAnimation(RoomObjectActionType.Remove));
    }

    public override Tween DOFade(float value, float duration, float from) => Fade(_spriteRenderer, value, duration, from);
}
