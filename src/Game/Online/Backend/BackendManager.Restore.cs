using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Online;

// Reading the cloud save, either its summary or all of it.
public sealed partial class BackendManager
{
    /// <param name="CompletedEpisodes">The number of completed episodes. For the local game, this counts slices of episodes.</param>
    public readonly record struct CloudSaveInfo(int CompletedEpisodes, int Purchases, int Level, int Bucks, int Gems, int Likes, DateTime Date)
    {
        public static CloudSaveInfo Local => new(NarrativeDataManager.CompletedStoryCount, PurchaseDataManager.PurchasesCount,
            PlayerDataManager.Level, PlayerDataManager.Bucks, PlayerDataManager.Gems, PlayerDataManager.Likes, PlayerDataManager.LastSaveTime);

        /// <summary>Whether the player has hardly begun in this save, so that nobody would miss it.</summary>
        public bool IsOfANewGame => Level <= 1 && CompletedEpisodes + Purchases + Likes == 0;
    }

    public const int MaxRetryAmount = 5;

    private const int SecondsBetweenReads = 5;
    private const string SummaryTopic = "summary";

    private static CloudSaveInfo? _cloudSaveInfo;
    /// <summary>
    /// The name of the cloud save that was read last. If the player keeps the local save, only this cloud save is replaced, and not one that another
    /// device has written since.
    /// </summary>
    private static string _readSave = "";
    private static bool _cloudSaveFetched, _isRestored;
    private static Task<(CloudSaveInfo?, bool)>? _fetching;

    /// <summary>
    /// Whether the cloud save was written by another device or game of the same player. Nothing is then written to the cloud during this launch, and
    /// the player has to choose between the two saves, at the latest after the next start.
    /// </summary>
    public static bool IsCloudSaveOthers { get; private set; }

    /// <summary>Whether the cloud save comes from a newer version of the game. It is neither restored nor replaced then.</summary>
    public static bool IsCloudSaveNewer { get; private set; }

    /// <summary>
    /// Whether the summary of the cloud save is known or about to be. Otherwise it is requested once, at the end of the interval between two writes
    /// to the cloud.
    /// </summary>
    internal static bool IsSummaryAtHand => _cloudSaveFetched || _fetching is { IsCompleted: false };

    /// <summary>
    /// Returns the summary of the cloud save, and whether the cloud could be read. If it could and there is no summary, the player has no cloud save.
    /// Never throws. The summary is kept, and simultaneous calls share one request.
    /// </summary>
    public static Task<(CloudSaveInfo? Info, bool Fetched)> TryGetCloudSaveInfoAsync()
    {
        if (_cloudSaveFetched)
            return Task.FromResult((_cloudSaveInfo, true));
        return _fetching is { IsCompleted: false } ? _fetching : _fetching = FetchCloudSaveInfo();
    }

    /// <summary>
    /// Replaces the local save by the cloud save, either as a whole or not at all. Never throws. When it returns true, the caller ends the program:
    /// nothing is saved any more, and the next launch uses the new files.
    /// </summary>
    public static async Task<bool> RestoreSaveAsync()
    {
        try
        {
            var save = await ReadCloudSave(retryNum: 0);
            // Building the board of the save's event registers that board's records, so that they are restored too.
            AdditionalGridEventDataManager.BuildBoardOf(save.Read<AdditionalGridEventData>(AdditionalGridEventDataManager.Instance.NewDataKey));
            var managers = CloudDataManager.MakeAll();
            if (save.Records.Count == 0 || (!save.IsEmpty && SummaryOf(save) is null) || !save.IsUnderstood(managers.Values))
                return false;
            // A record that the cloud save lacks begins anew, because this game's must not go on in the restored one.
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

    // Old keys do not name a board. They belong to the main board, and never to that of an event.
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
            // If the last request has failed, one attempt is enough.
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
        // Older versions did not name their saves. Such a save is this game's if the last write went to the same player.
        var isOwn = save.Version == "" ? Instance.Data.MirroredUser == UserId : CloudTies.Of(UserId!).Contains(save.Id);
        IsCloudSaveOthers = !isOwn && !save.IsEmpty && _cloudSaveInfo is not { IsOfANewGame: true };
        _cloudSaveFetched = _cloudSaveInfo is not null || IsCloudSaveNewer || IsCloudSaveOthers;
        // If this game gets ahead of that save later, all records have to be written, so that the two do not mix.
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
