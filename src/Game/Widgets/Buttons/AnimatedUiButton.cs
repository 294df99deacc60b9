namespace Lumora;

/// <summary>A button with an animation for being pressed. The hidden state of that animation is the pressed look.</summary>
public class AnimatedUiButton : BaseUiButton
{
    [Stored] private BaseUiAnimation _animation = null!;

    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        _animation.DoHide(0).Forget();
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        _animation.DoShow(0).Forget();
    }

    private protected override void LookReleased() => _animation.Show();

    protected override void OnDestroy() => _animation.Hide();
}
