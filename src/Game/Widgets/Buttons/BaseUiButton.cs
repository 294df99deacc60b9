namespace Lumora;

/// <summary>What every button of the game does under a finger: it can be felt going down and up, and it clicks.</summary>
public abstract class BaseUiButton : BaseButton, IPressable
{
    [Stored] private HapticType _vibrationDown;
    [Stored] private HapticType _vibrationUp;
    [Stored] private ClickSound _sound;

    /// <summary>The use of the button in which it was pressed last.</summary>
    private CancellationToken _pressed;

    public virtual void OnDown(InputPoint point)
    {
        _pressed = Alive;
        _vibrationDown.Vibrate();
        ClickSoundHelper.Play(_sound);
    }

    public virtual void OnUp(InputPoint point) => _vibrationUp.Vibrate();

    /// <summary>The click may have taken the button's card or page away before the button was back from under the finger.</summary>
    protected override void OnDisable()
    {
        if (!_pressed.IsCancellationRequested)
            return;
        _pressed = default;
        LookReleased();
    }

    /// <summary>At once.</summary>
    private protected virtual void LookReleased() { }
}
