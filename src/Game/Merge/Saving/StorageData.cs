using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The tokens that the player has put into the storage of a board.</summary>
[ProtoContract]
public sealed class StorageData
{
    /// <summary>The number of cells that the player has bought, beyond those that everybody has.</summary>
    [ProtoMember(1)] public int PurchasedCells;
    [ProtoMember(2)] public List<StorageTokenData> Tokens = [];

    [ProtoContract]
    public sealed class StorageTokenData
    {
        /// <summary>The token's place in the list of stored tokens.</summary>
        [ProtoMember(1)] public int IndexInStorage;
        [ProtoMember(2)] public TokenData Token = new();
    }
}
