using Lumora.Data;

namespace Lumora.Merge;

/// <summary>Who has opened a bubble is offered the next one more readily: when she merges what was inside. Not saved.</summary>
public sealed class SmartBubbleProvider
{
    // Records, because holders are lent again.
    private readonly HashSet<TokenData> _poppedTokens = [];
    private bool _isMergeMarked;

    public void OnTokenFreed(TokenData token)
    {
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SmartBubbles))
            _poppedTokens.Add(token);
    }

    /// <summary>The marks of both are used up, whether a bubble follows or not.</summary>
    public void OnPreMerged(TokenData dragged, TokenData target) => _isMergeMarked = _poppedTokens.Remove(dragged) | _poppedTokens.Remove(target);

    /// <summary>For the result of the merge that is under way.</summary>
    public bool IsSmartBubbleSpawned(BaseTokenConfig result) => _isMergeMarked && Chance.Value < result.SmartBubbleChance;
}
