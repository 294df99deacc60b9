namespace Lumora.House;

/// <summary>An object that comes and goes along with a task, and raises no dust.</summary>
public sealed class TemporaryRoomObject : RoomObject
{
    [Stored] private SpriteRenderer _spriteRenderer = null!;

    private bool _removed;

    public override void Install() => InstallAsync().Forget();

    public override Task InstallAsync()
    {
        _removed = false;
        return base.InstallAsync();
    }

    public override Task RemoveAsync()
    {
        if (_removed)
            return Task.CompletedTask;
        _removed = true;
        return PlayAnimation(RoomObjectActionType.Remove);
    }

    public override Tween DOFade(float value, float duration, float from) => Fade(_spriteRenderer, value, duration, from);
}
