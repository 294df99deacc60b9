using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The tokens that the player has put aside.</summary>
[ProtoContract]
public sealed class StorageData
{
    /// <summary>Beyond those that everybody has.</summary>
    [ProtoMember(1)] public int PurchasedCells;
    [ProtoMember(2)] public List<StorageTokenData> Tokens = [];

    [ProtoContract]
    public sealed class StorageTokenData
    {
        /// <summary>Always its place in the list.</summary>
        [ProtoMember(1)] public int IndexInStorage;
        [ProtoMember(2)] public TokenData Token = new();
    }
}
