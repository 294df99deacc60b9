using System.Reflection;
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Online;

// Creating and replacing all records at once, and offering the player a cloud save that is ahead of this game, once in each launch.
public static partial class CloudDataManager
{
    /// <summary>How long the offer to restore a cloud save waits when a lesson is running, in seconds.</summary>
    public const float OfferDelay = 0.5f;

    private static bool _areAllMade, _isOffering;

    /// <summary>Whether the player has to be offered a cloud save that is more advanced than the local one, or sees that offer now.</summary>
    public static bool IsPreferredDataAvailable { get; private set; }

    /// <summary>
    /// Creates the managers of all saved records that have not been used yet, and returns all managers by their keys in the cloud. They are the
    /// classes with a static <c>Instance</c>, the managers that these own, and those of the boards.
    /// </summary>
    public static IReadOnlyDictionary<string, ICloudSavableData> MakeAll()
    {
        if (_areAllMade)
            return Instances;
        const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;
        foreach (var type in typeof(CloudDataManager).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(ICloudSavableData))))
            type.GetProperty("Instance", Statics)?.GetValue(null);
        _ = GameService.MainGameContainer;
        // The room after the last one. It has a record as soon as the last room is completed.
        _ = HouseDataManager.GetRoomDataManager(Room.Placeholder);
        _areAllMade = true;
        return Instances;
    }

    /// <summary>
    /// Replaces the local files by the given records of a cloud save, either all or none. The data in memory stays as it is, so the game has to be
    /// restarted.
    /// </summary>
    public static void ReplaceData(IReadOnlyDictionary<string, object> cloudData, byte[] ties)
    {
        var files = cloudData.Where(static record => DataMap.ContainsKey(record.Key))
            .ToDictionary(static record => DataMap[record.Key].RelativeFilePath, static record => Storage.ToFile(record.Value));
        // A prize of the cup that still waits belongs to the game that is replaced. It would be paid in both games.
        files[TownCupDataManager.Instance.RelativeFilePath] = Storage.ToFile(new TownCupDataManager.TownCupData());
        // Earlier states of the old game's files must not be restored into the new game.
        foreach (var file in files.Keys)
            EarlierStates.Remove(file);
        DataFolder.Replace(new Dictionary<string, byte[]>(files) { [CloudTies.FileName] = ties });
    }

    /// <summary>Returns whether the cloud save is more advanced than the local one, and whether the cloud could be read.</summary>
    public static async Task<(bool Preferred, bool Fetched)> HasPreferredSaveData()
    {
        var (info, fetched) = await BackendManager.TryGetCloudSaveInfoAsync();
        return (IsAhead(info), fetched);
    }

    /// <summary>
    /// Begins to look for a cloud save that is more advanced than the local one. Called after the first attempt to log in. If the cloud cannot be
    /// read then, no cloud save is offered in this launch.
    /// </summary>
    public static void Init() => Check().Forget();

    /// <summary>
    /// Shows the offer to restore the cloud save, if there is one to offer. The task ends when the popup has closed, or at once if it cannot be shown
    /// now.
    /// </summary>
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

    /// <summary>Tells the player that the cloud save comes from a newer version. The task ends when the message has been closed.</summary>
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
        // During the game's start this is called for all open features. A write follows the start in any case.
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
