namespace Lumora;

/// <summary>An event that can be held back while many things change, and is then raised once.</summary>
public sealed class StateChangedEvent
{
    private bool _isInvokeRequired;
    private bool _isInvokeAllowed = true;

    public event Action? Event;

    public bool IsInvokeAllowed
    {
        set
        {
            if (value == _isInvokeAllowed)
                return;
            _isInvokeAllowed = value;
            if (!_isInvokeRequired)
                return;
            _isInvokeRequired = false;
            Event.Raise();
        }
    }

    public void Invoke()
    {
        if (_isInvokeAllowed)
            Event.Raise();
        else
            _isInvokeRequired = true;
    }
}
