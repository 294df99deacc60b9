using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;
using Newtonsoft.Json;

namespace Lumora.Online;

// Reading the cloud save: its summary, and all of it.
public sealed partial class BackendManager
{
    /// <param name="CompletedEpisodes">Whole episodes of a cloud save, but slices of the local one.</param>
    public readonly record struct CloudSaveInfo(int CompletedEpisodes, int Purchases, int Level, int Bucks, int Gems, int Likes, DateTime Date)
    {
        public static CloudSaveInfo Local => new(NarrativeDataManager.CompletedStoryCount, PurchaseDataManager.PurchasesCount,
            PlayerDataManager.Level, PlayerDataManager.Bucks, PlayerDataManager.Gems, PlayerDataManager.Likes, PlayerDataManager.LastSaveTime);
    }

    public const int MaxRetryAmount = 5;

    private const int SecondsBetweenReads = 5;
    private const string SummaryTopic = "summary";

    private static CloudSaveInfo? _cloudSaveInfo;
    private static bool _cloudSaveFetched;
    private static Task<(CloudSaveInfo?, bool)>? _fetching;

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
            var records = new Dictionary<string, object>();
            foreach (var (key, manager) in CloudDataManager.MakeAll())
                if (await ReadForRestore(manager) is { } record)
                    records[key] = record;
            CloudDataManager.ReplaceData(records);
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

    /// <summary>Nothing when the cloud holds no such record, or one that does not fit. Fails when it could not be asked.</summary>
    /// <param name="retryNum">Attempts that count as made.</param>
    public static async Task<object?> ReadStorageObjectsAsync(Type type, string dataKey, int retryNum = 0)
    {
        if (await ReadValue(dataKey, retryNum) is not { } json)
            return null;
        try
        {
            return CloudJson.Read(type, json);
        }
        catch (JsonException e)
        {
            Log.Error($"[Cloud Save] Read {dataKey} skipped: unrecoverable deserialization error. {e.Message}");
            return null;
        }
    }

    private static async Task<string?> ReadValue(string dataKey, int retryNum)
    {
        while (true)
        {
            if (DebugMode)
                Log.Info($"[Cloud Save] Read {dataKey}");
            await TryAuthAsync(fetchCloudData: false);
            try
            {
                var found = (await Call<StorageObject.List>(new(HttpMethod.Get, $"storage?collection={PlayerDataCollectionKey}&key={Uri.EscapeDataString(dataKey)}"))).Objects;
                Log.Info($"[Cloud Save] Read {dataKey} successfully, {found.Count} objects, _session.UserId: {UserId}");
                return found.Count > 0 ? found[0].Value : null;
            }
            catch (Exception e) when (e is not OperationCanceledException && Authenticated)
            {
                if (++retryNum >= MaxRetryAmount)
                    throw new IOException($"Read {dataKey} failed after {MaxRetryAmount} retries", e);
                Log.Warning($"[Cloud Save] Read {dataKey} failed. error: {e.Message}");
            }
            await Wait.Seconds(SecondsBetweenReads, Game.Running);
            if (DebugMode)
                Log.Info($"[Cloud Save] Read {dataKey} failed. Retrying...");
        }
    }

    // The old key has no board in it: it was the main board's, never an event's.
    private static async Task<object?> ReadForRestore(ICloudSavableData manager)
    {
        var record = await ReadStorageObjectsAsync(manager.DataType, manager.NewDataKey);
        if (record is not null || manager.OldDataKey == manager.NewDataKey
            || GameService.GetAllContainers().Exists(board => !board.IsMain && manager.NewDataKey.Contains(board.Id)))
            return record;
        return await ReadStorageObjectsAsync(manager.DataType, manager.OldDataKey);
    }

    private static async Task<(CloudSaveInfo?, bool)> FetchCloudSaveInfo()
    {
        await TryAuthAsync(fetchCloudData: false);
        if (!Authenticated)
            return (null, false);
        try
        {
            // A server that is known to be away gets one attempt.
            _cloudSaveInfo = await ReadCloudSaveInfo(Failing.Contains(SummaryTopic) ? MaxRetryAmount - 1 : 0);
            _cloudSaveFetched = _cloudSaveInfo is not null;
            Failing.Remove(SummaryTopic);
            // Should this game overtake that one later, the two must not mix.
            if (CloudDataManager.IsAhead(_cloudSaveInfo))
                ForgetMirror();
            return (_cloudSaveInfo, true);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (Failing.Add(SummaryTopic))
                Log.Error($"[Cloud Save] {e.Message}");
            return (null, false);
        }
    }

    private static async Task<CloudSaveInfo?> ReadCloudSaveInfo(int retryNum)
    {
        if (await Read<PlayerData>(PlayerDataManager.StaticDataKey) is not { } player || await Read<NarrativeData>(NarrativeDataManager.StaticDataKey) is not { } stories)
            return null;
        var purchases = await Read<PurchaseDataManager.PurchaseData>(PurchaseDataManager.StaticDataKey);
        return new(stories.StoryData.Count(static story => story.IsCompleted), purchases?.PurchaseInfos.Count ?? 0,
            player.Level, player.Bucks, player.Gems, player.Likes, player.LastSaveTime);

        async Task<T?> Read<T>(string key) where T : class => (T?)await ReadStorageObjectsAsync(typeof(T), key, retryNum);
    }
}
