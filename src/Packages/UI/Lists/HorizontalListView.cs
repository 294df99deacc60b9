using Engine;

namespace Velmoran.UI;

/// <summary>A list from left to right.</summary>
public class HorizontalListView : ListView
{
    [Stored] private float _leftIndent, _rightIndent;

    /// <summary>The free space before the first element in units, at most half of the list.</summary>
    public float LeftIndent { get => _leftIndent.Clamp(0, HalfLength); set => _leftIndent = value; }
    public float RightIndent { get => _rightIndent.Clamp(0, HalfLength); set => _rightIndent = value; }

    /// <summary>The left edge of the first element in the container.</summary>
    public float LeftItemMinX => FirstEdge;
    /// <summary>The right edge of the last element in the container.</summary>
    public float RightItemMax => LastEdge;
    public bool LeftLimitReached => StartReached;
    public bool RightLimitReached => EndReached;

    protected sealed override bool IsVertical => false;
    protected sealed override float StartIndent => LeftIndent;
    protected sealed override float EndIndent => RightIndent;

    /// <summary>How far left the floating element goes in the world. The scale counts, because the list grows and shrinks with its popup.</summary>
    protected float FloatingElementLeftPosition => Bounds.Center.X - (HalfLength - LeftIndent - FloatingElement!.Width / 2) * Transform.WorldScale.X;
    /// <summary>How far right the floating element goes in the world.</summary>
    protected float FloatingElementRightPosition => Bounds.Center.X + (HalfLength - RightIndent - FloatingElement!.Width / 2) * Transform.WorldScale.X;

    protected override void UpdateFloatingElementPosition()
    {
        if (FloatingElement == null)
            return;
        var home = FloatingElementPositionInContainer;
        FloatingElement.Position = new(home.X.Clamp(FloatingElementLeftPosition, FloatingElementRightPosition), home.Y, home.Z + FloatingElementOffsetByZ);
    }
}
