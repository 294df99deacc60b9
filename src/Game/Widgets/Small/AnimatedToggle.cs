namespace Lumora;

/// <summary>A toggle with an animation, whose shown state means "on".</summary>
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

    /// <summary>Sets the value at once, without raising <see cref="ValueChanged"/>.</summary>
    public void ForceSetValue(bool value)
    {
        _value = value;
        ForceUpdateView();
    }

    /// <summary>Sets the value and plays the animation even if nothing changes, without raising <see cref="ValueChanged"/>.</summary>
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
