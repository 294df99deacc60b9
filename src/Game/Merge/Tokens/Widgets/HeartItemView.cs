namespace Lumora.Merge;

/// <summary>One of an obstacle's hearts. It breaks in two when the obstacle gets what it asked for.</summary>
public sealed class HeartItemView : ListElement
{
    private const float BreakTime = 0.2f, BreakWay = 0.05f;

    [Stored] private Image _heartIcon = null!, _leftHeartIcon = null!, _rightHeartIcon = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private Transform _brokenHeartContainer = null!;

    private float _leftHeartStartPos, _rightHeartStartPos;

    public FadeGroup FadeGroup => _fadeGroup;

    /// <summary>Resets the heart to be whole and opaque when it is used again.</summary>
    public void Init()
    {
        KillTweens();
        _leftHeartIcon.SetLocalPositionX(_leftHeartStartPos);
        _rightHeartIcon.SetLocalPositionX(_rightHeartStartPos);
        _fadeGroup.SetAlpha(1);
        ShowBroken(false);
    }

    public Tween PlayHeartBreaking()
    {
        ShowBroken(true);
        return new Sequence()
            .Append(_leftHeartIcon.Transform.MoveLocalXTo(_leftHeartStartPos - BreakWay, BreakTime))
            .Join(_rightHeartIcon.Transform.MoveLocalXTo(_rightHeartStartPos + BreakWay, BreakTime))
            .Join(_fadeGroup.Fade(0, BreakTime, FadeElements.All))
            .BindTo(this);
    }

    protected override void OnWake() =>
        (_leftHeartStartPos, _rightHeartStartPos) = (_leftHeartIcon.Transform.LocalPosition.X, _rightHeartIcon.Transform.LocalPosition.X);

    private void ShowBroken(bool isBroken)
    {
        _heartIcon.Object.SetActive(!isBroken);
        _brokenHeartContainer.Object.SetActive(isBroken);
    }
}
