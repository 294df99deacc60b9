using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A part of something bigger. Even the last of its chain goes on: two of them join.</summary>
public sealed class TokenPieces : Token
{
    /// <summary>Empty for pieces that never join.</summary>
    public TokenType NextTokenType => (TokenConfig as PiecesTokenConfig)?.NextTokenType ?? TokenType.Empty;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
    }

    public override string ToolTip() => Texts.Page.Merge.WithUpgrade;
}
