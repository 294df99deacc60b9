/*
 * Two independent paths lead to the unlock. Added rewards are compared from construction on, while
 * the inherited code searches the board when it next opens and afterwards checks each spawned or
 * dropped token.
 */
using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition that is met when exactly this token appears on the main board or enters its reward queue.</summary>
public sealed class TokenAppearTriggerData : BaseTriggerData
{
    public TokenType Type = TokenType.BodyCare;
    public int Level = 1;
}

public sealed class TokenAppearTrigger : BaseTokenTrigger<TokenAppearTriggerData>
{
    private readonly MergeRewardManager _rewards = GameService.MainGameContainer.MergeRewardManager;

    public TokenAppearTrigger(TokenAppearTriggerData data) : base(data)
    {
        _rewards.RewardAdded += OnRewardAdded;
        WaitForBoard();
    }

    public override void Unsubscribe()
    {
        _rewards.RewardAdded -= OnRewardAdded;
        // Without this call the grid and drop handlers would stay attached, since the base class
        // holds the board they belong to.
        base.Unsubscribe();
    }

    protected override bool Matches(TokenData token) => token.Type == Data.Type && token.Level == Data.Level;
    protected override void Watch(GameController board) => board.AfterTokenDrop += OnAfterTokenDrop;
    protected override void StopWatching(GameController board) => board.AfterTokenDrop -= OnAfterTokenDrop;

    private void OnRewardAdded(RewardConfig.TokenConfig token) => UnlockIf(token.TokenType == Data.Type && token.TokenLevel == Data.Level);
    /// <summary>
    /// A drop may come without a cell. Check then sees no holder, and nothing unlocks.
    /// </summary>
    private void OnAfterTokenDrop(TokenWrapper holder, Cell? cell) => Check(cell);
}
