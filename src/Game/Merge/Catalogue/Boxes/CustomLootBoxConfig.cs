namespace Lumora.Merge;

/// <summary>The fixed content of a loot box that is created with this id.</summary>
public sealed class CustomLootBoxConfig
{
    [Stored] private string _id = "";
    [Stored] private BaseTokenData[] _customDrop = [];

    public string ID => _id;
    /// <summary>The tokens in the box, in the order in which they come out.</summary>
    public BaseTokenData[] CustomDrop => _customDrop;

    public override string ToString() => string.Join<BaseTokenData>(", ", _customDrop);
}
