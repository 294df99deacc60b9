using Lumora.Online;
using Lumora.Shop;
using Velmoran.Services;

namespace Lumora.Data;

// Conditions of player tags that depend on advertisements, purchases, balances and days played.

/// <summary>A condition on the average number of advertisements on the days that had any.</summary>
public sealed class AdFrequencyTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => History.PerDay(AdDataManager.AdsHistory), static check => AdDataManager.AdDataUpdated += check);

/// <summary>A condition on the number of days played since the last advertisement.</summary>
public sealed class LastAdsTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => History.DaysPlayedSince(AdDataManager.AdsHistory), static check => AdDataManager.AdDataUpdated += check);

/// <summary>A condition on the number of days played since the last purchase.</summary>
public sealed class LastPurchaseTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => History.DaysPlayedSince(PurchaseDataManager.PurchaseHistory), static check => PurchaseDataManager.PurchasedInfoUpdated += check);

/// <summary>A condition on the average number of purchases on the days that had any.</summary>
public sealed class PurchaseFrequencyTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => History.PerDay(PurchaseDataManager.PurchaseHistory), static check => PurchaseDataManager.PurchasedInfoUpdated += check);

/// <summary>A condition on the total of all purchases, by their reference prices.</summary>
public sealed class SpendingsTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => PurchaseDataManager.SpendingsAmount, static check => PurchaseDataManager.PurchasedInfoUpdated += check);

public sealed class PurchaseBundleTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => PurchaseDataManager.BundlesPurchasedCount, static check => PurchaseDataManager.BundleBought += check);

public sealed class PurchaseOffersTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => PurchaseDataManager.SpecialsOffersPurchasedCount, static check => PurchaseDataManager.SpecialOfferBought += check);

/// <summary>A condition on the number of tokens that were bought in the shop.</summary>
public sealed class PurchaseTokensTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => ShopDataManager.PurchasedTokensCount, static check => ShopDataManager.TokenItemPurchased += check);

/// <summary>A condition that holds after a purchase in this run.</summary>
public sealed class PaymentTriggerHandler(ObserverTriggerData data)
    : OnceTriggerHandler(data, static happen => PurchaseManager.PurchaseSucceeded += (_, _) => happen());

/// <summary>A condition on the number of rewarded videos that were ever watched.</summary>
public sealed class WatchTriggerHandler(ObserverTriggerData data)
    : CountTriggerHandler(data, static () => AdDataManager.RewardsAmount, static check => AdDataManager.RewardsDataUpdated += check);

/// <summary>A condition that holds after a rewarded video in this run.</summary>
public sealed class WatchOnceTriggerHandler(ObserverTriggerData data) : OnceTriggerHandler(data, static happen => AdsManager.RewardShowed += state =>
{
    if (state == RewardedVideo.State.Complete)
        happen();
});

public sealed class CheckBalanceTriggerHandler(ObserverTriggerData data) : CountTriggerHandler(data, GetBalance(data.Unit), static check =>
{
    PlayerDataManager.CurrencyReceived += _ => check();
    PlayerDataManager.CurrencySpent += _ => check();
})
{
    private static Func<double>? GetBalance(string unit)
    {
        if (Enum.GetNames<Currency>().Contains(unit))
            return () => PlayerDataManager.GetQuantity(Enum.Parse<Currency>(unit));
        Log.Error($"Cant Parse Currency {unit}");
        return null;
    }
}

/// <summary>A condition on the number of days played, as it was at the launch.</summary>
public sealed class LifeTimeTriggerHandler(ObserverTriggerData data) : CountTriggerHandler(data, static () => PlayerDataManager.LifeTime, static _ => { });

file static class History
{
    private const int LongAgo = 31;

    public static int PerDay(Dictionary<DateTime, int> days) => days.Count == 0 ? 0 : days.Values.Sum() / days.Count;

    public static int DaysPlayedSince(Dictionary<DateTime, int> days)
    {
        if (days.Count == 0)
            return 0;
        var (played, last) = (PlayerDataManager.ActiveDaysHistory.ToList(), days.Keys.Max());
        return played.Contains(last) ? played.Count - 1 - played.IndexOf(last) : LongAgo;
    }
}
