namespace Lumora.Data;

/// <summary>A manager that exists once and whose record stays on this device. Its class name names its file.</summary>
public abstract class SingletonBaseDataManager<TManager, TData> : BaseDataManager<TData>
    where TManager : SingletonBaseDataManager<TManager, TData>, new()
    where TData : class, new()
{
    private static TManager? _instance;

    public static TManager Instance => _instance ??= new();

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(typeof(TManager).Name);

    public static void InstanceResetAndSave() => Instance.ResetAndSave();
}
