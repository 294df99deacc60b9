using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Opens each feature when its conditions are met and its content is on the device, and remembers it.</summary>
public sealed class FeaturesUnlockDataManager : SingletonCloudSavableDataManager<FeaturesUnlockDataManager, FeaturesUnlockData>
{
    private static readonly Dictionary<string, List<BaseFeatureTrigger>> Triggers = [];
    private static readonly HashSet<string> WaitingForContent = [];
    // Outlives a configuration update, which is no new launch.
    private static readonly HashSet<string> WaitingForLaunch = [];

    private static readonly HashSet<string> Closed = [];

    // Counts the calls of Init. What an earlier one began stops when it finds another number here.
    private static int _run;

    /// <summary>Also at every start and configuration update, for each feature that is open already.</summary>
    public static event Action<string>? FeatureUnlocked;

    private static FeaturesUnlockData Record => Instance.Data;

    public static bool IsFeatureAvailable(string featureName) => FeaturesUnlockConfig.TriggersData.ContainsKey(featureName);
    public static bool IsFeatureUnlocked(string featureName) => Record.UnlockedFeatures.Contains(featureName) && !Closed.Contains(featureName);
    /// <summary>What the game asks before it shows a feature.</summary>
    public static bool IsFeatureUnlockedAndAvailable(string featureName) => IsFeatureAvailable(featureName) && IsFeatureUnlocked(featureName);

    /// <summary>In this run, because it does not work. Her record stays as it is.</summary>
    public static void Close(string featureName) => Closed.Add(featureName);

    /// <summary>Starts a feature now if it is open, or else once when it opens.</summary>
    public static void WhenUnlocked(string featureName, Action start)
    {
        if (IsFeatureUnlockedAndAvailable(featureName))
            start();
        else
            FeatureUnlocked += OnUnlocked;

        void OnUnlocked(string name)
        {
            if (name != featureName)
                return;
            FeatureUnlocked -= OnUnlocked;
            WhenUnlocked(featureName, start);
        }
    }

    /// <summary>At the start and after every configuration update. What needs no content is decided inside the call.</summary>
    public static void Init()
    {
        var run = ++_run;
        if (run == 1)
            BackgroundContentDownloader.DownloadCompleted += OnContentDownloadCompleted;
        foreach (var featureName in Triggers.Keys)
            StopWatching(featureName);
        Triggers.Clear();
        WaitingForContent.Clear();

        foreach (var (featureName, feature) in FeaturesUnlockConfig.TriggersData.ToArray())
            if (run == _run)
                Start(featureName, feature, run).Forget();
    }

    /// <summary>At once, whatever conditions and content say.</summary>
    /// <param name="forced">Also when the configuration does not list it.</param>
    public static void UnlockFeature(string featureName, bool forced = false)
    {
        if (!forced && !IsFeatureAvailable(featureName))
            return;
        StopWatching(featureName);
        WaitingForContent.Remove(featureName);
        var isNew = Record.UnlockedFeatures.Add(featureName);
        FeatureUnlocked.Raise(featureName);
        if (isNew)
            Instance.Save();
    }

    /// <summary>Opens a closed feature as soon as its content is on the device.</summary>
    public static void OnFeatureUnlocked(string featureName, bool forced = false)
    {
        if (IsFeatureUnlocked(featureName))
            return;
        if (forced)
            UnlockFeature(featureName, forced);
        else
            UnlockWithContent(featureName, queueMissing: true).Forget();
    }

    /// <summary>For testers.</summary>
    public static void UnlockAllTriggers()
    {
        foreach (var featureName in Triggers.Keys.ToArray())
            OnFeatureUnlocked(featureName);
    }

    /// <summary>Adds a feature to a record that the cloud has just restored, past the lock on saving.</summary>
    public static void UnlockAfterCloudSave(string featureName)
    {
        Instance.Data = Instance.Load() ?? new();
        OnFeatureUnlocked(featureName);
        Storage.SaveData(Record, Instance.RelativeFilePath);
    }

    /// <summary>Queues what is missing.</summary>
    public static Task<bool> IsAllFeatureContentDownloaded(string featureName) => HasContent(featureName, queueMissing: true);

