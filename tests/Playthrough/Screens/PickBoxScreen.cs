/*
 * Opens a golden box with six items to pick from, and pictures it with the second one tapped. In
 * play, one item is chosen by the orders, tapped and collected.
 */
using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>A box from which one token is chosen. The player takes the first that an order has a use for.</summary>
public sealed class PickBoxScreen : KnownScreen<PickTokenBoxCollectPopup>
{
    public override async Task Show(Tour tour)
    {
        var box = (PickTokenBoxConfig)TokensConfig.GetConfig(TokenType.PickATokenGoldenBox, 1)!;
        await tour.OpenPopup<PickTokenBoxCollectPopup>(param: new PickTokenBoxParam { ChestToken = box.CreateData(), Tokens = box.GetPickingItems(6) });
        await tour.She.Tap(BasePopup.Get<PickTokenBoxCollectPopup>()!.Items[1]);
        await tour.Picture<PickTokenBoxCollectPopup>("chosen");
    }

    protected override Task Play(SensiblePlayer she, PickTokenBoxCollectPopup view)
    {
        var orders = GameService.CurrentGameContainer.TaskGenerationSystem.DataManager;
        // True ranks above false and MaxBy keeps the first of equals: for false, true, true it
        // takes the second item, and if no order has a use for any, the first.
        var choice = view.Items.MaxBy(item => orders.IsTaskExistsFor(item.TokenData.Type))!;
        return she.Do(Deeds.Pick, $"{choice.TokenData}", 2, Take, () => SensiblePlayer.Facing != view);

        async Task Take()
        {
            await she.Tap(choice);
            await Wait.RealSeconds(0.3, Game.Running);
            await she.Tap(view.CollectButton);
        }
    }
}
