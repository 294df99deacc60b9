using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;
using Velmoran.AssetManagement;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>Each lesson begins right after its trigger, only once, and ends when the player follows it.</summary>
public class LessonMomentTests : HomeTest
{
    private const string Board = "c1 . . c3 M4 P4 P3";

    /// <summary>Does what should make the lesson begin.</summary>
    public delegate Task Trigger(LessonMomentTests test);

    private static GameController Merging => GameService.MainGameContainer.GameController!;

    private static IEnumerable<TestCaseData> Moments =>
    [
        On(CoffeeMachine, static test => test.Land("EspressoMachine1")),
        On(CoffeeBeans, static test => test.Land("CoffeeBeans1")),
        On(LootBox, static test => test.Land("L1")),
        On(Bubble, static test => test.Land("{c4}")),
        On(FireworkBubble, static test => test.Land("{CheckmarkFirework1}")),
        On(PowerupBubble, static test => test.Land("{DailyMergePowerUpBox1}")),
        On(AutoParent, static test => test.Land("T4")),
        On(TutorialId.TokenRecycler, static test => test.Land("Recycler1")),
        On(SecondParent, static test => test.Land("S4")),
        On(PurseTutorial, static async test =>
        {
            TrialBoard.Save("P2 . P3");
            await test.GoToBoard();
            Merging.RewardManager.AddReward(TrialOrders.Token("P2"));
        }),
        On(UpgradeParent, static async test =>
        {
            GameService.MainGameContainer.TaskRewardsDataManager.TryAddReward(TrialOrders.Token("P4"));
            await test.GoToBoard();
        }),
        On(Parent, static async test =>
        {
            await test.GoToBoard();
            ((ParentTokenModifier)Merging.At(4, 0).TokenData.Modifier!).ChargesLeft = 1;
            await test.TapMachine();
        }),
        On(MergeEnergy, static async test =>
        {
            await test.GoToBoard();
            Merging.MergeDataManager.EnergyController.Set(0);
            await test.TapMachine();
        }),
        On(TutorialId.MergeStorage, static async test =>
        {
            TrialFeatures.Unlock(FeatureNames.Storage);
            await test.GoToBoard();
            await test.Player.Tap("Storage/Button");
        }),
        On(MergeDailyTask, static test => test.GoToBoardWith(static () => TrialFeatures.Unlock(FeatureNames.DailyTasks))),
        On(FieldSorting, static test => test.GoToBoardWith(static () => TrialFeatures.Unlock(FeatureNames.FieldSorting))),
        On(MergeBoxesUnLock, static test => test.GoToBoardWith(static () => HouseDataManager.UnlockRoom(Room.LivingRoom))),
        On(MergeChallenge, static test => test.GoToBoardWith(TrialFeatures.StartBakeOff)),
        On(ButterflyEventLeaderboard, static async test =>
        {
            await OpenButterflies();
            MergeCatchEventManager.OnStartPopupShown();
            await Until(static () => MergeCatchEventManager.IsRunning);
            await test.GoToBoardWith(static () => MergeCatchEventManager.CountDebug(50));
        }),
        On(ShopBoosters, static test => test.ReopenWith(TrialShop.Unlock)),
        On(Skins, static test => test.ReopenWith(static () => Unlock(FeatureNames.Look))),
        On(TikTokGame, static test => test.ReopenWith(static () =>
        {
            Unlock(FeatureNames.TikTok);
            TikTokManager.GainTicket(TikTokStorage.Tickets[0].ID);
        })),
        On(NewContact, static _ => Task.CompletedTask),
        On(NewPurseParentPiece, static async _ =>
        {
            TransitionManager.OpenPage<RoomPage>();
            await Reach<RoomPage>();
            RoomManager.CompleteRoom(Room.Hall);
            HouseDataManager.CollectReward(Room.Hall, Room.Hall.Rewards()!.First(static reward => reward.ID == "Hall-Box"));
            BasePopup.Open<LootBoxPopup>(new LootBoxPopup.LootBoxPopupParam { Drop = [.. TokensConfig.FindCustomRoomBox("HallBox")!.Drop] });
            await Until(static () => BasePopup.Top is LootBoxPopup { ViewState: ViewState.Opened });
            BasePopup.CloseAll(null);
            await Until(static () => BasePopup.IsStackEmpty);
            TransitionManager.OpenPage<MainPage>();
            var isUnlocked = false;
            RoomManager.RoomUnlocked += _ => isUnlocked = true;
            await Until(() => isUnlocked);
        }),
        On(ButterflyEvent, static async test =>
        {
            await OpenButterflies();
            await Until(static () => MergeCatchEventManager.ShowStartPopup);
            await test.AwaitInvitation<MergeCatchEventStartPopup>(static () => { });
        }),
        On(BattlePass, static test => test.AwaitInvitation<SeasonStartPopup>(static () => TrialClub.Start())),
        On(MergeChallengeStart, static test => test.AwaitInvitation<MergeChallengeStartPopup>(static () => TrialBakeOff.Start())),
        On(AdditionalGrid, static test => test.AwaitInvitation<AdditionalGridEventStartPopup>(static () => TrialPicnic.Start(takesAll: false))),
        On(ChampionsCupEvent, static async test =>
        {
            await TrialCup.Enter();
            await test.AwaitInvitation<ChampionsCupEventSeasonStartPopup>(static () => { });
        }),
    ];

