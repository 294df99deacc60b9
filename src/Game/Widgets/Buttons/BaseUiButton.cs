using Engine;
using Lumora;
using Velmoran;
using Velmoran.UI;

/// <summary>What every button of the game does under a finger: it can be felt going down and up, and it clicks.</summary>
public abstract class BaseUiButton : BaseButton, IPressable
{
    [Stored] private HapticType _vibrationDown;
    [Stored] private HapticType _vibrationUp;
    [Stored] private ClickSound _sound;

    public virtual void OnDown(InputPoint point)
    {
        _vibrationDown.Vibrate();
        ClickSoundHelper.Play(_sound);
    }

    public virtual void OnUp(InputPoint point) => _vibrationUp.Vibrate();
}
