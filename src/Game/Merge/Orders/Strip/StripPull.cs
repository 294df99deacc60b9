using System.Globalization;

namespace Lumora.Merge;

/// <summary>
/// Sits on the post while something lies behind it. A tap brings that into view; a lamp burns for something new, and what an
/// unseen event gains flies in here.
/// </summary>
public sealed class StripPull : Element, IClickable
{
    /// <summary>From the post's edge to the pull's middle.</summary>
    public const float DistanceToPost = 0.36f;
    private const float GainHeight = 0.8f, GainTime = 0.6f;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private Transform _body = null!;
    [Stored] private SceneObject _lamp = null!, _badge = null!;
    [Stored] private Text _countText = null!, _gainText = null!;

    private bool? _isShown;
    private int _count;
    private Tween? _swelling, _rising;
    private float _gainY;

    public event Action? Clicked;

    /// <summary>So many have something to collect and found no room before the post.</summary>
    public int Count
    {
        get => _count;
        set
        {
            _count = value;
            _badge.SetActive(value > 0);
            _countText.Value = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    public void OnClick()
    {
        Sounds.Click.click.PlaySound();
        Clicked.Raise();
    }

    internal void Stand(float x, bool isShown, bool isLit)
    {
        if (LocalPosition.X != x)
            this.SetLocalPositionX(x);
        if (_lamp.ActiveSelf != isLit)
            _lamp.SetActive(isLit);
        if (_isShown == isShown)
            return;
        var isAnimated = _isShown is not null;
        _isShown = isShown;
        Collider!.Enabled = isShown;
        _animation.Switch(isShown, isAnimated);
    }

    internal void ShowGain(int amount)
    {
        _swelling?.Kill();
        _body.SetLocalScaleXY(1);
        _swelling = new Sequence().Append(_body.DOScaleXY(1.15f, 0.125f)).Append(_body.DOScaleXY(1, 0.125f)).BindTo(this);

        _rising?.Kill();
        _gainText.Value = $"+{amount}";
        _gainText.Object.SetActive(true);
        _gainText.Transform.SetLocalPositionY(_gainY);
        _gainText.Transform.Opacity = 1;
        _rising = new Sequence()
            .Append(_gainText.Transform.MoveLocalYTo(_gainY + GainHeight, GainTime).With(Eases.OutQuad))
            .OnCompleted(() => _gainText.Object.SetActive(false))
            .BindTo(this);
    }

    protected override void OnWake()
    {
        _gainY = _gainText.Transform.LocalPosition.Y;
        _gainText.Object.SetActive(false);
        Count = 0;
    }
}
