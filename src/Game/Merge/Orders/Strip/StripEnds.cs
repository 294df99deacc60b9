namespace Lumora.Merge;

/// <summary>Stretches the order strip over the whole width of the screen, even where the board below it is scaled down.</summary>
public sealed class StripEnds : SafeAreaFit
{
    /// <summary>
    /// The space between the order strip and the edges of the screen, in units of the strip. The reward tags of the last card reach into it.
    /// </summary>
    private const float EndRoom = 0.15f;

    [Stored] private Transform _left = null!, _right = null!, _post = null!;

    public event Action? Fitted;

    protected override void Fit(Rect area)
    {
        var scale = MergeStage.ScaleIn(area);
        _left.SetLocalPositionX(area.X / scale + EndRoom);
        _right.SetLocalPositionX(area.MaxX / scale - EndRoom);
        _post.SetLocalPositionX(area.X / scale);
        Fitted.Raise();
    }
}
