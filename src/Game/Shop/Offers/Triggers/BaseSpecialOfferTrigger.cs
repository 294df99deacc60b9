using Lumora.Data;

namespace Lumora.Shop;

/// <summary>Watches the game for the moment at which one kind of offer begins, and decides when that offer shows itself.</summary>
public abstract class BaseSpecialOfferTrigger : IDisposable
{
    private readonly string _featureName;
    private int _moreEnergyPopupShowCount;

    /// <summary>Creates the trigger. If its feature is open, it starts at once, before anybody can listen to its events.</summary>
    protected BaseSpecialOfferTrigger(ISpecialOfferDataManager dataManager, string featureName)
    {
        (DataManager, _featureName) = (dataManager, featureName);
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(featureName))
            OnFeatureUnlocked(featureName);
        else
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    public event Action? Triggered;
    /// <summary>Raised when the occasion for the offer is over.</summary>
    public event Action? Elapsed;

    public abstract ShopTriggerType TriggerType { get; }
    /// <summary>Whether the pause after an offer that ended while the game was closed begins at the next start of the game, instead of at the offer's
    /// end.</summary>
    public virtual bool PerSession => false;

    public ISpecialOfferDataManager DataManager { get; }
    /// <summary>Whether the trigger's feature is open.</summary>
    public bool Available { get; private set; }
    public bool IsTriggered { get; private set; }
    /// <summary>The last offer of this trigger that was on sale. It is kept during the pause after the sale.</summary>
    public SpecialOfferProduct? AvailableProduct { get; private set; }

    protected bool HasRecord => DataManager.GetTriggerData(TriggerType) is not null;

    public virtual void OnAvailableProduct(SpecialOfferProduct product)
    {
        (AvailableProduct, IsTriggered) = (product, true);
        SpecialOffersConfig.DownloadCover(product.CoverId);
    }

    /// <summary>Called when the offer was bought as often as it can be.</summary>
    public virtual void OnProductPurchased() { }

    /// <summary>Stops listening to the game.</summary>
    public virtual void Dispose() => FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;

    protected abstract void Start();

    protected void OnBecomeAvailable()
    {
        IsTriggered = true;
        Triggered.Raise();
    }

    /// <summary>Fires the trigger, unless it has a record and so has fired before.</summary>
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

    /// <summary>Shows the offer after the first, the third, the fifth energy popup, and so on. To be called each time that popup closes.</summary>
    protected void ShowEveryOtherTime(SpecialOfferProduct product)
    {
        if (_moreEnergyPopupShowCount++ % 2 == 0)
            TryShow(product).Forget();
    }

    /// <summary>Shows the offer. Returns false while its cover is not on the device, and downloads that for the next time.</summary>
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
