namespace Lumora.Merge;

/// <summary>Parts that merge into a token of another chain.</summary>
public sealed class PiecesTokenConfig : BaseTokenConfig
{
    [Stored] private TokenType _nextTokenType;

    public TokenType NextTokenType => _nextTokenType;

    public override bool TryApplyUndo() => true;
    public override BaseTokenModifier GetModifier(string? customData) => new PiecesTokenModifier();
}
