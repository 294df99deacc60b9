using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// The base of saved records that exist once for each board. The board's id is part of the file's name and of the key in the cloud.
/// </summary>
public abstract class BoardDataManager<T>(string containerId, string fileSuffix) : CloudSavableDataManager<T>(containerId) where T : class, new()
{
    public string ContainerId { get; } = containerId;
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash(containerId + fileSuffix);

    protected bool IsRetired { get; private set; }

    /// <summary>
    /// Ends all saving by this object, including changes that are still to be written. Called when the board has been replaced and the file belongs
    /// to the new one.
    /// </summary>
    internal virtual void Retire() => IsRetired = true;

    protected override void WriteDataStorage()
    {
        if (!IsRetired)
            base.WriteDataStorage();
    }
}
