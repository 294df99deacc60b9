namespace Lumora.MiniGames;

/// <summary>A bar that fills as the player advances. A face at the end of the fill gets happier on the way.</summary>
public sealed class GoalProgressBar : Element
{
    private const float Least = 0.1f;

    /// <summary>The faces, in the order of the fill from which they are shown.</summary>
    [Stored] private SmileParam[] _smileParams = [];
    /// <summary>The picture of the bar's fill. When the bar is full, the fill has the same middle as the bar.</summary>
    [Stored] private SpriteRenderer _fillImage = null!;
    [Stored] private Image _smileIcon = null!;
    [Stored] private Transform _smileContainer = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private float _value, _width;
    private int _smileIndex = -1;
    private Tween? _valueTween;

    /// <summary>The fill that is shown. A new value is reached in an animation.</summary>
    public float Value
    {
        get => _value;
        set
        {
            var target = value.Clamp01();
            if (IsShown(target))
                return;
            _valueTween?.Kill();
            _valueTween = Tween.Float(() => _value, v => ApplyValue(v, animated: true), target, 0.25f).BindTo(this);
        }
    }

    public float FillWidth => _width >= 1 ? _width : _width = _fillImage.Size.X;

    public void Init()
    {
        _valueTween?.Kill();
        // Two values are applied, so that the bar is redrawn whatever it showed before.
        ApplyValue(1, animated: false);
        ApplyValue(0, animated: false);
        _animation.Hide();
    }

    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    /// <summary>Shows a fill at once. It is never less than a tenth.</summary>
    public void ApplyValue(float value, bool animated)
    {
        value = Math.Clamp(value, Least, 1);
        if (IsShown(value))
            return;
        var width = FillWidth;
        _value = value;
        _fillImage.Size = _fillImage.Size with { X = width * value };
        _smileContainer.SetLocalPositionX(width * (value - 0.5f));
        ShowFace(Math.Max(0, Array.FindLastIndex(_smileParams, face => face.Value <= value)), animated);
    }

    private void ShowFace(int index, bool animated)
    {
        if (index == _smileIndex || index >= _smileParams.Length)
            return;
        _smileIndex = index;
        _smileIcon.Sprite = _smileParams[index].Smile;
        _smileIcon.SetNativeSize();
        if (animated)
            _smileIcon.Transform.Change();
    }

    private bool IsShown(float value) => MathF.Abs(value - _value) < 1e-6f;
}
