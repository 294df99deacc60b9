using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A switch whose knob is tapped or dragged from its left end (off) to its right one (on).</summary>
public class Toggle : Element, IHoldable, ICancelable
{
    private const float DragDistance = 0.5f;

    /// <summary>Raised whenever the value is set, even to the same one.</summary>
    public event Action<bool>? Changed;

    public ToggleIndicator Indicator = null!;

    /// <summary>The object that is shown under the knob while the toggle is on.</summary>
    [Stored] private SceneObject? _onLook;
    /// <summary>The object that is shown under the knob while the toggle is off.</summary>
    [Stored] private SceneObject? _offLook;
    [Stored] private bool _value;

    private Vector2 _indicatorPositionOnTouch, _touchDownPosition, _touchPosition;
    private bool _isTouchDragged;

    public bool Value
    {
        get => _value;
        set
        {
            _value = value;
            ShowValue();
            Changed.Raise(value);
        }
    }

    public float LeftBorder => -RightBorder;
    // The collider's own width, not the one in the world, because a popup sets its toggles while it is still growing.
    public float RightBorder => (BoxCollider!.Size.X - Indicator.SizeX) / 2;

    public virtual void OnDown(InputPoint point)
    {
        _indicatorPositionOnTouch = Indicator.LocalPosition2D;
        _touchPosition = _touchDownPosition = this.PlaceOf(point);
        _isTouchDragged = false;
    }

    public virtual void OnHold(InputPoint point)
    {
        _isTouchDragged |= _touchPosition.X - _touchDownPosition.X > DragDistance;
        _touchPosition = this.PlaceOf(point);
        Indicator.SetPosition(this, _touchPosition.X + _indicatorPositionOnTouch.X - _touchDownPosition.X);
    }

    public virtual void OnRelease(InputPoint point)
    {
        var isOn = Indicator.LocalPosition.X >= 0;
        if (!_isTouchDragged)
            Value = !Value;
        else if (isOn != Value)
            Value = isOn;
        else
            ShowValue();
    }

    /// <summary>Puts the knob back. The release that follows switches nothing.</summary>
    public virtual void OnCancel()
    {
        _isTouchDragged = true;
        ShowValue();
    }

    protected override void OnWake() => ShowValue();

    private void ShowValue()
    {
        Indicator.MoveTo(_value ? RightBorder : LeftBorder);
        if (_onLook != null)
            _onLook.SetActive(_value);
        if (_offLook != null)
            _offLook.SetActive(!_value);
    }
}
