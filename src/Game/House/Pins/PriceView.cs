/*
 * Writes a price in the invariant culture, whatever the device's language.
 */
using System.Globalization;

namespace Lumora.House;

public sealed class PriceView : Component
{
    [Stored] private Text _priceText = null!;

    public void SetData(int price) => _priceText.Value = price.ToString(CultureInfo.InvariantCulture);
}
