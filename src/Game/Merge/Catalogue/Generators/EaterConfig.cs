/*
 * Looks up what a fed token is worth to an eater. Both public queries go through one search by
 * type and level, so a token without an entry cannot be eaten and gives 0 charges.
 */
namespace Lumora.Merge;

/// <summary>A generator that gets its charges from the tokens that are fed to it.</summary>
public sealed class EaterConfig : GeneratorConfig
{
    [Stored] private EaterParams[] _eaterParams = [];

    public EaterParams[] EaterParams => _eaterParams;

    public bool IsEatable(TokenType type, int level) => Find(type, level) is not null;
    public int GetAmount(TokenType type, int level) => Find(type, level)?.ChargesAmount ?? 0;

    public override BaseTokenModifier GetModifier(string? customData) => new EaterTokenModifier();

    /// <summary>
    /// The first matching entry wins, so a second one for the same type and level has no effect.
    /// </summary>
    private EaterParams? Find(TokenType type, int level) => Array.Find(_eaterParams, food => food.Item.Is(type, level));
}

public sealed class EaterParams
{
    [Stored] private BaseTokenData _item = new();
    [Stored] private int _chargesAmount;

    public BaseTokenData Item => _item;
    public int ChargesAmount => _chargesAmount;
}
