namespace Lumora.Data;

/// <summary>A data manager as the cloud needs it, without the type of its record.</summary>
public interface ICloudSavableData
{
    string RelativeFilePath { get; }
    Type DataType { get; }
    object DataObject { get; }
    string NewDataKey { get; }
    /// <summary>The key under which builds without a prefix stored the record.</summary>
    string OldDataKey { get; }

    Task SaveToCloudAsync(bool force);
}
