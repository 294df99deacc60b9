/*
 * Plays steps that change several saves and compares the files on disk at three moments: before
 * the step, inside an event that the game raises halfway through it, and after it. Files that are
 * unchanged at the halfway event but changed at the end show that a kill in between would lose the
 * whole step and not a part of it. OnDisk supplies the content for these comparisons. The last
 * test goes the other way: it restarts the game right after a payment and looks at what was kept.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Checks, in a real folder, that a game that is killed between two saves of one step finds nothing of that step.</summary>
public class KilledStepTests : PlayedGameTest
{
    /// <summary>
    /// Shared by the tests of this class and deleted after the last one; Options gives each test a
    /// subfolder named by its ID, so no test finds the saves of another.
    /// </summary>
    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory("saves");

    protected override GameOptions Options => base.Options with { DataFolder = Path.Combine(_root.FullName, TestContext.CurrentContext.Test.ID) };

    private static GameContainer Main => GameService.MainGameContainer;

    [OneTimeTearDown]
    public void RemoveFolder() => _root.Delete(recursive: true);

    [Test]
    public void AGiftLeavesTheQueueOnlyWithItsArrivalOnTheBoard() => Run.Play(async () =>
    {
        await GoToBoard();
        Main.MergeRewardManager.AddReward(new RewardConfig.TokenConfig(TokenType.Purse, 4));
        await Wait.Seconds(1, Game.Running);
        var (before, between) = (OnDisk(Main.TaskRewardsDataManager.RelativeFilePath), "");
        TokenWrapper.Inited += _ => between = OnDisk(Main.TaskRewardsDataManager.RelativeFilePath);
        await Player.Tap(TaskRewardsBlock.PoolKey);
        // The saves of a step are written with the frame, so the changed file is looked for only
        // after the next one.
        await Wait.NextFrame(Game.Running);

        Assert.That(between, Is.EqualTo(before));
        Assert.That(OnDisk(Main.TaskRewardsDataManager.RelativeFilePath), Is.Not.EqualTo(before));
    });

    [Test]
    public void DeliveredTokensGoWithTheirPayAndTheOrderWithItsSuccessor() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        // Saved before the board is opened, so that the game loads this layout.
        TrialBoard.Save("c3 M4");
        await GoToBoard();
        var orders = Main.TaskGenerationSystem.DataManager;
        string[] files = [Main.MergeDataManager.RelativeFilePath, orders.RelativeFilePath];
        var (before, between) = (Array.ConvertAll(files, OnDisk), new string[2]);
        PlayerDataManager.CurrencyReceived += _ => between[0] = OnDisk(files[0]);
        orders.SlotCreated += (_, _) => between[1] = OnDisk(files[1]);
        await Player.Collect(orders.GetTasks()[0]);
        await Wait.Seconds(3, Game.Running);

        Assert.That(between[0], Is.EqualTo(before[0]));
        // The payment has marked the order as paid, and the next order is created when it has ended.
        Assert.That(between[1], Is.Not.EqualTo(before[1]).And.Not.EqualTo(OnDisk(files[1])));
    });

    [Test]
    public void ATicketForATrendGoesWithItsLikes() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        TikTokManager.GainTicket("LivingRoom");
        TikTokManager.TryRunTiktok();
        await Reach<TikTokPage>();
        string[] files = [TikTokDataManager.Instance.RelativeFilePath, PlayerDataManager.Instance.RelativeFilePath];
        var (before, between) = (Array.ConvertAll(files, OnDisk), (string[]?)null);
        TikTokGameController.LikesApplied += _ => between = Array.ConvertAll(files, OnDisk);
        // Taps a card that is both shown and correct.
        await Player.Tap(Player.PlaceOf(BasePage.GetPage<TikTokPage>()!.ChoicesPanelView.Items.First(static card => card.Object.Active && card.Data.IsCorrect).Object));
        await Wait.Until(() => between is not null, Game.Running);
        await Wait.NextFrame(Game.Running);

        Assert.That(between, Is.EqualTo(before));
        Assert.That(files.Zip(before).Select(static file => OnDisk(file.First) == file.Second), Is.All.False);
    });

    [Test]
    public void ABallGoesWithItsPointsAndItsPrize() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await TrialHoops.StartAndGreet();
        TrialBoard.Save("c1 Basket1 BasketBall1");
        await GoToBoard();
        SpawnThrowEventManager.CollectDebugBalls(4);
        await Wait.Seconds(1, Game.Running);
        string[] files = [Main.MergeDataManager.RelativeFilePath, SpawnThrowEventDataManager.Instance.RelativeFilePath, PlayerDataManager.Instance.RelativeFilePath];
        var (before, between) = (Array.ConvertAll(files, OnDisk), (string[]?)null);
        PlayerDataManager.CurrencyReceived += _ => between = Array.ConvertAll(files, OnDisk);
        // Drags from the third cell, where the layout has the ball, to the second with the basket.
        await Player.DragCell((2, 0), (1, 0));
        await Wait.Seconds(0.5, Game.Running);

        Assert.That(between, Is.EqualTo(before));
        // Pairs each file with its earlier content; a single unchanged file fails the test.
        Assert.That(files.Zip(before).Select(static file => OnDisk(file.First) == file.Second), Is.All.False);
    });

    [Test]
    public void AnOrderThatWasPaidIsNotOpenAfterAKill()
    {
        var (paid, delivered) = ("", 0);
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            TrialBoard.Save("c3 M4");
            await GoToBoard();
            var orders = Main.TaskGenerationSystem.DataManager;
            (paid, delivered) = (orders.GetTasks()[0].Id, orders.GetCompletedTasksCountOverall());
            var isPaid = false;
            PlayerDataManager.CurrencyReceived += _ => isPaid = true;
            Player.Collect(orders.GetTasks()[0]).Forget();
            await Wait.Until(() => isPaid, Game.Running);
        });
        Restart();
        Run.Play(Reach<MainPage>);
        var after = Main.TaskGenerationSystem.DataManager;
        Assert.That(after.GetCompletedTasksCountOverall(), Is.EqualTo(delivered + 1));
        Assert.That(after.GetTasks().Select(static task => task.Id), Does.Not.Contain(paid));
    }

    /// <summary>
    /// Returns the bytes as hex text, so that two readings are compared by content and a difference
    /// can be printed. The file must exist already, since reading a missing one throws.
    /// </summary>
    private static string OnDisk(string name)
    {
        // Listing the folder waits until another thread has written the files of earlier frames.
        DataFolder.List();
        return Convert.ToHexString(File.ReadAllBytes(Path.Combine(DataFolder.Path!, name)));
    }
}
