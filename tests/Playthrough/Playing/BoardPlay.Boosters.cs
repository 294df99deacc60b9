using Lumora.Merge;

namespace Lumora.Playthrough;

// The player uses a booster as soon as it helps an order, and feeds the recycler what would otherwise be sold. A roll of the recycler is never
// repeated.
public sealed partial class BoardPlay
{
    private IEnumerable<TokenWrapper> Plain => _usable.Where(static holder => holder.TokenData.Modifier is null && !TokenHelper.IsProducer(holder.TokenData.Type));

    private Task? UseBoosters() => JoinPieces() ?? LaunchFirework() ?? ApplyBooster() ?? EmptyRecycler() ?? FeedRecycler();

    /// <summary>Takes what the recycler has rolled. Its tooltip blocks every other touch.</summary>
    private Task? TakeRolled() => she.Hand.Find("Content/Get") is { } button && button.GetInParents<TokenRecyclerTooltip>() is { } tooltip
        ? she.Do(Deeds.TakeRolled, "", 1, () => she.Hand.Tap(Player.PlaceOf(button)), () => !tooltip.Object.Active) : null;

    private Task? Clean() => (
        from cleaner in _usable
        where cleaner is { DragEnabled: true, Token: TokenCleaner }
        from mess in board.Grid.Holders
        where mess is { DragEnabled: true, Token: TokenObstacle or TokenObstacleWaste or TokenIceCube }
            && ((TokenCleaner)cleaner.Token).Config!.TargetTokens.Contains((mess.TokenData.Modifier as IceCubeTokenModifier)?.TokenType ?? mess.TokenData.Type)
        select Bring($"use of {cleaner.TokenData.Type}", cleaner, mess)).FirstOrDefault(static move => move is not null);

    private Task? ThrowBall() => (
        from ball in _usable
        where ball.DragEnabled
        from hoop in _usable
        where hoop.Token is TokenBasket { BasketTokenConfig: { } config } && config.IsEatable(ball.TokenData.Type, ball.TokenData.Level)
        select Bring(Deeds.Throw, ball, hoop)).FirstOrDefault(static move => move is not null);

    private Task? JoinPieces() => _usable.FindAll(static holder => holder.Token is TokenPieces { HasUpgrade: false }) is [var one, var other, ..] ? Bring(Deeds.Join, one, other) : null;

    private Task? LaunchFirework()
    {
        if (_strip.TaskList.ScrollInProgress || _usable.Find(static holder => holder.Token is TokenFirework && FireworkMechanics.CanBeLaunched(holder.TokenData.Type)) is not { } firework)
            return null;
        return Launch();

        async Task Launch()
        {
            if (await Select(firework))
                await she.Do($"use of {firework.TokenData.Type}", Name(firework), 1, () => she.Tap(board.InfoPanel.Button), () => SensiblePlayer.IsHeldUp);
            await SensiblePlayer.Await("The firework does not come down", static () => !SensiblePlayer.IsHeldUp);
        }
    }

    private Task? ApplyBooster() => (
        from booster in _usable
        where booster.TokenData.Modifier is BoosterTokenModifier
        let target = TargetOf(booster.TokenData)
        where target != null
        select Bring($"use of {booster.TokenData.Type}", booster, target)).FirstOrDefault(static move => move is not null);

    private TokenWrapper? TargetOf(TokenData booster) => booster.Type switch
    {
        TokenType.Battery => GeneratorFor(booster, lowestWanted: 1),
        TokenType.CreditCard => GeneratorFor(booster, lowestWanted: booster.Level + 2),
        TokenType.CopyCamera => Plain.FirstOrDefault(thing => thing.TokenData.Level == 2 * booster.Level && IsOnTheWay(thing)),
        TokenType.Scissors => _freeCells <= Crowded ? null : Plain.FirstOrDefault(thing => thing.TokenData.Level == 2 * booster.Level && Spare(thing) > 0),
        TokenType.MagicWand => Plain.Where(thing => thing.TokenData.Level >= HighestStock && Spare(thing) > 0 && IsOnTheWay(thing) && EaterOf(thing) is null).MaxBy(static thing => thing.TokenData.Level),
        _ => null,
    };

    private TokenWrapper? GeneratorFor(TokenData booster, int lowestWanted) => _usable.Find(holder =>
        holder.Token is TokenParent && !holder.TokenData.AppliedBoosters.Exists(applied => applied.Type == booster.Type)
        && _wanted.Exists(thing => thing.Level >= lowestWanted && Spare(thing) < 0 && Makes(holder, thing)));

    /// <summary>Whether the token can be merged into something that an order lacks.</summary>
    private bool IsOnTheWay(TokenWrapper holder) => _wanted.Exists(thing => thing.Type == holder.TokenData.Type && thing.Level >= holder.TokenData.Level && Spare(thing) < 0);

    private Task? EmptyRecycler()
    {
        if (_usable.Find(holder => holder.Token is TokenRecycler { CanSpawnToken: true, RolledToken: { } rolled } recycler
            && (recycler.MaxLevelReached || Spare((rolled.Type, rolled.Level)) < 0)) is not { } ready)
            return null;
        return Open();

        async Task Open()
        {
            if (await Select(ready))
                await she.Do(Deeds.Button, $"use {Name(ready)}", 1, () => she.Tap(board.InfoPanel.Button), static () => Scene.FindFirst<TokenRecyclerTooltip>() != null);
            // The tooltip's button is still moving in.
            await Wait.Seconds(0.4, Game.Running);
        }
    }

    private Task? FeedRecycler() => (_freeCells <= FewCells || !Energy.HasEnergy)
        && _usable.Find(static holder => holder.Token is TokenRecycler { MaxLevelReached: false }) is { } recycler
        && Plain.Where(holder => EaterOf(holder) is null && !_wanted.Exists(thing => thing.Type == holder.TokenData.Type)).MinBy(static holder => holder.TokenData.Level) is { } spare
        ? Bring(Deeds.Recycle, spare, recycler) : null;
}
