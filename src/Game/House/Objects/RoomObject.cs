namespace Lumora.House;

/// <summary>The kind of a room's object, which decides how it comes and goes.</summary>
public enum RoomObjectType { Flat = 0, Hanging = 1, Heavy = 2, Light = 3 }

public enum RoomObjectActionType { Change = 0, Install = 1, Remove = 2 }

/// <summary>Something in a room that a task takes away, brings or changes. Its position should be its middle.</summary>
public abstract class RoomObject : Component
{
    public RoomObjectType Type;
    /// <summary>Whether the object only fades, as walls, floors and light do.</summary>
    public bool StaysInPlace;

    private RoomObjectAnimator? _roomObjectAnimator;

    public virtual bool HasBase => false;

    public virtual void Install() => PlayAnimation(RoomObjectActionType.Install).Forget();
    public virtual Task InstallAsync() => PlayAnimation(RoomObjectActionType.Install);
    public void Remove() => RemoveAsync().Forget();
    public virtual Task RemoveAsync() => Task.CompletedTask;
    public void Change() => ChangeAsync().Forget();

    public Task ChangeAsync()
    {
        var play = PlayAnimation(RoomObjectActionType.Change);
        DOFade(1, 0, 1);
        return play;
    }

    public void SetActive(bool value) => Object.SetActive(value);
    public void InstallInBackground() => SetActive(true);
    public void RemoveInBackground() => SetActive(false);

    /// <summary>Fades the object to an alpha in the given seconds. The alpha is set to <paramref name="from"/> at once.</summary>
    public abstract Tween DOFade(float value, float duration, float from);

    /// <summary>Plays the movement of an action. The task also ends, without an error, when a newer movement replaces it or the room goes.</summary>
    public async Task PlayAnimation(RoomObjectActionType type)
    {
        GiveAnimatorBack();
        if (Recycler.Get<RoomObjectAnimator>() is not { } animator)
            return;
        _roomObjectAnimator = animator;
        // A newer movement may be given the very same animator, so only the token of this use tells whether it is still this one's.
        var use = animator.Alive;
        try
        {
            await animator.PlayAsync(this, type);
        }
        finally
        {
            if (!use.IsCancellationRequested)
                GiveAnimatorBack();
        }
    }

    protected static Tween Fade(SpriteRenderer sprite, float value, float duration, float from)
    {
        sprite.Color = sprite.Color with { A = from };
        return sprite.DOFade(value, duration);
    }

    private void GiveAnimatorBack()
    {
        var animator = _roomObjectAnimator;
        _roomObjectAnimator = null;
        if (animator == null)
            return;
        animator.Cancel();
        Recycler.Release(animator);
    }
}
