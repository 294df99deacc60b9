using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Chooses two tokens that can be merged, and has them lean towards each other. The pair stays until <see cref="Stop"/>.</summary>
public static class MergeHintController
{
    /// <summary>The one to drag.</summary>
    public static TokenWrapper? TokenA { get; private set; }
    /// <summary>It may be in a web.</summary>
    public static TokenWrapper? TokenB { get; private set; }

    private static MergeGrid Grid => GameService.CurrentGameContainer.GameController!.Grid;

    /// <summary>Finds the most useful pair in view, or none.</summary>
    public static void Find()
    {
        if (TokenA != null && TokenB != null)
            return;
        (TokenA, TokenB) = (null, null);
        var best = Grid.Holders
            .Where(static holder => !Grid.IsGridLocked(holder.I, holder.J) && holder.HintAvailable && holder.CanUpgrade(holder) && Grid.IsInView(holder))
            .GroupBy(static holder => (holder.TokenData.Type, holder.TokenData.Level), static (_, equal) => equal.ToList())
            .Where(IsFreeToMerge)
            .MaxBy(HintOrderHelper.HintPriority);
        if (best is null)
            return;

        // At most one that is held fast: that one cannot be dragged.
        var (free, held) = (best.FindAll(static holder => !holder.IsDisabled), best.FindAll(static holder => holder.IsDisabled).Random());
        List<TokenWrapper> pair = held == null ? free.RandomRange(2, unique: true)
            : HintOrderHelper.HintPriority(best) == HintOrderHelper.WebPriority ? [free.Random()!, held]
            : [.. free.Append(held).RandomRange(2, unique: true).OrderBy(static holder => holder.IsDisabled)];
        (TokenA, TokenB) = (pair[0], pair[1]);
    }

    public static void DoHint()
    {
        if (TokenA == null || TokenB == null)
            return;
        TokenA.DoHint(TokenB.Position, withSound: true);
        TokenB.DoHint(TokenA.Position, withSound: false);
    }

    /// <summary>For a lesson with a pair of its own.</summary>
    public static void DoHint(TokenWrapper tokenA, TokenWrapper tokenB)
    {
        Stop();
        (TokenA, TokenB) = (tokenA, tokenB);
        DoHint();
    }

    /// <summary>Both come to rest, and the next search is free.</summary>
    public static void Stop()
    {
        foreach (var holder in (TokenWrapper?[])[TokenA, TokenB])
            if (holder != null)
                holder.StopHint();
        (TokenA, TokenB) = (null, null);
    }

    // What an order asks for is left alone, unless there is one to spare.
    private static bool IsFreeToMerge(List<TokenWrapper> equal)
    {
        var free = equal.Count(static holder => !holder.IsDisabled);
        return equal.Count >= 2 && free > 0 && (free >= 3 || !equal.Exists(static holder => holder.IsQuestItem));
    }
}
