using Lumora.Online;

namespace Lumora.Data;

/// <summary>A data manager whose record is also copied to the game server.</summary>
public abstract class CloudSavableDataManager<T> : BaseDataManager<T>, ICloudSavableData where T : class, new()
{
    private readonly string _datePrefix;

    /// <param name="datePrefix">The beginning of the key in the cloud. Managers that exist for each board pass the board's id.</param>
    /// <param name="registerInstance">Whether to register for the cloud now. Managers that know their key only later pass false and register
    /// themselves.</param>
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

    /// <summary>The file that is read if the manager's own one is missing.</summary>
    protected virtual string OldRelativeFilePath => RelativeFilePath;
    /// <summary>Whether the manager belongs to an event's board. It then ignores the old file, which was the main board's.</summary>
    protected virtual bool IsEventManager => false;

    public Task SaveToCloudAsync(bool force) => CloudDataManager.Write(this, force);

    protected override T? Load() =>
        base.Load() ?? (IsEventManager || OldRelativeFilePath == RelativeFilePath ? null : Storage.LoadData<T>(OldRelativeFilePath));

    protected override void WriteDataStorage()
    {
        try
        {
            base.WriteDataStorage();
        }
        finally
        {
            // If the disk refuses the record, the copy in the cloud is the only one.
            SaveToCloudAsync(force: false).Forget();
        }
    }
}
