/*
 * Adds the object's world position to one ribbon in each late update in which it moved. The ribbon
 * is then trimmed to Length and the mesh marked stale, to be rebuilt when Geometry is next read.
 * Switching clears the ribbon and restarts from the current position.
 */
using System.Numerics;

namespace Engine;

/// <summary>Draws a ribbon behind its object as it moves.</summary>
public sealed class TrailRenderer : RibbonRenderer
{
    /// <summary>Off, the ribbon runs out and no new one begins.</summary>
    public bool Emitting = true;
    /// <summary>In units.</summary>
    public float Width = 0.5f;
    public Color Color = Color.White;

    private readonly Ribbon[] _ribbon = [new()];
    private Vector3 _place;
    private double _now;

    protected internal override bool IsInWorldSpace => true;

    private protected override ReadOnlySpan<Ribbon> Ribbons => _ribbon;

    public override void Clear()
    {
        _ribbon[0].Clear();
        _place = Transform.Position;
        MarkStepped();
    }

    internal override void OnSwitched(bool on)
    {
        base.OnSwitched(on);
        Clear();
    }

    protected override void OnLateUpdate()
    {
        var ribbon = _ribbon[0];
        var place = Transform.Position;
        var hasMoved = place != _place;
        if (!hasMoved && ribbon.Count == 0)
            return;
        if (hasMoved && Emitting)
        {
            // A new ribbon starts at the last frame's place and time, because a single point draws
            // nothing.
            if (ribbon.Count == 0)
                ribbon.Add(_place, _now, Length);
            ribbon.Add(place, _now + Clock.Delta, Length);
        }
        _now += Clock.Delta;
        // Runs without movement too, so a resting object's ribbon shrinks until it is empty.
        ribbon.Trim(_now - Length);
        _place = place;
        MarkStepped();
    }

    private protected override (float Width, Color Tint) LookOf(int ribbon) => (Width, Color);
}
