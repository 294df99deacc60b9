using System.Net;
using Lumora.Data;
using ProtoBuf;
using static Lumora.Online.GameServerClient;

namespace Lumora.Online;

// Writing the cloud save. The key of a changed record stays among the pending keys, also after a restart,
// until the server has confirmed its latest state.
public sealed partial class BackendManager
{
    [ProtoContract]
    public sealed class LastBatchData
    {
        /// <summary>
        /// The keys of saved records that have changed and have not been written to the cloud yet, in the order in which they changed.
        /// </summary>
        [ProtoMember(1)] public List<string> LastBatchKeys = [];
        /// <summary>
        /// The server's id of the player whose cloud save is equal to the local one, except for the records that still have to be written. For any
        /// other player, all records are written.
        /// </summary>
        [ProtoMember(2)] public string? MirroredUser;
        /// <summary>The player's id together with the player's name, as they were last sent to the server.</summary>
        [ProtoMember(3)] public string? SentName;
    }

    /// <summary>
    /// A copy of a saved record that waits to be written to the cloud, in the format of the record's file. This is ten times as fast as JSON, and
    /// most copies are replaced before they are sent.
    /// </summary>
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

    /// <summary>
    /// Takes a record that has just been saved, to write it to the cloud later. If the cloud save is more advanced than the local one or cannot be
    /// read, only the record's key is noted for a later write.
    /// </summary>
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

    /// <summary>
    /// Notes that a record has changed and has to be written to the cloud. The next write sends the record as it is then, unless a copy has been
    /// queued before that.
    /// </summary>
    public static void RememberKey(string dataKey)
    {
        CurrentBatch.Remove(dataKey);
        if (Owe(dataKey))
            Instance.Save();
        if (_client is not null && _writeTimer is null)
            RunWriteTimer();
    }

    /// <summary>
    /// Queues a copy of the given record as it is now. It is written to the cloud at the end of the present interval between two writes.
    /// </summary>
    public static void WriteStorageObjects(object data, string dataKey)
    {
        RememberKey(dataKey);
        AddToBatch(data, dataKey);
    }

    /// <summary>Writes the waiting records to the cloud now, without waiting for the end of the interval between two writes.</summary>
    public static void WriteBatchForced() => EndPeriod().Forget();

    /// <summary>Replaces the whole cloud save by the local one. Records that cannot be sent now are sent later.</summary>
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

    /// <summary>Writes to the cloud what could not be written in the last launch, or all records if there is no cloud save.</summary>
    public static void TryFixCloudData()
    {
        if (CloudSaveIsUnlocked || OwedKeys.Count > 0)
            WriteBatchForced();
    }

    /// <summary>Notes that the cloud save is no longer equal to the local one, so that the next write sends all records.</summary>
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

    // The timer stays set until the write and its retries have ended, so that saves in the meantime do not start another write.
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
            // Until a complete write has been confirmed, the cloud may still contain another game.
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

    // A key without a manager stays pending, such as that of an event's board that is not built now.
    private static List<(string Key, Copy Copy)> TakeBatch()
    {
        // During some lessons only the records in memory change, and not the files. If the game was closed
        // then, the cloud would be ahead of the files.
        if (RestrictSave)
            return [];
        var managers = CloudDataManager.MakeAll();
        // Loading a record may save others, so all are loaded before the first one is copied.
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

    /// <summary>Writes the records to the cloud, with several attempts. Returns whether the server has stored them.</summary>
    /// <param name="isWhole">Whether these are all records of this game. Any others in the cloud are removed then.</param>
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
            // Noted before sending. If the answer is lost or the game is closed, the next write has to recognise this save as its own.
            CloudTies.Add(user, save);
            await Wait.NextFrame(Game.Running);
            try
            {
                // The known names include that of the save read last. It is empty for a save from an older version, which is replaced too.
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

    // Records that were saved again during the write stay pending.
    private static void Acknowledge(List<(string Key, Copy Copy)> batch, bool isWhole)
    {
        // While the cloud save's feature is closed, changes are not noted, so the cloud cannot count as equal to this game.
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
