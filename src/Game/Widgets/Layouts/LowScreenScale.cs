namespace Lumora;

/// <summary>Shrinks controls that a page needs on screens lower than 9:16.</summary>
public sealed class LowScreenScale : SafeAreaFit
{
    /// <summary>The scale at 3:4.</summary>
    [Stored] private float _smallest = 0.85f;

    public float Scale => float.Lerp(1, _smallest, LowScreen.Share);

    protected override void Fit(Rect area) => Transform.SetLocalScaleXY(Scale);
}
