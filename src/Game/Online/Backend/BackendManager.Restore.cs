using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Online;

// Reading the cloud save: its summary, and all of it.
public sealed partial class BackendManager
{
    /// <param name="CompletedEpisodes">Whole episodes of a cloud save, but slices of the local one.</param>
    public readonly record struct CloudSaveInfo(int CompletedEpisodes, int Purchases, int Level, int Bucks, int Gems, int Likes, DateTime Date)
    {
        public static CloudSaveInfo Local => new(NarrativeDataManager.CompletedStoryCount, PurchaseDataManager.PurchasesCount,
            PlayerDataManager.Level, PlayerDataManager.Bucks, PlayerDataManager.Gems, PlayerDataManager.Likes, PlayerDataManager.LastSaveTime);

        /// <summary>Nobody would miss it.</summary>
        public bool IsOfANewGame => Level <= 1 && CompletedEpisodes + Purchases + Likes == 0;
    }

    public const int MaxRetryAmount = 5;

    private const int SecondsBetweenReads = 5;
    private const string SummaryTopic = "summary";

    private static CloudSaveInfo? _cloudSaveInfo;
    /// <summary>The name of the cloud save that was read last. Who keeps her own game instead replaces that one, and no later one.</summary>
    private static string _readSave = "";
    private static bool _cloudSaveFetched, _isRestored;
    private static Task<(CloudSaveInfo?, bool)>? _fetching;

    /// <summary>Another game of hers has written the cloud save: nothing is written in this run, and the next start offers the choice.</summary>
    public static bool IsCloudSaveOthers { get; private set; }

    /// <summary>The cloud save comes from a newer version of the game: it is neither restored nor replaced.</summary>
    public static bool IsCloudSaveNewer { get; private set; }

    /// <summary>A save can learn the summary without a request of its own. Otherwise the end of the save period asks, once for all.</summary>
    internal static bool IsSummaryAtHand => _cloudSaveFetched || _fetching is { IsCompleted: false };

    /// <summary>
    /// Never fails. Not fetched: the cloud could not be asked. Fetched without a summary: it holds no save. Only a
    /// summary is remembered; who asks while one is being read shares that answer.
    /// </summary>
    public static Task<(CloudSaveInfo? Info, bool Fetched)> TryGetCloudSaveInfoAsync()
    {
        if (_cloudSaveFetched)
            return Task.FromResult((_cloudSaveInfo, true));
        return _fetching is { IsCompleted: false } ? _fetching : _fetching = FetchCloudSaveInfo();
    }

    /// <summary>
    /// Replaces the local files by the cloud's records, all or none. After true nothing is saved any more: the caller
    /// ends the program, and the next start runs on them. Never fails.
    /// </summary>
    public static async Task<bool> RestoreSaveAsync()
    {
        try
        {
            var save = await ReadCloudSave(retryNum: 0);
            // The board of its event counts as one of this game's then, and comes along.
            AdditionalGridEventDataManager.BuildBoardOf(save.Read<AdditionalGridEventData>(AdditionalGridEventDataManager.Instance.NewDataKey));
            var managers = CloudDataManager.MakeAll();
            if (save.Records.Count == 0 || (!save.IsEmpty && SummaryOf(save) is null) || !save.IsUnderstood(managers.Values))
                return false;
            // What that game never saved is new in it too: none of this one's records may stay beside them.
            CloudDataManager.ReplaceData(managers.ToDictionary(static each => each.Key, each => Find(save, each.Value) ?? Activator.CreateInstance(each.Value.DataType)!), CloudTies.ToFile(UserId!, save.Id));
            _isRestored = true;
            LockSavesAfterCloudRestore();
            Version.ResetMigration();
            Log.Info("[Cloud Save] Cloud Save restoration successfully completed");
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, "[Cloud Save]");
            return false;
        }
    }

    private static async Task<CloudSave> ReadCloudSave(int retryNum)
    {
        while (true)
        {
            if (DebugMode)
                Log.Info("[Cloud Save] Read");
            await TryAuthAsync(fetchCloudData: false);
            try
            {
                var found = await Call<StorageObject.Whole>(new(HttpMethod.Get, $"storage?collection={PlayerDataCollectionKey}"));
                Log.Info($"[Cloud Save] Read {PlayerDataCollectionKey} successfully, {found.Objects.Count} objects, _session.UserId: {UserId}");
                return new(found.Save.Id, found.Save.Version, found.Objects.ToDictionary(static item => item.Key, static item => item.Value));
            }
            catch (Exception e) when (e is not OperationCanceledException && Authenticated)
            {
                if (++retryNum >= MaxRetryAmount)
                    throw new IOException($"Read failed after {MaxRetryAmount} retries", e);
                Log.Warning($"[Cloud Save] Read failed. error: {e.Message}");
            }
            await Wait.Seconds(SecondsBetweenReads, Game.Running);
            if (DebugMode)
                Log.Info("[Cloud Save] Read failed. Retrying...");
        }
    }

    // The old key has no board in it: it was the main board's, never an event's.
    private static object? Find(CloudSave save, ICloudSavableData manager)
    {
        var record = save.Read(manager.DataType, manager.NewDataKey);
        return record is not null || manager.OldDataKey == manager.NewDataKey
            || GameService.GetAllContainers().Exists(board => !board.IsMain && manager.NewDataKey.Contains(board.Id))
            ? record : save.Read(manager.DataType, manager.OldDataKey);
    }

    private static async Task<(CloudSaveInfo?, bool)> FetchCloudSaveInfo()
    {
        await TryAuthAsync(fetchCloudData: false);
        if (!Authenticated)
            return (null, false);
        try
        {
            // A server that is known to be away gets one attempt.
            var save = await ReadCloudSave(Failing.Contains(SummaryTopic) ? MaxRetryAmount - 1 : 0);
            Failing.Remove(SummaryTopic);
            Judge(save);
            return (_cloudSaveInfo, true);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (Failing.Add(SummaryTopic))
                Log.Error($"[Cloud Save] {e.Message}");
            return (null, false);
        }
    }

    private static void Judge(CloudSave save)
    {
        _readSave = save.Id;
        _cloudSaveInfo = SummaryOf(save);
        IsCloudSaveNewer = !save.IsUnderstood(CloudDataManager.MakeAll().Values);
        // A save from before they had names is this game's if its last write went there.
        var isOwn = save.Version == "" ? Instance.Data.MirroredUser == UserId : CloudTies.Of(UserId!).Contains(save.Id);
        IsCloudSaveOthers = !isOwn && !save.IsEmpty && _cloudSaveInfo is not { IsOfANewGame: true };
        _cloudSaveFetched = _cloudSaveInfo is not null || IsCloudSaveNewer || IsCloudSaveOthers;
        // Should this game overtake that one later, the two must not mix.
        if (!isOwn || CloudDataManager.IsAhead(_cloudSaveInfo))
            ForgetMirror();
    }

    private static CloudSaveInfo? SummaryOf(CloudSave save)
    {
        if (save.Read<PlayerData>(PlayerDataManager.StaticDataKey) is not { } player || save.Read<NarrativeData>(NarrativeDataManager.StaticDataKey) is not { } stories)
            return null;
        return new(stories.StoryData.Count(static story => story.IsCompleted), save.Read<PurchaseDataManager.PurchaseData>(PurchaseDataManager.StaticDataKey)?.PurchaseInfos.Count ?? 0,
            player.Level, player.Bucks, player.Gems, player.Likes, player.LastSaveTime);
    }
}
