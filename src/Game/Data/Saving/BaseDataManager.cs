namespace Lumora.Data;

/// <summary>Decides for all saved records whether a save is written now, later or never.</summary>
public abstract class BaseDataManager
{
    private static readonly HashSet<BaseDataManager> RestrictedData = [];
    private static readonly List<BaseDataManager> Loaded = [];
    private static bool _restrictSave;
    private static bool _permanentlyLocked;

    /// <summary>Raised when a record has been written or queued for writing. The argument says whether the disk is nearly full.</summary>
    public static event Action<bool>? Written;

    /// <summary>Whether saves are held back, so that a lesson that is interrupted leaves no trace. It is a single switch, not a count: switching it
    /// off writes all records that were held back.</summary>
    public static bool RestrictSave
    {
        get => _restrictSave;
        set
        {
            if (_permanentlyLocked || value == _restrictSave)
                return;
            _restrictSave = value;
            if (!value)
                SaveRestricted();
        }
    }

    /// <summary>Writes the records that were held back. The switch stays as it is.</summary>
    public static void SaveRestricted()
    {
        if (RestrictedData.Count > 1 && Game.IsRunning)
            DataFolder.WriteTogether();
        // Writing a record may cause further saves.
        while (RestrictedData.Count > 0)
            foreach (var manager in RestrictedData.ToArray())
                if (RestrictedData.Remove(manager))
                    manager.Write();
    }

    /// <summary>Stops all saves until the next launch. After a restore from the cloud, the files hold the restored game, but memory still holds the
    /// old one.</summary>
    public static void LockSavesAfterCloudRestore()
    {
        _restrictSave = _permanentlyLocked = true;
        RestrictedData.Clear();
    }

    /// <summary>Forgets all loaded records, so that they are read again. Only the start calls it, if the folder could not be read when the first
    /// records were needed.</summary>
    public static void ReadAnew()
    {
        Loaded.ForEach(static manager => manager.Forget());
        Loaded.Clear();
    }

    /// <summary>Writes all loaded records that have a file.</summary>
    public static void SaveAll()
    {
        foreach (var manager in Loaded.Where(static manager => manager.HasFile).ToArray())
            manager.Save();
    }

    /// <summary>Saves the record. It never throws, and after a failed write the record stays in memory for the next save.</summary>
    public void Save()
    {
        if (!_restrictSave)
            Write();
        else if (!_permanentlyLocked)
            RestrictedData.Add(this);
    }

    protected abstract void WriteDataStorage();
    private protected abstract void Forget();
    private protected bool HasFile { get; set; }
    private protected void NoteLoaded() => Loaded.Add(this);
    private protected static void ReportWritten(bool isSpaceLow) => Written.Raise(isSpaceLow);

    private protected void Write()
    {
        if (_permanentlyLocked || !Game.IsRunning)
            return;
        try
        {
            WriteDataStorage();
        }
        catch (Exception e)
        {
            Log.Exception(e, GetType().Name);
        }
    }
}
