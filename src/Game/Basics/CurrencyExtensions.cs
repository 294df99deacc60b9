/*
 * Assigns currencies to report categories, which GameResource and ICurrency expose, and shortens
 * amounts for display by integer division, so 123,999 becomes "123k".
 */
using System.Globalization;

namespace Lumora;

public static partial class CurrencyExtensions
{
    /// <summary>
    /// Unknown and numbers above BPPoint throw, so a currency added after it needs a case here.
    /// </summary>
    public static CurrencyCategory GetCategory(this Currency currency) => currency switch
    {
        Currency.Gems => CurrencyCategory.Hard,
        Currency.Bucks => CurrencyCategory.Soft,
        >= Currency.Stars and <= Currency.BPPoint => CurrencyCategory.None,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    /// <summary>Writes an amount, shortened to thousands from 100,000 on, such as "123k".</summary>
    public static string GetCurrencyAmountDisplayText(int amount) =>
        amount < 100_000 ? amount.ToString(CultureInfo.InvariantCulture) : $"{amount / 1000}k";
}
