using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Marks the saved states of boosters and other tokens that the player uses on something else.</summary>
public interface IBoosterModifier;

[ProtoContract]
public sealed class BoosterTokenModifier : BaseTokenModifier, IBoosterModifier;

[ProtoContract]
public sealed class CleanerTokenModifier : BaseTokenModifier, IBoosterModifier;

[ProtoContract]
public sealed class FireworkTokenModifier : BaseTokenModifier, IBoosterModifier;

[ProtoContract]
public sealed class ConsumableTokenModifier : BaseTokenModifier;

[ProtoContract]
public sealed class PiecesTokenModifier : BaseTokenModifier;

[ProtoContract]
public sealed class BasketTokenModifier : BaseTokenModifier;

[ProtoContract]
public sealed class RecyclerTokenModifier : BaseTokenModifier
{
    [ProtoMember(1)] public int Level;
    /// <summary>The charges that the recycler has collected on its present charge level.</summary>
    [ProtoMember(2)] public int Charges;
    /// <summary>The token that the recycler offers in return for those it has taken.</summary>
    [ProtoMember(3)] public TokenData? Token;
}
