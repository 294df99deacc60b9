/*
 * Shows the order strip when it is full, and checks what it brings into view by itself and what
 * takes swipes. EveningKeys unlocks the features, fills the board, the orders and the gifts,
 * starts the events, and only then sets the board opening. Its OnUpdate turns keys into changes of
 * those events. Play presses some of the same keys and asks the strip what is in view after each
 * change.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;
using static Lumora.Trials.TrialOrders;

namespace Lumora.Scenes;

/// <summary>The order strip with everything running at once, events with plain stand-ins. Key 1 finishes the daily challenge, 2 a bun of the
/// bake-off, 3 starts and ends the offer in the room's place, 4 fills the bank, and G wins a gift.</summary>
public sealed class StripScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(EveningKeys)).Add<EveningKeys>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        await Wait.Seconds(2, Game.Running);
        var strip = GameService.MainGameContainer.GameController!.Orders.TaskList;
        var orders = strip.TaskListElements;
        // Gifts and events take up the whole visible width at first, so no order may be in view
        // yet.
        Expect(strip.Items[0] is TaskRewardsBlock && !orders.Exists(strip.IsInView), "the gifts come first, then the events");
        Player.Press(Key.D2);
        for (var swipes = 0; swipes < 3; swipes++)
        {
            // Each swipe starts at the strip's own place and goes 400 to the left. The second
            // after it lets the strip come to rest before the next.
            var from = Player.PlaceOf(strip.Object);
            await player.Drag(0.2, from, from - new Vector2(400, 0));
            await Wait.Seconds(1, Game.Running);
        }
        Expect(orders.Exists(strip.IsInView) && !strip.IsInView(strip.Items[0]), "swipes bring the orders");
        Player.Press(Key.D1);
        // Finishing the challenge must move the strip back from the orders by itself, and the wait
        // covers that movement.
        await Wait.Seconds(6, Game.Running);
        Expect(strip.IsInView(GameService.MainGameContainer.GameController!.Orders.VerticalLayoutTaskListElement!), "the strip shows the challenge that is done");

        // The strip now stands at the challenge, so the order is brought back into view before it
        // is collected.
        await strip.ScrollTo(orders[0]);
        await player.Collect(orders[0].Data);
        await Wait.Seconds(3, Game.Running);
        Expect(PlayerDataManager.IsEnough(640, Currency.Bucks), "the order has paid its coins");
    }
}

public sealed class EveningKeys : ShortStart
{
    /// <summary>
    /// Read anew on each use, so it follows the container's present controller.
    /// </summary>
    private static GameController Board => GameService.MainGameContainer.GameController!;

    protected override void Begin()
    {
        TopBarScene.UnlockAll();
        TrialFeatures.SwitchOn(Board);
        Json.Overwrite(Board.MergeSettings, """{ "_isAdditionalFieldEnabled": false }""");
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent, FeatureNames.DynamicOffers, FeatureNames.DailyTasks);
        TrialPhone.Install();
        TrialPhone.PlayAhead();
        PlayerDataManager.Set(4120, Currency.Bucks, CurrencyBarUpdateType.None);
        PlayerDataManager.Set(96, Currency.Gems, CurrencyBarUpdateType.None);
        PlayerDataManager.Set(15, Currency.Stars, CurrencyBarUpdateType.None);
        MainTopBar.ApplyInstantly();

        // The top row holds the p7 and c5 that the first order asks for, so Play can deliver it.
        // The second order finds its p5 but no c7, and nothing here fits the last three.
        TrialBoard.Save("[c1] p7 . c5 . a3 .", "p3 . c3 c3 . . a2", ". p5 . M5 . . .", ". c1 c1 . . a2 .");
        // Removes other slots, so the strip holds just the five orders added below.
        Generator.DestroyAllSlots();
        Add("c5 p7", Pays(640, Currency.Bucks), person: TaskPerson.Afro_Girl);
        Add("p5 c7", Pays(720, Currency.Bucks), person: TaskPerson.Brad);
        Add("k4", Pays(4, Currency.Stars), person: TaskPerson.Rich_Senior_Woman);
        Add("a5 c6", Pays(480, Currency.Bucks), person: TaskPerson.Baron);
        Add("a6", Pays(900, Currency.Bucks), person: TaskPerson.Raccoon);

        TrialTooltips.PutOnSale(TokenType.Clothes, 4, gems: 2, stock: 1);

        TrialFeatures.StartButterflies();
        TrialFlowers.StartAndGreet().Forget();
        TrialFeatures.StartPicnic();
        TrialFeatures.StartPass();
        TrialFeatures.StartBakeOff();
        TrialFeatures.StartOffer();
        TrialOffers.Unlock(FeatureNames.DailyWelcomeOffer);
        TrialGifts.FillBank(7);
        // These rewards are queued before the board opens, and give the strip the gifts block that
        // Play expects as its first item.
        foreach (var gift in (string[])["c1", "P1", "M4"])
            GameService.MainGameContainer.MergeRewardManager.AddReward(Token(gift));
        OpenBoard().Forget();
    }

    protected override void OnUpdate()
    {
        // Keys count only on the merge page, so nothing is changed while the house is loading or
        // another page is open.
        if (!BasePage.IsOpened<MergePage>())
            return;
        if (Input.WentDown(Key.D1))
            TrialFeatures.FinishChallenge();
        if (Input.WentDown(Key.D2))
            TrialBakeOff.Reach();
        // The offer's present state decides between start and end. The cast gives the two method
        // names a common delegate type, so that the chosen one can be called at once.
        if (Input.WentDown(Key.D3))
            (DynamicOffersManager.CurrentOffer is null ? TrialFeatures.StartOffer : (Action)TrialFeatures.EndOffer)();
        if (Input.WentDown(Key.D4))
            TrialGifts.CompleteOrder();
        // The token goes through the board's own reward manager, unlike the gifts in Begin, which
        // are queued in the container's.
        if (Input.WentDown(Key.G))
            Board.RewardManager.AddReward(Token("p1"), Vector3.Zero).Forget();
    }

    // The invitation to the room counts only after the house has been loaded.
    private static async Task OpenBoard()
    {
        House.HouseManager.Init();
        await House.HouseManager.Load();
        TransitionManager.OpenPage<MergePage>();
    }
}
