using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The name, amount and price of a currency pack that costs money or gems.</summary>
public sealed class CurrencyPackPanel : Component
{
    private const float ShineDelay = 3;

    [Stored] private BaseButton _button = null!;
    [Stored] private Text _labelName = null!, _labelAmount = null!, _labelPrice = null!;
    [Stored] private ShinyImageAnimation _buttonShine = null!;

    private CurrencyPackProduct _product = null!;

    public BaseButton Button => _button;

    /// <summary>The price of a pack in gems, or null if it costs money. Energy costs as much as the board's next refill.</summary>
    public static int? GetGemsPrice(CurrencyPackProduct pack) => pack.Currency switch
    {
        Currency.Energy or Currency.EventEnergy => GameService.CurrentGameContainer.MergeDataManager.EnergyController.EnergyPurchasePrice,
        Currency.Bucks when ConstantsConfig.ReplaceBucksForDollarsWithBucksForGems => (int)pack.ReferencePrice,
        _ => null,
    };

    public void SetUp(CurrencyPackProduct product, bool startShine)
    {
        _product = product;
        _labelName.Value = product.Name;
        _labelAmount.ShowAmount(product.Amount, product.Currency);
        UpdatePrice();
        if (startShine)
            StartShine();
    }

    public void UpdatePrice()
    {
        if (GetGemsPrice(_product) is { } gems)
            _labelPrice.ShowPrice(gems, Currency.Gems);
        else
            _labelPrice.Value = _product.Price;
    }

    public void StartShine() => _buttonShine.StartShine(ShineDelay);

    public void StopShine()
    {
        _buttonShine.StopShine();
        _buttonShine.Reset();
    }
}
