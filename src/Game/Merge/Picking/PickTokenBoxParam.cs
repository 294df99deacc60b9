namespace Lumora.Merge;

public sealed class PickTokenBoxParam : ViewParam
{
    public TokenData ChestToken { get; init; } = null!;
    public List<BaseTokenData> Tokens { get; init; } = [];
    /// <summary>With what the player takes. Not called when she leaves.</summary>
    public Action<List<BaseTokenData>>? RewardApplied { get; init; }
}
