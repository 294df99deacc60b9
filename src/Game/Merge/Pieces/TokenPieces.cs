using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// A piece of something bigger. Even at the highest level it has no mark for that, because two pieces of that level still join into another token.
/// </summary>
public sealed class TokenPieces : Token
{
    /// <summary>The chain of the token that two of these pieces join into, or Empty if they never do.</summary>
    public TokenType NextTokenType => (TokenConfig as PiecesTokenConfig)?.NextTokenType ?? TokenType.Empty;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
    }

    public override string ToolTip() => Texts.Page.Merge.WithUpgrade;
}
