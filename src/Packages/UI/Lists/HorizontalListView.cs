using Engine;

namespace Velmoran.UI;

/// <summary>A list from left to right.</summary>
public class HorizontalListView : ListView
{
    [Stored] private float _leftIndent, _rightIndent;

    /// <summary>Free space before the first element, at most half of the list.</summary>
    public float LeftIndent { get => _leftIndent.Clamp(0, HalfLength); set => _leftIndent = value; }
    public float RightIndent { get => _rightIndent.Clamp(0, HalfLength); set => _rightIndent = value; }

    /// <summary>The edges of the content in the container.</summary>
    public float LeftItemMinX => FirstEdge;
    public float RightItemMax => LastEdge;
    public bool LeftLimitReached => StartReached;
    public bool RightLimitReached => EndReached;

    protected sealed override bool IsVertical => false;
    protected sealed override float StartIndent => LeftIndent;
    protected sealed override float EndIndent => RightIndent;

    /// <summary>How far the floating element goes in the world, where the list shrinks and grows with its popup.</summary>
    protected float FloatingElementLeftPosition => Bounds.Center.X - (HalfLength - LeftIndent - FloatingElement!.Width / 2) * Transform.WorldScale.X;
    protected float FloatingElementRightPosition => Bounds.Center.X + (HalfLength - RightIndent - FloatingElement!.Width / 2) * Transform.WorldScale.X;

    protected override void UpdateFloatingElementPosition()
    {
        if (FloatingElement == null)
            return;
        var home = FloatingElementPositionInContainer;
        FloatingElement.Position = new(home.X.Clamp(FloatingElementLeftPosition, FloatingElementRightPosition), home.Y, home.Z + FloatingElementOffsetByZ);
    }
}
