using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Owns one record in one file. The record is loaded at first use, and every save writes all of it.</summary>
public abstract class BaseDataManager<T> : BaseDataManager where T : class, new()
{
    private T? _data;

    /// <summary>The record. Setting it does not save it.</summary>
    public T Data
    {
        get => _data ??= LoadOrMake();
        set => _data = value;
    }

    public abstract string RelativeFilePath { get; }

    public void ResetAndSave()
    {
        Data = new();
        Save();
    }

    public void RemoveFile()
    {
        _data = null;
        HasFile = false;
        Storage.RemoveFile(RelativeFilePath);
    }

    public bool IsLowStorageSpace() => DiskUtilsWrapper.IsStorageLow();

    protected virtual T? Load() => Storage.LoadData<T>(RelativeFilePath);

    protected override void WriteDataStorage()
    {
        Storage.SaveData(Data, RelativeFilePath);
        HasFile = true;
        ReportWritten(IsLowStorageSpace());
    }

    private protected override void Forget() => _data = null;

    private T LoadOrMake()
    {
        var data = Load();
        HasFile |= data is not null;
        NoteLoaded();
        return data ?? new();
    }
}
