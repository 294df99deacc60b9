namespace Lumora.Merge;

/// <summary>
/// What order cards and the chain box need of the shop's token sale, which the game does not have yet: nothing is on
/// sale. The text in each question is the id of a board. When the sale comes, its callers ask it directly and this goes.
/// </summary>
public static class TokenSaleSeams
{
    public static Func<string, TokenType, int, bool> IsTokenOnSale { get; set; } = (_, _, _) => false;
    /// <summary>Sold out.</summary>
    public static Func<string, TokenType, int, bool> IsTokenPurchased { get; set; } = (_, _, _) => true;
    public static Func<string, TokenType, int, (Currency Currency, int Price)> GetTokenPrice { get; set; } = (_, type, level) => (Currency.Gems, TokenHelper.GetPrice(type, level));
    public static Action<string, TokenType, int> OnTokenItemPurchased { get; set; } = (_, _, _) => { };

    /// <summary>Local time.</summary>
    public static DateTime NextTokensRefreshTime { get; set; }
    /// <summary>Minutes from one refresh to the next.</summary>
    public static int TokensCategoryCooldown { get; set; } = 1;
}
