using ProtoBuf;

namespace Lumora.Heroine;

[ProtoContract]
public sealed class SkinCategoryData
{
    [ProtoMember(1)] public SkinCategory Category;
    [ProtoMember(2)] public string? SelectedSkin;
    /// <summary>The ids of the skins that the player has bought or been granted.</summary>
    [ProtoMember(3)] public HashSet<string> PurchasedSkins = [];
    [ProtoMember(4)] public HashSet<string> UnlockedSkins = [];
    [ProtoMember(5)] public HashSet<string> ViewedSkins = [];
    [ProtoMember(6)] public bool HasNew;
}

/// <summary>The saved looks from the time when all categories shared one file. Empty after the migration.</summary>
[ProtoContract]
public sealed class SkinSaveData
{
    [ProtoMember(1)] public List<SkinCategoryData> SkinCategories = [];
}
