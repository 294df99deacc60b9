using Engine;

namespace Velmoran.UI;

/// <summary>A list from top to bottom.</summary>
public class VerticalListView : ListView
{
    [Stored] private float _topIndent, _bottomIndent;
    /// <summary>Whether the floating element stops at the indents, in place of the bare edges.</summary>
    [Stored] private bool _includeIndentInFloatingElementPositionCalculation = true;

    /// <summary>The free space above the first element in units, at most half of the list.</summary>
    public float TopIndent { get => _topIndent.Clamp(0, HalfLength); set => _topIndent = value; }
    public float BottomIndent { get => _bottomIndent.Clamp(0, HalfLength); set => _bottomIndent = value; }

    /// <summary>The upper edge of the first element in the container.</summary>
    public float TopItemMaxY => -FirstEdge;
    /// <summary>The lower edge of the last element in the container.</summary>
    public float LastItemMinY => -LastEdge;
    public bool TopLimitReached => StartReached;
    public bool BottomLimitReached => EndReached;

    protected sealed override bool IsVertical => true;
    protected sealed override float StartIndent => TopIndent;
    protected sealed override float EndIndent => BottomIndent;

    /// <summary>How far up the floating element goes in the world. The scale counts, because the list grows and shrinks with its popup.</summary>
    protected float FloatingElementTopPosition => Bounds.Center.Y + (HalfLength - Kept(TopIndent) - FloatingElement!.Height / 2) * Transform.WorldScale.Y;
    /// <summary>How far down the floating element goes in the world.</summary>
    protected float FloatingElementBottomPosition => Bounds.Center.Y - (HalfLength - Kept(BottomIndent) - FloatingElement!.Height / 2) * Transform.WorldScale.Y;

    protected override void UpdateFloatingElementPosition()
    {
        if (FloatingElement == null)
            return;
        var home = FloatingElementPositionInContainer;
        FloatingElement.Position = new(home.X, home.Y.Clamp(FloatingElementBottomPosition, FloatingElementTopPosition), home.Z + FloatingElementOffsetByZ);
    }

    private float Kept(float indent) => _includeIndentInFloatingElementPositionCalculation ? indent : 0;
}
