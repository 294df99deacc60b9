/*
 * Plays the picnic event's own board, the beach, through taps and page changes, and checks where
 * the player ends up and what is open by then. AtHome runs the body of each test and TrialPicnic
 * starts the event, while Reach, Until and Pass let the game run on to a page, a condition or a
 * time. Current and Beach read the game's shared state afresh on every use, so their answers
 * change as the game does.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public sealed class EventMergePageTests : HomeTest
{
    private static string Current => GameService.CurrentGameContainer.Id;
    /// <summary>
    /// Needs an event board: without a container this throws, so read it only after the event has
    /// started.
    /// </summary>
    private static GameController Beach => AdditionalGridEventDataManager.GameContainer!.GameController!;

    [Test]
    public void ThePlayerGoesToTheBeachAndBackAndEachBoardStaysAsItWas() => AtHome(async () =>
    {
        TrialPicnic.Start();
        await GoToBoard();
        var home = GameService.MainGameContainer.MergeDataManager.GetTokens().Length;
        for (var visit = 1; visit <= 2; visit++)
        {
            await TapSwitch(GameService.MainGameContainer.GameController!);
            await Reach<EventMergePage>();
            // Reflection takes in every property that is true, so a setting added later and true
            // at the beach fails here until it is listed.
            Assert.That(typeof(MergeSettings).GetProperties().Where(static part => part.GetValue(Beach.MergeSettings) is true).Select(static part => part.Name),
                Is.EqualTo([nameof(MergeSettings.IsAdditionalFieldEnabled)]), "what else the main board has stays there");
            if (visit == 1)
                await TrialOffers.TurnDown();
            Assert.That((Current, MainTopBar.GetShowedCurrencies()), Is.EqualTo((TrialPicnic.Id, new[] { Currency.EventEnergy, Currency.EventExp, Currency.Gems, Currency.Stars })));
            // The two taps of a visit together cost one event energy: 60 becomes 59 after the
            // first visit and 58 after the second.
            await Player.TapCell(3, 4);
            await Player.TapCell(3, 4);
            await Pass(1);
            await TapSwitch(Beach);
            await Reach<MergePage>();
            Assert.That((Current, PlayerDataManager.GetQuantity(Currency.EventEnergy)), Is.EqualTo((GameService.MainContainerId, 60 - visit)));
        }
        Assert.That(GameService.MainGameContainer.MergeDataManager.GetTokens(), Has.Length.EqualTo(home));
    });

    [Test]
    public void TheShopDoesNotOpenOnTheWay() => AtHome(async () =>
    {
        TrialShop.Unlock();
        TrialPicnic.Start();
        await Reopen();
        BasePopup.Open<AdditionalGridEventInfoPopup>();
        await Until(static () => BasePopup.Top is AdditionalGridEventInfoPopup { ViewState: ViewState.Opened });
        await Player.Tap(Player.PlaceOf(((AdditionalGridEventInfoPopup)BasePopup.Top!).PlayButton.Object));
        await Until(static () => BasePopup.IsStackEmpty);
        // The popup is gone but the page is still opening, and the tap has to fall into just that
        // gap. OpenInProgress in the assertion proves that it did, and the empty stack that it
        // opened nothing.
        await Player.Tap("ShopButton");
        Assert.That((BasePage.OpenInProgress, BasePopup.IsStackEmpty), Is.EqualTo((true, true)));
    });

    [Test]
    public void ANewLevelOnTheWayHomeIsCelebratedThere() => AtHome(async () =>
    {
        await ReachALevelAtTheBeach();
        await Player.Tap("HomeButton");
        await Until(static () => BasePopup.Top is AdditionalGridEventLevelUpPopup);
        // Both are read the moment the popup appears, so a popup that came up during the page
        // change would fail.
        Assert.That((BasePage.OpenInProgress, BasePage.IsOpened<MainPage>()), Is.EqualTo((false, true)));
    });

    [Test]
    public void ALevelThatTheShopKeepsFromTheScreenIsCountedAllTheSame() => AtHome(async () =>
    {
        await ReachALevelAtTheBeach();
        // The shop has to open while the level's popup is still waiting. Once the shop is closed
        // that popup must not follow, yet the gems bar must have caught up with the reward.
        await Pass(0.6);
        await Player.Tap("ShopButton");
        await Until(static () => BasePopup.Top is ShopPopup { ViewState: ViewState.Opened });
        BasePopup.Top!.Close();
        await Until(static () => BasePopup.IsStackEmpty);
        await Pass(1);
        Assert.That((MainTopBar.GemsBar.Value, BasePopup.IsStackEmpty), Is.EqualTo((PlayerDataManager.Gems, true)));
    });

    [Test]
    public void WhenItsTimeIsUpAllThatLiesOverTheBoardClosesAndThePlayerGoesHome() => AtHome(async () =>
    {
        TrialPicnic.Start();
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        BasePopup.Open<MoreEnergyPopup>();
        await Pass(1);
        AdditionalGridEventDataManager.End();
        await Reach<MainPage>();
        Assert.That((Current, BasePopup.IsStackEmpty), Is.EqualTo((GameService.MainContainerId, true)));
    });

    [Test]
    public void TheNextPicnicWaitsUntilThePageOfTheLastOnesBoardHasGone() => AtHome(async () =>
    {
        TrialFeatures.Unlock(FeatureNames.Calendar);
        TrialPicnic.Start();
        var board = AdditionalGridEventDataManager.GameContainer;
        TransitionManager.OpenPage<EventMergePage>();
        // Reach would return only when the page is open. Waiting for its registration lets the
        // clock jump while it is still opening.
        await Wait.Until(BasePage.IsRegistered<EventMergePage>, Game.Running);
        // The computer falls asleep while the page opens, and awakes weeks later.
        Clock.SetUtcNow(new(2026, 3, 13, 12, 0, 0));
        await Reach<EventMergePage>();
        // The event is over, but its container is kept while its page is shown. Start is called
        // only once here, so the picnic that runs at the end has begun by itself.
        Assert.That((AdditionalGridEventDataManager.IsEventRunning, AdditionalGridEventDataManager.GameContainer), Is.EqualTo((false, board)));
        await Reach<MainPage>();
        await Pass(1);
        Assert.That(AdditionalGridEventDataManager.IsEventRunning);
    });

    [Test]
    public void AtTheLastLevelThePlayerPlaysOnAndTheBeachOpensWithoutItsEntry() => AtHome(async () =>
    {
        // This task never completes, so the page has to open without waiting for it.
        TrialPicnic.Start(arrival: new TaskCompletionSource().Task);
        TrialPicnic.ReachLevel(10);
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        AdditionalGridEventDataManager.End();
        // With level 10 reached, End alone does not send the player home, as it does in the test
        // of the time being up. Here that happens only after Adjust.
        await Pass(3);
        Assert.That(BasePage.IsOpened<EventMergePage>());
        AdditionalGridEventDataManager.Adjust(1000);
        await Reach<MainPage>();
    });

    [Test]
    public void EachLevelOpensItsRowAlsoWhenItWasReachedElsewhere() => AtHome(async () =>
    {
        TrialPicnic.Start();
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        await TrialOffers.TurnDown();
        // The levels are joined without separators: 5 4 3 2 4 6 6 7 7 8 9 9 10 10. Reaching a
        // level takes away the covers that bear it, so levels 2 and 3 remove one each and level 4
        // removes two. Level 3 is reached at home and must show on the next visit.
        Assert.That(Covers, Is.EqualTo("5432466778991010"), "by row");
        TrialPicnic.ReachLevel(2);
        await Pass(6);
        Assert.That(Covers, Is.EqualTo("543466778991010"));
        await GoHome();
        TrialPicnic.ReachLevel(3);
        await Pass(6);
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        Assert.That(Covers, Is.EqualTo("54466778991010"));
        TrialPicnic.ReachLevel(4);
        await Pass(6);
        Assert.That(Covers, Is.EqualTo("566778991010"));
    });

    /// <summary>The levels on the covers in the first column, from the top.</summary>
    private static string Covers => string.Concat(Beach.Grid.Holders.Where(static holder => holder.I == 0).Select(static holder => holder.TokenData.Modifier).OfType<PlayerLevelLockTokenModifier>().Select(static cover => cover.Level));

    /// <summary>Earns two gems with the picnic's first level, whose popup waits until the experience has been counted.</summary>
    private static async Task ReachALevelAtTheBeach()
    {
        TrialShop.Unlock();
        TrialPicnic.Start(settings: """
            { "_rewards": { "_checkpoints": { "_dictionary": [
              { "Key": 1, "Value": { "_expAmount": 10, "_mainReward": { "_currencyReward": ["Gems", 2] } } }, { "Key": 2, "Value": { "_expAmount": 20 } }
            ] } } }
            """, takesAll: false);
        AdditionalGridEventDataManager.OnStartScreenSeen();
        TransitionManager.OpenPage<EventMergePage>();
        await Reach<EventMergePage>();
        await TrialOffers.TurnDown();
        // Exactly what the first checkpoint asks for, and short of the second's 20. The method
        // returns without waiting for the popup, so the caller can still act before it.
        PlayerDataManager.Receive(10, Currency.EventExp, GamePlacement.Setup, CurrencyBarUpdateType.Apply);
    }

    /// <summary>
    /// The board's task list must hold exactly one switch, or Single throws. The wait comes first
    /// because the tap goes to the place that the element has at that moment.
    /// </summary>
    private async Task TapSwitch(GameController board)
    {
        await Pass(1);
        await Player.Tap(Player.PlaceOf(board.Orders.TaskList.Items.OfType<SwitchFieldTaskElement>().Single().Object));
    }
}
