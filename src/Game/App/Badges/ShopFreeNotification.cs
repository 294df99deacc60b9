namespace Lumora;

/// <summary>Stands at an edge of the shop's list and points at a free item beyond it.</summary>
public sealed class ShopFreeNotification : Element
{
    private const float TopMargin = 0.15f;
    /// <summary>The distance of the pointer from the side of the list when it stands at the top. It stands on the right and, in Arabic, on the left,
    /// where it covers no titles or prices.</summary>
    private const float SideMargin = 0.68f;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private Text _pointText = null!;

    private float _upPosition, _downPosition, _frame;
    private Sequence? _sequence;

    /// <param name="bounds">The bounds of the shop's list.</param>
    public void Init(Bounds bounds) => (_upPosition, _downPosition, _frame) =
        (bounds.Max.Y - TopMargin, bounds.Min.Y, Font.Language == "ar" ? bounds.Min.X + SideMargin : bounds.Max.X - SideMargin);

    /// <param name="visibleNumber">The number of free items in view. The pointer shows only if it is 0.</param>
    public void UpdateNotification(Element item, int visibleNumber, bool isAboveList)
    {
        if (visibleNumber == 0)
            LocalPosition2D = isAboveList ? new(_frame, _upPosition) : new(item.LocalPosition.X, _downPosition);
        ToggleContainer(visibleNumber == 0);
    }

    public void ToggleContainer(bool isEnabled)
    {
        if (isEnabled)
            Show();
        else
            Hide();
        _animation.SetAnimation(0, "NotificationIdle", loop: true);
    }

    /// <summary>Fades the pointer in. In the upper half of the list it points upwards, and its text stays upright.</summary>
    public void Show()
    {
        var scale = LocalPosition.Y > 0 ? -1 : 1;
        Play(scale, 1, 0.3f, Eases.OutBack).Join(_pointText.Transform.DOScaleXY(scale, 0.3f).With(Eases.OutBack));
    }

    public void Hide() => Play(0, 0, 0.2f, Eases.InBack);

    private Sequence Play(float scale, float alpha, float duration, Ease ease)
    {
        _sequence?.Kill();
        _sequence = new Sequence().Join(Transform.DOScaleXY(scale, duration).With(ease)).Join(_fadeGroup.Fade(alpha, duration, FadeElements.All));
        _sequence.EndWith(this);
        return _sequence;
    }
}
