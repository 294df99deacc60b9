/*
 * Runs the rotation of offers for one trigger as a cycle of sale and pause, driven by a single
 * timer. Run picks up the saved record or waits for the trigger; StartWindow then opens a sale,
 * and StartCooldown writes the pause together with the id of the next offer. When the timer ends,
 * MoveOn looks at the record to choose which of the two follows. The record outlives the runner,
 * so a new runner for the same trigger can continue where this one stopped. Each change of state
 * must therefore be saved, and AvailableOffer must change only through Offer and Withdraw, which
 * raise the events.
 */
using static Lumora.Shop.SpecialOffersManager;

namespace Lumora.Shop;

/// <summary>Puts the special offers of one trigger on sale in turn, each for some hours and with a pause after it. All share one countdown and one
/// count of purchases.</summary>
public sealed class ShopTriggerRunner
{
    private readonly BaseSpecialOfferTrigger _baseSpecialOfferTrigger;
    private readonly ISpecialOfferDataManager _dataManager;
    private readonly List<SpecialOfferProduct> _products;

    public ShopTriggerRunner(BaseSpecialOfferTrigger trigger, ISpecialOfferDataManager dataManager, IEnumerable<SpecialOfferProduct> products)
    {
        (_baseSpecialOfferTrigger, _dataManager) = (trigger, dataManager);
        // Keeps the order of the catalogue, which matters because the first product opens the
        // rotation.
        _products = [.. products.Where(product => product.Trigger == trigger.TriggerType && product.IsEnabled)];
        Timer.Elapsed += OnTimerElapsed;
        trigger.Elapsed += OnTriggerElapsed;
    }

    /// <summary>
    /// Static, so one subscription hears the runners of all triggers, including those made later.
    /// </summary>
    public static event Action<SpecialOfferProduct>? BecomeAvailable, BecomeUnavailable;

    /// <summary>Counts down the time for which an offer is on sale, and then the pause after it.</summary>
    public Timer Timer { get; } = new();
    /// <summary>
    /// Null before the trigger fires and during a pause.
    /// </summary>
    public SpecialOfferProduct? AvailableOffer { get; private set; }
    public ShopTriggerType TriggerType => _baseSpecialOfferTrigger.TriggerType;
    /// <summary>
    /// Looked up anew on each read, because SetData replaces the record object. A reference held
    /// across StartWindow or StartCooldown is out of date.
    /// </summary>
    public TriggerData? TriggerData => _dataManager.GetTriggerData(TriggerType);

    private bool PerSession => _baseSpecialOfferTrigger.PerSession;

    /// <summary>Continues the sale or the pause that the saved record names. Without a record, it waits for the trigger.</summary>
    public void Run()
    {
        // A trigger that works per session must be available before its record counts. Otherwise
        // the record waits, and OnTriggered resumes it.
        if (TriggerData is { } saved && (_baseSpecialOfferTrigger.Available || !PerSession))
            Resume(saved);
        else if (_baseSpecialOfferTrigger.IsTriggered)
            OnTriggered();
        else
            _baseSpecialOfferTrigger.Triggered += OnTriggered;
    }

    /// <summary>Stops the runner and its trigger for good. The record stays.</summary>
    public void StopRun()
    {
        _baseSpecialOfferTrigger.Dispose();
        Stop();
    }

    public void OnPurchased(SpecialOfferProduct product)
    {
        if (TriggerData is not { } data)
        {
            Log.Warning($"[ShopTriggerRunner] {product.OfferId} was bought, but {TriggerType} has no record");
            return;
        }
        // Counted before StartCooldown, which copies the count into a new record; a later
        // increment would change only the old object.
        data.Count++;
        if (product.FirstPurchaseRotation)
            _dataManager.Data.PurchaseRotationDisabled.Add(product.OfferId);
        if (!product.AvailableForPurchase)
        {
            // If the countdown ended while the popup was open, its closing would call MoveOn, find
            // the new pause and end it at once.
            BasePopup.CloseComplete -= OnPopupClosed;
            Withdraw();
            StartCooldown(product, bought: true, Clock.Now);
            _baseSpecialOfferTrigger.OnProductPurchased();
        }
        _dataManager.Save();
    }

