using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using static Lumora.Scenes.TrialShop;
using static Lumora.Shop.ShopCategoryType;

namespace Lumora.Tests;

public sealed class ShopPopupTests : PopupTest
{
    private static ShopPopup Window => TrialShop.Shop;
    private static GameContainer Board => GameService.CurrentGameContainer;
    private static IEnumerable<string> Gifts => Board.TaskRewardsDataManager.Rewards.Select(static gift => $"{gift.TokenType}:{gift.TokenLevel}");
    private static float Pointer => Window.GetBelow<ShopFreeNotification>()!.Scale.Y;
    private static List<TokenShopItem> Sale => [.. Window.GetCategory<TokensShopCategoryView>()!.Items];

    private static int Wallet { get => PlayerDataManager.Gems; set => PlayerDataManager.Set(value, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly); }

    [Test]
    public void TheButtonOpensItWithItsBadgeAndTenOpeningsLeaveNothingBehind() => Run.Play(async () =>
    {
        await Begin();
        await GoToBoard();
        Assert.That(ItemNotificationManager.Shop.Amount, Is.EqualTo(1));
        var objects = new List<int>();
        for (var i = 0; i < 10; i++)
        {
            await Tap(MainTopBar.ShopButton);
            await Facing<ShopPopup>();
            Assert.That((MainTopBar.ShopButton.IsShown, Window.AllBelow<BaseShopCategoryView>().Count), Is.EqualTo((false, 6)));
            objects.Add(Window.AllBelow<Renderer>().Count + Scene.Lasting.Roots.Where(static root => root.Name.Contains("Pool")).Sum(static root => root.AllBelow<Renderer>().Count));
            await Player.Tap("Shut");
            await Gone();
            await Rest(0.5);
        }
        Assert.That(objects[1..], Is.All.EqualTo(objects[1]));
        Assert.That((MainTopBar.ShopButton.IsShown, MainTopBar.SettingButton.IsShown, Window.AllBelow<ListElement>().Count), Is.EqualTo((true, false, 0)));
        Assert.That(Offered("gems_pocket"), Is.EqualTo(10));
        Assert.That(Offered("bundle_brad") + Offered("gems_free") + Offered("energy_crate"), Is.Zero);
    });

