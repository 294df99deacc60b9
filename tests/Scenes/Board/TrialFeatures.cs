using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Scenes;

/// <summary>Starts and ends the features that have an entry in the order strip.</summary>
public static class TrialFeatures
{
    private sealed class Looks(string name, Task? arrival) : AdditionalGridEventContent
    {
        public override Task<SceneObject> GetTaskElementContent(Transform parent) => Load(name, arrival, parent);
    }

    /// <summary>Looks of the butterfly event that need no download.</summary>
    private sealed class ButterflyLooks(Task? arrival) : MergeCatchEventContent
    {
        protected override AssetReference[] DownloadKeys => [];

        public override Task<SceneObject> GetTaskElementContent(Transform parent) => Load("Butterflies", arrival, parent);
    }

    private static async Task<SceneObject> Load(string name, Task? arrival, Transform parent)
    {
        await (arrival ?? Task.CompletedTask);
        var look = Resources.Load<SceneObject>($"Trials/Entries/{name}")!.Copy();
        look.Name = "TrialLook";
        look.SetupToParent(parent.Object);
        return look;
    }

    public static void SwitchOn(GameController board) => Json.Overwrite(board.MergeSettings, """
        { "_isDailyChallengeEnabled": true, "_isButterflyEventEnabled": true, "_isBattlePassEnabled": true,
          "_isAdditionalFieldEnabled": true, "_isMergeChallengeEnabled": true, "_isCurrencyFarmingEventEnabled": true }
        """);

    /// <summary>Unlocks features, including those that the shipped game does not list.</summary>
    public static void Unlock(params string[] features)
    {
        foreach (var feature in features)
        {
            FeaturesUnlockConfig.TriggersData.TryAdd(feature, FeaturesUnlockConfig.TriggersData["Default"]);
            FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);
        }
    }

    /// <summary>Starts the first small offer of the settings.</summary>
    public static void StartOffer()
    {
        var offer = DynamicOffersBuilder.GetOffer(DynamicOffersConfig.Datas[0]);
        offer.RecalculateData().Forget();
        DynamicOffersManager.Begin(offer);
    }

    public static void EndOffer() => DynamicOffersManager.Expire();
    /// <param name="arrival">Until this has ended, the look of the event's entry is still being downloaded.</param>
    /// <param name="isShort">Whether the run ends in a minute.</param>
    public static void StartButterflies(Task? arrival = null, bool isShort = true)
    {
        if (isShort)
            Json.Overwrite(MergeCatchEventConfig.Configs["ButterflyCount"].GeneralParams, $$"""{ "_startTime": "{{Clock.Now.TimeOfDay - TimeSpan.FromMinutes(59)}}", "_hoursDuration": 1 }""");
        MergeCatchEventContentConfig.Contents["ButterflyCount"] = new ButterflyLooks(arrival);
        PrepareButterflies();
        MergeCatchEventManager.OnStartPopupShown();
    }

    /// <summary>Prepares the butterfly event for scenes that show the board alone, where the game's own start has not run.</summary>
    public static void PrepareButterflies()
    {
        Unlock(FeatureNames.MergeCatchEvent);
        if (MergeCatchEventManager.StartTime == default)
            MergeCatchEventManager.Init();
    }

    /// <summary>Moves the clock to the end of the butterfly event. Everything else hears of the leap too.</summary>
    public static void EndButterflies() => Clock.SetUtcNow(Clock.UtcNow + MergeCatchEventManager.TimeLeft);
    public static void StartPicnic(Task? arrival = null) => TrialPicnic.Start(arrival: arrival);

    /// <summary>Starts the club with its feature. If a season is over, its rewards are claimed and the next one begins.</summary>
    public static void StartPass()
    {
        if (!StartupManager.IsInitedOnce)
        {
            PurchaseConfig.Init();
            BattlePassDataManager.Init();
        }
        Unlock(FeatureNames.BattlePass);
        BattlePassDataManager.CollectEndSeasonRewards(collectRewards: true);
        if (!BattlePassDataManager.InProgress)
            SkipPassTime();
    }

    /// <summary>Moves the clock to the end of the club's season, or to the start of the next one.</summary>
    public static void SkipPassTime() => Clock.SetUtcNow(Clock.UtcNow + BattlePassDataManager.Timer.TimeLeft);

    public static void StartBakeOff()
    {
        TrialBakeOff.Start();
        MergeChallengeDataManager.OnStartPopupShown();
    }

    public static void FinishChallenge()
    {
        foreach (var (id, task) in DailyChallengeDataManager.CurrentChallenge!.Tasks)
            DailyChallengeDataManager.CompleteTask(id, task.Amount);
    }

    /// <summary>Adds a slot that gets its next order in so many seconds.</summary>
    public static SlotData AddCoolingSlot(double seconds, SlotTargetMode mode = SlotTargetMode.Multi)
    {
        var slot = new SlotData
        {
            Id = $"Cooling {seconds}",
            Configuration = { Type = SlotType.Custom, Reward = "Bucks", CooldownSeconds = 86_400, TargetMode = mode, TokenEnergyLanes = ["Easy"], PersonsPoolId = "Zudo" },
            CooldownRemovalTime = DateTimeConverter.ToTimestamp(Clock.Now.AddSeconds(seconds)),
        };
        TrialOrders.Generator.AddTokenToRotation(TokenType.CoffeeToGo);
        TrialOrders.Generator.GetSlots().Add(slot);
        return slot;
    }
}
