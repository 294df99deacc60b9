using Lumora.Data;

namespace Lumora.Merge;

/// <summary>Gives players who open bubbles a better chance of the next one: when they merge a token that was inside. Not saved.</summary>
public sealed class SmartBubbleProvider
{
    // This set holds records and not holders, because holders return to a pool and carry other tokens later.
    private readonly HashSet<TokenData> _poppedTokens = [];
    private bool _isMergeMarked;

    public void OnTokenFreed(TokenData token)
    {
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.SmartBubbles))
            _poppedTokens.Add(token);
    }

    /// <summary>Notes whether one of the two tokens came out of a bubble. Both marks are then used up, whether a bubble follows or not.</summary>
    public void OnPreMerged(TokenData dragged, TokenData target) => _isMergeMarked = _poppedTokens.Remove(dragged) | _poppedTokens.Remove(target);

    /// <summary>Draws whether the merge under way brings a bubble because one of its tokens came out of a bubble.</summary>
    public bool IsSmartBubbleSpawned(BaseTokenConfig result) => _isMergeMarked && Chance.Value < result.SmartBubbleChance;
}
