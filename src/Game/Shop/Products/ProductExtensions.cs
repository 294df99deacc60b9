/*
 * Joins a product's store id and price text for analytics.
 */
namespace Lumora.Shop;

public static class ProductExtensions
{
    public static string ToAnalyticsString(this Product product) => $"productId: {product.Id}, price: {product.Price}";
}
