using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Sizes a control in a template as a whole: the picture takes the size, the label and the touch area follow.</summary>
public sealed class ControlSize : Component, ISized
{
    [Stored] private Image _image = null!;
    /// <summary>A second picture that takes the size, such as the filling of a bar.</summary>
    [Stored] private Image? _fill;
    [Stored] private Text? _label;
    [Stored] private BoxCollider2D? _collider;
    /// <summary>How much smaller than the picture the room for the label is, in units.</summary>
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