    private static async Task Start(string featureName, FeaturesUnlockConfig.FeatureUnlockData feature, int run)
    {
        try
        {
            if (IsFeatureUnlocked(featureName))
            {
                // It stays in the record meanwhile, or a save during the check would lose it.
                var hasContent = await IsAllFeatureContentDownloaded(featureName);
                if (run != _run)
                    return;
                if (hasContent)
                {
                    UnlockFeature(featureName);
                    return;
                }
                Record.UnlockedFeatures.Remove(featureName);
            }
            Watch(featureName, feature);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            StopWatching(featureName);
            Log.Exception(e, $"Feature \"{featureName}\"");
        }
    }

    private static void Watch(string featureName, FeaturesUnlockConfig.FeatureUnlockData feature)
    {
        var triggers = Triggers[featureName] = [];
        foreach (var condition in feature.TriggerDatas)
            triggers.Add(FeatureTriggerFactory.GetTrigger(condition));

        if (!feature.UnlockType.IsMetBy(triggers))
        {
            foreach (var trigger in triggers)
                trigger.FeatureUnlocked += () => OnFeatureTriggerFired(featureName, feature.UnlockType, triggers);
            return;
        }

        StopWatching(featureName);
        if (!WaitingForLaunch.Contains(featureName) && HasWaitedItsDay(featureName))
            OnFeatureUnlocked(featureName);
        else
            WaitingForLaunch.Add(featureName);
    }

    private static void StopWatching(string featureName) => Triggers.GetValueOrDefault(featureName)?.ForEach(static trigger => trigger.Dispose());

    private static void OnFeatureTriggerFired(string featureName, FeatureUnlockType unlockType, List<BaseFeatureTrigger> triggers)
    {
        if (!unlockType.IsMetBy(triggers))
            return;
        StopWatching(featureName);
        if (unlockType == FeatureUnlockType.OneOf || triggers.OfType<SessionTrigger>().FirstOrDefault() is not { } session)
        {
            OnFeatureUnlocked(featureName);
            return;
        }

        WaitingForLaunch.Add(featureName);
        if (session.Data.TriggerType != SessionTriggerType.NextDay)
            return;
        Record.Datas.Add(new() { FeatureName = featureName, StartTime = NextDayWait.Now });
        Instance.Save();
    }

    /// <summary>True also for a feature that waits for no day. A wait that is over is forgotten.</summary>
    private static bool HasWaitedItsDay(string featureName)
    {
        if (Record.Datas.Find(Names) is not { } wait)
            return true;
        var isOver = NextDayWait.IsOver(ref wait.StartTime);
        if (isOver)
            Record.Datas.RemoveAll(Names);
        Instance.Save();
        return isOver;

        bool Names(NextDaySessionTriggersData data) => data.FeatureName == featureName;
    }

    private static void OnContentDownloadCompleted(ResourceLocation location)
    {
        var featureNames = FeaturesUnlockConfig.TriggersData.Keys
            .Where(static name => !IsFeatureUnlocked(name) && (WaitingForContent.Contains(name) || AnalyticsDataManager.IsTriggersForceUnlocked));
        foreach (var featureName in featureNames.ToArray())
            UnlockWithContent(featureName, queueMissing: false).Forget();
    }

    private static async Task UnlockWithContent(string featureName, bool queueMissing)
    {
        var run = _run;
        // Noted first: the download may end while the check is under way.
        WaitingForContent.Add(featureName);
        if (await HasContent(featureName, queueMissing) && run == _run && !IsFeatureUnlocked(featureName))
            UnlockFeature(featureName);
    }

    private static async Task<bool> HasContent(string featureName, bool queueMissing)
    {
        if (!FeaturesUnlockConfig.TriggersData.TryGetValue(featureName, out var feature))
            return true;
        var hasAll = true;
        foreach (var viewName in feature.RequiredContent)
            if (AddressableViewsTriggersConfig.GetViewTriggerData(viewName) is { LoadType: ViewLoadType.Remote, AssetAddress: { Length: > 0 } address })
                hasAll &= await IsOnDevice(featureName, address, queueMissing);
        return hasAll;
    }

    private static async Task<bool> IsOnDevice(string featureName, string address, bool queueMissing)
    {
        try
        {
            if (await Assets.DownloadManager.IsDownloaded(address, Game.Running))
                return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, $"Feature \"{featureName}\"");
            return false;
        }
        if (queueMissing)
        {
            Log.Warning($"Adding {address} to queue");
            Assets.DownloadManager.BackgroundContentDownloader.Add(address);
        }
        return false;
    }
}
