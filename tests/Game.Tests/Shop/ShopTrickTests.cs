/*
 * Drives the running game by taps and changes of date, then asserts on gems, queued rewards and
 * recorded purchases that nothing is given or charged twice and nothing paid for is lost. Steps
 * run inside Run.Play and start with Begin; where a restart is needed, several plays follow one
 * another with Restart between them. OpenAt reopens the shop under a chosen date, while Hammer and
 * PayTwice tap in quick succession and settle before balances are read. Balances carry over within
 * a test, so expected totals accumulate.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using static Lumora.Scenes.TrialShop;
using static Lumora.Shop.ShopCategoryType;

namespace Lumora.Tests;

/// <summary>Tests of ways to get something for nothing, and to lose what was paid for.</summary>
public sealed class ShopTrickTests : PopupTest
{
    private static ShopPopup Window => TrialShop.Shop;
    /// <summary>
    /// Nothing in these tests empties this list, so its count adds up: two energy cards make it 2,
    /// and a bundle bought after them makes it 3.
    /// </summary>
    private static int Queued => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count;
    private static CurrencyShopItem FreeGems => Window.AllBelow<CurrencyShopItem>().First(static card => card.Product?.Id == "gems_free");
    /// <summary>
    /// The order is that of the slots: card 0 pays on a tap, card 1 after a video.
    /// </summary>
    private static List<LimitedTokenShopItem> EnergyCards => [.. Window.GetCategory<SpecialTokensShopCategoryView>()!.Items];

    [Test]
    public void AVisitToTomorrowDoesNotBringTodaysGiftAgain() => Run.Play(async () =>
    {
        await Begin();
        var today = Clock.UtcNow;
        // Rounds two and three return to a day whose gift is already taken, so their taps must
        // bring nothing. One gift from the first round and one from the tap after the loop make 2.
        for (var round = 0; round < 3; round++)
        {
            await OpenAt(today, Energy);
            await Player.TapAndWait(EnergyCards[0].Button);
            await OpenAt(today.AddDays(1), Energy);
        }
        await Player.TapAndWait(EnergyCards[0].Button);
        Assert.That(Queued, Is.EqualTo(2), "today's and tomorrow's");
    });

    [Test]
    public void VideosWatchedYesterdayKeepTheirPausesAndTheirLimit() => Run.Play(async () =>
    {
        await Begin();
        var today = Clock.UtcNow;
        await TrialShop.Open(Gems);
        await Player.TapAndWait(FreeGems.FreePanel.Button);
        // Each attempt is made under yesterday's date, and the clock then jumps to one to five
        // hours past the starting time. The free pack gave 2 gems and a video gives 1, so a total
        // of 5 means that three of the five attempts paid.
        for (var round = 0; round < 5; round++)
        {
            Player.SetDate(today.AddDays(-1));
            await Tap(FreeGems.FreePanel.Button);
            await WatchAndSettle();
            Player.SetDate(today.AddHours(round + 1));
            await Rest(2);
        }
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(2 + 3));
    });

    [Test]
    public void ARefreshPaidYesterdayBringsNoSecondOneForNothing()
    {
        Run.Play(Begin);
        // The result is dropped: the call only makes sure that the sale has been asked for under
        // the later date before the clock goes back.
        ShopDataManager.GetSale(GameService.MainContainerId);
        Restart(TimeSpan.FromDays(-1));
        Run.Play(Begin);
        ShopDataManager.OnRefreshButtonClicked();
        Clock.SetUtcNow(Clock.UtcNow.AddDays(1));
        // A first refresh costs 10, so 15 shows that the one paid a day earlier still counts.
        Assert.That(ShopDataManager.GetTokensCategoryRefreshPrice(GameService.MainContainerId), Is.EqualTo(15));
    }

    [Test]
    public void HammeringPaysOnce() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Gems);
        await Hammer(FreeGems.FreePanel.Button.Object);
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(2));
        await Hammer(FreeGems.FreePanel.Button.Object);
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(3));

        await OpenAt(Clock.UtcNow, Energy);
        await Hammer(EnergyCards[0].Button.Object);
        await Hammer(EnergyCards[1].Button.Object);
        Assert.That(Queued, Is.EqualTo(2));

        await OpenAt(Clock.UtcNow, Bundles);
        await Tap(Window.GetBelow<BundleShopItem>()!.Button);
        await Rest();
        await Hammer(await Player.See("Sheet/Confirm"));
        // The bundle adds 260 gems to the 3 held and one reward to the 2 queued. No dialog may
        // remain, or surplus taps would have begun another purchase.
        Assert.That((PlayerDataManager.Gems, Queued, TrialStore.Dialog == null), Is.EqualTo((263, 3, true)));

        await OpenAt(Clock.UtcNow, Tokens);
        await Hammer(await Player.See("Refresh"));
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(253));
        await Popup.CloseAllAsync();

        PlayerDataManager.Set(5000, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        await TrialCup.Enter();
        // Each round stands for one wanted purchase, and the price rises after the first. If
        // surplus taps paid as well, the first number would already be 1500 or more.
        Assert.That(await PayTwice((await Open<ChampionsCupEventCupsExchangePopup>()).TradeButton), Is.EqualTo((500, 1000)));
        await Popup.CloseAllAsync();

        TrialClub.Start(points: 10);
        Assert.That(await PayTwice((await Open<BattlePassPopup>()).LevelPurchaseView.Button), Is.EqualTo((25, 36)));
        await Popup.CloseAllAsync();

        var sale = ShopDataManager.GetTokensSlotsDatas(GameService.MainContainerId)[0];
        GameService.MainGameContainer.MergeDataManager.TokenUnlocked(sale.TokenType, sale.TokenLevel);
        TokenInfoMessageBox.Show(sale.TokenType, sale.TokenLevel);
        await Wait.Until(static () => BaseMessageBox.Top is TokenInfoMessageBox { ViewState: ViewState.Opened }, Game.Running);
        var button = BaseMessageBox.Top!.AllBelow<TokenSaleTag>(inactive: false)[0].GetBelow<BaseButton>()!;
        Assert.That(await PayTwice(button), Is.EqualTo((sale.Price, sale.Price)));

        await Wait.RealSeconds(1, Game.Running);
        // The balance is read afresh after the pause, so the three taps that follow are measured
        // alone. The tap elsewhere must not turn the last one into a second purchase.
        var (gems, place) = (PlayerDataManager.Gems, Player.PlaceOf(button.Object));
        foreach (var next in (Vector2[])[place, new(Screen.Width / 2f, Screen.Height / 4f), place])
            await Player.Tap(next);
        Assert.That(gems - PlayerDataManager.Gems, Is.EqualTo(sale.Price), "a tap elsewhere in between");
    }, limit: 200);

    /// <summary>Taps quickly on a button, twice over, and returns what each round has cost.</summary>
    private async Task<(int First, int Second)> PayTwice(Component button)
    {
        var first = await Pay();
        return (first, await Pay());

        async Task<int> Pay()
        {
            // The position is read once per round and then kept, so later taps hit the same spot
            // whatever the first one has changed on the screen.
            var (place, bucks, gems) = (Player.PlaceOf(button.Object), PlayerDataManager.Bucks, PlayerDataManager.Gems);
            for (var i = 0; i < 6; i++)
            {
                await Player.Tap(place);
                await Rest(0.2);
            }
            await Settle();
            // Summing both differences gives the cost in whichever currency was used: bucks
            // falling from 5000 to 4500 with gems unchanged gives 500. Income during the round
            // would lower the result.
            return bucks - PlayerDataManager.Bucks + gems - PlayerDataManager.Gems;
        }
    }

    [Test]
    public void AVideoThatOutlastsTheShopPaysAndCounts([Values(Gems, Energy)] ShopCategoryType category) => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Gems);
        // Taking the free pack first makes the next tap on that card start a video, and sets the
        // base of 2 gems for both categories.
        await Player.TapAndWait(FreeGems.FreePanel.Button);
        await OpenAt(Clock.UtcNow, category);
        await Tap(category == Gems ? FreeGems.FreePanel.Button : EnergyCards[1].Button);
        // The shop closes before the video is watched, so the reward has to arrive without the
        // card that started it.
        await Popup.CloseAllAsync();
        await WatchAndSettle();
        await TrialShop.Open(category);
        // One formula serves both cases: gems give 3 - 2 + 0, energy gives 2 - 2 + 1.
        Assert.That(PlayerDataManager.Gems - 2 + Queued, Is.EqualTo(1));
        Assert.That(category == Gems ? FreeGems.FreePanel.FreePackController!.IsOnCooldown : ShopDataManager.GetPurchasedAmount(Energy, 1) == 1);
    });

    [Test]
    public void ABundleThatTheDebugMenuLeavesUndeliveredComesByLetterOnce()
    {
        Run.Play(async () =>
        {
            await Begin();
            Player.Press(Key.F1);
            await Rest();
            // The row is tapped until the setting reaches the wanted value; while no such row is
            // visible, "Next" is tapped instead to look further.
            while (DebugVariables.NextPurchase != PurchaseTrouble.Undelivered)
            {
                var menu = BaseMessageBox.Get<DebugMenu>()!;
                var row = menu.AllBelow<Text>(inactive: false).Find(static text => text.Value.StartsWith("Next purchase"));
                await (row != null ? Tap(row) : Player.Tap("Next"));
                await Rest(0.5);
            }
            Player.Press(Key.F1);
            await Rest();
            await TrialShop.Open(Bundles);
            await Tap(Window.GetBelow<BundleShopItem>()!.Button);
            await TrialStore.Buy(Player);
            await Settle();
            Assert.That((PlayerDataManager.Gems, Queued), Is.EqualTo((0, 0)));
        });
        Restart();
        Run.Play(async () => await Hammer((await Facing<MailPopup>()).ClaimButton.Object));
        Restart();
        Run.Play(Begin);
        // The second restart proves that the claim was saved: the letter does not return, and both
        // the contents and the price of 4.99 are counted once.
        Assert.That((PlayerDataManager.Gems, Queued, PurchaseDataManager.SpendingsAmount, BasePopup.IsOpen<MailPopup>()), Is.EqualTo((260, 1, 4.99f, false)));
    }

    private async Task Hammer(SceneObject button)
    {
        var place = Player.PlaceOf(button);
        for (var i = 0; i < 3; i++)
            await Player.Tap(place);
        await WatchAndSettle();
    }

    /// <summary>Watches a video to its end, if one has begun, and waits until everything is paid.</summary>
    private async Task WatchAndSettle()
    {
        // A button that pays at once opens no video, so a missing ad screen is a normal case here.
        if (Scene.FindFirst<RewardedAdScreen>() != null)
            await TrialAds.Watch(Player);
        await Settle();
    }

    private static async Task OpenAt(DateTime utc, ShopCategoryType category)
    {
        // Popups are closed before the date changes, so the shop is opened anew under the new
        // date.
        await Popup.CloseAllAsync();
        Player.SetDate(utc);
        await TrialShop.Open(category);
    }

    private static async Task Begin()
    {
        await Start(withVideos: true);
        Unlock();
    }
}
