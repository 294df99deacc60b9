namespace Lumora;

/// <summary>Shrinks what its page cannot do without, on screens lower than 9:16.</summary>
public sealed class LowScreenScale : SafeAreaFit
{
    /// <summary>At 3:4.</summary>
    [Stored] private float _smallest = 0.85f;

    public float Scale => float.Lerp(1, _smallest, LowScreen.Share);

    protected override void Fit(Rect area) => Transform.SetLocalScaleXY(Scale);
}
