using Lumora.Online;

namespace Lumora.Data;

/// <summary>A data manager whose record is also copied to the game server.</summary>
public abstract class CloudSavableDataManager<T> : BaseDataManager<T>, ICloudSavableData where T : class, new()
{
    private readonly string _datePrefix;
    private bool _isWriting;

    /// <param name="datePrefix">Begins the cloud key: the board's id for managers that each board has.</param>
    /// <param name="registerInstance">False for managers that know their key only later, and then register themselves.</param>
    protected CloudSavableDataManager(string datePrefix = "", bool registerInstance = true)
    {
        _datePrefix = datePrefix;
        if (registerInstance)
            CloudDataManager.RegisterInstance(NewDataKey, this);
    }

    public Type DataType => typeof(T);
    public object DataObject => Data;
    public virtual string NewDataKey => _datePrefix + OldDataKey;
    public string OldDataKey => typeof(T).Name;

    /// <summary>Read when the manager's own file is missing.</summary>
    protected virtual string OldRelativeFilePath => RelativeFilePath;
    /// <summary>An event's board never takes over the old file: that was the main board's.</summary>
    protected virtual bool IsEventManager => false;

    /// <summary>Queues the record, unless the cloud is ahead or cannot be asked: then its key waits for the next write that is allowed.</summary>
    public async Task SaveToCloudAsync(bool force)
    {
        if (!force && !BackendManager.CloudSaveIsUnlocked)
            return;
        BackendManager.RememberKey(NewDataKey);
        if (!force && (_isWriting || !BackendManager.IsSummaryAtHand))
            return;

        _isWriting = true;
        var (preferred, fetched) = await CloudDataManager.HasPreferredSaveData();
        _isWriting = false;
        if (force || (fetched && !preferred))
            BackendManager.WriteStorageObjects(Data, NewDataKey);
    }

    protected override T? Load() =>
        base.Load() ?? (IsEventManager || OldRelativeFilePath == RelativeFilePath ? null : Storage.LoadData<T>(OldRelativeFilePath));

    protected override void WriteDataStorage()
    {
        if (Data is PlayerData player)
            player.LastSaveTime = Clock.Now;
        try
        {
            base.WriteDataStorage();
        }
        finally
        {
            // When the disk refuses, the cloud copy is the only one.
            SaveToCloudAsync(force: false).Forget();
        }
    }
}
