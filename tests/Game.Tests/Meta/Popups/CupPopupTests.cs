/*
 * Checks two popups of the champions cup, the exchange of bucks for cups and the end of the
 * season, each in two cases. Both tests start the game and enter the cup before opening a popup.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Meta;
using Lumora.Scenes;

namespace Lumora.Tests;

public class CupPopupTests : PopupTest
{
    [Test]
    public void ADealIsBoughtOrTheWayToBucksIsExplained([Values] bool hasEnough) => Run.Play(async () =>
    {
        await Start();
        await TrialCup.Enter();
        TrialFeatures.Unlock(FeatureNames.FlowPopupInApps);
        var deal = ChampionsCupEventCupsExchangePopup.CurrentLot;
        // Tests the boundary: the exact price buys the cups and leaves 0 bucks, while one buck
        // less changes nothing and leads to the explaining popup.
        var bucks = hasEnough ? deal.CurrencyAmount : deal.CurrencyAmount - 1;
        PlayerDataManager.Set(bucks, deal.Currency, CurrencyBarUpdateType.None);
        await Tap((await Open<ChampionsCupEventCupsExchangePopup>()).TradeButton);
        if (hasEnough)
            await Rest();
        else
            Assert.That((await Facing<FlowPopup>()).ShowSlots, "it is about bucks");
        Assert.That((PlayerDataManager.Cups, PlayerDataManager.Bucks), Is.EqualTo(hasEnough ? (deal.Cups, 0) : (0, bucks)));
    });

    [Test]
    public void OnlyAPrizeIsClaimed([Values] bool hasWon) => Run.Play(async () =>
    {
        await Start();
        await TrialCup.Enter();
        if (hasWon)
            TrialCup.EndSeason().Forget();
        else
            BasePopup.Open<ChampionsCupEventEndPopup>(new ChampionsCupEventEndPopup.Param([]));
        var end = await Facing<ChampionsCupEventEndPopup>();
        Assert.That(end.ClaimButton.GetBelow<Text>()!.Value, Is.EqualTo(hasWon ? "Claim" : "OK"));
    });
}
