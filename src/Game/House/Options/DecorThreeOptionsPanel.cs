/*
 * Adds one shared button to the three cards, which takes the selected card's option through
 * ForceClick. The button is visible only outside the default flow, where the cards have no buttons
 * of their own. Its look follows the selection: OnItemSelected dresses it when the selection
 * changes, and DoShow does so for a card that Fill has already selected.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Localization;

namespace Lumora.House;

/// <summary>Three cards to choose from, with one button that acts for the selected card outside the default flow.</summary>
public sealed class DecorThreeOptionsPanel : ThreeOptionsPanel
{
    private const float TextMargin = 0.88f;

    [Stored] private Transform _container = null!, _defaultContainerPosition = null!, _linearFlowContainerPosition = null!;
    [Stored] private BaseButton _selectButton = null!;
    [Stored] private AnimationsSet _buttonAnimation = null!;
    [Stored] private Color _defaultSelectTextColor, _adSelectTextColor;
    [Stored] private Text _selectButtonText = null!;
    [Stored] private Image _selectButtonImage = null!;
    [Stored] private SerializedDictionary<string, Sprite> _selectButtonSprites = [];

    public BaseButton SelectButton => _selectButton;

    public override Task DoShow()
    {
        LayOutForFlow();
        // Fill stores the selected card without using the SelectedItem setter, so OnItemSelected
        // has not run and the button would keep its last look.
        if (SelectedItem != null)
            Dress(SelectedItem.Data);
        return Task.WhenAll(base.DoShow(), SelectedItem != null ? _buttonAnimation.DoShow(0) : Task.CompletedTask);
    }

    public override Task DoHide() => Task.WhenAll(_buttonAnimation.DoHide(0), base.DoHide());

    public override void Hide()
    {
        _buttonAnimation.Hide();
        base.Hide();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _selectButton.Click += () => SelectedItem?.ForceClick();
    }

    /// <summary>
    /// The setter calls this before it stores the new card, so SelectedItem still holds the
    /// previous one here. Use the argument instead.
    /// </summary>
    protected override void OnItemSelected(OptionElement? current)
    {
        _buttonAnimation.DoShow(0).Forget();
        if (current != null)
            Dress(current.Data);
    }

    private void LayOutForFlow()
    {
        _container.LocalPosition = (ConstantsConfig.IsDefaultFlow ? _defaultContainerPosition : _linearFlowContainerPosition).LocalPosition;
        _selectButton.SetVisible(!ConstantsConfig.IsDefaultFlow);
    }

    private void Dress(OptionElementData data)
    {
        // The first match wins, so an owned option reads as plain Select even if it is also an ad.
        // The names picked here are keys of _selectButtonSprites and must exist there.
        var (sprite, price) = data switch
        {
            { IsPurchased: true } => ("Select", ""),
            { IsAd: true } => ("Ad", "  <s=1.15><q=Ad></s>"),
            { Price: < 1 } or { IsFree: true } => ("Select", ""),
            _ => ("Price", string.Create(CultureInfo.InvariantCulture, $" <q={data.Currency}>{data.Price}")),
        };
        _selectButtonImage.Sprite = _selectButtonSprites[sprite];
        _selectButtonText.Value = Texts.Common.Select + price;
        _selectButtonText.Boundary = _selectButtonImage.Size - new Vector2(TextMargin);
        _selectButtonText.OutlineData.Color = sprite == "Ad" ? _adSelectTextColor : _defaultSelectTextColor;
        _selectButtonText.Rebuild();
    }
}
