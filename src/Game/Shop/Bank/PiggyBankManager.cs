using Lumora.Data;
using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>The piggy bank. Orders on the main board put gems into it. The highest threshold that it has reached sets its price, and buying it pays
/// all the gems in it.</summary>
public sealed class PiggyBankManager : SingletonCloudSavableDataManager<PiggyBankManager, PiggyBankManager.PiggyBankData>
{
    [ProtoContract]
    public sealed class PiggyBankData
    {
        /// <summary>Unused, because the bank has no time limit. The number stays taken.</summary>
        [ProtoMember(1)] public DateTime EndTime;
        [ProtoMember(2)] public int CurrentProgress;
    }

    /// <summary>Raised once in a run of the game, when the bank is unlocked.</summary>
    public static event Action? EventStarted;
    public static event Action? EventRestarted;
    /// <summary>Raised before <see cref="CurrentProgress"/> changes, with the amounts before and after. A full bank reports equal amounts.</summary>
    public static event Action<int, int>? AmountUpdated;
    /// <summary>Raised when an order has filled the bank up to one or more thresholds, with the index of the lowest of them.</summary>
    public static event Action<int>? ThresholdReached;

    public static PiggyBankConfig Config => PurchaseConfig.PiggyBankConfig;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.KittyBank) && Config.ThresholdsCount > 0;
    public static int CurrentProgress => Instance.Data.CurrentProgress;
    public static int MaxResourceAmount => Config.Amounts.LastOrDefault();

    public static void Init()
    {
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.KittyBank, static () =>
        {
            GameService.MainGameContainer.TaskGenerationSystem.DataManager.TaskCompleted += OnTaskCompleted;
            if (IsUnlocked)
                EventStarted.Raise();
        });
    }

    /// <summary>The index of the next threshold that the bank will reach, or of the last one when it has reached all.</summary>
    public static int GetNextClosestThresholdIndex() => Math.Min(CountReached(CurrentProgress), Config.ThresholdsCount - 1);
    public static int GetNextClosestResourceAmount() => Config.Amounts.ElementAtOrDefault(GetNextClosestThresholdIndex());

    /// <summary>The highest threshold that the bank has reached, or null if it has reached none.</summary>
    public static PiggyBankConfig.ThresholdData? GetCurrentThresholdData() => CountReached(CurrentProgress) is > 0 and var reached ? Config.GetThresholdData(reached - 1) : null;

    public static PiggyBankThresholdProduct? GetCurrentProduct() => GetCurrentThresholdData() is { } threshold
        ? PurchaseConfig.Products.OfType<PiggyBankThresholdProduct>().FirstOrDefault(product => product.Id == threshold.ProductId) : null;

    /// <summary>Moves all gems from the bank to the player, in one write. Their counter waits for the flight.</summary>
    public static void PayOut()
    {
        DataFolder.WriteTogether();
        var amount = CurrentProgress;
        InstanceResetAndSave();
        PlayerDataManager.Receive(amount, Currency.Gems, GamePlacement.PiggyBankPopup, CurrencyBarUpdateType.None);
    }

    /// <summary>Reports that the bank begins anew. Called when the gems of <see cref="PayOut"/> have arrived.</summary>
    public static void OnPurchaseSucceeded() => EventRestarted.Raise();

    private static int CountReached(int progress) => Config.Amounts.TakeWhile(amount => amount <= progress).Count();

    private static void OnTaskCompleted(TaskGenerationSystemDataManager.TaskData task)
    {
        if (!IsUnlocked)
            return;
        var before = CurrentProgress;
        // If the settings have lowered the marks, nothing is taken out of the bank.
        var after = Math.Max(before, Math.Min(before + Config.ResourcePerTask, MaxResourceAmount));
        AmountUpdated.Raise(before, after);
        Instance.Data.CurrentProgress = after;
        Instance.Save();
        if (CountReached(before) is var next && next < CountReached(after))
            ThresholdReached.Raise(next);
    }

    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (!goods.KittyBank)
            return;
        InstanceResetAndSave();
        OnPurchaseSucceeded();
    }
}
