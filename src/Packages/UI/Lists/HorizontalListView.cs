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

    /// <summary>How far the floating element goes in the world.</summary>
    protected float FloatingElementLeftPosition => Bounds.Min.X + LeftIndent + FloatingElement!.Width / 2;
    protected float FloatingElementRightPosition => Bounds.Max.X - RightIndent - FloatingElement!.Width / 2;

    protected override void UpdateFloatingElementPosition()
    {
        if (FloatingElement == null)
            return;
        var home = FloatingElementPositionInContainer;
        FloatingElement.Position = new(home.X.Clamp(FloatingElementLeftPosition, FloatingElementRightPosition), home.Y, home.Z + FloatingElementOffsetByZ);
    }
}
