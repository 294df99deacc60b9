using Lumora.Online;

namespace Lumora.Data;

/// <summary>A data manager whose record is also copied to the game server.</summary>
public abstract class CloudSavableDataManager<T> : BaseDataManager<T>, ICloudSavableData where T : class, new()
{
    private readonly string _datePrefix;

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
            // When the disk refuses, the cloud copy is the only one.
            SaveToCloudAsync(force: false).Forget();
        }
    }
}
