using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Opens each feature when its conditions are met and its content has been downloaded, and saves that it is open.</summary>
public sealed class FeaturesUnlockDataManager : SingletonCloudSavableDataManager<FeaturesUnlockDataManager, FeaturesUnlockData>
{
    private static readonly Dictionary<string, List<BaseFeatureTrigger>> Triggers = [];
    private static readonly HashSet<string> WaitingForContent = [];
    // The features that wait for the next launch. A new configuration must not clear this, because it is no new launch.
    private static readonly HashSet<string> WaitingForLaunch = [];

    private static readonly HashSet<string> Closed = [];

    // The number of calls of Init. Work that an earlier call began ends when it finds a later number here.
    private static int _run;

    /// <summary>Raised when a feature opens, and at every start and new configuration for each feature that is open already.</summary>
    public static event Action<string>? FeatureUnlocked;

    private static FeaturesUnlockData Record => Instance.Data;

    public static bool IsFeatureAvailable(string featureName) => FeaturesUnlockConfig.TriggersData.ContainsKey(featureName);
    public static bool IsFeatureUnlocked(string featureName) => Record.UnlockedFeatures.Contains(featureName) && !Closed.Contains(featureName);
    /// <summary>Whether the player can use the feature now. It must be open and listed in the settings.</summary>
    public static bool IsFeatureUnlockedAndAvailable(string featureName) => IsFeatureAvailable(featureName) && IsFeatureUnlocked(featureName);

    /// <summary>Closes a feature that does not work, until the game is started again. The saved record does not change.</summary>
    public static void Close(string featureName) => Closed.Add(featureName);

    /// <summary>Calls <paramref name="start"/> at once if the feature is open, and otherwise when it opens.</summary>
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

    /// <summary>Opens the features that are due and watches the conditions of the others. It is called at the start and after every new
    /// configuration. Features without remote content are decided before it returns.</summary>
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

    /// <summary>Opens a feature at once, whatever its conditions and content are.</summary>
    /// <param name="forced">Whether to open it even if the settings do not list it.</param>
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

    /// <summary>Opens a feature as soon as its content has been downloaded.</summary>
    public static void OnFeatureUnlocked(string featureName, bool forced = false)
    {
        if (IsFeatureUnlocked(featureName))
            return;
        if (forced)
            UnlockFeature(featureName, forced);
        else
            UnlockWithContent(featureName, queueMissing: true).Forget();
    }

    /// <summary>Opens all features, for testers.</summary>
    public static void UnlockAllTriggers()
    {
        foreach (var featureName in Triggers.Keys.ToArray())
            OnFeatureUnlocked(featureName);
    }

    /// <summary>Opens a feature in the record that was just restored from the cloud. It writes the file itself, because saving is locked
    /// then.</summary>
    public static void UnlockAfterCloudSave(string featureName)
    {
        Instance.Data = Instance.Load() ?? new();
        OnFeatureUnlocked(featureName);
        Storage.SaveData(Record, Instance.RelativeFilePath);
    }

    /// <summary>Returns whether the feature's content has been downloaded, and queues what is missing.</summary>
    public static Task<bool> IsAllFeatureContentDownloaded(string featureName) => HasContent(featureName, queueMissing: true);

    private static async Task Start(string featureName, FeaturesUnlockConfig.FeatureUnlockData feature, int run)
    {
        try
        {
            if (IsFeatureUnlocked(featureName))
            {
                // The feature stays in the record during the check. Otherwise a save in the meantime would lose it.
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

    /// <summary>Whether the feature need not wait for the next day, or has done so. A wait that is over is removed from the record.</summary>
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
        // The feature is listed before the check, because the download may end while that is under way.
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
