/*
 * Plays missions with taps on the real buttons, popups and episodes, and checks what the player
 * owns and sees afterwards. Each test hands its steps to Play, which turns on the linear flow,
 * waits for the main page and gives 50 bucks before the steps run. Skip moves on to the mission a
 * test needs, and Facing and Tap wait for the interface before they act on it.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests of the flow with missions, from the main page's buttons through the shipped episodes and back.</summary>
public sealed class LinearFlowTests : HomeTest
{
    /// <summary>
    /// Read anew at each use, so after a change of chapter the same index means another mission. It
    /// needs a current chapter.
    /// </summary>
    private static List<BaseMissionData> Missions => MissionsDataManager.CurrentChapter!.Missions;

    [Test]
    public void TheHuntForTheCatEndsInOneThankYou()
    {
        Play(async () =>
        {
            Assert.That(Home.SpecialOrderButton.IsUnlocked, Is.False);
            FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyEventBadge);
            await Until(static () => Home.SpecialOrderButton.IsUnlocked);
            await Tap(Home.SpecialOrderButton);
            await Tap((await Facing<SpecialOrderPopup>()).GoButton);
            await Player.WinEpisode();
            await Player.Celebrate();
            await Facing<SpecialOrderReceivedPopup>();
            Player.Press(Key.Escape);
            await Until(static () => BasePopup.IsStackEmpty);
            await NothingIsOffered();
        });
        // The same check follows a restart, since the finished hunt must also stay finished in the
        // saved data.
        Restart();
        Play(NothingIsOffered);

        static async Task NothingIsOffered()
        {
            // Three seconds give a popup that opens late the time to show itself.
            await Pass(3);
            Assert.That((BasePage.TopPage is MainPage, BasePopup.IsStackEmpty, Home.SpecialOrderButton.IsUnlocked), Is.EqualTo((true, true, false)));
        }
    }

    [Test]
    public void AnEpisodeMissionIsBoughtPlayedAndPaysItsOwnTokens() => Play(async () =>
    {
        // Completes missions 0 to 2, so that index 3 is current and its reward can be extended
        // before it is played.
        Skip(3);
        Missions[3].Reward.Tokens.Add(new() { TokenType = TokenType.Pie, Level = 2, Amount = 2 });
        Own(6, Currency.Stars);
        await Tap(Home.MissionsButton);
        await Tap((await Facing<MissionsToDoPopup>()).GoButton);
        await Player.WinEpisode();
        var end = await Facing<StoryCompletePopup>();
        // Two rewards stand evenly to the left and right of the middle.
        Assert.That(end.AllBelow<RewardView>().Select(static view => view.Transform.LocalPosition.X), Is.EqualTo([-2.25f, 2.25f]));
        await Player.Celebrate();
        await Reach<MainPage>();
        await Pass(3);
        // An amount of 2 arrives as two separate gifts in the board's queue.
        Assert.That(GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static gift => gift is { TokenType: TokenType.Pie, TokenLevel: 2 }), Is.EqualTo(2));
        Assert.That((PlayerDataManager.Stars, PlayerDataManager.Bucks, MissionsDataManager.GetCurrentMission()), Is.EqualTo((1, 50, Missions[4])), "the outfit cost what the mission paid");
    });

    [Test]
    public void ATokenPriceIsTakenFromTheBoard() => Play(async () =>
    {
        Skip(2);
        // One locked and two free coffees of level 3. The price of one takes a free one, so
        // FindAll, which also sees the locked one, still finds 2.
        TrialBoard.Save("(c3) c4 c3 c3");
        await GoToBoard();
        BasePopup.Open<MissionsToDoPopup>();
        var go = (await Facing<MissionsToDoPopup>()).GoButton;
        Assert.That(go.AllBelow<Text>(inactive: false).Select(static text => text.Value), Does.Contain("x1"));
        Assert.That(go.GetBelow<TokenSpriteElement>()!.IsIconShown);
        await Tap(go);
        await Until(static () => BasePage.IsOpened<RoomPage>());
        Assert.That((Missions[2].IsPurchased, GameService.MainGameContainer.MergeDataManager.FindAll(TokenType.CoffeeToGo, 3).Count()), Is.EqualTo((true, 2)));
    });

    /// <summary>
    /// Completes missions without playing them.
    /// </summary>
    private static void Skip(int missions)
    {
        for (var i = 0; i < missions; i++)
            MissionsDataManager.CompleteCurrentMissionDebug();
    }

    /// <summary>
    /// Waits for the popup to be on top and fully opened; one that is still on its way in does not
    /// count.
    /// </summary>
    private static async Task<T> Facing<T>() where T : BasePopup
    {
        await Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened });
        return (T)BasePopup.Top!;
    }

    /// <summary>
    /// The place is looked up after the pause, so a button that was still moving is tapped where it
    /// came to rest.
    /// </summary>
    private async Task Tap(Component thing)
    {
        await Pass(1);
        await Player.Tap(Player.PlaceOf(thing.Object));
    }

    private void Play(Func<Task> play)
    {
        // Set before the run begins, because the flow decides what the main page offers. Restarted
        // tests come through here again.
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            GameConfig.GameSettings.EpisodeTimeScale = 3;
            Own(50, Currency.Bucks);
            await play();
        }, limit: 200);
    }
}
