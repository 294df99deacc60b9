using System.Net;
using Lumora.Data;
using ProtoBuf;
using static Lumora.Online.GameServerClient;

namespace Lumora.Online;

// What the cloud is owed, and how it gets there. A key stays owed, over restarts too, until the server has acknowledged
// its latest record.
public sealed partial class BackendManager
{
    [ProtoContract]
    public sealed class LastBatchData
    {
        /// <summary>Owed to the cloud, in the order in which they first came.</summary>
        [ProtoMember(1)] public List<string> LastBatchKeys = [];
        /// <summary>The player whose cloud save is this game's but for those keys. Any other gets all records.</summary>
        [ProtoMember(2)] public string? MirroredUser;
        /// <summary>Player and name, as the server last took them.</summary>
        [ProtoMember(3)] public string? SentName;
    }

    /// <summary>A record as it was saved. In the form of its file, which takes a tenth of the time: few of them get as far as JSON.</summary>
    private sealed class Copy(object record)
    {
        public readonly Type Type = record.GetType();
        public readonly byte[] Bytes = Storage.ToBytes(record);
    }

    public const string PlayerDataCollectionKey = "player_data";

    private const int RetryStep = 10;

    private static readonly Dictionary<string, Copy> CurrentBatch = [];
    private static readonly HashSet<ICloudSavableData> AskingFirst = [];
    private static Timer? _writeTimer;
    private static bool _isWriting;

    private static List<string> OwedKeys => Instance.Data.LastBatchKeys;

    /// <summary>Queues the record, unless the cloud is ahead or cannot be asked: then its key waits for the next write that is allowed.</summary>
    public static async Task QueueRecord(ICloudSavableData record, bool force)
    {
        if (!force && !CloudSaveIsUnlocked)
            return;
        RememberKey(record.NewDataKey);
        if (!force && (AskingFirst.Contains(record) || !IsSummaryAtHand))
            return;

        AskingFirst.Add(record);
        var (preferred, fetched) = await CloudDataManager.HasPreferredSaveData();
        AskingFirst.Remove(record);
        if (force || (fetched && !preferred))
            WriteStorageObjects(record.DataObject, record.NewDataKey);
    }

    /// <summary>The record has changed. Unless it is queued before the next write, that one takes it from its manager.</summary>
    public static void RememberKey(string dataKey)
    {
        CurrentBatch.Remove(dataKey);
        if (Owe(dataKey))
            Instance.Save();
        if (_client is not null && _writeTimer is null)
            RunWriteTimer();
    }

    /// <summary>Queues the record as it is now, for the write at the end of this save period.</summary>
    public static void WriteStorageObjects(object data, string dataKey)
    {
        RememberKey(dataKey);
        AddToBatch(data, dataKey);
    }

    /// <summary>Ends the save period now.</summary>
    public static void WriteBatchForced() => EndPeriod().Forget();

    /// <summary>Puts the local game in the place of whatever the cloud holds. What does not get there stays owed.</summary>
    public static async Task WriteAllSaveDataForced()
    {
        if (IsCloudSaveNewer)
            return;
        _cloudSaveInfo = CloudSaveInfo.Local;
        IsCloudSaveOthers = false;
        DamagedSaves.Settle();
        if (UserId is { } user && _readSave != "")
            CloudTies.Add(user, _readSave);
        OweEverything();
        await ClearBatchAndWriteToCloud(overwrite: true);
    }

    /// <summary>Sends what the last run has left, and everything to a cloud that holds no save.</summary>
    public static void TryFixCloudData()
    {
        if (CloudSaveIsUnlocked || OwedKeys.Count > 0)
            WriteBatchForced();
    }

    /// <summary>The cloud save and this game have gone different ways: the first write that is allowed takes all records along.</summary>
    internal static void ForgetMirror()
    {
        if (Instance.Data.MirroredUser is null)
            return;
        Instance.Data.MirroredUser = null;
        Instance.Save();
    }

    private static bool Owe(string dataKey)
    {
        if (OwedKeys.Contains(dataKey))
            return false;
        OwedKeys.Add(dataKey);
        return true;
    }

    private static void OweEverything()
    {
        foreach (var key in CloudDataManager.MakeAll().Keys)
            Owe(key);
        Instance.Data.MirroredUser = null;
        Instance.Save();
    }

    private static void AddToBatch(object data, string dataKey)
    {
        try
        {
            CurrentBatch[dataKey] = new(data);
        }
        catch (Exception e)
        {
            Log.Exception(e, dataKey);
        }
    }

    private static void RunWriteTimer()
    {
        _writeTimer = new();
        _writeTimer.Elapsed += WriteBatchForced;
        _writeTimer.StartTimer(TimeSpan.FromSeconds(ConstantsConfig.SavePeriod));
    }

    // The timer counts as pending until the write and its retries are over: saves meanwhile start no other.
    private static async Task EndPeriod()
    {
        _writeTimer?.Break();
        var timer = _writeTimer = new();
        try
        {
            await ClearBatchAndWriteToCloud(overwrite: false);
        }
        finally
        {
            if (_writeTimer == timer)
                _writeTimer = null;
        }
    }

