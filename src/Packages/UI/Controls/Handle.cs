using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>What the finger holds of a slider. It stays under the finger where it was touched.</summary>
public sealed class Handle : Element, IHoldable
{
    /// <summary>The least length in pixels of the sprite.</summary>
    [Stored] private float _minDimensions;

    /// <summary>Whether a scroll bar may change its length.</summary>
    public bool AdaptiveSize = true;

    private Vector2 _originDimensions, _originSize;

    /// <summary>From the handle's middle to where it was touched. Zero while it is not held.</summary>
    public Vector2 TouchOffset { get; private set; }

    public override Vector2 Size => BoxCollider!.Size;

    public void OnDown(InputPoint point) => TouchOffset = this.PlaceOf(point) - Position2D;
    public void OnHold(InputPoint point) { }
    public void OnRelease(InputPoint point) => TouchOffset = default;

    /// <summary>Makes it as long as asked, in units, but never shorter than its least length.</summary>
    public void UpdateSize(float size, BaseSlider.Direction orientation)
    {
        if (Get<FlatSlicedSprite>() is not { } sprite)
            return;
        // Not when it wakes: the slider above it wakes earlier.
        if (_originSize == default)
            (_originDimensions, _originSize) = (sprite.dimensions, Size);
        var pixelSize = 1 / (sprite.CurrentSprite?.Sprite.PixelsPerUnit ?? 1);
        var length = MathF.Max(size, _minDimensions * pixelSize);
        var isVertical = orientation == BaseSlider.Direction.Vertical;
        sprite.dimensions = isVertical ? _originDimensions with { Y = length / pixelSize } : _originDimensions with { X = length / pixelSize };
        BoxCollider!.Size = isVertical ? _originSize with { Y = length } : _originSize with { X = length };
        RecalculateBounds();
    }
}
