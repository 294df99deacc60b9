namespace Lumora.Shop;

/// <summary>Shrinks the column of offer buttons where it would reach the menu.</summary>
public sealed class OfferColumnFit : SafeAreaFit
{
    [Stored] private VerticalLayout _layout = null!;
    /// <summary>Of the screen's height: what the bars take above the column, and the menu below it.</summary>
    [Stored] private float _taken;

    public void Refresh() => Fit();

    protected override void Fit(Rect area)
    {
        var needed = _layout.Elements.Sum(button => button.Height + _layout.Space);
        Transform.SetLocalScaleXY(needed > 0 ? Math.Clamp((area.Height - _taken) / needed, 0.1f, 1) : 1);
    }
}
