namespace Lumora.Data;

/// <summary>Decides for all saved records whether a save is written now, later or never.</summary>
public abstract class BaseDataManager
{
    private static readonly HashSet<BaseDataManager> RestrictedData = [];
    private static readonly List<BaseDataManager> Loaded = [];
    private static bool _restrictSave;
    private static bool _permanentlyLocked;

    /// <summary>A record has been given to the disk. True when that is short of space.</summary>
    public static event Action<bool>? Written;

    /// <summary>
    /// While on, saves are only noted, so that a lesson that is cut off leaves nothing half done. One switch, not a
    /// count: turning it off writes them all.
    /// </summary>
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

    /// <summary>Writes what was held back, and goes on holding back if the switch is on.</summary>
    public static void SaveRestricted()
    {
        if (RestrictedData.Count > 1 && Game.IsRunning)
            DataFolder.WriteTogether();
        // A write may ask for further saves.
        while (RestrictedData.Count > 0)
            foreach (var manager in RestrictedData.ToArray())
                if (RestrictedData.Remove(manager))
                    manager.Write();
    }

    /// <summary>The files now hold the restored game, the memory the old one: nothing is written until the next launch.</summary>
    public static void LockSavesAfterCloudRestore()
    {
        _restrictSave = _permanentlyLocked = true;
        RestrictedData.Clear();
    }

    /// <summary>For the start alone: the folder could not be read when the first records were asked for.</summary>
    public static void ReadAnew()
    {
        Loaded.ForEach(static manager => manager.Forget());
        Loaded.Clear();
    }

    /// <summary>Each record that has a file.</summary>
    public static void SaveAll()
    {
        foreach (var manager in Loaded.Where(static manager => manager.HasFile).ToArray())
            manager.Save();
    }

    /// <summary>Never throws. After a failed write the record stays in memory for the next save.</summary>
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
