using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>One size for a control in a template: its picture takes it, its label and its touch area follow.</summary>
public sealed class ControlSize : Component, ISized
{
    [Stored] private Image _image = null!;
    /// <summary>A second picture, such as what fills a bar.</summary>
    [Stored] private Image? _fill;
    [Stored] private Text? _label;
    [Stored] private BoxCollider2D? _collider;
    /// <summary>What the label leaves free, on both sides together.</summary>
    [Stored] private Vector2 _margin;

    public Vector2 Size
    {
        get => _image.Size;
        set
        {
            _image.Size = value;
            if (_fill != null)
                _fill.Size = value;
            if (_label != null)
                _label.Boundary = value - _margin;
            if (_collider != null)
                _collider.Size = value;
        }
    }
}
