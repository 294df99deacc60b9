/*
 * Turns currency transactions into SDK reports and logs each one with the same values. Income in a
 * currency with its own event name goes out as a custom event; other income, and all spending,
 * goes through TrackCurrency, which picks the soft or hard report by category. Each of those
 * reports pairs the SDK method with the name used in the log.
 */
using Lumora.Data;

namespace Lumora.Online;

// Reports of currencies that the player receives and spends. The total is always the balance before the change.
public static partial class Analytics
{
    private delegate void CurrencyReport(long amount, long total, string place, string extra);

    private static readonly (string Name, CurrencyReport Send)
        SoftIncome = ("trackSoftIncome", Pellkit.trackSoftIncome),
        HardIncome = ("trackHardIncome", Pellkit.trackHardIncome),
        SoftOutcome = ("trackSoftOutcome", Pellkit.trackSoftOutcome),
        HardOutcome = ("trackHardOutcome", Pellkit.trackHardOutcome);

    private static void OnCurrencyReceived(CurrencyTransactionInfo info)
    {
        // Things that are free, such as some looks, are paid with an amount of 0 too.
        if (info.Amount == 0)
            return;
        // A named currency skips the soft and hard reports: 5 stars on a balance of 10 give
        // stars_income with amount 5 and total 10.
        var name = info.Currency switch
        {
            Currency.EventEnergy => "event_energy_income",
            Currency.Energy => "energy_income",
            Currency.Stars => "stars_income",
            _ => null,
        };
        if (name is null)
            TrackCurrency(info, SoftIncome, HardIncome);
        else
            TrackCustomCurrencyIncomeEvent(name, info);
    }

    private static void PlayerDataManagerOnCurrencySpent(CurrencyTransactionInfo info)
    {
        // Spending is recorded for every currency, including those that TrackCurrency then leaves
        // out.
        AnalyticsDataManager.OnCurrencySpent(info.Currency, info.Amount);
        TrackCurrency(info, SoftOutcome, HardOutcome);
    }

    // Most currencies are neither soft nor hard, and are not reported here.
    private static void TrackCurrency(CurrencyTransactionInfo info, (string, CurrencyReport) soft, (string, CurrencyReport) hard)
    {
        if (info.CurrencyCategory != CurrencyCategory.None)
            Send(() =>
            {
                // Context is read once, because a second read for the log would find energy_spent
                // already reset.
                var ((name, send), context) = (info.CurrencyCategory == CurrencyCategory.Soft ? soft : hard, Context);
                send(info.Amount, info.TotalBefore, info.GamePlacementName, context);
                Log(name, ("amount", info.Amount), ("total", info.TotalBefore), ("place", info.GamePlacementName), ("extra", context));
            });
    }

    private static void TrackCustomCurrencyIncomeEvent(string name, CurrencyTransactionInfo info) => Send(() =>
    {
        var context = Context;
        Pellkit.trackEvent(name, info.Amount, info.TotalBefore, info.GamePlacementName, context);
        Log("trackEvent", ("eventName", name), ("amount", info.Amount), ("total", info.TotalBefore), ("place", info.GamePlacementName), ("extra", context));
    });
}
