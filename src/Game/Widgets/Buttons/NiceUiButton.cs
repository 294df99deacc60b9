/*
 * Tweens the scale of a container on press and release, after the base class has done its haptics
 * and sound.
 */
namespace Lumora;

/// <summary>A button that shrinks slightly while it is pressed.</summary>
public class NiceUiButton : BaseUiButton
{
    [Stored] private Transform _container = null!;

    public Transform Container { get => _container; set => _container = value; }

    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        Resize(0.9f, 0.2f);
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        Resize(1, 0.15f);
    }

    private protected override void LookReleased() => _container.SetLocalScaleXY(1);

    protected override void OnDestroy() => _container.KillTweens();

    private void Resize(float scale, float duration)
    {
        // A tap shorter than 0.2 seconds is released while the container still shrinks; without
        // this, both tweens would set the scale.
        _container.KillTweens();
        _container.DOScaleXY(scale, duration);
    }
}
