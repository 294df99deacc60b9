using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Marks the states of tokens that help the player.</summary>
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
    /// <summary>How far the current level is filled, in charges.</summary>
    [ProtoMember(2)] public int Charges;
    /// <summary>The token that the recycler offers.</summary>
    [ProtoMember(3)] public TokenData? Token;
}
