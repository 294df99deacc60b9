using Engine;

namespace Velmoran.UI;

/// <summary>A list from top to bottom.</summary>
public class VerticalListView : ListView
{
    [Stored] private float _topIndent, _bottomIndent;
    /// <summary>The floating element stops at the indents, not at the bare edges.</summary>
    [Stored] private bool _includeIndentInFloatingElementPositionCalculation = true;

    /// <summary>Free space above the first element, at most half of the list.</summary>
    public float TopIndent { get => _topIndent.Clamp(0, HalfLength); set => _topIndent = value; }
    public float BottomIndent { get => _bottomIndent.Clamp(0, HalfLength); set => _bottomIndent = value; }

    /// <summary>The edges of the content in the container.</summary>
    public float TopItemMaxY => -FirstEdge;
    public float LastItemMinY => -LastEdge;
    public bool TopLimitReached => StartReached;
    public bool BottomLimitReached => EndReached;

    protected sealed override bool IsVertical => true;
    protected sealed override float StartIndent => TopIndent;
    protected sealed override float EndIndent => BottomIndent;

    /// <summary>How far the floating element goes in the world, where the list shrinks and grows with its popup.</summary>
    protected float FloatingElementTopPosition => Bounds.Center.Y + (HalfLength - Kept(TopIndent) - FloatingElement!.Height / 2) * Transform.WorldScale.Y;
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
