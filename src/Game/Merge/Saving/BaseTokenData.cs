using ProtoBuf;

namespace Lumora.Merge;

/// <summary>A chain and a level, by which saves and settings name a token.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public class BaseTokenData
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;

    public BaseTokenData() { }
    public BaseTokenData(TokenType type, int level) => (Type, Level) = (type, level);

    public bool Is(TokenType type, int level) => Type == type && Level == level;
    public bool Equals(BaseTokenData? other) => other is not null && Is(other.Type, other.Level);

    public override string ToString() => $"{Type}:{Level}";
}
