namespace Lumora.Data;

/// <summary>A manager that exists once and whose record also goes to the cloud. Its class name names its file.</summary>
public abstract class SingletonCloudSavableDataManager<TManager, TData>() : CloudSavableDataManager<TData>("", registerInstance: true)
    where TManager : SingletonCloudSavableDataManager<TManager, TData>, new()
    where TData : class, new()
{
    private static TManager? _instance;

    public static TManager Instance => _instance ??= new();

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(typeof(TManager).Name);

    public static void InstanceResetAndSave() => Instance.ResetAndSave();
}
