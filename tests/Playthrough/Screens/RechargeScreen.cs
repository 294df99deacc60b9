using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>The offer to recharge a generator. The player declines it, and waits.</summary>
public sealed class RechargeScreen : KnownScreen<TokenParentRechargePopup>
{
    public override async Task Show(Tour tour)
    {
        var she = tour.She;
        await she.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        var board = GameService.CurrentGameContainer.GameController!;
        var generator = board.Grid.GetTokenWrappers().Select(static holder => holder.Token).OfType<TokenParent>().MinBy(static token => token.Modifier.ChargesLeft)!;
        // All that the generator holds might not fit on the board.
        generator.Modifier.ChargesLeft = Math.Min(generator.Modifier.ChargesLeft, 1);
        while (generator.HasCharges && board.Grid.HasFree() && board.MergeDataManager.EnergyController.HasEnergy)
        {
            await she.Tap(generator.Wrapper.DragElement);
            await Wait.Seconds(0.1, Game.Running);
        }
        await tour.Picture<MergePage>("recharge");

        // The offer opens by itself only from level 3 on.
        TokenParentManager.ShowPopup(generator).Forget();
        await tour.Picture<TokenParentRechargePopup>();
    }
}
