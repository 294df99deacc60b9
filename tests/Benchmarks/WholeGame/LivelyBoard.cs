using Engine;
using Lumora.Merge;

namespace Lumora.Benchmarks;

/// <summary>Puts things on the board that move and count down by themselves: bubbles, an obstacle, a chest that opens and a toaster that
/// refills.</summary>
internal static class LivelyBoard
{
    public const int Cells = Bubbles + 3;

    private const int Bubbles = 3;

    private static MergeGrid Grid => GameService.MainGameContainer.GameController!.Grid;

    public static bool IsWhole => !Lacking().Any();

    /// <summary>Replaces what has burst or been used up, as far as there is room.</summary>
    public static void Replenish()
    {
        foreach (var token in Lacking().ToList())
            if (Grid.GetFree() is { } cell && Grid.Spawn(cell.I, cell.J, token, showAnimation: false).Token is TokenLootBox chest)
                chest.StartOpening();
    }

    /// <summary>Removes the bubbles, so that new ones with their whole time take their place.</summary>
    public static void RemoveBubbles() => Grid.Holders.Where(static holder => holder.Token is TokenBubble).ToList().ForEach(Grid.Remove);

    private static IEnumerable<TokenData> Lacking()
    {
        for (var bubbles = Count<BubbleTokenModifier>(); bubbles < Bubbles; bubbles++)
        {
            var token = New(TokenType.Pie, 4 + bubbles);
            token.PushModifier(new BubbleTokenModifier { PopTime = Clock.UtcNow.AddSeconds(TokensConfig.BubbleConfig.GetConfig(token.Type, token.Level)!.Timer) });
            yield return token;
        }
        if (Count<ObstacleTokenModifier>() == 0)
        {
            var bin = New(TokenType.CrazyCan, 1);
            ((ObstacleTokenModifier)bin.Modifier!).ChargeSpentLastTime = Clock.Now;
            yield return bin;
        }
        if (!GameService.MainGameContainer.MergeDataManager.LootBoxOpenInProgress)
            yield return New(TokenType.LootBox, 3);
        if (Count<AutoParentTokenModifier>() == 0)
        {
            var toaster = New(TokenType.Toaster, 4);
            var charges = (AutoParentTokenModifier)toaster.Modifier!;
            (charges.ChargesLeft, charges.RechargeTime) = (0, Clock.UtcNow.AddMinutes(50));
            yield return toaster;
        }
    }

    private static int Count<T>() => Grid.Holders.Count(static holder => holder.TokenData.Modifier is T);
    private static TokenData New(TokenType type, int level) => TokensConfig.GetConfig(type, level)!.CreateData();
}
