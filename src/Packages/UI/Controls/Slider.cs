using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A slider that may snap to even steps and stretches a sprite up to its handle.</summary>
public sealed class Slider : BaseSlider
{
    /// <summary>The number of even steps that the value snaps to. 0 lets it take any value.</summary>
    [Stored] private int _anchorsCount;

    public FlatSlicedSprite? ProgressSprite;

    private Vector2 _originDimensions;

    public float Step => 1f / _anchorsCount;
    public override Vector2 ActiveSize => BoxCollider!.Size;

    public float GetNearestAnchor(float value) => MathF.Ceiling(value * _anchorsCount - 0.5f) / _anchorsCount;

    protected override void OnWake()
    {
        if (ProgressSprite != null)
            _originDimensions = ProgressSprite.dimensions;
        UpdateElements(Value);
    }

    protected override float ValueOnChange(float value)
    {
        value = value.Clamp01();
        if (_anchorsCount != 0)
            value = GetNearestAnchor(value);
        UpdateElements(value);
        return value;
    }

    private void UpdateElements(float value)
    {
        PlaceHandle(value);
        if (ProgressSprite != null && ProgressSprite.CurrentSprite is not null)
            ProgressSprite.dimensions = _originDimensions * (IsVertical ? new Vector2(1, value) : new(value, 1));
    }
}
