/*
 * Reads and changes the player's balances through one path. Receive, Spend, TrySpend and Set all
 * end in Adjust, which reads the old balance, adds to the spent totals, lets Change write the new
 * balance, updates the top bar and then raises one transaction event. Bucks, gems, stars, likes
 * and cups are kept in Player and written by Store, while energy, event experience and battle pass
 * points are passed on to the objects that own them. Balances and totals kept here are computed as
 * long and cut to the range from 0 to int.MaxValue, so they neither turn negative nor wrap around.
 */
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Data;

// All currencies change here, including those that a board, an event or the Lantern Club saves.
public sealed partial class PlayerDataManager
{
    /// <summary>Raised when bucks, gems, stars, likes or cups have been written.</summary>
    public static event Action? CurrencyChanged;
    /// <summary>Raised when the player has received a currency, even if the amount was 0.</summary>
    public static event CurrencyTransactionDelegate? CurrencyReceived;
    public static event CurrencyTransactionDelegate? CurrencySpent;

    public static int Bucks => Player.Bucks;
    public static int Gems => Player.Gems;
    public static int Stars => Player.Stars;
    public static int Cups => Player.Cups;

    /// <summary>The player's likes. Setting them directly raises no transaction and does not change the top bar.</summary>
    public static int Likes
    {
        get => Player.Likes;
        set => Store(ref Player.Likes, value);
    }

    private static EnergyController MainEnergy => GameService.MainGameContainer.MergeDataManager.EnergyController;
    /// <summary>
    /// Null while there is no event board. GetQuantity then reports 0, and Change leaves event
    /// energy alone.
    /// </summary>
    private static EnergyController? EventEnergy => AdditionalGridEventDataManager.GameContainer?.MergeDataManager.EnergyController;

    public static int GetQuantity(Currency currency) => currency switch
    {
        Currency.Bucks => Bucks,
        Currency.Gems => Gems,
        Currency.Stars => Stars,
        Currency.Likes => Likes,
        Currency.Cups => Cups,
        Currency.Energy => MainEnergy.Amount,
        Currency.EventEnergy => EventEnergy?.Amount ?? 0,
        Currency.EventExp => AdditionalGridEventDataManager.CurrentExp,
        Currency.BPPoint => BattlePassDataManager.CurrentProgress,
        _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
    };

    public static int GetSpentCurrency(Currency currency) => SpentTotal(currency);

    public static bool IsEnough(int amount, Currency currency) => GetQuantity(currency) >= amount;
    public static bool IsEnough(ICurrency price) => IsEnough(price.Amount, price.Currency);

    /// <summary>Adds a positive or negative amount and returns the new balance, which never falls below 0.</summary>
    public static int Adjust(int adjustment, Currency currency, GamePlacement placement, CurrencyBarUpdateType barUpdateType)
    {
        // Read before anything is written, since the event reports it. An unknown currency also
        // throws here, before a total or a balance has changed.
        var before = GetQuantity(currency);
        if (!Enum.IsDefined(barUpdateType))
            throw new ArgumentOutOfRangeException("updateType", barUpdateType, null);

        // The cast to long matters for int.MinValue, whose absolute value does not fit an int: it
        // becomes 2147483648 and is cut to 2147483647.
        var amount = Bounded(Math.Abs((long)adjustment));
        // These totals are not saved at this point, because Store calls Save once Change has
        // written the balance. Energy does not pass through Store, so SpendEnergy calls Save
        // itself.
        if (adjustment < 0 && currency is Currency.Bucks or Currency.Gems or Currency.Stars)
            CountSpent(amount, currency);
        else if (adjustment < 0 && currency == Currency.Energy)
            SpendEnergy(amount);
        Change(adjustment, currency, barUpdateType);
        MainTopBar.CatchUp(currency, barUpdateType);

        var after = GetQuantity(currency);
        (adjustment < 0 ? CurrencySpent : CurrencyReceived).RaiseEach(handler => handler(new(amount, before, after, currency, placement)));
        return after;
    }

