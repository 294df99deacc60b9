using Lumora.Data;

namespace Lumora.Merge;

/// <summary>A record that every board has one of, with the board's id in the name of its file and in its cloud key.</summary>
public abstract class BoardDataManager<T>(string containerId, string fileSuffix) : CloudSavableDataManager<T>(containerId) where T : class, new()
{
    public string ContainerId { get; } = containerId;
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(containerId + fileSuffix);

    protected bool IsRetired { get; private set; }

    /// <summary>Its board has been replaced: the file belongs to the new one, also for saves that were held back.</summary>
    internal virtual void Retire() => IsRetired = true;

    protected override void WriteDataStorage()
    {
        if (!IsRetired)
            base.WriteDataStorage();
    }
}
