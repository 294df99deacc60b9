using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>The part of a slider that the finger holds. It stays under the finger where it was touched.</summary>
public sealed class Handle : Element, IHoldable
{
    /// <summary>The least length of the handle, in pixels of the sprite.</summary>
    [Stored] private float _minDimensions;

    /// <summary>Whether a scroll bar may change the length of the handle.</summary>
    public bool AdaptiveSize = true;

    private Vector2 _originDimensions, _originSize;

    /// <summary>The way from the handle's middle to where it was touched. Zero while it is not held.</summary>
    public Vector2 TouchOffset { get; private set; }

    public override Vector2 Size => BoxCollider!.Size;

    public void OnDown(InputPoint point) => TouchOffset = this.PlaceOf(point) - Position2D;
    public void OnHold(InputPoint point) { }
    public void OnRelease(InputPoint point) => TouchOffset = default;

    /// <summary>Makes the handle as long as asked, in units, but never shorter than its least length.</summary>
    public void UpdateSize(float size, BaseSlider.Direction orientation)
    {
        if (Get<FlatSlicedSprite>() is not { } sprite)
            return;
        // Not read in OnWake, because the slider above wakes earlier and may have changed the size by then.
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
