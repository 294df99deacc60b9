/*
 * Checks the weekly gift marathon, a chain of gifts that are taken in order, some free and some
 * bought in the store. Most tests play the game: Open reaches the main page, starts the marathon
 * and opens its popup, and TrialGifts and TrialStore then act for the player. Progress lives in
 * the data manager's saved data, as the current place and a count per gift, and several tests set
 * it first to begin in the middle. Others check the opening times and the saved place without
 * playing.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;
using Marathon = Lumora.Shop.GiftMarathonDataManager;

namespace Lumora.Tests;

public class GiftMarathonTests : PlayedGameTest
{
    /// <summary>
    /// Needs the popup to be open. The first number is the gift that can be taken now.
    /// </summary>
    private static IEnumerable<int> Shown => BasePopup.Get<GiftMarathonPopup>()!.Cards.Select(static card => card.Gift.Number);

    // 6 March is a Friday.
    [TestCase("10:00", "03-06 09:59", "02-27 10:00", false)]
    [TestCase("10:00", "03-06 10:00", "03-06 10:00", true)]
    [TestCase("10:00", "03-08 09:00", "03-06 10:00", true)]
    [TestCase("10:00", "03-09 10:00", "03-06 10:00", false)]
    [TestCase("2020-01-01 18:30", "03-11 12:00", "03-06 18:30", false)]
    [TestCase("teatime", "03-06 00:01", "03-06 00:00", true)]
    public void ItRunsFromTheLatestStart(string startTime, string now, string start, bool isOpen)
    {
        Marathon.Config.FromJson($$"""{ "_startTime": "{{startTime}}" }""");
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.GiftMarathon);
        // With UTC as the local zone, the parsed times serve both as clock time and as local start
        // time.
        Clock.Zone = TimeZoneInfo.Utc;
        Clock.SetUtcNow(At(now));
        // Only the time of day of a start time is used, always on a Friday, and an unreadable one
        // means midnight. The marathon is still open after 47 hours and closed after 72.
        Assert.That((Marathon.GetCurrentStartTime(), Marathon.InProgress), Is.EqualTo((At(start), isOpen)));

        static DateTime At(string time) => DateTime.Parse($"2026-{time}", CultureInfo.InvariantCulture);
    }

    [TestCase(1, 1, 1, 1)]
    [TestCase(1, 5, 2, 0)]
    [TestCase(8, 1, 0, 0)]
    [TestCase(12, 0, 0, 0)]
    public void ASavedPlaceThatIsUsedUpOrGoneMovesOn(int savedPlace, int savedCount, int place, int count)
    {
        Marathon.Instance.Data = new() { CurrentGiftIndex = savedPlace, GiftPurchasedCount = new() { [0] = 1, [savedPlace] = savedCount } };
        // Gift 1 can be taken twice, so a count of 1 stays and 5 moves on to gift 2. Gift 8 is the
        // last of nine, so a used-up 8 wraps to 0, and a 12 that is not there goes to 0 too. The
        // old count of gift 0 is then gone.
        Assert.That((Marathon.CurrentGiftIndex, Marathon.CurrentGiftPurchasedCount), Is.EqualTo((place, count)));
    }

    [Test]
    public void AChainOfTwoStaysClosed() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        // The paid gifts belong to the chain as well, so without this it would be longer than the
        // two written below.
        PurchaseConfig.RemoveAll<GiftProduct>();
        Marathon.Config.FromJson("""{ "_giftRewards": [{ "_number": 0, "_availableCount": 1 }, { "_number": 1, "_availableCount": 1 }] }""");
        Marathon.EventStarted += Assert.Fail;
        TrialGifts.StartMarathon();
        Assert.That(Marathon.InProgress, Is.False);
        Assert.That(Run.Log.Select(static entry => entry.Text), Has.Some.Contains("It stays closed"));
    });

    [Test]
    public void TheWholeChainIsTakenAndBeginsAgain() => Run.Play(async () =>
    {
        var popup = await Open();
        await Player.Tap(Player.PlaceOf(popup.Cards[1].PurchaseButton.Object));
        Assert.That((Marathon.ShowGiftTutorial, BasePopup.Top == popup), Is.EqualTo((true, true)), "a locked card gives nothing");
        await TrialGifts.TakeGift(Player);
        await TrialGifts.TakeGift(Player);
        // The two gifts taken were gift 0 and the first of gift 1's two, so gift 1 is still in
        // front.
        await Player.See("1/2");
        var rewards = popup.Cards[0].AllBelow<GiftItemSlotView>();
        Assert.That(rewards.Select(static reward => (reward.LocalPosition.Y, reward.Transform.Opacity)), Is.EqualTo([(0f, 1f), (0f, 1f)]));
        Assert.That(Shown, Is.EqualTo([1, 2, 3]));

        // Of the two rewards, only the second explains itself with a tooltip.
        foreach (var (reward, explains) in rewards.Zip([false, true]))
        {
            await Player.Tap(Player.PlaceOf(reward.Object));
            Assert.That(TooltipManager.IsShown, Is.EqualTo(explains));
        }
        TooltipManager.DoHide();
        await TrialShop.Settle();
        await TrialGifts.TakeGift(Player);
        await Player.Tap("$1.99");
        // Cancelling must not move the chain: the loop below still starts with gift 2 in front.
        await TrialStore.Cancel(Player);
        await TrialShop.Settle();
        for (var gift = 2; gift < 9; gift++)
        {
            // The three cards wrap round the chain of nine: with gift 8 in front they show 8, 0
            // and 1.
            Assert.That(Shown, Is.EqualTo([gift, (gift + 1) % 9, (gift + 2) % 9]));
            await TrialGifts.TakeGift(Player);
        }

        Assert.That(Shown, Is.EqualTo([0, 1, 2]));
        // The counts must be cleared after the last gift, or the gifts would count as used up in
        // the new round.
        Assert.That(Marathon.Instance.Data.GiftPurchasedCount, Is.Empty);
        Assert.That((PlayerDataManager.Gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((1184, 9)));
    });

    [Test]
    public void AGiftIsPaidWhenTheMarathonEndsWhileTheStoreAsks() => Run.Play(async () =>
    {
        Marathon.Instance.Data.CurrentGiftIndex = 2;
        await Open();
        await Player.Tap("$1.99");
        // Jumps to the very end while the store's question is open. The popup closes, but the
        // purchase can still be confirmed and pays its 120 gems.
        Clock.SetUtcNow(Clock.UtcNow + Marathon.TimeLeft);
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        await TrialStore.Buy(Player);
        await TrialShop.Settle();
        Assert.That(PlayerDataManager.Gems, Is.EqualTo(120));

        Clock.SetUtcNow(Clock.UtcNow + Marathon.TimeUntilNext);
        await Open();
        // The purchase also moved the saved place from 2 to 3, where the next marathon goes on.
        Assert.That(Shown, Is.EqualTo([3, 4, 5]), "next week");
    });

    [TestCase(false)]
    [TestCase(true)]
    public void AnUndeliveredGiftMovesTheChainOnOnce(bool isBoughtAgain)
    {
        Run.Play(async () =>
        {
            Marathon.Instance.Data.CurrentGiftIndex = 2;
            await Open();
            // The purchase is left undelivered, so what it brings has to be settled at a later
            // launch.
            DebugVariables.NextPurchase = PurchaseTrouble.Undelivered;
            await TrialGifts.TakeGift(Player);
            if (isBoughtAgain)
                await TrialGifts.TakeGift(Player);
        });
        // The second launch shows that the settled purchase is not counted again: the place stays
        // 3, also when the gift was bought twice.
        for (var launch = 0; launch < 2; launch++)
        {
            Restart();
            Run.Play(static () => Wait.Until(static () => StartupManager.IsInitedOnce, Game.Running));
            Assert.That(Marathon.CurrentGiftIndex, Is.EqualTo(3));
        }
    }

    [Test]
    public void AGiftWithAnUnknownCoverIsShownAndKeepsItsCustomData() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        PurchaseConfig.RemoveAll<GiftProduct>();
        // Three gifts, because a chain of two stays closed. The fourth value of the slot is the
        // custom data that must reach the reward.
        var gifts = Enumerable.Range(0, 3).Select(static number => $$"""{ "_number": {{number}}, "_cover": "Plaid", "_availableCount": 1, "_slots": [["Pie", 2, 1, "warm"]] }""");
        Marathon.Config.FromJson($$"""{ "_giftRewards": [{{string.Join(',', gifts)}}] }""");
        await Open();
        await TrialGifts.TakeGift(Player);
        Assert.That(GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Single().CustomData, Is.EqualTo("warm"));
    });

    [TestCase(1, false)]
    [TestCase(2, true)]
    public void TokensGoToTheMainBoardAfterAnotherWasUsed(int place, bool isPaid) => Run.Play(async () =>
    {
        Marathon.Instance.Data.CurrentGiftIndex = place;
        Assert.That((await Open()).Cards[0].Gift is GiftProduct, Is.EqualTo(isPaid));
        var (picnic, queue) = (BoardDataTest.EventBoard(), GameService.MainGameContainer.TaskRewardsDataManager);
        var before = queue.Rewards.Count;
        // Switched only after the popup has opened. The gift must land in the main board's queue,
        // leave the picnic's empty and not change the board in use.
        GameService.SetCurrentGameContainer(picnic.Id);
        await TrialGifts.TakeGift(Player);
        Assert.That((GameService.CurrentGameContainer.Id, queue.Rewards.Count > before, picnic.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((picnic.Id, true, 0)));
    });

    [Test]
    public void ItExplainsItselfOnceAtHome() => Run.Play(async () =>
    {
        await GoToBoard();
        TrialGifts.StartMarathon(isExplained: false);
        await GoHome();
        await TrialGifts.Opened<GiftMarathonTutorPopup>();
        await Player.Tap("GotIt");
        await TrialGifts.Opened<GiftMarathonPopup>();
        await Player.Tap("Shut");
        await TrialShop.Settle();
        // A second trip to the board and home, after which neither the explanation nor the popup
        // may open by itself.
        await GoToBoard();
        await GoHome();
        await TrialShop.Settle();
        Assert.That(BasePopup.IsStackEmpty);
    });

    private static async Task<GiftMarathonPopup> Open()
    {
        // The main page has to be there before the marathon starts, and the popup is returned only
        // once it has opened.
        await Reach<MainPage>();
        TrialGifts.StartMarathon();
        BasePopup.Open<GiftMarathonPopup>(new PurchaseViewParam());
        return await TrialGifts.Opened<GiftMarathonPopup>();
    }
}
