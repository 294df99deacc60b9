namespace Lumora;

public sealed class MenuMoveParams : EasedParams
{
    public MenuMoveParams() => _duration = 0.4f;
}

/// <summary>Slides a panel in and out. It remembers the place where the panel was laid out, so it must not be on an object that an anchor moves, but
/// on a child of that.</summary>
public sealed class MenuMove : BaseUiAnimation
{
    [Stored] private Vector3 _hideOffset;
    [Stored] private MenuMoveParams _showParams = new();
    [Stored] private MenuMoveParams _hideParams = new();

    private Vector3? _showPosition;

    // The place is read at first use, because a screen may hide its panels before they were ever active.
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
