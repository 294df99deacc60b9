using System.Numerics;

namespace Velmoran.UI;

/// <summary>Clicks when the pointer is lifted over the control, unless a list has carried the control away meanwhile.</summary>
public sealed class ClickableHandler : ITouchHandler
{
    // How far the control itself may move during a press that still clicks, in units of the world.
    private const float HorizontalDragDetectionOffset = 0.5f;
    private const float VerticalDragDetectionOffset = 0.5f;

    private IClickable? _control;
    private Vector3 _positionOnDown;
    private bool _isHorizontalTouchDragged, _isVerticalTouchDragged;
    private int _frame;

    public bool IsTouchDragged => _isHorizontalTouchDragged || _isVerticalTouchDragged;

    public void OnDown(InputData data)
    {
        _control ??= data.Control as IClickable;
        if (_control is null)
            return;
        if (DoubleClick.IsMeantForAnother(_control))
        {
            _control = null;
            return;
        }
        _positionOnDown = _control.GetPosition();
        _frame = data.Point.Frame;
    }

    public void OnPress(InputData data)
    {
        if (_control is null)
            return;
        var way = Vector3.Abs(_control.GetPosition() - _positionOnDown);
        _isHorizontalTouchDragged |= way.X > HorizontalDragDetectionOffset;
        _isVerticalTouchDragged |= way.Y > VerticalDragDetectionOffset;
    }

    public void OnUp(InputData data)
    {
        if (_control is not null && ReferenceEquals(data.Control, _control) && !IsTouchDragged
            && (data.Point.Frame != _frame || Config.AllowOneFrameClick))
        {
            DoubleClick.Note(_control, data.Point);
            _control.OnClick();
        }
    }

    public void OnReset()
    {
        _control = null;
        _isHorizontalTouchDragged = _isVerticalTouchDragged = false;
    }
}
