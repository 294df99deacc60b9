using Lumora.Data;

namespace Lumora.Shop;

/// <summary>Watches the game for the moment of one kind of offer, and decides when that offer shows itself.</summary>
public abstract class BaseSpecialOfferTrigger : IDisposable
{
    private readonly string _featureName;
    private int _moreEnergyPopupShowCount;

    /// <summary>With its feature open it starts here, before any runner listens.</summary>
    protected BaseSpecialOfferTrigger(ISpecialOfferDataManager dataManager, string featureName)
    {
        (DataManager, _featureName) = (dataManager, featureName);
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(featureName))
            OnFeatureUnlocked(featureName);
        else
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    public event Action? Triggered;
    /// <summary>What the offer was made for is over.</summary>
    public event Action? Elapsed;

    public abstract ShopTriggerType TriggerType { get; }
    /// <summary>After a window that ended while the game was closed, the rest counts from the start of the game.</summary>
    public virtual bool PerSession => false;

    public ISpecialOfferDataManager DataManager { get; }
    /// <summary>Its feature is open.</summary>
    public bool Available { get; private set; }
    public bool IsTriggered { get; private set; }
    /// <summary>The last one that was live. It stays through the rest.</summary>
    public SpecialOfferProduct? AvailableProduct { get; private set; }

    protected bool HasRecord => DataManager.GetTriggerData(TriggerType) is not null;

    public virtual void OnAvailableProduct(SpecialOfferProduct product)
    {
        (AvailableProduct, IsTriggered) = (product, true);
        SpecialOffersConfig.DownloadCover(product.CoverId);
    }

    /// <summary>As often as it can be bought.</summary>
    public virtual void OnProductPurchased() { }

    /// <summary>Stops listening to the game.</summary>
    public virtual void Dispose() => FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;

    protected abstract void Start();

    protected void OnBecomeAvailable()
    {
        IsTriggered = true;
        Triggered.Raise();
    }

    /// <summary>A trigger that has a record has had its moment.</summary>
    protected void FireIfFirstTime()
    {
        if (!IsTriggered && !HasRecord)
            OnBecomeAvailable();
    }

    protected void OnElapsed()
    {
        IsTriggered = false;
        Elapsed.Raise();
    }

    /// <summary>For each closing of the energy popup: shows the offer after the first, the third, the fifth.</summary>
    protected void ShowEveryOtherTime(SpecialOfferProduct product)
    {
        if (_moreEnergyPopupShowCount++ % 2 == 0)
            TryShow(product).Forget();
    }

    /// <summary>False while its cover is not on the device. That comes for the next time.</summary>
    protected static async Task<bool> TryShow(SpecialOfferProduct product)
    {
        if (!await OfferManager.IsDownloaded(product, download: true))
            return false;
        PopupManager.Open<SpecialOfferPopup>(new SpecialOfferPopup.Param { Products = [product] }, closeLast: false);
        return true;
    }

    private void OnFeatureUnlocked(string name)
    {
        if (name != _featureName)
            return;
        FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
        Available = true;
        Start();
    }
}
