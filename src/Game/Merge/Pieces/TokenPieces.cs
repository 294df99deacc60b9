using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A part of something bigger. It has no mark of the highest level, because two parts of that level still join.</summary>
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
