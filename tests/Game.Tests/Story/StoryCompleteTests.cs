/*
 * Plays stories to their end and checks the popup that closes them: the reward it shows and pays,
 * the video that multiplies it, the tokens it queues and where the camera comes to rest. Most
 * tests call Finish, which sets reward, factor and tokens in the configs, runs the trial story
 * until the popup is open and then logs the popup's events and the ads in _heard. They go on to
 * tap a button and check what was paid.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public sealed class StoryCompleteTests : HomeTest
{
    private readonly List<string> _heard = [];

    private static StoryCompletePopup End => BasePopup.Get<StoryCompletePopup>()!;
    private static int Pies => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static reward => reward.TokenType == TokenType.Pie);
    private static float[] TokenPlaces => [.. End.AllBelow<RewardView>().Select(static view => view.Transform.LocalPosition.X)];

    [Test]
    public void ANewPlayerBuysTheFunRunPlaysItAndMeetsBrad() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Own(5, Currency.Stars);
        Own(50, Currency.Bucks);
        await Pass(0.5);
        await Player.Tap(Player.PlaceOf(Home.ChatButton.Object));
        await Reach<PhonePage>();
        Assert.That(TrialPhone.Phone.PersonItems.Select(static row => row.Person), Is.EqualTo(new[] { Person.Zudo }));
        await Player.Tap("Go");
        await Player.WinEpisode();
        await Player.Celebrate();
        await Reach<PhonePage>();
        Assert.That(TrialPhone.Phone.PersonItems.Select(static row => row.Person), Is.EqualTo(new[] { Person.Brad, Person.Zudo }));
        // The story took all five stars given at the start.
        Assert.That(PlayerDataManager.Stars, Is.Zero);
    }, limit: 300);

    [Test]
    public void WithoutMissionsItOnlyCountsTheLikes([Values(GameFlowType.Default, GameFlowType.Mergeless)] GameFlowType flow) => AtHome(async () =>
    {
        Own(7, Currency.Likes);
        await Finish(slice: -1);
        await Player.See("7");
        Assert.That((End.HasRewards, Player.Find("Currency"), MainTopBar.BucksBar.IsShowed), Is.EqualTo((false, (SceneObject?)null, false)));
        await Player.Tap("Ok");
        await Until(static () => !StoryManager.IsRunning);
        // An empty _heard means that no claim, click or ad was reported either.
        Assert.That((PlayerDataManager.Bucks, Pies, _heard.Count), Is.EqualTo((0, 0, 0)));
    }, flow);

    [TestCase("Confirm", 60, "more video claimed:True")]
    [TestCase("No", 20, "claimed:False no interstitial")]
    public void TheRewardFliesAndTheWayHomeFollowsOnce(string button, int bucks, string heard) => AtHome(async () =>
    {
        await Finish(slice: 0);
        TrialAds.SetInterstitialsUnlocked(true);
        // Slice 0 pays 20, and the 60 on offer is that times the factor 3.
        foreach (var label in new[] { "20", "60", "x3", "No" })
            await Player.See(label);
        await Pass(1);
        Assert.That((PlayerDataManager.Bucks, MainTopBar.BucksBar.Value, Pies), Is.EqualTo((20, 0, 0)), "paid, not yet counted, and tokens wait for the last slice");

        // The place is kept because the button may be gone by the second tap, which must not claim
        // the reward again.
        var (ways, place) = (0, Player.PlaceOf(Player.Find(button)!));
        End.ViewParam.RewardClaimed += () => ways++;
        await Player.Tap(place);
        await Player.Tap(place);
        if (button == "Confirm")
            await TrialAds.Watch(Player);
        // For No an ad on screen ends the wait as well, so that the bar is read before the loop
        // below closes the ad.
        await Until(() => ways > 0 || (button == "No" && TrialAds.OnScreen != null));
        Assert.That(MainTopBar.BucksBar.Value, Is.EqualTo(bucks));
        await Until(() =>
        {
            if (TrialAds.OnScreen != null)
                Player.Press(Key.Escape);
            return !StoryManager.IsRunning;
        });
        Assert.That((PlayerDataManager.Bucks, ways), Is.EqualTo((bucks, 1)));
        // Only the start is compared, so later events do not matter. A claim comes after the video
        // for Confirm, and before the interstitial for No.
        Assert.That(string.Join(' ', _heard), Does.StartWith(heard));
    }, GameFlowType.Linear);

    [Test]
    public void AVideoThatIsLeftPaysNothingAndKeepsTheOffer() => AtHome(async () =>
    {
        await Finish(slice: 0);
        await Player.Tap("Confirm");
        await TrialAds.Leave(Player);
        await Player.See(Localization.Texts.Common.VideoNotAvailable);
        Assert.That(PlayerDataManager.Bucks, Is.EqualTo(20));
        await Pass(1);
        Assert.That(Scene.FindFirst<PopupMessage>()!.Position.Y, Is.LessThan(Player.Find("Confirm")!.Transform.Position.Y), "it does not cover the reward");
        // The offer outlives the abandoned video, and the second try brings the 20 to 60, not to
        // 80.
        await Player.Tap("Confirm");
        await TrialAds.Watch(Player);
        await Until(static () => PlayerDataManager.Bucks == 60);
    }, GameFlowType.Linear);

    [Test]
    public void TokensAloneAreQueuedOnceAndOfferNoVideo() => AtHome(async () =>
    {
        StoryManager.ForceShowReward = true;
        await Finish(slice: -1, amount: 0);
        // Another popup over this one makes it open a second time; the tokens must not be queued
        // again with it.
        BasePopup.Open<SettingsPopup>();
        await Until(static () => BasePopup.Top is SettingsPopup { ViewState: ViewState.Opened });
        BasePopup.CloseLast();
        await Until(static () => BasePopup.Top is StoryCompletePopup { ViewState: ViewState.Opened });
        // Three views stand 4.5 apart around the middle, the one for level 99 included, though
        // only levels 2 and 3 are queued.
        Assert.That(TokenPlaces, Is.EqualTo(new[] { -4.5f, 0, 4.5f }));
        Assert.That(Pies, Is.EqualTo(2), "the third is no token");
        await Player.Tap("Ok");
        await Until(static () => !StoryManager.IsRunning);
        Assert.That(_heard, Does.Contain("claimed:False"));
    }, GameFlowType.Linear);

    [Test]
    public void AFactorThatWouldTakeBucksAwayIsNotOffered() => AtHome(async () =>
    {
        // 20 times 0 is less than the 20 already paid, so the popup offers a plain Ok and no
        // video.
        await Finish(slice: 0, factor: 0);
        await Player.Tap("Ok");
        await Until(static () => !StoryManager.IsRunning);
        Assert.That((PlayerDataManager.Bucks, MainTopBar.BucksBar.Value), Is.EqualTo((20, 20)));
    }, GameFlowType.Linear);

    [TestCase(3, 3, 0.55f)]
    [TestCase(20, 12.8f, 0.55f, Description = "aside")]
    [TestCase(-40, -40, 0.82f, Description = "and closer, where the set is narrow")]
    public void ThePhotoEndsWhereTheSetDoes(float camera, float x, float zoom) => AtHome(async () =>
    {
        var scene = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!;
        // In the wide set half the view measures 24 - 12.8 = 11.2 at zoom 0.55, so a camera at 20
        // is pulled back to 12.8 and one at 3 stays. The narrow set reaches 7.5 to each side of
        // -40, so the zoom rises to 0.55 * 11.2 / 7.5 = 0.82.
        Json.Overwrite(new SceneObject("Set").Add<SetEdges>(), x > -40 ? """{ "_left": -24, "_right": 24 }""" : """{ "_left": -47.5, "_right": -32.5 }""");
        scene.Transform.LocalPosition = scene.Transform.LocalPosition with { X = camera };
        BasePopup.Open<StoryCompletePopup>(new StoryCompletePopup.StoryCompletePopupParams { IsEpisode = true });
        await Until(static () => BasePopup.Top is StoryCompletePopup { ViewState: ViewState.Opened });
        Assert.That((scene.Transform.LocalPosition.X, scene.ZoomFactor), Is.EqualTo((x, zoom)).Within(0.02));
    });

    private async Task Finish(int slice, int amount = 20, int factor = 3)
    {
        _heard.Clear();
        TrialPhone.Install();
        TrialAds.SwitchOn();
        Own(0, Currency.Bucks);
        ConstantsConfig.Instance.FromJson($$"""{ "_episodeAdMultiplier": {{factor}} }""");
        // The empty second slice keeps slice 0 from being the last, so a run of slice 0 yields no
        // tokens.
        EpisodeConfigs.Instance.FromJson($$"""
            { "_configs": { "_dictionary": [["{{TrialPhone.Begun}}", {
              "_slices": [{ "RewardCurrency": "Bucks", "RewardAmount": {{amount}} }, {}],
              "_tokenRewards": { "_tokens": [{ "_type": "Pie", "_level": 2 }, { "_type": "Pie", "_level": 3 }, { "_type": "Pie", "_level": 99 }] }
            }]] } }
            """);
        StoryManager.RunStory(TrialPhone.StoryOf(TrialPhone.Begun), slice);
        await Until(static () => BasePopup.Top is StoryCompletePopup { ViewState: ViewState.Opened });

        // Attached only once the popup is open, so _heard holds what happens from then on.
        StoryCompletePopup.RewardClaimed += withBonus => _heard.Add($"claimed:{withBonus}");
        StoryCompletePopup.MoreRewardClick += () => _heard.Add("more");
        StoryCompletePopup.NoClick += () => _heard.Add("no");
        AdsManager.RewardShowed += _ => _heard.Add("video");
        AdsManager.InterShowed += _ => _heard.Add("interstitial");
    }
}
