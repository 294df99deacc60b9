/*
 * Turns the trigger name from a tag's settings into a new handler; PlayerTagObserver asks for two
 * per tag, one to give it and one to take it away, and a handler may already be fired when it is
 * returned, because its constructor can check the condition at once.
 */
namespace Lumora.Data;

public static class ObserverTriggerHandlersFactory
{
    /// <summary>Creates the handler that the settings name. It returns null if the name is empty or unknown.</summary>
    public static ObserverTriggerHandler? GetHandler(ObserverTriggerData data)
    {
        switch (data.TriggerName)
        {
            case "ADFrequency": return new AdFrequencyTriggerHandler(data);
            case "LastADs": return new LastAdsTriggerHandler(data);
            case "LastPurchase": return new LastPurchaseTriggerHandler(data);
            case "PurchaseFrequency": return new PurchaseFrequencyTriggerHandler(data);
            case "Spendings": return new SpendingsTriggerHandler(data);
            case "PurchaseBundle": return new PurchaseBundleTriggerHandler(data);
            case "PurchaseOffers": return new PurchaseOffersTriggerHandler(data);
            case "PurchaseTokens": return new PurchaseTokensTriggerHandler(data);
            case "Payment": return new PaymentTriggerHandler(data);
            case "Watch": return new WatchTriggerHandler(data);
            // Unlike Watch, this ignores Count and looks only at videos completed in this run.
            case "WatchOnce": return new WatchOnceTriggerHandler(data);
            // Reads Unit as the name of a Currency. With Gems and a Count of 100, it holds from
            // 100 gems on and stops holding when spending leaves 99.
            case "CheckBalance": return new CheckBalanceTriggerHandler(data);
            case "CompleteTask_BySession": return new CompleteTaskBySessionTriggerHandler(data);
            case "CompleteTask_Overall": return new CompleteTaskOverallTriggerHandler(data);
            case "LifeTime": return new LifeTimeTriggerHandler(data);
            case "BurstBubbles": return new BurstBubblesTriggerHandler(data);
            case "WebUnlock": return new WebUnlockTriggerHandler(data);
            case "TokensSell": return new TokenSellTriggerHandler(data);
            case "TokensDiscard": return new TokensDiscardTriggerHandler(data);
            case "EpisodesRewind": return new EpisodesRewindTriggerHandler(data);
            // An empty name means that no condition is set, so only an unknown one is logged.
            // PlayerTagObserver treats null as a condition that has not fired.
            default:
                if (!string.IsNullOrEmpty(data.TriggerName))
                    Log.Warning($"[ObserverTriggerHandlersFactory] Cant find trigger {data.TriggerName}");
                return null;
        }
    }
}
