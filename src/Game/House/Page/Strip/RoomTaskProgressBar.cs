namespace Lumora.House;

/// <summary>A bar of any width whose edge sparkles while it grows.</summary>
public sealed class RoomTaskProgressBar : ProgressBar
{
    /// <summary>How much wider the bar's back is than its fill, in units.</summary>
    private const float Rim = 1.1f;

    [Stored] private Image _backImage = null!, _trackImage = null!, _fillImage = null!;
    [Stored] private ParticleSystem _movingVfx = null!;

    private Tween? _tweenerFillMove;

    public void SetSize(float width)
    {
        _fillImage.Size = _trackImage.Size = _fillImage.Size with { X = width };
        _backImage.Size = _backImage.Size with { X = width + Rim };
    }

    public override void SetValue(float value, bool animated)
    {
        var (edge, grows) = (_fillImage.Size.X * (value.Clamp01() - 0.5f), animated && value > Value);
        _tweenerFillMove?.Kill();
        if (grows)
        {
            _movingVfx.Play();
            _tweenerFillMove = _movingVfx.Transform.MoveLocalXTo(edge, Duration);
        }
        else
        {
            _movingVfx.Transform.SetLocalPositionX(edge);
        }
        base.SetValue(value, animated);
    }
}
