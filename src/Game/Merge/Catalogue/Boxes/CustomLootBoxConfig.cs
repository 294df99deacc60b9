namespace Lumora.Merge;

/// <summary>A fixed content for a loot box that is made with this id.</summary>
public sealed class CustomLootBoxConfig
{
    [Stored] private string _id = "";
    [Stored] private BaseTokenData[] _customDrop = [];

    public string ID => _id;
    /// <summary>In the order in which they come out.</summary>
    public BaseTokenData[] CustomDrop => _customDrop;

    public override string ToString() => string.Join<BaseTokenData>(", ", _customDrop);
}
