/*
 * Keeps the pressed control in _control for the whole press and in _currentControl only while it
 * shows as pressed, so leaving and coming back give OnUp and OnDown in turn.
 */
namespace Velmoran.UI;

/// <summary>Shows a pressed control as released while the pointer is beside it.</summary>
public sealed class PressableHandler : ITouchHandler
{
    private IPressable? _control, _currentControl;

    public void OnDown(InputData data)
    {
        if (_control is not null)
            return;
        _control = data.Control as IPressable;
        Press(data.Point);
    }

    public void OnPress(InputData data)
    {
        if (!ReferenceEquals(data.Control, _currentControl))
            Release(data.Point);
        if (_currentControl is null && ReferenceEquals(data.Control, _control))
            Press(data.Point);
    }

    public void OnUp(InputData data) => Release(data.Point);
    public void OnReset() => _control = _currentControl = null;

    private void Press(InputPoint point)
    {
        _currentControl = _control;
        _currentControl?.OnDown(point);
    }

    private void Release(InputPoint point)
    {
        // Cleared before the call, because OnUp may open a view, which cancels the press and comes
        // back here; the control would then be released twice.
        var pressed = _currentControl;
        _currentControl = null;
        pressed?.OnUp(point);
    }
}
