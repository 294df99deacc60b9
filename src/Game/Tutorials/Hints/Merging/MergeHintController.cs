using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>Chooses two tokens that can be merged, and lets them lean towards each other. The pair is kept until <see cref="Stop"/>.</summary>
public static class MergeHintController
{
    /// <summary>The token to drag. Null when there is no pair.</summary>
    public static TokenWrapper? TokenA { get; private set; }
    /// <summary>The token onto which the other one is dragged. It may be in a web.</summary>
    public static TokenWrapper? TokenB { get; private set; }

    private static MergeGrid Grid => GameService.CurrentGameContainer.GameController!.Grid;

    /// <summary>Finds the most useful pair in view, unless there is one already. Both tokens stay null if nothing can be merged.</summary>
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

        // The pair has at most one token that is held in a web, because such a token cannot be dragged.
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

    /// <summary>Shows a pair that a lesson has chosen.</summary>
    public static void DoHint(TokenWrapper tokenA, TokenWrapper tokenB)
    {
        Stop();
        (TokenA, TokenB) = (tokenA, tokenB);
        DoHint();
    }

    /// <summary>Ends the hint and forgets its pair.</summary>
    public static void Stop()
    {
        foreach (var holder in (TokenWrapper?[])[TokenA, TokenB])
            if (holder != null)
                holder.StopHint();
        (TokenA, TokenB) = (null, null);
    }

    // Tokens that an order asks for are left alone, unless there is one to spare.
    private static bool IsFreeToMerge(List<TokenWrapper> equal)
    {
        var free = equal.Count(static holder => !holder.IsDisabled);
        return equal.Count >= 2 && free > 0 && (free >= 3 || !equal.Exists(static holder => holder.IsQuestItem));
    }
}
