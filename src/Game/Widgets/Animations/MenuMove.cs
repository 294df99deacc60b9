namespace Lumora;

public sealed class MenuMoveParams : EasedParams
{
    public MenuMoveParams() => _duration = 0.4f;
}

/// <summary>
/// Slides a panel to and from the place where it was laid out, which it learns once. So it stands on a child of
/// what an anchor moves, never beside the anchor.
/// </summary>
public sealed class MenuMove : BaseUiAnimation
{
    [Stored] private Vector3 _hideOffset;
    [Stored] private MenuMoveParams _showParams = new();
    [Stored] private MenuMoveParams _hideParams = new();

    private Vector3? _showPosition;

    // A screen may hide its panels before they were ever active.
    private Vector3 ShowPosition => _showPosition ??= Transform.LocalPosition;
    private Vector3 HidePosition => ShowPosition + _hideOffset;

    public override void Show() => Put(ShowPosition);
    public override void Hide() => Put(HidePosition);
    public override Task DoShow(float delay) => After(delay, alive => Move(ShowPosition, _showParams, alive));
    public override Task DoHide(float delay) => After(delay, alive => Move(HidePosition, _hideParams, alive));

    protected override void OnWake() => _ = ShowPosition;

    private void Put(Vector3 place)
    {
        Transform.KillTweens();
        Transform.LocalPosition = place;
    }

    private Task Move(Vector3 place, MenuMoveParams settings, CancellationToken alive)
    {
        Transform.KillTweens();
        return Transform.MoveLocalTo(place, settings.Duration).After(settings.Delay).With(settings.Ease).Ended(alive);
    }
}
