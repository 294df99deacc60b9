using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public sealed class PurchaseStripTests : PopupTest
{
    private static FlowAdsBucksSlot? VideoSlot => Scene.FindFirst<FlowAdsBucksSlot>();
    private static CurrencyShopItem[] Packs => [.. BasePopup.Top!.AllBelow<CurrencyShopItem>(inactive: false)];

    [Test]
    public void OnlyEntrancesWithTheStripCountAndTheThirdIsQuicker() => Run.Play(async () =>
    {
        await Start();
        await Lack(10);
        Assert.That((Packs.Length, FlowPopup.PopupShowTimes), Is.EqualTo((0, 0)));
        await Popup.CloseAllAsync();
        TrialFeatures.Unlock(FeatureNames.FlowPopupInApps);
        await Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Stars });
        Assert.That((Packs.Length, FlowPopup.PopupShowTimes), Is.EqualTo((0, 0)));

        List<double> times = [];
        while (times.Count < 3)
        {
            await Popup.CloseAllAsync();
            var start = Clock.RealTime;
            await Lack(10);
            times.Add(Clock.RealTime - start);
        }
        Assert.That((FlowPopup.PopupShowTimes, VideoSlot, Packs.Sum(static pack => pack.LocalPosition.X)), Is.EqualTo((3, (FlowAdsBucksSlot?)null, 0f)));
        Assert.That(times[2], Is.LessThan(times[1] - 1));
    });

    [Test]
    public void ItOffersThePackThatCoversAndALargerOne() => Run.Play(async () =>
    {
        await Begin();
        foreach (var (lack, amounts) in new (int, int[])[] { (0, [120, 720]), (330, [330, 720]), (331, [720, 9000]), (721, [1500]), (99999, [9000]) })
        {
            await Lack(lack);
            Assert.That(Packs.Select(static pack => pack.Product!.Amount), Is.EqualTo(amounts), $"{lack} missing");
            await Popup.CloseAllAsync();
        }
    });

    [Test]
    public void APackForGemsPaysOnceOrLeadsToTheShop() => Run.Play(async () =>
    {
        await Begin();
        PlayerDataManager.Receive(12, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.Apply);
        await Lack(100);
        await Tap(Packs[0].Panel.Button);
        await Tap(Packs[0].Panel.Button);
        await Gone();
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, MainTopBar.BucksBar.Value), Is.EqualTo((2, 120, 120)));

        await Lack(100);
        await Tap(Packs[0].Panel.Button);
        (await Facing<ShopPopup>()).Close();
        await Gone();
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks), Is.EqualTo((2, 120)));
    });

    [Test]
    public void APackForMoneyPaysOnlyWhenItIsBought() => Run.Play(async () =>
    {
        await Begin();
        ConstantsConfig.Instance.FromJson("""{ "_replaceBucksForDollarsWithBucksForGems": false }""");
        await Lack(100);
        await Tap(Packs[1].Panel.Button);
        await TrialStore.Cancel(Player);
        await Rest();
        Assert.That(PlayerDataManager.Bucks, Is.Zero);
        await Tap(Packs[1].Panel.Button);
        await TrialStore.Buy(Player);
        await Gone();
        Assert.That(PlayerDataManager.Bucks, Is.EqualTo(5760));
    });

    [Test]
    public void TheVideoIsUsedUpAtTheTapAndLeavesTheShopItsFreePack([Values] bool isWatched) => Run.Play(async () =>
    {
        await Begin(withVideos: true);
        await Lack(100);
        var (slot, counter) = (VideoSlot!, VideoSlot!.FreePackController!);
        await Tap(slot.Button);
        Assert.That(slot.IsOnCooldown);
        await (isWatched ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        await Rest(4);
        Assert.That((PlayerDataManager.Bucks, BasePopup.IsStackEmpty), Is.EqualTo((isWatched ? 40 : 0, isWatched)));

        await Popup.CloseAllAsync();
        Assert.That(counter.IsFreeAvailable);
        await Lack(100);
        var shown = Words(slot);
        await Rest(2);
        Assert.That((slot.Button.Object.Active, Words(slot).SequenceEqual(shown)), Is.EqualTo((false, false)), "it counts down");
    });

    private static Task Lack(int bucks) => Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Bucks, CurrencyLack = bucks });

    private static async Task Begin(bool withVideos = false)
    {
        await Start(withVideos);
        TrialShop.Unlock();
        TrialFeatures.Unlock(FeatureNames.FlowPopupInApps);
    }
}
