using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Some tokens of one kind, for a day's visit or challenge.</summary>
public sealed class DailyTokenReward
{
    public TokenType Type;
    public int Level;
    public int Amount;
    public string? CustomData;

    public string IconKey => TokenInfo.IconKeyOf(Type, Level);
}
