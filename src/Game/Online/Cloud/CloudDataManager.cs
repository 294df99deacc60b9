using System.Reflection;
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Online;

// All of them at once, and the offer of a cloud save that is ahead, once a run.
public static partial class CloudDataManager
{
    /// <summary>Seconds that a running lesson gets to settle before the offer.</summary>
    public const float OfferDelay = 0.5f;

    private static bool _areAllMade, _isOffering;

    /// <summary>The offer is due or on screen.</summary>
    public static bool IsPreferredDataAvailable { get; private set; }

    /// <summary>
    /// All managers, also those that nobody has used yet: each that has a static <c>Instance</c>, those that it owns,
    /// and those of the boards.
    /// </summary>
    public static IReadOnlyDictionary<string, ICloudSavableData> MakeAll()
    {
        if (_areAllMade)
            return Instances;
        const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;
        foreach (var type in typeof(CloudDataManager).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(ICloudSavableData))))
            type.GetProperty("Instance", Statics)?.GetValue(null);
        _ = GameService.MainGameContainer;
        // It has a record once the last room is done.
        _ = HouseDataManager.GetRoomDataManager(Room.Placeholder);
        _areAllMade = true;
        return Instances;
    }

    /// <summary>
    /// Writes the records as their managers' files, all or none, and with them whose save on the server they are. The managers go
    /// on with what they hold.
    /// </summary>
    public static void ReplaceData(IReadOnlyDictionary<string, object> cloudData, byte[] ties)
    {
        var files = cloudData.Where(static record => DataMap.ContainsKey(record.Key))
            .ToDictionary(static record => DataMap[record.Key].RelativeFilePath, static record => Storage.ToFile(record.Value));
        // Its waiting prize belongs to the game that was here, and would be paid in both.
        files[TownCupDataManager.Instance.RelativeFilePath] = Storage.ToFile(new TownCupDataManager.TownCupData());
        // An earlier state of the old game must never come back into the new one.
        foreach (var file in files.Keys)
            EarlierStates.Remove(file);
        DataFolder.Replace(new Dictionary<string, byte[]>(files) { [CloudTies.FileName] = ties });
    }

    /// <summary>Whether the cloud save is ahead, and whether the cloud could be asked at all.</summary>
    public static async Task<(bool Preferred, bool Fetched)> HasPreferredSaveData()
    {
        var (info, fetched) = await BackendManager.TryGetCloudSaveInfoAsync();
        return (IsAhead(info), fetched);
    }

    /// <summary>After the first attempt to log in. A run in which this cannot read the cloud makes no offer.</summary>
    public static void Init() => Check().Forget();

    /// <summary>Done when the popup has closed, or when it does not come now.</summary>
    public static async Task TryShowPopup(float delay)
    {
        if (IsPreferredDataAvailable && TutorialController.IsRunning)
            await Wait.Seconds(delay, Game.Running);
        if (!IsPreferredDataAvailable || _isOffering)
            return;
        if (BaseMessageBox.Top != null)
        {
            BaseMessageBox.CloseComplete += OnMessageBoxClosed;
            return;
        }

        _isOffering = true;
        if (BackendManager.IsCloudSaveNewer)
        {
            await TellOfNewerVersion();
            EndOffer();
            return;
        }
        BasePopup.Open<CloudSavePopup>(new() { Closed = EndOffer, Rejected = EndOffer, Dropped = EndOffer });
        await Wait.Until(static () => !IsPreferredDataAvailable, Game.Running);

        static void EndOffer() => IsPreferredDataAvailable = false;
    }

    internal static bool IsAhead(BackendManager.CloudSaveInfo? info)
    {
        var local = BackendManager.CloudSaveInfo.Local;
        return info is { } cloud && (cloud.CompletedEpisodes > local.CompletedEpisodes || cloud.Purchases > local.Purchases || cloud.Likes > local.Likes
            || cloud.Date > DamagedSaves.OldestState);
    }

    /// <summary>Done when she has read it.</summary>
    public static Task TellOfNewerVersion() => SaveNotice.Ask(new()
    {
        Title = TextLocalization.GetTranslations("Popup/CloudSave/NewerTitle"),
        Message = TextLocalization.GetTranslations("Popup/CloudSave/NewerVersion"),
        Advice = TextLocalization.GetTranslations("Popup/CloudSave/NewerAdvice"),
        Mood = SaveNotice.Mood.Cloud,
    });

    private static async Task Check()
    {
        var (isAhead, _) = await HasPreferredSaveData();
        Log.Info($"[Cloud Save] HasPreferredSaveData: {isAhead}");
        IsPreferredDataAvailable = isAhead || BackendManager.IsCloudSaveOthers || BackendManager.IsCloudSaveNewer;
        FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
        BasePage.OpenComplete += OnPageOpenCompleted;
        OnPageOpenCompleted(BasePage.TopPage);
        if (StartupManager.IsInitedOnce)
            OnStartupInited();
        else
            StartupManager.Inited += OnStartupInited;
    }

    private static void OnStartupInited()
    {
        StartupManager.Inited -= OnStartupInited;
        BackendManager.TryFixCloudData();
    }

    private static void OnFeatureUnlocked(string featureName)
    {
        // The start-up announces every feature that is open already, and is followed by a write of its own.
        if (featureName != FeatureNames.Cloudsave || !StartupManager.IsInitedOnce)
            return;
        BackendManager.ForgetMirror();
        BackendManager.WriteBatchForced();
    }

    private static void OnPageOpenCompleted(BasePage? page)
    {
        if (page is not MergePage || !IsPreferredDataAvailable)
            return;
        BasePage.OpenComplete -= OnPageOpenCompleted;
        TryShowPopup(OfferDelay).Forget();
    }

    private static void OnMessageBoxClosed(BaseMessageBox box)
    {
        BaseMessageBox.CloseComplete -= OnMessageBoxClosed;
        TryShowPopup(0).Forget();
    }
}
