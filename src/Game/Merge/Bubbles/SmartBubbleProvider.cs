using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// Gives a better chance of a new bubble to players who open bubbles and then merge the token that was inside. Nothing of this is saved.
/// </summary>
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

    /// <summary>Notes before a merge whether one of its two tokens came out of a bubble. Each token gives this advantage only once.</summary>
    public void OnPreMerged(TokenData dragged, TokenData target) => _isMergeMarked = _poppedTokens.Remove(dragged) | _poppedTokens.Remove(target);

    /// <summary>Draws by chance whether the present merge brings a bubble, because one of its tokens came out of a bubble.</summary>
    public bool IsSmartBubbleSpawned(BaseTokenConfig result) => _isMergeMarked && Chance.Value < result.SmartBubbleChance;
}
