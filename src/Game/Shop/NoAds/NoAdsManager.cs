using Lumora.Data;
using Lumora.Story;
using Lumora.Tutorials;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Says which product to end ads is on offer, and when its box may open after an interstitial.</summary>
public sealed class NoAdsManager : SingletonCloudSavableDataManager<NoAdsManager, NoAdsManager.NoAdsData>
{
    [ProtoContract]
    public sealed class NoAdsData
    {
        /// <summary>Whether the box has opened at least once.</summary>
        [ProtoMember(1)] public bool IsTriggersOnUnlockReached;
        /// <summary>Whether the box has once opened after an interstitial.</summary>
        [ProtoMember(2)] public bool FirstInterWasShown;
        [ProtoMember(3)] public int CurrentOfferIndex;
        /// <summary>The local time at which the current offer began.</summary>
        [ProtoMember(4)] public DateTime OfferAppearanceTime;
    }

    private static int _countLeft, _timeInterval;
    private static double _lastTime;

    /// <summary>Raised when the end of ads was bought, also for a purchase that was found undelivered.</summary>
    public static event Action<NoAdsProduct>? Purchased;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.NoADSOffer);
    public static bool IsPurchased => ShopDataManager.IsNoAdsPurchased;
    public static bool IsAvailable => IsUnlocked && !IsPurchased;
    public static bool FirstInterShown => Record.FirstInterWasShown;
    public static bool IsShowAvailable => _countLeft < 1 && Clock.RealTime - _lastTime >= _timeInterval && !IsPurchased;

    /// <summary>The product on offer, or null. Reading it starts the hours of the first product, and moves on when a product's hours end.</summary>
    public static NoAdsProduct? Product
    {
        get
        {
            if (!IsAvailable || PurchaseConfig.NoAdsProducts is not [_, ..] products)
                return null;
            var index = Math.Clamp(Record.CurrentOfferIndex, 0, products.Count - 1);
            if (Record.OfferAppearanceTime == default)
                Begin(index = 0);
            else if (index < products.Count - 1 && (Clock.Now - Record.OfferAppearanceTime).TotalHours > products[index].Duration)
                Begin(++index);
            return products[index];
        }
    }

    private static NoAdsData Record => Instance.Data;
    private static NoAdsConfig Config => GameConfig.NoAdsConfig;

    public static void Init()
    {
        if (IsPurchased)
            return;
        PurchaseManager.PurchaseSucceeded += OnPurchaseSucceeded;
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        if (IsUnlocked && Record.IsTriggersOnUnlockReached)
            Arm(Config.InterCountFirstBeforeShow, Config.InterTimeoutFirstBeforeShow);
        else
            FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.NoADSOffer, static () => Arm(Config.InterCountBeforeShowOnUnlock, Config.InterTimeoutBeforeShowOnUnlock));
    }

    /// <summary>Takes over settings from a remote update. The seconds that have passed still count.</summary>
    public static void Reload()
    {
        if (IsUnlocked)
            (_countLeft, _timeInterval) = (Config.InterCountBeforeShowOnUnlock, Config.InterTimeoutBeforeShowOnUnlock);
    }

    public static Task TryShowAfterInter()
    {
        _countLeft--;
        return TryShow(afterInter: true);
    }

    public static Task TryShow(bool afterInter) => IsShowAvailable ? ShowOffer(afterInter) : Task.CompletedTask;

    /// <summary>Opens the offer and waits until it has closed. During a story or a lesson it does not open at all.</summary>
    public static Task ShowOffer(bool afterInter)
    {
        if (StoryManager.IsRunning || TutorialController.IsRunning || BaseMessageBox.Top is NoAdsMessageBox || Product is not { } product)
            return Task.CompletedTask;

        Record.FirstInterWasShown |= afterInter;
        Record.IsTriggersOnUnlockReached = true;
        Instance.Save();
        Arm(Config.InterCountBeforeShow, Config.InterTimeoutBeforeShow);

        var first = PurchaseConfig.NoAdsProducts[0];
        return MessageBoxAsyncManager.OpenAndWaitClose<NoAdsMessageBox>(new NoAdsMessageBox.NoAdsPopupParam
        {
            NoAdsProduct = product,
            OldPrice = first.ReferencePrice == product.ReferencePrice ? "" : first.Price,
            IsUserCaused = !afterInter,
        });
    }

    private static void Arm(int interstitials, int seconds) => (_countLeft, _timeInterval, _lastTime) = (interstitials, seconds, Clock.RealTime);

    private static void Begin(int index)
    {
        (Record.CurrentOfferIndex, Record.OfferAppearanceTime) = (index, Clock.Now);
        Instance.Save();
    }

    private static void OnPurchaseSucceeded(Product product, PurchaseReason reason)
    {
        if (product is NoAdsProduct bought)
            Own(bought);
    }

    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (goods.NoAds)
            Own(PurchaseManager.GetProductByInternalId<NoAdsProduct>(goods.InternalId));
    }

    /// <param name="product">The bought product, or null when the catalogue has dropped it since it was paid.</param>
    private static void Own(NoAdsProduct? product)
    {
        PurchaseManager.PurchaseSucceeded -= OnPurchaseSucceeded;
        PurchaseManager.UndeliveredFound -= OnUndeliveredFound;
        ShopDataManager.OnNoAdsPurchased();
        if (product is not null)
            Purchased.Raise(product);
    }
}
