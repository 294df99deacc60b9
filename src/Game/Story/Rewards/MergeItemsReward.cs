using Lumora.Merge;

namespace Lumora.Story;

/// <summary>A reward of tokens, which go into the board's reward queue. The settings of an episode can contain one, too.</summary>
public sealed class MergeItemsReward : BaseStoryReward
{
    [Stored] private TokenInfo[] _tokens = [];

    public MergeItemsReward() { }
    public MergeItemsReward(TokenInfo[] tokens) => _tokens = tokens;

    public TokenInfo[] Tokens => _tokens;
    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted)
    {
        foreach (var token in _tokens)
            GameService.CurrentGameContainer.MergeRewardManager.AddReward(new(token.Type, token.Level));
    }

    public override string ToString() => "Merge Items Reward : " + Listed(_tokens);
}
