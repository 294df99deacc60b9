using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Ranks possible merges by how much they help the player.</summary>
public static class HintOrderHelper
{
    public const int WebPriority = 10_000;
    private const int GeneratorPriority = 100_000;

    /// <summary>How useful a merge within a group is. The merge with the highest value is shown first.</summary>
    /// <param name="group">Tokens of one chain and level.</param>
    public static int HintPriority(List<TokenWrapper> group)
    {
        var first = group[0].TokenData;
        if (TokenHelper.IsParent(first.Type))
            return GeneratorPriority;
        if (group.Exists(static holder => holder.IsDisabled) && group.Exists(static holder => holder.TokenData.Modifiers.Exists(static m => m is LockedTokenModifier)))
            return WebPriority;
        return first.Modifier switch
        {
            null => 0,
            ConsumableTokenModifier => -1,
            LootBoxTokenModifier => -2,
            BoosterTokenModifier => -3,
            _ => -1000,
        };
    }
}
