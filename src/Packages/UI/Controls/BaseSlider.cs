using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>The base of controls with a value from 0 to 1 that is dragged along a track, whichever way the track is turned.</summary>
public abstract class BaseSlider : Element, IHoldable, IChildControlDetectable
{
    public enum Direction { Horizontal = 0, Vertical = 1 }

    public Direction Type;
    public Handle? Handle;

    /// <summary>Raised whenever the value is set, even to the same one.</summary>
    public event Action<float>? Changed;

    private float _value;

    public float Value
    {
        get => _value;
        set
        {
            _value = ValueOnChange(value);
            Changed.Raise(_value);
        }
    }

    public Vector2 HandleOffset => Handle != null ? Handle.TouchOffset : default;
    /// <summary>How far the handle travels, in the slider's own units.</summary>
    public abstract Vector2 ActiveSize { get; }

    protected bool IsVertical => Type == Direction.Vertical;

    public virtual void OnDown(InputPoint point) { }

    public virtual void OnHold(InputPoint point)
    {
        // The track runs along the slider's own x or y, so its rotation in the world is undone.
        var way = Vector3.Transform(new(this.PlaceOf(point) - HandleOffset - Position2D, 0), Quaternion.Inverse(Transform.Rotation));
        var length = Along(ActiveSize) * MathF.Abs(IsVertical ? Transform.WorldScale.Y : Transform.WorldScale.X);
        Value = length > 0 ? ((IsVertical ? way.Y : way.X) / length + 0.5f).Clamp01() : 0;
    }

    public virtual void OnRelease(InputPoint point) { }

    /// <summary>Turns the requested value into the one that holds, and shows it.</summary>
    protected abstract float ValueOnChange(float value);

    protected float Along(Vector2 size) => IsVertical ? size.Y : size.X;

    protected void PlaceHandle(float value)
    {
        if (Handle == null)
            return;
        var place = Along(ActiveSize) * (value.Clamp01() - 0.5f);
        Handle.LocalPosition = IsVertical ? Handle.LocalPosition with { Y = place } : Handle.LocalPosition with { X = place };
    }
}