    [TestCaseSource(nameof(Moments))]
    public void ALessonBeginsBehindItsTriggerOnceAndEnds(TutorialId lesson, Trigger trigger)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_enableSecondField": {{(lesson == MergeBoxesUnLock ? "true" : "false")}} }""");
        TrialLessons.Unlearn(lesson);
        Run.Play(async () =>
        {
            var begun = 0;
            TutorialController.Started += id => begun += id == lesson ? 1 : 0;
            await Reach<MainPage>();
            TrialBoard.Save(Board);
            // The player can pay for everything that the lessons offer.
            Own(1000, Currency.Bucks);
            await trigger(this);
            await Pass(1);
            Assert.That(begun, Is.EqualTo(1), "within a second");
            while (TutorialController.IsRunning)
            {
                if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                    await gesture();
                await Pass(0.2);
            }
            await Pass(3);
            Assert.That((TutorialController.IsStepCompleted(lesson), TutorialController.IsRunning, begun), Is.EqualTo((true, false, 1)));
        }, limit: 200);
    }

    [Test]
    public void BradCallsWhenTheStarsSufficeWhateverElseCouldBeDelivered()
    {
        TrialLessons.Unlearn(Park2);
        NarrativeDataManager.CompleteStory(EpisodeStorage.FindConfig("EpisodeStory_1_1")!);
        TrialOrders.Generator.GetSlots().Clear();
        var (paysStars, ready) = (TrialOrders.Add("c1", TrialOrders.Pays(4, Currency.Stars)), TrialOrders.Add("c3"));
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            TrialBoard.Save(Board);
            await GoToBoard();
            await Player.Collect(paysStars);
            await Until(static () => TutorialController.CurrentTutorialId == Park2);
            Assert.That(TrialOrders.Generator.GetTasks(), Does.Contain(ready));
        }, limit: 60);
    }

    private static TestCaseData On(TutorialId lesson, Trigger trigger) => new TestCaseData(lesson, trigger).SetArgDisplayNames($"{lesson}");

    private static Task OpenButterflies()
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent);
        return Pass(0.5);
    }

    private async Task Land(string thing)
    {
        await GoToBoard();
        Merging.Land(thing, 1, 2);
    }

    // The first tap selects the generator, and the second one uses it.
    private async Task TapMachine()
    {
        await Player.TapCell(4, 0);
        await Player.TapCell(4, 0);
    }

    private Task GoToBoardWith(Action change)
    {
        change();
        return GoToBoard();
    }

    private Task ReopenWith(Action change)
    {
        change();
        return Reopen();
    }

    private async Task AwaitInvitation<T>(Action begin) where T : BasePopup
    {
        await ReopenWith(begin);
        await Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened });
    }
}
