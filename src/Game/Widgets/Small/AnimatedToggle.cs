namespace Lumora;

/// <summary>A switch whose "on" is the shown state of an animation.</summary>
public sealed class AnimatedToggle : Component
{
    [Stored] private BaseButton _button = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private bool _value;

    public event Action<bool>? ValueChanged;

    public bool Value
    {
        get => _value;
        set
        {
            if (value == _value)
                return;
            DoForceSetValue(value);
            ValueChanged.Raise(value);
        }
    }

    /// <summary>At once, and tells nobody.</summary>
    public void ForceSetValue(bool value)
    {
        _value = value;
        ForceUpdateView();
    }

    /// <summary>Plays the animation even when nothing changes, and tells nobody.</summary>
    public void DoForceSetValue(bool value)
    {
        _value = value;
        _animation.Switch(value, animated: true);
    }

    public void ForceUpdateView()
    {
        if (_value)
            _animation.Show();
        else
            _animation.Hide();
    }

    protected override void OnWake()
    {
        ForceUpdateView();
        _button.Click += () => Value = !Value;
    }
}
