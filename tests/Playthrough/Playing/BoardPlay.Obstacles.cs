using Lumora.Merge;

namespace Lumora.Playthrough;

// The player pays troublemakers off before anything else, tidies up after them, and feeds the espresso machine whole tins.
public sealed partial class BoardPlay
{
    private IEnumerable<TokenWrapper> Sacks => _usable.Where(static holder => holder.TokenData.Type == TokenType.CoffeeBag);

    private static IEnumerable<(TokenType, int)> Ransoms(GameController board) => board.Grid.Holders.Select(static holder => holder.Token).OfType<TokenObstacle>()
        .SelectMany(static obstacle => obstacle.Modifier.RansomTokens.Where(static entry => !entry.Completed), static (_, entry) => (entry.TokenType, entry.Level));

    private TokenWrapper? EaterOf(TokenWrapper food) =>
        _usable.Find(holder => holder.Token is TokenEater eater && eater.EaterConfig.IsEatable(food.TokenData.Type, food.TokenData.Level));

    // Any landing may set the freezer off, and then the things of the planned move would be ice.
    private Task? AwaitFrost()
    {
        foreach (var holder in board.Grid.Holders.Where(static holder => holder.Token is TokenObstacle or TokenEater))
            she.Diary.Count($"sight of {holder.TokenData.Type}");
        return IsStill() ? null : SensiblePlayer.Await("The freezer does not come to rest", IsStill);

        bool IsStill() => !board.Grid.Holders.Any(static holder => holder.Token is TokenCrazyFreezer freezer && (!freezer.IsOnCooldown || holder.IsDisabled))
            || board.Grid.Holders.All(static holder => holder.DragEnabled);
    }

    private Task? PayRansom() => (
        from holder in _usable
        where holder is { DragEnabled: true, Token: TokenObstacle }
        from gift in _usable
        where gift.DragEnabled && ((TokenObstacle)holder.Token).Wants(gift)
        select Bring(Deeds.Ransom, gift, holder)).FirstOrDefault(static move => move is not null);

    private Task? FeedEater() => (
        from food in _usable
        where !food.Token.HasUpgrade || !Sacks.Any() || _freeCells <= Crowded
        let eater = EaterOf(food)
        where eater != null
        select Bring(Deeds.FeedEater, food, eater)).FirstOrDefault(static move => move is not null);

    private Task? EmptySack() => Energy.HasEnergy && _freeCells > Crowded && Sacks.FirstOrDefault() is { } sack ? Burst(sack, 2) : null;

    private Task? ClearWaste() => Energy.HasEnergy && board.Grid.Holders.FirstOrDefault(static holder => holder is { DragEnabled: true, IsDisabled: false, Token: TokenObstacleWaste or TokenIceCube }) is { } clutter
        ? Chip(clutter) : null;

    private async Task Chip(TokenWrapper holder)
    {
        if (!await Select(holder))
            return;
        var (data, before) = (holder.TokenData, StateOf(holder.TokenData));
        await she.Do(holder.Token is TokenIceCube ? Deeds.Thaw : Deeds.Sweep, Name(holder), 0.4, () => she.Tap(holder.DragElement), () => board.SelectedToken != holder || StateOf(data) != before);

        static int? StateOf(TokenData token) => (token.Modifier as IceCubeTokenModifier)?.EnergySpentCount ?? (token.Modifier as ObstacleWasteTokenModifier)?.EnergySpentCount;
    }

    /// <summary>Drags a thing onto another one that takes it, or as far towards it as one drag can reach.</summary>
    private Task? Bring(string deed, TokenWrapper thing, TokenWrapper onto)
    {
        var data = thing.TokenData;
        if (AreInOneView(thing, onto))
            return she.Do(deed, $"{Name(thing)} to {Name(onto)}", 1, () => Drag(thing, onto), () => !board.MergeDataManager.GetTokens().Contains(data));
        return Halfway(thing, onto) is { } rest ? she.Do(Deeds.Carry, $"{Name(thing)} to {rest.I},{rest.J}", 1, () => Drag(thing, rest), () => !rest.IsEmpty) : null;
    }
}
