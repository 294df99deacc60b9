namespace Engine;

/// <summary>
/// A reference to one addressable asset in a settings asset or a template. Files write it as the asset's address. It may be empty. Two references to
/// one asset are equal, so it serves as a key.
/// </summary>
public class AssetReference : IEquatable<AssetReference>
{
    [Stored] private string _id = "";

    public AssetReference() { }
    public AssetReference(string id) => _id = id;

    public string Id => _id;

    /// <summary>Whether the reference has been filled. A filled one may still name an asset that no catalogue knows.</summary>
    public bool IsValid => !string.IsNullOrEmpty(_id);

    /// <summary>Whether the reference may point to this asset.</summary>
    public virtual bool ValidateAsset(object? asset) => asset.IsAlive();
    public virtual bool ValidateAsset(string path) => true;

    public bool Equals(AssetReference? other) => other is not null && other._id == _id;
    public override bool Equals(object? o) => Equals(o as AssetReference);
    public override int GetHashCode() => _id.GetHashCode();
    public override string ToString() => _id;
}

/// <summary>A reference to a label of the catalogue in a settings asset or a template.</summary>
public sealed class AssetLabelReference
{
    [Stored] private string _label = "";

    public AssetLabelReference() { }
    public AssetLabelReference(string label) => _label = label;

    public string Label => _label;
    public override string ToString() => _label;
}
