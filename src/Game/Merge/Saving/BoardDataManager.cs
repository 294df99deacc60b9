using Lumora.Data;

namespace Lumora.Merge;

/// <summary>The base of saved records that each board has one of. The board's id is in the name of the file and in the cloud key.</summary>
public abstract class BoardDataManager<T>(string containerId, string fileSuffix) : CloudSavableDataManager<T>(containerId) where T : class, new()
{
    public string ContainerId { get; } = containerId;
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(containerId + fileSuffix);

    protected bool IsRetired { get; private set; }

    /// <summary>Ends all saving, also of changes that were held back. The board has been replaced, and the file belongs to the new one.</summary>
    internal virtual void Retire() => IsRetired = true;

    protected override void WriteDataStorage()
    {
        if (!IsRetired)
            base.WriteDataStorage();
    }
}
