namespace Lumora.Merge;

/// <summary>The order strip reaches from one edge of the screen to the other, however much the stage around it has shrunk. The post stands at the left one.</summary>
public sealed class StripEnds : SafeAreaFit
{
    [Stored] private Transform _left = null!, _right = null!, _post = null!;

    public event Action? Fitted;

    protected override void Fit(Rect area)
    {
        var scale = MergeStage.ScaleIn(area);
        _left.SetLocalPositionX(area.X / scale);
        _right.SetLocalPositionX(area.MaxX / scale);
        _post.SetLocalPositionX(area.X / scale);
        Fitted.Raise();
    }
}
