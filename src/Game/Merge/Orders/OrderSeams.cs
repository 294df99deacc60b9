using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>
/// What orders need of features that the game does not have yet, each with the answer that holds without them. When a
/// feature comes, its callers ask it directly and its line here goes.
/// </summary>
public static class OrderSeams
{
    /// <summary>Offers to multiply an order's currencies for a video.</summary>
    public static Func<TaskData, Task<(bool IsShown, int Multiplier)>> OfferRewardBoost { get; set; } = _ => Task.FromResult((false, 1));

    /// <summary>Whether the shop sells this token for the board of that id.</summary>
    public static Func<TokenType, int, string, bool> IsTokenOnSale { get; set; } = (_, _, _) => false;

    /// <summary>Opens the box with the token's chain.</summary>
    public static Action<TokenType, int> ShowTokenInfo { get; set; } = (_, _) => { };
}