    public static int Adjust(ICurrency resource, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        Adjust(resource.Amount, resource.Currency, placement, barUpdateType);

    /// <summary>
    /// Each entry is a transaction of its own, so an exception partway leaves the earlier entries
    /// applied. The type parameter lets collections of structs be passed too.
    /// </summary>
    public static void Adjust<T>(IEnumerable<T> resources, GamePlacement placement, CurrencyBarUpdateType barUpdateType) where T : ICurrency
    {
        foreach (var resource in resources)
            Adjust(resource.Amount, resource.Currency, placement, barUpdateType);
    }

    public static int Receive(int amount, Currency currency, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        Adjust(amount, currency, placement, barUpdateType);

    public static int Receive(ICurrency reward, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        Adjust(reward, placement, barUpdateType);

    /// <summary>Spends up to the given amount. It does not check whether the balance is enough.</summary>
    public static int Spend(int amount, Currency currency, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        Adjust(-amount, currency, placement, barUpdateType);

    public static int Spend(ICurrency price, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        Spend(price.Amount, price.Currency, placement, barUpdateType);

    public static bool TrySpend(int amount, Currency currency, GamePlacement placement, CurrencyBarUpdateType barUpdateType)
    {
        if (!IsEnough(amount, currency))
            return false;
        Spend(amount, currency, placement, barUpdateType);
        return true;
    }

    public static bool TrySpend(ICurrency price, GamePlacement placement, CurrencyBarUpdateType barUpdateType) =>
        TrySpend(price.Amount, price.Currency, placement, barUpdateType);

    /// <summary>
    /// Goes through Adjust with the difference: raising 20 gems to 100 is a receipt of 80, and
    /// lowering 100 to 20 is a spending of 80 that also adds to the spent total.
    /// </summary>
    public static int Set(int amount, Currency currency, CurrencyBarUpdateType updateType) =>
        Adjust(amount - GetQuantity(currency), currency, GamePlacement.Setup, updateType);

    /// <summary>Adds to the total of spent energy. The board calls it, since it changes its energy itself.</summary>
    public static void SpendEnergy(int amount)
    {
        CountSpent(amount, Currency.Energy);
        Instance.Save();
    }

    /// <summary>Opens the place where the missing bucks or gems are sold, if the shop is unlocked.</summary>
    public static void OpenNotEnoughPopup(int amount, Currency currency)
    {
        // The parentheses are needed: without them the pattern would mean "not bucks, or gems" and
        // would throw for gems too.
        if (currency is not (Currency.Bucks or Currency.Gems))
            throw new ArgumentOutOfRangeException(nameof(currency), currency, null);
        Shortage.Offer(amount, currency);
    }

    public static void OpenNotEnoughPopup(ICurrency price) => OpenNotEnoughPopup(price.Amount, price.Currency);

    private static void Change(long adjustment, Currency currency, CurrencyBarUpdateType barUpdateType)
    {
        switch (currency)
        {
            case Currency.Bucks:
                Store(ref Player.Bucks, Bucks + adjustment);
                break;
            case Currency.Gems:
                Store(ref Player.Gems, Gems + adjustment);
                break;
            case Currency.Stars:
                Store(ref Player.Stars, Stars + adjustment);
                break;
            case Currency.Energy or Currency.EventEnergy when (currency == Currency.Energy ? MainEnergy : EventEnergy) is { } energy:
                // The controller takes a difference, so the target is bounded first: with 5 energy
                // and an adjustment of -8, the target is 0 and the controller gets -5.
                energy.RestoreEnergy(Bounded(energy.Amount + adjustment) - energy.Amount, overCap: true, barUpdateType != CurrencyBarUpdateType.None);
                break;
            case Currency.EventExp:
                AdditionalGridEventDataManager.Adjust((int)adjustment);
                break;
            case Currency.Likes:
                Store(ref Player.Likes, Likes + adjustment);
                break;
            case Currency.Cups:
                Store(ref Player.Cups, Cups + adjustment);
                break;
            case Currency.BPPoint:
                BattlePassDataManager.AdjustProgress((int)adjustment);
                break;
        }
    }

    /// <summary>
    /// The order matters: listeners of CurrencyChanged may read the balance, so it is written and
    /// Save is called before they run.
    /// </summary>
    private static void Store(ref int balance, long value)
    {
        balance = Bounded(value);
        Instance.Save();
        CurrencyChanged.Raise();
    }

    private static void CountSpent(int amount, Currency currency)
    {
        ref var total = ref SpentTotal(currency);
        total = Bounded((long)total + amount);
    }

    /// <summary>
    /// Returns a reference to the field itself, so CountSpent can write through it and
    /// GetSpentCurrency can read through the same switch. Currencies without a total throw.
    /// </summary>
    private static ref int SpentTotal(Currency currency)
    {
        var spent = Player.SpentCurrencyData;
        switch (currency)
        {
            case Currency.Bucks: return ref spent.Bucks;
            case Currency.Gems: return ref spent.Gems;
            case Currency.Stars: return ref spent.Stars;
            case Currency.Energy: return ref spent.Energy;
            case Currency.Cups: return ref spent.Cups;
            default: throw new ArgumentOutOfRangeException(nameof(currency), currency, null);
        }
    }

    private static int Bounded(long value) => (int)Math.Clamp(value, 0, int.MaxValue);
}
