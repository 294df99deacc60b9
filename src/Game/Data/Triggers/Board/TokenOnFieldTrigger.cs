using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition that is met when a token of this chain with a suitable level is on the main board. The token's level stands on the left of
/// the operator.</summary>
public sealed class TokenTriggerData : BaseOperatorTriggerData
{
    public TokenType TokenType = TokenType.BodyCare;
    public int Level;
}

public sealed class TokenOnFieldTrigger : BaseTokenTrigger<TokenTriggerData>
{
    private readonly BaseGameListener<WrapperWrapperGameSender> _merged;

    /// <param name="fromMigration">Whether to search the saved board once, instead of waiting until the board opens.</param>
    public TokenOnFieldTrigger(TokenTriggerData data, bool fromMigration) : base(data)
    {
        _merged = new((merge, _) => Check(merge.Other));
        if (fromMigration)
            UnlockIf(GameService.MainGameContainer.MergeDataManager.FindAny(Matches) is not null);
        else
            WaitForBoard();
    }

    protected override bool Matches(TokenData token) => token.Type == Data.TokenType && Data.Operator.Operator(token.Level, Data.Level);
    protected override void Watch(GameController board) => board.MergedEventSender.Subscribe(_merged);
    protected override void StopWatching(GameController board) => board.MergedEventSender.Unsubscribe(_merged);
}
