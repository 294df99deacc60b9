using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;

namespace Lumora.Tests;

public sealed class EnergyPopupTests : PopupTest
{
    private static EnergyController Energy => GameService.MainGameContainer.MergeDataManager.EnergyController;

    [Test]
    public void TheFreeRefillComesFirstAndThePriceClimbsUntilItsTimeIsOver() => Run.Play(async () =>
    {
        await Begin(gems: 110);
        Energy.DataManager.AddFreeEnergyRecharges(1);
        var refills = 0;
        MoreEnergyPopup.EnergyHardRefilled += () => refills++;
        var paid = new List<int>();
        for (var i = 0; i < 5; i++)
            paid.Add(await Refill());
        Assert.That(paid, Is.EqualTo([0, 10, 20, 40, 40]));
        Assert.That((Energy.Amount, MainTopBar.EnergyBar.Value, refills), Is.EqualTo((700, 700, 5)));

        var popup = await Open<MoreEnergyPopup>();
        await Tap(popup.FullButton);
        await Rest(3);
        Assert.That((Energy.Amount, refills, popup.ViewState), Is.EqualTo((700, 5, ViewState.Opened)), "without gems nothing changes");

        Player.SetDate(Clock.UtcNow.AddHours(12));
        Assert.That(Energy.EnergyPurchasePrice, Is.EqualTo(10));
    });

    [Test]
    public void ALessonsPriceHoldsForOneOpeningAndMovesNoStep() => Run.Play(async () =>
    {
        await Begin(gems: 50);
        BasePopup.OpenStart += SetPrice;
        Assert.That(await Refill(), Is.Zero);
        BasePopup.OpenStart -= SetPrice;
        Assert.That(await Refill(), Is.EqualTo(10));

        static void SetPrice(BasePopup popup) => ((MoreEnergyPopup)popup).SetCustomPrice(0);
    });

    [Test]
    public void OnlyAWholeVideoPaysAndThenTheOfferRests() => Run.Play(async () =>
    {
        await Begin(gems: 0, withVideos: true);
        var popup = await Open<MoreEnergyPopup>();
        await Player.Tap("Watch");
        await Rest();
        await TrialAds.Leave(Player);
        await Player.See(Localization.Texts.Common.VideoNotAvailable);
        Assert.That(Energy.Amount, Is.EqualTo(200));

        await Rest();
        await Player.Tap("Watch");
        await TrialAds.Watch(Player);
        await Gone();
        await Open<MoreEnergyPopup>();
        Assert.That((Energy.Amount, Words(popup).Contains("25")), Is.EqualTo((225, false)));
    });

    [Test]
    public void WithoutPricesNoRefillIsSold() => Run.Play(async () =>
    {
        await Begin(gems: 0);
        ConstantsConfig.Instance.FromJson("""{ "_energyPurchasePrices": [] }""");
        var popup = await Open<MoreEnergyPopup>();
        Assert.That(popup.FullButton.Object.Active, Is.False);
        Assert.That(Words(popup), Does.Contain("+1 every 2m"));
    });

    [Test]
    public void WhoDrumsOnAMachineBuysNoEnergyUntilTheFingerHasPaused() => Run.Play(async () =>
    {
        await Begin(gems: 50);
        var popup = await Open<MoreEnergyPopup>();
        var place = Player.PlaceOf(popup.FullButton.Object);
        popup.BackPressed();
        await Gone();
        var grid = GameService.MainGameContainer.GameController!.Grid;
        var under = grid.AllCells.MinBy(cell => Vector2.Distance(Player.PlaceOf(cell.Object), place))!;
        grid.ReleaseAll();
        grid.Spawn(under.I, under.J, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
        Energy.Set(8);

        // The first tap selects the machine. All others count, however quick they are.
        for (var i = 0; i <= 8; i++)
        {
            await Player.Tap(place);
            await Rest(0.05);
        }
        Assert.That(Energy.Amount, Is.Zero);
        for (var i = 0; i < 12; i++)
        {
            await Player.Tap(place);
            await Rest(0.35);
        }
        Assert.That((popup.ViewState, PlayerDataManager.Gems), Is.EqualTo((ViewState.Opened, 50)));
        await Rest(0.2);
        await Player.Tap(place);
        await Gone();
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(40));
    });

    private async Task Begin(int gems, bool withVideos = false)
    {
        await Start(withVideos);
        await GoToBoard();
        PlayerDataManager.Set(gems, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
    }

    /// <summary>Taps twice to refill the energy, and returns the price in gems. The second tap must not count.</summary>
    private async Task<int> Refill()
    {
        var before = PlayerDataManager.Gems;
        await Rest();
        await Player.Tap("EnergyBar");
        var button = (await Facing<MoreEnergyPopup>()).FullButton;
        await Tap(button);
        await Tap(button);
        await Gone();
        return before - PlayerDataManager.Gems;
    }
}
