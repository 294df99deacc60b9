namespace Lumora;

/// <summary>The base of the game's buttons. It plays haptics when the button is pressed and released, and a click sound.</summary>
public abstract class BaseUiButton : BaseButton, IPressable
{
    [Stored] private HapticType _vibrationDown;
    [Stored] private HapticType _vibrationUp;
    [Stored] private ClickSound _sound;

    /// <summary>The <see cref="Component.Alive"/> token from when the button was last pressed. It is cancelled if the click removed the button's card
    /// or page.</summary>
    private CancellationToken _pressed;

    public virtual void OnDown(InputPoint point)
    {
        _pressed = Alive;
        _vibrationDown.Vibrate();
        ClickSoundHelper.Play(_sound);
    }

    public virtual void OnUp(InputPoint point) => _vibrationUp.Vibrate();

    /// <summary>Restores the normal look if the click removed the button's card or page before the button was released.</summary>
    protected override void OnDisable()
    {
        if (!_pressed.IsCancellationRequested)
            return;
        _pressed = default;
        LookReleased();
    }

    /// <summary>Restores the normal look at once, without an animation.</summary>
    private protected virtual void LookReleased() { }
}
