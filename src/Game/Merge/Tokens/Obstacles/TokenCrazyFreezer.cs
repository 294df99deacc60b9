/*
 * Turns one plain token on the board into an ice cube that keeps the token's own record.
 * IsActivatingSuitable and Act both rely on FindFreezable, so the obstacle acts only while at
 * least one token qualifies. Act reserves its target, plays the opening clip and sends the frost,
 * and only then spends the charge and replaces the token.
 */
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The obstacle that breathes frost at a plain token, which turns into an ice cube.</summary>
public sealed class TokenCrazyFreezer : TokenObstacle
{
    private const float FrostZ = -5, FrostTime = 0.7f;

    public override bool IsActivatingSuitable(Cell cell) => base.IsActivatingSuitable(cell) && !Grid.IsAnythingLanding && FindFreezable().Count > 0;

    protected override async Task Act(Cell cell, ObstacleWasteParam waste)
    {
        // The forced non-null pick relies on IsActivatingSuitable having found a candidate just
        // before.
        var (board, target) = (GameController, FindFreezable().Random()!);
        var place = Grid.CellOf(target).Transform;
        using var busy = new HolderHold(Wrapper);
        using var held = new HolderHold(target);
        if (board.SelectedToken == target)
            board.SelectedToken = null;
        // The reservation keeps FindFreezable from offering this token again during the animation.
        // The finally block lifts it even when the wait is cancelled.
        board.ReserveToken(target);
        try
        {
            await PlayOnce($"{Type}Open");
            Perform("Close").Forget();
            if (held.IsIntact)
                await SendFrost(place);
        }
        finally
        {
            board.RemoveReservedToken(target);
        }
        if (!held.IsIntact)
            return;

        // Reached only with an intact target, so a broken-off freeze costs no charge. Spending
        // comes before Replace because the charge is saved with the board's next change.
        SpendCharge(0);
        target.TokenData.PushModifier(new IceCubeTokenModifier { TokenType = waste.TokenType, LastLevel = waste.Level });
        Grid.Replace(target, target.TokenData, place.Position);
    }

    private List<TokenWrapper> FindFreezable()
    {
        var delivery = GameController.GetMechanics<TasksMechanics>()!.CurrentCollectingTask;
        return Grid.FindAll(token => token.Modifier is null && (delivery == null || !delivery.IsTokenCompleted(token)))
            .FindAll(holder => !holder.DragElement.IsDragging && !GameController.ReservedTokenWrappers.Contains(holder)
                && !TutorialHighLight.IsHighlighted(holder.Object) && !TutorialHighLight.IsHighlighted(Grid.CellOf(holder).Object));
    }

    // The frost moves in local coordinates, so that it scrolls with the board.
    private async Task SendFrost(Transform target)
    {
        if (SpawnVfx is not { Transform: var frost })
            return;
        frost.Object.SetActive(true);
        frost.SetLocalScaleXY(0).LocalPosition = new(0, 0, FrostZ);
        // The shrinking starts at 0.6 s and lasts 0.1 s, so it ends together with the 0.7 s
        // flight.
        await new Sequence()
            .Append(frost.MoveLocalTo(frost.Parent!.ToLocal(target.Position).AsVector2(), FrostTime).With(Eases.OutQuart))
            .Join(frost.DOScaleXY(1, 0.2f).With(Eases.OutBack))
            .Insert(FrostTime - 0.1, frost.DOScaleXY(0, 0.1f).With(Eases.InBack))
            .BindTo(this).Ended(Alive);
        frost.Object.SetActive(false);
    }
}
