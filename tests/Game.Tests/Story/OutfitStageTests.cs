/*
 * Plays episodes in which an outfit has to be chosen, and checks what is paid, what is worn and
 * what is remembered. Prepare supplies a trial story and Start runs it; the player then tries or
 * takes outfits by their index in the choice, and Leave waits for the way out. Several tests stop
 * at the popup about missing money, where the look is tried on but not yet bought. The last one
 * leaves outfits aside and follows the loading of the house through the stages of a story.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class OutfitStageTests : EpisodeTest
{
    private static string? Worn => SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit);

    /// <summary>
    /// Price and likes go separate ways: a video or a free choice costs nothing but still earns 20
    /// likes, while an owned outfit earns none. Only the bought one and the video raise
    /// SkinPurchased.
    /// </summary>
    [TestCase("bought", 50, 20, true)]
    [TestCase("video", 0, 20, true)]
    [TestCase("free", 0, 20, false)]
    [TestCase("owned", 0, 0, false)]
    public void TheOutfitIsPaidOnceWornAndOwned(string way, int price, int likes, bool isPurchase) => Run.Play(async () =>
    {
        var story = await Prepare("O");
        var outfit = story.ChoiceSuitSkinDataset[2];
        if (way == "video")
            TrialAds.SwitchOn();
        else if (way == "free")
            ConstantsConfig.Instance.FromJson("""{ "_enableFreeSkinChoices": true }""");
        else if (way == "owned")
            SkinDataManager.Purchase(outfit, Online.SourceType.Free);
        Earn(70);
        // Likes are read after the outfit of the "owned" case was given, so that gift does not
        // count in the difference.
        var (purchases, before) = (0, PlayerDataManager.Likes);
        ChoiceSkinPage.SkinPurchased += _ => purchases++;

        await Start(story);
        // Outfit 0 is only tried on, so it must not appear among the purchased ones below.
        await Player.TryOutfit(0);
        await Player.TakeOutfit(2);
        if (way == "video")
            await TrialAds.Watch(Player);
        // The remembered skin is the sign that the choice is settled. The likes must be booked by
        // then, while the story still runs.
        await Until(() => NarrativeDataManager.GetSkinId(story) == outfit.Skin);
        Assert.That((story.IsPlaying, PlayerDataManager.Likes - before), Is.EqualTo((true, likes)), "the game may be ended before the story is");
        await Leave();
        Assert.That((PlayerDataManager.Bucks, PlayerDataManager.Likes - before, purchases), Is.EqualTo((70 - price, likes, isPurchase ? 1 : 0)));
        Assert.That((NarrativeDataManager.GetSkinId(story), Worn), Is.EqualTo((outfit.Skin, outfit.MainItem.Skin)));
        // Only the set with index 2 is purchased, but the suits of all four sets are unlocked.
        Assert.That(story.ChoiceSuitSkinDataset.Select(static set => (set.IsPurchased, SkinDataManager.IsSkinUnlocked(SkinCategory.Suit, set.MainItem.Skin))),
            Is.EqualTo([(false, true), (false, true), (true, true), (false, true)]));
    });

    [Test]
    public void WhoLeavesForLackOfMoneyLosesTheTriedLookAndIsNotMovedOnByTheNextEpisode() => Run.Play(async () =>
    {
        var story = await Prepare("O1");
        var own = Worn;
        // One buck less than outfit 1 needs, so taking it opens the popup and the money stays at
        // 49.
        Earn(49);
        await Start(story);
        await Player.TakeOutfit(1);
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        Assert.That((PlayerDataManager.Bucks, story.ChoiceSuitSkinDataset[1].IsPurchased, Worn), Is.EqualTo((49, false, "Costumes/Tennis")));

        await Player.Tap(Player.PlaceOf(((FlowPopup)BasePopup.Top!).ButtonPlay.Object));
        await Reach<MergePage>();
        // The tried costume was worn during the popup and has to be gone again after leaving.
        Assert.That((Worn, StoryManager.IsRunning), Is.EqualTo((own, false)));

        // Now there are 50 bucks, and another story is played to its end. A choice still pending
        // from the first story would show as a skin or a finish there.
        Earn(1);
        await Start(TrialStory.FunRun("O", "Other"));
        await Player.TakeOutfit(0);
        await Leave();
        Assert.That((NarrativeDataManager.GetSkinId(story), story.IsFinishedOnce), Is.EqualTo(((string?)null, false)));
    });

    [Test]
    public void WhereNoWayLeadsOutThePopupAboutMoneyDoesNotPromiseOne() => Run.Play(async () =>
    {
        await Start(await Prepare("O1"));
        StoryManager.IsExitAllowed = false;
        await Player.TakeOutfit(1);
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        await Player.Tap("OK");
        await Until(static () => BasePopup.IsStackEmpty);
        // The switch is static and would outlive this story, so it is turned back before the test
        // leaves.
        StoryManager.IsExitAllowed = true;
        await Player.TakeOutfit(0);
        await Leave();
    });

    [Test]
    public void WhoEarnsTheMoneyFirstBeginsTheStoryAgain() => Run.Play(async () =>
    {
        var story = await Prepare("CO");
        await Start(story);
        await ChatAndChoose();
        await Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened });
        await Player.Tap(Player.PlaceOf(((FlowPopup)BasePopup.Top!).ButtonPlay.Object));
        await Reach<MergePage>();

        Earn(50);
        await Start(story);
        // The chat has to be won a second time: the story starts from its beginning and not at the
        // outfit that could not be paid.
        await ChatAndChoose();
        await Leave();
        Assert.That((story.IsFinishedOnce, PlayerDataManager.Bucks), Is.EqualTo((true, 0)));

        // Ends right after the tap, because the first call is followed by the popup and the second
        // by the end of the story.
        async Task ChatAndChoose()
        {
            await Until(static () => BasePage.TopPage is ChatPage && !BasePage.OpenInProgress);
            await Player.WinChat();
            await Player.TakeOutfit(1);
        }
    }, limit: 300);

    [Test]
    public void AGameInTheHouseHasTheHouseOnlyForItself() => Run.Play(async () =>
    {
        await ReachHome();
        List<bool> loaded = [];
        var story = TrialStory.Of(static episode => [new UnloadHouseStage(episode), new PreloadHouseStage(episode), new UnloadHouseStage(episode)]);
        // The stages are reached through Inited, when the story has its list. Each one notes on
        // completion whether the house is loaded.
        story.Inited += () => story.Stages.ForEach(stage => stage.Complete += () => loaded.Add(HouseManager.IsLoaded));
        await Start(story);
        await Leave();
        Assert.That(loaded, Is.EqualTo([false, true, false]));
    });
}
