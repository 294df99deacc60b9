/*
 * Fills a grid with one pooled picture for each product in the token's config; the base class
 * sizes the box from the grid.
 */
namespace Lumora.Merge;

/// <summary>The tooltip of a generator or chest, with everything that can come out of it.</summary>
public sealed class TokenInfoTooltipParentFlow : TokenInfoTooltipBaseFlow
{
    [Stored] private GridLayout _iconsLayout = null!;

    public static bool CanBeShown(TokenData token) => ProductsOf(token).Length > 0;

    /// <summary>
    /// Fill only adds to the grid, so this has to run before it.
    /// </summary>
    public override void Clear() => _iconsLayout.Clear(MergePool.Release);

    protected override Vector2 Fill(TokenData token)
    {
        foreach (var product in ProductsOf(token))
        {
            var element = MergePool.Get<TokenInfoTooltipElement>("TokenInfoTooltipElement")!;
            element.LoadIcon(product.Item.Type, product.Item.Level, 1);
            _iconsLayout.Add(element);
        }
        return _iconsLayout.Size;
    }

    /// <summary>
    /// A missing config, or one that is no producer, gives an empty array, which makes CanBeShown
    /// false.
    /// </summary>
    private static ChildItem[] ProductsOf(TokenData token) => (TokensConfig.GetConfig(token.Type, token.Level) as IProducerConfig)?.ChildItems ?? [];
}