    private void Resume(TriggerData saved)
    {
        // During a pause this is the next offer, otherwise the one on sale. If the catalogue no
        // longer has it, no countdown starts.
        if (Find(saved.OfferId) is not { } product)
            return;
        if (saved.IsOnCooldown)
        {
            Timer.RunUntil(saved.EndTime);
        }
        else if (saved.EndTime <= Clock.Now)
        {
            // The sale ran out while no runner watched it. If it ended at 10:00 with a pause of 4
            // hours and the game starts at 13:00, the pause lasts until 14:00, but until 17:00 for
            // a trigger that works per session.
            StartCooldown(product, bought: false, PerSession ? Clock.Now : saved.EndTime);
        }
        else if (product.AvailableForPurchase)
        {
            Offer(product, saved.EndTime);
            if (PerSession)
                _baseSpecialOfferTrigger.OnAvailableProduct(product);
        }
    }

    private void OnTriggered()
    {
        // One firing starts one sale, so the handler leaves until OnTriggerElapsed adds it again.
        _baseSpecialOfferTrigger.Triggered -= OnTriggered;
        // The feature was closed for a while and opens again.
        if (TriggerData is { } saved)
            Resume(saved);
        else if (_products is [var first, ..])
            StartWindow(first);
    }

    private void OnTriggerElapsed()
    {
        // Stop also removes the Triggered handler, so adding it below never leaves two. The record
        // is deleted so that the next firing begins with the first product.
        Stop();
        RemoveTriggerData(TriggerType);
        _baseSpecialOfferTrigger.Triggered += OnTriggered;
    }

    // The offer that the player is looking at stays on sale until its popup closes.
    private void OnTimerElapsed()
    {
        if (BasePopup.IsOpen<SpecialOfferPopup>())
            BasePopup.CloseComplete += OnPopupClosed;
        else
            MoveOn();
    }

    private void OnPopupClosed(BasePopup popup)
    {
        if (popup is not SpecialOfferPopup)
            return;
        BasePopup.CloseComplete -= OnPopupClosed;
        MoveOn();
    }

    private void MoveOn()
    {
        if (TriggerData is not { } data)
        {
            Log.Warning($"[ShopTriggerRunner] The countdown of {TriggerType} has ended without a record");
            Withdraw();
        }
        else if (data.IsOnCooldown)
        {
            // The record of a pause already names the offer that follows it.
            if (Find(data.OfferId) is { } next)
                StartWindow(next);
        }
        else if (AvailableOffer is { } offer)
        {
            StartCooldown(offer, bought: false, Clock.Now);
            Withdraw();
        }
    }

    private void StartWindow(SpecialOfferProduct product)
    {
        var end = Clock.Now + product.DurationTime;
        // Saved before Offer raises its event, so that handlers find the new record. Its count
        // starts at 0, whereas a pause carries the count on.
        _dataManager.SetData(TriggerType, new() { OfferId = product.OfferId, EndTime = end });
        Offer(product, end);
        _baseSpecialOfferTrigger.OnAvailableProduct(product);
    }

    private void StartCooldown(SpecialOfferProduct product, bool bought, DateTime from)
    {
        // Without a next offer the rotation ends here: the record stays as it is and no pause is
        // timed.
        if (product.GetNextOfferId(bought) is not { Length: > 0 } next)
            return;
        var end = from + product.CooldownTime;
        _dataManager.SetData(TriggerType, new() { OfferId = next, EndTime = end, IsOnCooldown = true, Count = TriggerData!.Count });
        Timer.RunUntil(end);
    }

    private void Offer(SpecialOfferProduct product, DateTime end)
    {
        AvailableOffer = product;
        Timer.RunUntil(end);
        BecomeAvailable.Raise(product);
    }

    private void Withdraw()
    {
        if (AvailableOffer is not { } offer)
            return;
        // Cleared before the event, so handlers see no offer, and a repeated call raises nothing.
        AvailableOffer = null;
        BecomeUnavailable.Raise(offer);
    }

    private void Stop()
    {
        _baseSpecialOfferTrigger.Triggered -= OnTriggered;
        // The popup event is static and would otherwise keep calling a stopped runner.
        BasePopup.CloseComplete -= OnPopupClosed;
        Timer.StopTimer();
        Withdraw();
    }

    /// <summary>Finds an offer by its id. Without an id it is the first one.</summary>
    private SpecialOfferProduct? Find(string? offerId)
    {
        var found = _products.Find(product => string.IsNullOrEmpty(offerId) || product.OfferId == offerId);
        if (found is null)
            Log.Warning($"[ShopTriggerRunner] {TriggerType} has no offer \"{offerId}\"");
        return found;
    }
}
