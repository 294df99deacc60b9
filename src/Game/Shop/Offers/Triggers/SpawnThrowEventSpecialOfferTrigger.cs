using Lumora.Data;
using Lumora.Events;

namespace Lumora.Shop;

/// <summary>Fires for each basketball event that has an offer, once its start has been shown, and ends the offer with the event.</summary>
public sealed class SpawnThrowEventSpecialOfferTrigger(ISpecialOfferDataManager dataManager) : BaseSpecialOfferTrigger(dataManager, FeatureNames.SpawnThrowEvent)
{
    public override ShopTriggerType TriggerType => ShopTriggerType.Basketball;
    public override bool PerSession => true;

    public override void Dispose()
    {
        base.Dispose();
        SpawnThrowEventManager.EventStarted -= OnSpawnThrowEventStarted;
        SpawnThrowEventManager.StartPopupShown -= OnSpawnThrowEventStarted;
        SpawnThrowEventManager.EventFinished -= OnSpawnThrowEventFinished;
    }

    protected override void Start()
    {
        SpawnThrowEventManager.EventStarted += OnSpawnThrowEventStarted;
        SpawnThrowEventManager.StartPopupShown += OnSpawnThrowEventStarted;
        SpawnThrowEventManager.EventFinished += OnSpawnThrowEventFinished;
    }

    private void OnSpawnThrowEventStarted()
    {
        if (SpawnThrowEventDataManager.IsStartPopupShown && PurchaseConfig.Get<EventSpecialOfferProduct>().Any(static offer => offer.EventId == SpawnThrowEventDataManager.EventId))
            FireIfFirstTime();
    }

    // If the game was started in the offer's rest, the trigger has not fired and there is only the record.
    private void OnSpawnThrowEventFinished()
    {
        if (IsTriggered || HasRecord)
            OnElapsed();
    }
}
