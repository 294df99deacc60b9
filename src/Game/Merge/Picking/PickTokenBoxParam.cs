namespace Lumora.Merge;

public sealed class PickTokenBoxParam : ViewParam
{
    public TokenData ChestToken { get; init; } = null!;
    public List<BaseTokenData> Tokens { get; init; } = [];
    /// <summary>Called with the tokens that the player takes, but not when the player leaves without any.</summary>
    public Action<List<BaseTokenData>>? RewardApplied { get; init; }
}
