namespace Lumora.Data;

/// <summary>The base of managers that exist once and whose records are also copied to the server. The file is named after the class.</summary>
public abstract class SingletonCloudSavableDataManager<TManager, TData>() : CloudSavableDataManager<TData>("", registerInstance: true)
    where TManager : SingletonCloudSavableDataManager<TManager, TData>, new()
    where TData : class, new()
{
    private static TManager? _instance;

    public static TManager Instance => _instance ??= new();

    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(typeof(TManager).Name);

    public static void InstanceResetAndSave() => Instance.ResetAndSave();
}
