/*
 * Plays a picnic event from invitation to farewell on the event's own board. Build adds
 * PicnicStart, which starts the event and opens the main page, and Play then goes from popup to
 * popup. Opened and Closed keep the steps in time with the popup stack, and most taps aim at the
 * place of a control taken from the popup. Experience, the ticket and the end are set through the
 * event's manager instead of being played for.
 */
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The beach picnic from its invitation on: the player taps the grill, merges two mushrooms, and delivers Baron's order. A level rises, and
/// the popup shows all that are still to come. When the time is up, the picnic says goodbye.</summary>
public sealed class PicnicScene : TestScene
{
    public override double Limit => 120;

    /// <summary>
    /// The event has a container of its own, so this is not the main board. It can be read only
    /// while the event's game is loaded.
    /// </summary>
    private static GameController Board => AdditionalGridEventDataManager.GameContainer!.GameController!;

    public override async Task Play(Player player)
    {
        var start = await Opened<AdditionalGridEventStartPopup>();
        await player.Tap(Player.PlaceOf(start.PlayButton.Object));
        await Wait.Until(static () => BasePage.IsOpened<EventMergePage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(AdditionalGridEventDataManager.IsStartScreenSeen, "the invitation counts as seen");
        await TrialOffers.TurnDown();

        await player.TapCell(3, 4);
        await player.TapCell(3, 4);
        await Wait.Seconds(1, Game.Running);
        // Holders with a modifier are left out, so both tokens found are free to be merged. One
        // was there before, and the taps on the grill add the second.
        var mushrooms = Board.Grid.FindAll(TokenType.GrilledVegies, 1).FindAll(static holder => holder.TokenData.Modifier is null);
        Expect(mushrooms.Count == 2, "one more mushroom");
        await player.DragCell((mushrooms[0].I, mushrooms[0].J), (mushrooms[1].I, mushrooms[1].J));
        await player.Collect(TrialOrders.Generator.GetSlot("BaronsSlot")!.TaskData!);

        var level = await Opened<AdditionalGridEventLevelUpPopup>();
        Expect(level.ViewParam.Level == 2, "a level rises");
        await player.Tap(Player.PlaceOf(level.ClaimButton.Object));
        await Closed();
        await Wait.Seconds(3, Game.Running);
        // Checked after the popup has closed and three seconds have passed, which gives the row
        // time to open.
        Expect(Board.At(0, 7).TokenData.Modifier is not PlayerLevelLockTokenModifier, "the next row has opened");

        // Bucks have no counter on the beach, so it appears only for the reward.
        var counters = MainTopBar.GetShowedCurrencies();
        // The counters are noted before this call, because the reward changes them. It adds the
        // whole experience of checkpoint 2, so one call is enough to raise the level.
        AdditionalGridEventDataManager.Adjust(AdditionalGridEventDataManager.CurrentConfig!.Rewards.GetCheckpoint(2)!.ExpAmount);
        level = await Opened<AdditionalGridEventLevelUpPopup>();
        Expect(MainTopBar.GetShowedCurrencies().SequenceEqual([Currency.Bucks]), "the counter of what is paid shows");
        await player.Tap(Player.PlaceOf(level.ClaimButton.Object));
        // The old popup must be off the stack before the next one of its type is awaited, or
        // Opened would return the old one at once.
        await Closed();
        await Wait.Seconds(1, Game.Running);
        Expect(MainTopBar.GetShowedCurrencies().SequenceEqual(counters), "and the others come back");

        BasePopup.Open<AdditionalGridEventInfoPopup>();
        var info = await Opened<AdditionalGridEventInfoPopup>();
        await player.Tap("Castle");
        await Wait.Seconds(1.5, Game.Running);
        var prize = info.GetBelow<AdditionalGridEventPrizePopup>()!;
        // The collider is on while the prize is open.
        Expect(prize.Collider!.Enabled && prize.AllBelow<EventRewardView>().Count() == 2, "the sandcastle shows the grand prize");
        await player.Tap(Player.PlaceOf(info.PlayButton.Object));
        // The tap is aimed at the play button, yet it only shuts the prize: the info popup is
        // still on top.
        Expect(!prize.Collider!.Enabled && BasePopup.Top == info, "a tap anywhere shuts it again, and nothing else");
        await player.Tap(Player.PlaceOf(info.BackButton!.Object));
        await Closed();

        await player.Tap(Player.PlaceOf(MainTopBar.EventExpBar.Object));
        var rewards = await Opened<AdditionalGridEventRewardsPopup>();
        // The rewards popup stays open during the purchase, so this checks that it updates itself.
        AdditionalGridEventDataManager.OnTicketPurchasedSuccessfully(addRewards: true);
        await Wait.Seconds(1, Game.Running);
        Expect(rewards.BuyButton is null && rewards.AllBelow<AdditionalGridEventRewardSlotView>().All(static slot => !slot.IsLocked), "the ticket opens the locks in place");

        AdditionalGridEventDataManager.End();
        var end = await Opened<AdditionalGridEventFinishedPopup>();
        await player.Tap(Player.PlaceOf(end.OkButton.Object));
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(AdditionalGridEventDataManager.IsFinishScreenSeen, "it ends once");
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(PicnicStart)).Add<PicnicStart>();

    private static async Task<T> Opened<T>() where T : BasePopup
    {
        // A popup of the right type counts only once it has fully opened, so that taps do not hit
        // one still moving. The cast below holds because nothing is awaited in between.
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        return (T)BasePopup.Top!;
    }

    private static Task Closed() => Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
}

public sealed class PicnicStart : ShortStart
{
    protected override void Begin()
    {
        // Unlocking and the start come before the main page, so the invitation is waiting when it
        // opens.
        TrialShop.Unlock();
        TrialPicnic.Start(takesAll: false);
        TransitionManager.OpenPage<MainPage>();
    }
}
