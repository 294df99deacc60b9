/*
 * Shows the price of sorting the current board, and hides it when there is no currency to pay in.
 */
namespace Lumora.Merge;

/// <summary>The button that sorts the board, with the price for that.</summary>
public sealed class MergeSortButton : AnimatedUiButton
{
    [Stored] private SceneObject _priceContainer = null!;
    [Stored] private Text _priceText = null!;
    [Stored] private Image _currencyImage = null!;

    public void SetData(SortingConfig sortingConfig)
    {
        var currency = sortingConfig.CurrencyOn(GameService.CurrentGameContainer);
        _priceContainer.SetActive(currency != Currency.Unknown);
        // The text and the icon keep their former values while the container is hidden.
        if (currency == Currency.Unknown)
            return;
        _priceText.Value = $"{sortingConfig.Price}";
        _currencyImage.Sprite = currency.Sprite();
    }
}
