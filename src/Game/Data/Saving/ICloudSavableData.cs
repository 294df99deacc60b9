namespace Lumora.Data;

/// <summary>A data manager as the cloud sees it, without knowing its record.</summary>
public interface ICloudSavableData
{
    string RelativeFilePath { get; }
    Type DataType { get; }
    object DataObject { get; }
    string NewDataKey { get; }
    /// <summary>Where builds without a prefix stored the record.</summary>
    string OldDataKey { get; }

    Task SaveToCloudAsync(bool force);
}
