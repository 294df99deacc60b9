using System.Globalization;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>
/// Sells what costs money. A desktop has no store, so this is a test store: it asks in the game's own window, and whoever confirms gets the goods for
/// nothing.
/// </summary>
public static class PurchaseManager
{
    private static readonly Dictionary<string, Product> ById = [], ByInternalId = [];
    private static bool _isAsking;

    /// <summary>Raised when prices are known: at the start, and for the new products of every remote configuration.</summary>
    public static event Action? PricesKnown;
    public static event Action<Product, PurchaseReason>? PurchaseStarted;
    /// <summary>Raised when a purchase has succeeded, before the buyer's own code goes on. What handlers save is written with the goods.</summary>
    public static event Action<Product, PurchaseReason>? PurchaseSucceeded;
    /// <summary>Raised at every end of a purchase, also when it is cancelled or fails.</summary>
    public static event Action<Product, PurchaseResult, PurchaseReason>? PurchaseCompleted;
    /// <summary>
    /// Raised in place of <see cref="PurchaseSucceeded"/> for each purchase that an earlier run left paid and undelivered, when all managers are
    /// ready. Its currencies and tokens come by letter. A feature takes the rest, and saves inside the call.
    /// </summary>
    public static event Action<PurchaseDataManager.DeferredProduct>? UndeliveredFound;

    /// <summary>The products of the catalogue, one for each id.</summary>
    public static IReadOnlyCollection<Product> Products => ById.Values;

    /// <summary>Reads the catalogue, at the start and after every remote configuration, before anybody asks for a product.</summary>
    public static void Init()
    {
        PurchaseConfig.Init();
        ById.Clear();
        ByInternalId.Clear();
        foreach (var product in PurchaseConfig.Products.Where(HasId))
        {
            ById[product.Id] = ByInternalId[product.InternalId] = product;
            product.Price = PriceText(product);
        }
        PricesKnown.Raise();
    }

    /// <summary>Finds a product by its id and class, or a derived class. If two have the same id, it is the later one.</summary>
    public static T? GetProduct<T>(string? id) where T : Product => ById.GetValueOrDefault(id ?? "") as T;
    public static T? GetProductByInternalId<T>(string? internalId) where T : Product => ByInternalId.GetValueOrDefault(internalId ?? "") as T;

    /// <summary>
    /// Sells a product. Await it without a token, since the selling view may close meanwhile. After a success hand the goods over before the next
    /// wait: the purchase counts as delivered with this frame's saves.
    /// </summary>
    public static async Task<PurchaseResult> Purchase(Product product, PurchaseReason reason)
    {
        PurchaseStarted.Raise(product, reason);
        var error = !HasId(product) ? PurchaseError.ProductUnavailable : _isAsking ? PurchaseError.UserCancelled : await Ask(product);
        if (error == PurchaseError.None)
            error = TakePayment(product);

        var result = new PurchaseResult(error == PurchaseError.None ? product : null, error);
        if (result.IsSuccess)
            PurchaseSucceeded.Raise(product, reason);
        PurchaseCompleted.RaiseEach(handler => handler(product, result, reason));
        return result;
    }

    /// <summary>Hands over what earlier runs left undelivered. Called once in a run of the game, when every feature listens.</summary>
    public static void DeliverLeftovers()
    {
        foreach (var payment in StoreLedger.Instance.Data.Payments.ToArray())
        {
            StoreLedger.Instance.Finish(payment);
            PurchaseDataManager.Record(payment.Info);
            if (payment.Goods.CurrencySlots.Count + payment.Goods.Slots.Count > 0)
                PurchaseDataManager.AddDeferredProduct(payment.Info.Id, payment.Goods);
            UndeliveredFound.Raise(payment.Goods);
        }

        foreach (var (id, owed) in PurchaseDataManager.Instance.Data.DeferredProducts)
            foreach (var goods in owed)
                foreach (var board in goods.Slots.Select(static slot => slot.GameId).Union(goods.CurrencySlots.Select(static slot => slot.GameId)))
                    DeferredProductsAction.DeferredProducts.Add(new(
                        [.. goods.Slots.Where(slot => slot.GameId == board).Select(slot => new MailPopup.TokenReward(slot.TokenType, slot.Level, slot.Amount, board))],
                        [.. goods.CurrencySlots.Where(slot => slot.GameId == board).Select(slot => new MailPopup.CurrencyReward(slot.Currency, slot.Amount, board))],
                        Delivered: () => PurchaseDataManager.NoteDelivered(id, goods, board)));
    }

    internal static string PriceText(Product product) => string.Create(CultureInfo.InvariantCulture, $"${product.ReferencePrice:0.00}");

    private static bool HasId(Product product) => !string.IsNullOrEmpty(product.Id);

    private static Task<PurchaseError> Ask(Product product)
    {
        var answer = new TaskCompletionSource<PurchaseError>();
        var screen = SdkScreen.Open(StoreDialog.Address, isConfirmed =>
        {
            _isAsking = false;
            answer.SetResult(isConfirmed ? PurchaseError.None : PurchaseError.UserCancelled);
        });
        if (screen is not StoreDialog dialog)
            return Task.FromResult(PurchaseError.Failed);
        _isAsking = true;
        dialog.Show(product);
        return answer.Task.WaitAsync(Game.Running);
    }

    private static PurchaseError TakePayment(Product product)
    {
        var trouble = DebugVariables.NextPurchase;
        DebugVariables.NextPurchase = PurchaseTrouble.None;
        if (trouble == PurchaseTrouble.Fails || StoreLedger.Instance.TryAdd(product) is not { } payment)
            return PurchaseError.Failed;
        if (trouble == PurchaseTrouble.Undelivered)
            return PurchaseError.PaymentInterrupted;
        StoreLedger.Instance.Finish(payment);
        return PurchaseError.None;
    }
}
