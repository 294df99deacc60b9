/*
 * Plays the offer to end ads in a running home screen, from its first appearance to its purchase.
 * WithAds prepares the ad rules and unlocks the offer before a test's own steps run, and Sell can
 * replace the shipped products with a single one. Tests then either report an interstitial through
 * TryShowAfterInter or ask for the box with ShowOffer, and watch it through Box, Opened and
 * Dismiss. The task that those calls return matters as much as the box: one that is complete at
 * once means nothing was shown, while a pending one lasts as long as the offer is open.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>Tests of the offer to end ads. Its box comes after two interstitials and 5 s, and then after every one.</summary>
public sealed class NoAdsTests : HomeTest
{
    /// <summary>
    /// Null also when another message box lies on top, so a null says only that this box is not the
    /// topmost.
    /// </summary>
    private static NoAdsMessageBox? Box => BaseMessageBox.Top as NoAdsMessageBox;

    /// <summary>
    /// Each refusal isolates one condition. Call 1 fails on the count of 2, call 2 on the 5 s.
    /// After the wait Reload resets the count, so call 3 is again a first one. Call 4 has count and
    /// time but meets a running lesson. The last call succeeds without another 5 s.
    /// </summary>
    [Test]
    public void TheBoxWaitsForItsCountItsTimeAndTheLessonsEnd() => WithAds(async () =>
    {
        Assert.That(await Offers(), Is.False, "the count");
        Assert.That(await Offers(), Is.False, "the time");
        await Pass(5);
        NoAdsManager.Reload();
        Assert.That(await Offers(), Is.False, "a remote update counts anew");
        TutorialController.CurrentTutorialId = TutorialId.Chat;
        Assert.That(await Offers(), Is.False, "the lesson");
        TutorialController.CurrentTutorialId = null;
        // Gives a box held back by the lesson the chance to appear late; the refused request must
        // not be remembered.
        await Pass(1);
        Assert.That(Box, Is.Null);
        Assert.That(await Offers(), Is.True, "the update has kept the time");

        // A task completed on return means no box. Otherwise the box is closed here, so that the
        // next call starts from a clear screen.
        async Task<bool> Offers()
        {
            if (NoAdsManager.TryShowAfterInter().IsCompleted)
                return false;
            await Dismiss();
            return true;
        }
    });

    /// <summary>
    /// The first call only brings the count to 1, so the interstitial under the curtain is the
    /// second and meets both limits.
    /// </summary>
    [Test]
    public void BehindTheCurtainTheBoxComesBeforeTheAdsEventAndThenOnceARunAtHome()
    {
        WithAds(async () =>
        {
            await NoAdsManager.TryShowAfterInter();
            await Pass(5);
            var isOver = false;
            AdsManager.InterShowed += _ => isOver = true;
            var curtain = Fade.ShowRegular(0.3f);
            await Player.Tap(Texts.Common.Continue);
            await Opened();
            // With the box open, neither the ad's event nor the curtain may be through; both have
            // to wait for Dismiss.
            Assert.That((isOver, curtain.IsCompleted), Is.EqualTo((false, false)));
            await Dismiss();
            await curtain;
            Assert.That(isOver);
        });
        Restart();
        // Uses AtHome, not WithAds, so here nothing reports an interstitial. The box must come by
        // itself once, and reopening home must not bring it again.
        AtHome(async () =>
        {
            await Dismiss();
            await Reopen();
            await Pass(2);
            Assert.That(Box, Is.Null);
        });
    }

    [Test]
    public void ARequestDuringAStoryIsDropped() => WithAds(async () =>
    {
        TrialAds.SetInterstitialsUnlocked(false);
        var story = TrialStory.FunRun("1");
        var before = story.SceneLoader;
        StoryManager.RunStory(story, -1);
        // The replaced SceneLoader shows that the story has really begun; asking earlier would
        // test the home screen instead.
        await Until(() => story.SceneLoader != before);
        // IsRunning is checked too, so that a lesson can't be the reason for the refusal.
        Assert.That((TutorialController.IsRunning, NoAdsManager.ShowOffer(afterInter: true).IsCompleted), Is.EqualTo((false, true)));
        StoryManager.TransitionToMainMenu(byUser: true);
        await Until(static () => !StoryManager.IsRunning);
        await Pass(2);
        // The dropped request leaves no trace: no late box, and FirstInterShown stays false. The
        // same request at home then opens the box.
        Assert.That((Box == null, NoAdsManager.FirstInterShown), Is.EqualTo((true, false)));
        NoAdsManager.ShowOffer(afterInter: true).Forget();
        await Opened();
    });

    [Test]
    public void AtHomeTheBoxWaitsUntilNoSpecialOfferIsLive() => WithAds(async () =>
    {
        TrialAds.SetInterstitialsUnlocked(false);
        // Set by hand because interstitials are locked here, and the box at home is to depend on
        // the special offer alone.
        NoAdsManager.Instance.Data.FirstInterWasShown = true;
        TrialOffers.Unlock(FeatureNames.DailyWelcomeOffer);
        await Until(static () => OfferManager.Count > 0);
        await Reopen();
        await TrialOffers.AwaitPopup();
        await Popup.CloseAllAsync();
        await Reopen();
        await Pass(2);
        // Home was opened twice with the special offer live, and the count of 1 proves that it
        // still was when the box stayed away.
        Assert.That((OfferManager.Count, NoAdsMessageBox.IsFirstShown), Is.EqualTo((1, false)));

        PurchaseManager.Purchase(TrialOffers.Offer(TrialOffers.Live), new()).Forget();
        await TrialStore.Buy(Player);
        await Until(static () => OfferManager.Count == 0);
        await TrialShop.Settle();
        await GoToBoard();
        await Player.MergeAPair();
        await GoHome();
        await Opened();
    });

    /// <summary>
    /// Each jump adds hours to the current time. An absence of 5000 h moves from product 0 to 1
    /// only, not past it, and the same jump at product 2 changes nothing.
    /// </summary>
    [Test]
    public void ProductsFollowOneStepAtATimeAndTheLastStays() => WithAds(async () =>
    {
        var products = PurchaseConfig.NoAdsProducts;
        foreach (var (hours, index) in new[] { (0, 0), (products[0].Duration - 1, 0), (5000, 1), (0, 1), (products[1].Duration + 1, 2), (5000, 2) })
        {
            Player.SetDate(Clock.UtcNow.AddHours(hours));
            Assert.That(NoAdsManager.Product, Is.SameAs(products[index]));
        }
        // An index beyond the list must fall back to the last product, with the first one's price
        // as the old price.
        NoAdsManager.Instance.Data.CurrentOfferIndex = 7;
        NoAdsManager.ShowOffer(afterInter: false).Forget();
        await Opened();
        Assert.That((Words("Prices/Price"), Words("OldPrice")), Is.EqualTo((products[2].Price, products[0].Price)));

        string Words(string name) => Player.Find(name)!.Get<Text>()!.Value;
    });

    [Test]
    public void BuyingPaysOnceAndEndsInterstitialsButNotVideos() => WithAds(async () =>
    {
        // Entries with an amount of 0 get no slot: of the five, Gems, Bucks and one Pie remain,
        // hence the 3 views below. With a single product there is no old price either.
        Sell(""" "_currencySlots": [["Stars", 0], ["Gems", 30], ["Bucks", 70]], "_slots": [["Pie", 2, 0], ["Pie", 3, 1]] """);
        var (shown, bought) = (MainTopBar.GetShowedCurrencies(), 0);
        NoAdsManager.Purchased += _ => bought++;
        var offer = NoAdsManager.ShowOffer(afterInter: false);
        await Opened();
        Assert.That((Box!.AllBelow<BundleItemSlotView>().Count, Player.Find("OldPrice") == null), Is.EqualTo((3, true)));
        await Player.Tap("Container/Buy");
        await TrialStore.Cancel(Player);
        await TrialShop.Settle();
        Assert.That(MainTopBar.GetShowedCurrencies(), Is.EqualTo(shown));
        // A cancelled purchase leaves the box open and its task pending, so the player can try
        // again.
        Assert.That((NoAdsManager.IsPurchased, offer.IsCompleted), Is.EqualTo((false, false)));

        await Player.Tap("Container/Buy");
        await TrialStore.Buy(Player);
        await Pass(0.5);
        // This second tap comes after payment while the box may still be there; it must neither
        // open the store nor raise Purchased again.
        await Player.Tap("Container/Buy");
        await offer;
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, bought, TrialStore.Dialog == null, NoAdsManager.Product is null), Is.EqualTo((30, 70, 1, true, true)));
        Assert.That(AdsManager.ShowInterstitial(InterstitialAdsPlacement.page_open).IsCompleted);
        Assert.That(RewardAdsPlacement.energy_refill.IsAvailable());
    });

    /// <summary>
    /// The purchase is paid but not delivered in the first run, so IsPurchased stays false until
    /// the restarted game reaches home.
    /// </summary>
    [Test]
    public void AnUndeliveredPurchaseEndsThemToo()
    {
        WithAds(async () =>
        {
            Sell("");
            DebugVariables.NextPurchase = PurchaseTrouble.Undelivered;
            NoAdsManager.ShowOffer(afterInter: false).Forget();
            await Opened();
            Assert.That((Player.Find("TallPanel") == null, Player.Find("Container/Art")!.Transform.LocalPosition.Y), Is.EqualTo((true, -3.08f)));
            await Player.Tap("Container/Buy");
            await TrialStore.Buy(Player);
            await TrialShop.Settle();
            Assert.That(NoAdsManager.IsPurchased, Is.False);
        });
        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That(NoAdsManager.IsPurchased);
    }

    /// <summary>
    /// Replaces the whole product list, then Init makes the manager take it up. Empty contents
    /// leave a trailing comma, which FromJson has to accept.
    /// </summary>
    private static void Sell(string contents)
    {
        PurchaseConfig.Instance.FromJson($$"""{ "_products": [{ "$type": "NoAdsProduct", "_id": "quiet", "_referencePrice": 5, {{contents}} }] }""");
        PurchaseManager.Init();
    }

    private static Task Opened() => Until(static () => Box is { ViewState: ViewState.Opened });

    /// <summary>
    /// Waits for the open state before tapping, since a tap during the opening could miss the
    /// button.
    /// </summary>
    private async Task Dismiss()
    {
        await Opened();
        await Player.Tap("Art/Leave");
        await Until(static () => Box == null);
    }

    /// <summary>
    /// Two interstitials and 5 s are needed for the first box, one interstitial for later ones. The
    /// setup runs inside AtHome, and so after home is reached and before the test's steps.
    /// </summary>
    private void WithAds(Func<Task> play) => AtHome(() =>
    {
        GameConfig.Instance.FromJson("""{ "_noAdsConfig": { "_interCountBeforeShowOnUnlock": 2, "_interTimeoutBeforeShowOnUnlock": 5, "_interCountBeforeShow": 1 } }""");
        TrialAds.SwitchOn();
        TrialAds.SetInterstitialsUnlocked(true);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        return play();
    });
}