    [Test]
    public void TheSaleFollowsABoardThatOpensUnderTheShop() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Tokens);
        GameService.EventBoardSettings = BoardSettings.Main;
        GameService.TryCreateGameContainer("Other", resetManagersData: true);
        GameService.SetCurrentGameContainer("Other");
        await Settle();
        Assert.That(Sale.Select(static card => card.Data), Is.SubsetOf(ShopDataManager.GetTokensSlotsDatas("Other")));
    });

    [Test]
    public void TheBadgeGoesWhenAClockSetBackHasTakenTheGifts() => Run.Play(async () =>
    {
        await Begin();
        foreach (var pack in PurchaseConfig.Get<FreePackProduct>())
            FreePacksManager.Add(pack, isFlow: false).OnRewardCollected();
        ShopDataManager.ItemPurchased(Energy, 0);
        ShopDataManager.ItemPurchased(Boosters, 0);
        var today = Clock.UtcNow;
        Player.SetDate(today.AddDays(1));
        await Rest(2);
        Assert.That(ItemNotificationManager.Shop.Amount, Is.EqualTo(1));
        Player.SetDate(today);
        await TrialShop.Open();
        await Popup.CloseAllAsync();
        await Rest();
        Assert.That(ItemNotificationManager.Shop.Amount, Is.Zero);
    });

    [Test]
    public void ItShowsWhatTheBoardAllowsEvenIfThatIsNothing() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Tokens);
        await Popup.CloseAllAsync();
        Allow(Gems, Boosters);
        PurchaseConfig.Instance.FromJson("{ '_shopCurrencyIds': { '_dictionary': [{ 'Key': 'Gems', 'Value': { '_ids': ['gems_cup', 'unknown', 'gems_free'] } }] } }");
        await TrialShop.Open(Tokens);
        Assert.That(Window.AllBelow<ShopTab>(inactive: false).Select(static tab => tab.LocalPosition.X), Is.EqualTo([-2.3f, 2.3f]));
        Assert.That(Window.AllBelow<CurrencyShopItem>(inactive: false).Select(static card => card.Product!.Id), Is.EqualTo(["gems_cup", "gems_free"]));

        await Popup.CloseAllAsync();
        Allow();
        await TrialShop.Open();
        Assert.That(Window.AllBelow<ShopListView>(inactive: false), Is.Empty);
        await Player.Tap("Shut");
        await Gone();
    });

    [Test]
    public void ForMissingGemsItClosesOnceTheyAreThereAndDropsWhatWaited() => Run.Play(async () =>
    {
        await Begin();
        await Open<SettingsPopup>();
        PlayerDataManager.OpenNotEnoughPopup(60, Currency.Gems);
        await Facing<ShopPopup>();
        await Tap(Pack("gems_pocket").Panel.Button);
        await TrialStore.Cancel(Player);
        await Settle();
        foreach (var expected in (int[])[40, 80])
        {
            Assert.That(BasePopup.Top, Is.SameAs(Window));
            await Tap(Pack("gems_pocket").Panel.Button);
            await TrialStore.Buy(Player);
            await Settle();
            Assert.That((Wallet, MainTopBar.GemsBar.Value), Is.EqualTo((expected, expected)));
        }
        await Rest();
        Assert.That(BasePopup.IsStackEmpty);
    });

    [Test]
    public void ATwinOfAFreePackIsIgnoredAndAPackOfStarsIsNotSold() => Run.Play(async () =>
    {
        await Start();
        PurchaseConfig.Instance.FromJson("""
            { '_products': [
              { '$type': 'FreePackProduct', '_id': 'gems_free', '_resource': [1, 'Gems'], '_freeRewardAmount': 7 },
              { '$type': 'FreePackProduct', '_id': 'gems_free', '_resource': [1, 'Gems'], '_freeRewardAmount': 9 },
              { '$type': 'CurrencyPackProduct', '_id': 'gems_cup', '_referencePrice': 1, '_resource': [5, 'Stars'] }] }
            """);
        PurchaseManager.Init();
        Unlock();
        await TrialShop.Open();
        await Player.TapAndWait(Pack("gems_free").FreePanel.Button);
        await Player.TapAndWait(Pack("gems_cup").Panel.Button);
        Assert.That((Wallet, TrialStore.Dialog), Is.EqualTo((7, (StoreDialog?)null)));
    });

    [Test]
    public void ARefillLeadsToTheMissingGemsAndAnyEnergyEndsAWantOfEnergy() => Run.Play(async () =>
    {
        await Begin();
        await Tap((await Open<Meta.MoreEnergyPopup>()).FullButton);
        await Facing<ShopPopup>();
        Assert.That((Window.ViewParam.Category, Window.ViewParam.Amount), Is.EqualTo((Gems, 10)));
        await Popup.CloseAllAsync();

        await TrialShop.Open(Energy, amount: 500);
        Wallet = 10;
        await Player.TapAndWait(Pack("energy_crate").Panel.Button);
        await Rest();
        Assert.That(BasePopup.IsStackEmpty, "for energy any pack will do");
    });

    [Test]
    public void WhoTapsOnAtWhatIsTooDearBuysNoGems() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Energy);
        var place = Player.PlaceOf(Window.GetCategory<SpecialTokensShopCategoryView>()!.Items.Last().Button.Object);
        await Player.Tap(place);
        await Rest(0.35);
        await Player.Tap(place);
        await Rest();
        Assert.That((Window.GetListView(Gems).Object.Active, TrialStore.Dialog), Is.EqualTo((true, (StoreDialog?)null)));
    });

    [Test]
    public void ClosedFromOutsideDuringAPurchaseItPaysAllTheSame() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open();
        await Tap(Pack("gems_cup").Panel.Button);
        await Popup.CloseAllAsync();
        await TrialStore.Buy(Player);
        await Rest(2);
        Assert.That((Wallet, MainTopBar.GemsBar.Value), Is.EqualTo((220, 220)));
    });

    [Test]
    public void BucksCostGemsOrMoneyAsTheSwitchSays([Values] bool forGems) => Run.Play(async () =>
    {
        await Begin();
        ConstantsConfig.Instance.FromJson($"{{ '_replaceBucksForDollarsWithBucksForGems': {(forGems ? "true" : "false")} }}");
        var id = forGems ? "bucks_handful1" : "bucks_handful";
        await TrialShop.Open(Bucks);
        if (forGems)
        {
            await Player.TapAndWait(Pack(id).Panel.Button);
            Assert.That((PlayerDataManager.Bucks, Window.GetListView(Gems).ContainerNormalizedPosition < 0.001f), Is.EqualTo((0, true)), "glides to the gems");
            Wallet = 12;
            Window.ScrollTo(Bucks, withAnimation: false, ListView.AnchorPosition.StartListArea);
        }
        await Tap(Pack(id).Panel.Button);
        if (!forGems)
            await TrialStore.Buy(Player);
        await Settle();
        Assert.That((PlayerDataManager.Bucks, Wallet, Offered(id)), Is.EqualTo((Pack(id).Product!.Amount, forGems ? 2 : 0, forGems ? 0 : 1)));
        Assert.That(BasePopup.Top, Is.SameAs(Window), "opened by the player, it stays");
    });

    /// <summary>The page has no counter of bucks here. It comes up for a purchase, and goes with the shop.</summary>
    [TestCase("energy_crate", Energy)]
    [TestCase("gems_free", Gems)]
    [TestCase("bucks_handful1", Bucks)]
    public void WhoDrumsAndLeavesPaysOnceAndStaysUntilThePurchaseHasLanded(string id, ShopCategoryType category) => Run.Play(async () =>
    {
        await Begin();
        ConstantsConfig.Instance.FromJson("{ '_replaceBucksForDollarsWithBucksForGems': true }");
        Wallet = 100;
        MainTopBar.BucksBar.Hide();
        var counters = MainTopBar.GetShowedCurrencies();
        await TrialShop.Open(category);
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EqualTo(counters));

        var (pack, cross) = (Pack(id), Player.PlaceOf(await Player.See("Shut")));
        var (button, counter) = (Player.PlaceOf((pack.Panel.Object.Active ? pack.Panel.Button : pack.FreePanel.Button).Object), MainTopBar.Get(pack.Product!.Currency)!);
        await Player.Tap(button);
        var gems = Wallet;
        while (Window.ViewState == ViewState.Opened)
        {
            await Player.Tap(button);
            await Player.Tap(cross);
            Player.Press(Key.Escape);
        }
        Assert.That((counter.NeedUpdate, Wallet, MainTopBar.LevelBar.IsShowed, MainTopBar.EnergyBar.IsShowed), Is.EqualTo((false, gems, true, false)), "it has landed, and energy has given its place back");
        await Gone();
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EqualTo(counters));
        await GoToBoard();
        Assert.That(MainTopBar.EnergyBar.IsShowed);
    });

    [Test]
    public void EnergyUsesUpTheFreeRefillAndThenMovesItsPriceOn() => Run.Play(async () =>
    {
        await Begin();
        (Wallet, var before) = (35, Board.MergeDataManager.EnergyAmount);
        Board.MergeDataManager.AddFreeEnergyRecharges(1);
        await TrialShop.Open(Energy);
        var wallets = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            await Player.TapAndWait(Pack("energy_crate").Panel.Button);
            wallets.Add(Wallet);
        }
        Assert.That(wallets, Is.EqualTo([35, 25, 5, 5]));
        Assert.That(Board.MergeDataManager.EnergyAmount - before, Is.EqualTo(300));
        Assert.That(Window.GetListView(Gems).Object.Active);
    });

    [Test]
    public void AFreePackIsPointedAtPaysOnceAndThenOnlyForWholeVideos() => Run.Play(async () =>
    {
        await Begin(withVideos: true);
        await TrialShop.Open(Bundles);
        await Rest();
        Assert.That(Pointer, Is.EqualTo(-1), "points up");
        Window.ScrollTo(Gems, withAnimation: true, ListView.AnchorPosition.StartListArea);
        await Rest();
        Assert.That(Pointer, Is.Zero);

        var button = Pack("gems_free").FreePanel.Button;
        await Tap(button);
        await Player.TapAndWait(button);
        Assert.That((Wallet, TrialAds.OnScreen), Is.EqualTo((2, (SdkScreen?)null)));
        await Tap(button);
        await TrialAds.Leave(Player);
        await Settle();
        Assert.That((Wallet, Scene.FindFirst<PopupMessage>() != null, button.Object.Active), Is.EqualTo((2, true, true)));
        await Tap(button);
        await TrialAds.Watch(Player);
        await Settle();
        Assert.That((Wallet, button.Object.Active), Is.EqualTo((3, false)));
        await Rest();
        Assert.That(Words(Pack("gems_free")), Has.One.StartsWith("29m"));

        Player.Resize(600, 800);
        await Rest();
        Assert.That(Pointer, Is.EqualTo(1), "the bucks lie below");
        Player.SetDate(Clock.UtcNow.AddMinutes(30));
        await Rest(2);
        Assert.That(button.Object.Active);
    });

    [Test]
    public void SlotsHaveDailyLimitsAndAVideoThatHasGoneGivesNothing() => Run.Play(async () =>
    {
        await Begin(withVideos: true);
        Wallet = 20;
        await TrialShop.Open(Energy);
        var cards = Window.GetCategory<SpecialTokensShopCategoryView>()!.Items.ToList();
        await Player.TapAndWait(cards[0].Button);
        await Player.TapAndWait(cards[0].Button);
        await Player.TapAndWait(cards[2].Button);
        PellkitBridge.AdsAvailable = false;
        await Player.TapAndWait(cards[1].Button);
        Assert.That(Gifts, Is.EquivalentTo(["Energy:3", "SuperEnergyBox:1"]));
        Assert.That((Wallet, cards[0].GetBelow<TokenSpriteElement>()!.Icon.Color.A), Is.EqualTo((5, 0.5f)).Using<float>(static (a, b) => MathF.Abs(a - b) < 0.01f));

        await Popup.CloseAllAsync();
        PellkitBridge.AdsAvailable = true;
        Player.SetDate(Clock.UtcNow.AddDays(1));
        await TrialShop.Open(Energy);
        await Player.TapAndWait(cards[0].Button);
        await Tap(cards[1].Button);
        await TrialAds.Watch(Player);
        await Settle();
        Assert.That(Gifts, Is.EquivalentTo(["Energy:3", "SuperEnergyBox:1", "Energy:3", "EnergyBox:1"]));
    });

    [Test]
    public void TheSaleSellsInCardAndChainBoxAndChangesForGemsAndOnTheClock() => Run.Play(async () =>
    {
        await Begin();
        Wallet = 100;
        await TrialShop.Open(Tokens);
        var (card, first) = (Sale[4], Sale[4].Data);
        await Player.TapAndWait(card.Button);
        Assert.That((Wallet, Gifts.Single()), Is.EqualTo((100 - first.Price, $"{first.TokenType}:{first.TokenLevel}")));
        await Player.TapAndWait(card.GetBelow<TokenSpriteElement>()!);
        Assert.That((BaseMessageBox.Top is TokenInfoMessageBox, Window.ViewParam.Category), Is.EqualTo((true, Tokens)));
        BaseMessageBox.CloseAll(null);
        while (!first.IsSold)
            ShopDataManager.OnTokenItemPurchased(Board.Id, first.TokenType, first.TokenLevel);
        await Rest();
        Assert.That(Words(card), Does.Contain("Sold").And.Contain("0 left"));

        Wallet = 10;
        await Player.Tap("Refresh");
        Assert.That((Wallet, card.Data), Is.EqualTo((0, first)));
        await Popup.CloseAllAsync();
        await TrialShop.Open(Tokens);
        var second = card.Data;
        Assert.That((second.IsSold, ShopDataManager.GetTokensCategoryRefreshPrice(Board.Id), card.Scale.X), Is.EqualTo((false, 15, 1f)));

        Player.SetDate(Clock.UtcNow.AddHours(6));
        await Rest(2);
        Assert.That((card.Data == second, card.Scale.X), Is.EqualTo((false, 1f)));
    });

    [Test]
    public void LessonsHideWhatTheyHaveNotTaughtAndABoostersInformation() => Run.Play(async () =>
    {
        await Begin();
        Tutorials.TutorialDataManager.RemoveTutorialStep(Tutorials.TutorialId.Bucks);
        await TrialShop.Open(Boosters);
        Assert.That((Window.GetCategory(Bucks) == null, Window.GetCategory(Gems) == null), Is.EqualTo((true, false)));
        foreach (var isTaught in (bool[])[true, false])
        {
            Tutorials.TutorialController.CurrentTutorialId = isTaught ? Tutorials.TutorialId.Gems : null;
            await Player.TapAndWait(Window.GetCategory(Boosters)!.GetBelow<TokenSpriteElement>()!);
            Assert.That(BaseMessageBox.Top is TokenInfoMessageBox, Is.Not.EqualTo(isTaught));
        }
    });

    [Test]
    public void ABundleShowsAndPaysItsContents() => Run.Play(async () =>
    {
        await Begin();
        await TrialShop.Open(Bundles);
        var card = Window.GetBelow<BundleShopItem>()!;
        Assert.That(Words(card), Is.SupersetOf(["260", "1200", "500", "x1", "$4.99"]));
        await Player.TapAndWait(card.GetBelow<BundleTokenSlotView>(inactive: false)!);
        Assert.That(BaseMessageBox.Top is TokenInfoMessageBox { ViewParam.Type: TokenType.LootBox });
        BaseMessageBox.CloseAll(null);
        await Settle();
        await Tap(card.Button);
        await TrialStore.Buy(Player);
        await Settle();
        Assert.That((Wallet, Gifts.Single(), PurchaseDataManager.BundlesPurchasedCount, Offered("bundle_brad")), Is.EqualTo((260, "LootBox:2", 1, 1)));
    });

    [Test]
    public void ChestsGetDearerUpToALimitAndFallBackAfterAPause() => Run.Play(async () =>
    {
        await Begin();
        Wallet = 500;
        var view = ShowLootBoxes();
        view.Position = new(0, 0, -20);
        var cards = view.AllBelow<LootBoxShopItem>(inactive: false);
        var prices = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            prices.Add(cards[0].Price);
            await Player.TapAndWait(cards[0].Button);
        }
        Player.SetDate(Clock.UtcNow.AddHours(12));
        view.Setup(new());
        Assert.That(prices.Append(cards[0].Price), Is.EqualTo([20, 30, 40, 45, 20]));
        Assert.That((Wallet, Gifts.Count(), cards.Count), Is.EqualTo((365, 4, 2)));
    });

    [Test]
    public void ACellOfTheStorageThatIsTooDearLeadsToTheBucks() => Run.Play(async () =>
    {
        await Begin();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage);
        await GoToBoard();
        for (var i = 0; i < 2; i++)
        {
            await Player.OpenStorage();
            await Tap((await Facing<StoragePopup>()).Cells.First(static cell => cell is { IsOpened: false, IsAds: false }));
            await Facing<ShopPopup>();
            Assert.That((Window.ViewParam.Category, Window.ViewParam.Amount), Is.EqualTo((Bucks, 100)));
            await Player.Tap("Shut");
            await Gone();
            await Rest();
        }
    });

    [Test]
    public void ARewardSlotShowsItsAmountAlsoWithoutAPicture() => Run.Play(async () =>
    {
        await Begin();
        var slot = ShopPool.Get<BundleItemSlotView>(BundleItemSlotView.PoolKey)!;
        slot.SetData(new SlotWithoutPicture());
        await slot.DoShow(0.5f);
        Assert.That(slot.GetBelow<Text>(), Has.Property("Value").EqualTo("7").And.Property("Color").EqualTo(Color.White));
    });

    private static CurrencyShopItem Pack(string id) => Window.AllBelow<CurrencyShopItem>().First(card => card.Product?.Id == id);

    private static int Offered(string id) => PKBridgeManager.Instance.Native.Reports.InMemory.Select(static report => report.ToJson()).Count(json => json.Contains("iap_offer") && json.Contains($"\"{id}\""));

    private static async Task Begin(bool withVideos = false)
    {
        await Start(withVideos);
        Unlock();
    }

    private sealed class SlotWithoutPicture : BundleProduct.ItemSlot
    {
        public override int Amount => 7;
        public override Task<Sprite?> GetSpriteAsync() => new TaskCompletionSource<Sprite?>().Task;
    }
}