    private static async Task ClearBatchAndWriteToCloud(bool overwrite)
    {
        if (_client is null || _isRestored)
            return;
        while (_isWriting)
            await Wait.NextFrame(Game.Running);
        _isWriting = true;
        try
        {
            if (!overwrite && !await MayWrite())
                return;
            var batch = TakeBatch();
            // Until one whole write has been confirmed, the cloud may still hold another game.
            var isWhole = Instance.Data.MirroredUser != UserId;
            if (await WriteBatchToCloud(await ToStorageObjects(batch), isWhole))
                Acknowledge(batch, isWhole);
        }
        finally
        {
            _isWriting = false;
        }
    }

    private static async Task<bool> MayWrite()
    {
        var (info, fetched) = await TryGetCloudSaveInfoAsync();
        if (!fetched || IsCloudSaveNewer || IsCloudSaveOthers || CloudDataManager.IsAhead(info))
            return false;
        if (CloudSaveIsUnlocked && (info is null || Instance.Data.MirroredUser != UserId || DamagedSaves.OldestState is not null))
            OweEverything();
        DamagedSaves.Settle();
        return true;
    }

    // A key without a manager, such as that of an event's board that is not built now, stays owed.
    private static List<(string Key, Copy Copy)> TakeBatch()
    {
        // The records in memory are in the middle of a lesson. If that is cut off, the cloud must not be ahead.
        if (RestrictSave)
            return [];
        var managers = CloudDataManager.MakeAll();
        // Loading a record may save others: all are loaded before any is copied.
        foreach (var key in OwedKeys.ToArray())
            _ = managers.GetValueOrDefault(key)?.DataObject;
        foreach (var key in OwedKeys.ToArray())
            if (!CurrentBatch.ContainsKey(key) && managers.TryGetValue(key, out var manager))
                AddToBatch(manager.DataObject, key);
        return [.. OwedKeys.Where(CurrentBatch.ContainsKey).Select(static key => (key, CurrentBatch[key]))];
    }

    private static async Task<List<StorageObject>> ToStorageObjects(List<(string Key, Copy Copy)> batch)
    {
        var objects = new List<StorageObject>();
        foreach (var (key, copy) in batch)
        {
            try
            {
                var record = Storage.FromBytes(copy.Type, copy.Bytes);
                objects.Add(new(PlayerDataCollectionKey, key, await OtherThread.Run(() => Task.FromResult(CloudJson.Write(record))).WaitAsync(Game.Running)));
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                Log.Exception(e, key);
            }
        }
        return objects;
    }

    /// <summary>Whether the server has stored them.</summary>
    /// <param name="isWhole">These are all records of this game, and nothing else stays in the cloud.</param>
    private static async Task<bool> WriteBatchToCloud(List<StorageObject> objects, bool isWhole)
    {
        for (var attempt = 1; objects.Count > 0; attempt++)
        {
            await TryAuthAsync(fetchCloudData: false);
            if (!Authenticated)
                break;
            if (DebugMode)
                Log.Info($"[Cloud Save] Write {objects.Count} items: {string.Concat(objects.Select(static item => item.Key + ", "))}");
            var (user, save) = (UserId!, $"{Chance.NewGuid():N}");
            // An answer can be lost, and the game be killed: the next write must know this one again.
            CloudTies.Add(user, save);
            await Wait.NextFrame(Game.Running);
            try
            {
                // A save that had no name yet is replaced too.
                await Call<Unread>(new(HttpMethod.Put, "storage", new StorageObject.Write(objects, new(save, Application.VersionText, [.. CloudTies.Of(user), _readSave], isWhole))));
                CloudTies.Settle(user, save);
                _readSave = save;
                return true;
            }
            catch (HttpRequestException e) when (e.StatusCode == HttpStatusCode.Conflict)
            {
                Log.Info("[Cloud Save] Another computer has written the cloud save. This game stays out of it until she has chosen.");
                IsCloudSaveOthers = true;
                return false;
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                if (attempt == MaxRetryAmount || !Authenticated)
                    break;
            }
            await Wait.Seconds(attempt * RetryStep, Game.Running);
            if (DebugMode)
                Log.Info("[Cloud Save] Batch write failed. Retrying...");
        }
        return false;
    }

    // What was saved again while the write was under way stays owed.
    private static void Acknowledge(List<(string Key, Copy Copy)> batch, bool isWhole)
    {
        // Until the feature opens, saves leave no keys.
        if (isWhole)
            Instance.Data.MirroredUser = CloudSaveIsUnlocked ? UserId : null;
        foreach (var (key, copy) in batch)
            if (CurrentBatch.GetValueOrDefault(key) == copy)
            {
                CurrentBatch.Remove(key);
                OwedKeys.Remove(key);
            }
        Instance.Save();
        SendDisplayName().Forget();
    }
}
