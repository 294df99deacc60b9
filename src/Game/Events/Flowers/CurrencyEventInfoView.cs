/*
 * Fills in the picture and value for the stored flower level, from the current event's content and
 * rules.
 */
namespace Lumora.Events;

/// <summary>Shows one kind of flower and how much it counts.</summary>
public sealed class CurrencyEventInfoView : Component
{
    [Stored] private int _level;
    [Stored] private Image _icon = null!;
    [Stored] private Text _valueText = null!;

    public void Init()
    {
        if (!CurrencyFarmingEventDataManager.CurrentContent.CurrencySpritesPerLevel.TryGetValue(_level, out var sprite))
            return;
        _icon.Sprite = sprite;
        // A level without a value gives "+0", missing rules give only "+".
        _valueText.Value = $"+{CurrencyFarmingEventDataManager.CurrentConfig?.ValueParams.CurrencyPerLevel.GetValueOrDefault(_level)}";
    }
}
