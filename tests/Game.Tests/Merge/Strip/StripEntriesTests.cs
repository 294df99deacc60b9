/*
 * Checks which event entries join the order cards in the strip, in what order, and when they
 * leave. Events are started through trial helpers, some with a task that stands for their
 * download, so that a test decides when loading ends. OpenWithAll then opens the board with a
 * single order, and tests compare the type names of the entries from left to right. Several also
 * count the loaded looks in the scene or read CanBeUpdated, to catch content that was never
 * released or a strip that stays locked.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Tutorials;
using static Lumora.Scenes.TrialFeatures;

namespace Lumora.Tests;

public sealed class StripEntriesTests : StripTest
{
    private const string Order = nameof(TaskListElement), Column = nameof(VerticalLayoutTaskListElement);

    private IEnumerable<string> Entries => Strip.Items.Select(static entry => entry.GetType().Name);
    /// <summary>
    /// The slots inside the column, from top to bottom. The column must exist, so this is read only
    /// when a slot is expected.
    /// </summary>
    private IEnumerable<Type> Slots => Orders.VerticalLayoutTaskListElement!.Elements.OrderByDescending(static slot => slot.Position.Y).Select(static slot => slot.GetType());
    /// <summary>The looks of all entries in the scene, including those that were never released.</summary>
    private static IEnumerable<SceneObject> Looks => Scene.FindAll<Image>().Select(static image => LookAround(image.Object)).OfType<SceneObject>().Distinct();

    // The unlock card asks the SDK for a video, and the SDK starts in the first frame.
    [SetUp]
    public void StartTheSdk() => Run.Step();

    [Test]
    public void EntriesStandByRankWhenEverTheyArriveAndComeOnceAtEachOpening() => Run.Play(async () =>
    {
        TaskCompletionSource picnic = new(), butterflies = new();
        StartPicnic(picnic.Task);
        StartButterflies(butterflies.Task);
        await TrialFlowers.StartAndGreet();
        CurrencyFarmingEventDataManager.ApplyCurrency(1);
        StartBakeOff();
        StartPass();
        await OpenWithAll();
        // The butterflies finish loading before the picnic, the reverse of their start, and are
        // then started a second time. Neither may change the order or add a second slot.
        butterflies.SetResult();
        picnic.SetResult();
        StartButterflies();
        await Rest();
        string[] events = [nameof(AdditionalGridEventTaskElement), nameof(SwitchFieldTaskElement), nameof(MergeChallengeTaskElement), nameof(CurrencyFarmingEventTaskElement)];
        Assert.That(Entries, Is.EqualTo([.. events, nameof(BattlePassListElement), Column, Order]));
        Assert.That(Slots, Is.EqualTo([typeof(MergeCatchEventTaskSlot)]));
        AssertTidyRow();

        // The clock and the pass's bar are kept from the open page, to see below that closing
        // stops the one and unregisters the other.
        var (clock, bar) = (Strip.Items[1].GetBelow<Text>()!, MainTopBar.Get(Currency.BPPoint));
        Assert.That((clock.Value, bar), Is.EqualTo((AdditionalGridEventDataManager.TimeLeft.ToTimerText(), Strip.Items[4].GetBelow<BattlePassPointBar>())));
        var shown = clock.Value;
        Board.ReleaseGame();
        // Events that start while the page is closed must not put anything into the strip; they
        // appear at the next opening.
        StartBakeOff();
        StartButterflies();
        await Rest();
        Assert.That((clock.Value, Strip.Count, Looks.Count(), MainTopBar.Get(Currency.BPPoint)), Is.EqualTo((shown, 0, 0, (BaseTopBar?)null)));

        Board.OpenAsPageDoes();
        await Rest();
        // The seven are the four event entries, the pass, the column and the order. A larger count
        // of looks would mean that the first opening had left some behind.
        Assert.That((Strip.Count, Looks.Count()), Is.EqualTo((7, 3)));
        EndButterflies();
        AdditionalGridEventDataManager.End();
        TrialFlowers.FillAll();
        TrialBakeOff.SkipToTheEnd();
        SkipPassTime();
        await Rest();
        // AdditionalGridEventTaskElement is expected to stay after its event's End, while the
        // entries of the others go.
        Assert.That(Entries, Is.EqualTo([nameof(AdditionalGridEventTaskElement), Order]));
        AssertTidyRow();
    });

    [Test]
    public void WhatLoadsTooLateIsGivenBack([Values] bool pageCloses) => Run.Play(async () =>
    {
        var download = new TaskCompletionSource();
        StartPicnic(download.Task);
        StartButterflies(download.Task);
        await OpenWithAll();
        if (pageCloses)
            Board.ReleaseGame();
        // Both events end while their download is pending, with the page open or closed. When the
        // download completes, the strip must drop the result, release its looks and not stay
        // locked.
        EndButterflies();
        AdditionalGridEventDataManager.End();
        if (pageCloses)
            Board.OpenAsPageDoes();
        download.SetResult();
        await Rest();
        Assert.That(Entries, Is.EqualTo([Order]));
        Assert.That((Looks.Count(), Scene.FindAll<EventTaskElement>().Count(), Orders.CanBeUpdated), Is.EqualTo((0, 0, true)));
    });

    [Test]
    public void AnEntryThatDoesNotLoadStaysAwayAndTheRestStands() => Run.Play(async () =>
    {
        ExpectedErrors.Add("CurrencyFarmingEventTaskElement stays away");
        await TrialFlowers.StartAndGreet();
        // The broken reference is set before the board opens, so loading fails during the opening.
        // The failure is logged once and must not hold up the column or the order.
        CurrencyFarmingEventDataManager.CurrentContent.With("_taskElementReference", new AssetReference("Nowhere"));
        StartButterflies();
        await OpenWithAll();
        Assert.That(Entries, Is.EqualTo([Column, Order]));
        Assert.That(Orders.CurrencyFarmingEventTaskElement, Is.Null);
    });

    [Test]
    public void TheChallengeStandsAboveTheButterfliesPaysOnceAndComesBackNextDay() => Run.Play(async () =>
    {
        DailyChallengeDataManager.Init();
        StartButterflies();
        Unlock(FeatureNames.DailyTasks);
        await OpenWithAll();
        Assert.That(Slots, Is.EqualTo([typeof(DailyChallengeTaskSlot), typeof(MergeCatchEventTaskSlot)]));
        // With the butterflies gone, the challenge's slot alone keeps the column in place.
        EndButterflies();
        await Rest(1);
        FinishChallenge();
        // Finishing the challenge blocks updates of the strip while its animation runs. The wait
        // that follows goes on until the flow lets go.
        Assert.That(Orders.CanBeUpdated, Is.False);
        await Wait.Until(() => Orders.CanBeUpdated, Game.Running);
        await Rest(1);

        // The reward is replaced by a known one before the tap, so that the sum can be checked.
        DailyChallengeDataManager.CurrentChallenge!.Reward = new() { IsCurrency = true, CurrencyReward = new() { Type = Currency.Bucks, Amount = 70 } };
        var (button, coins) = (Orders.DailyChallengeTaskSlot!.GetBelow<BaseButton>()!, Coins);
        await Player.Tap(Player.PlaceOf(button.Object));
        Assert.That((Coins - coins, DailyChallengeDataManager.IsRewardCollected), Is.EqualTo((70, true)), "before the flight");
        // The button is pressed again while the first reward is still flying. The total must stay
        // at 70.
        button.OnClick();
        await Rest();
        Assert.That((Coins - coins, Orders.CanBeUpdated), Is.EqualTo((70, true)));
        // The column leaves with its last slot, and a block of rewards has come in front of the
        // order.
        Assert.That(Entries, Is.EqualTo([nameof(TaskRewardsBlock), Order]));

        // A new day brings a new challenge, and its slot must return without reopening the page.
        Player.SetDate(Clock.UtcNow.AddDays(1));
        await Rest();
        Assert.That(Slots, Is.EqualTo([typeof(DailyChallengeTaskSlot)]));
    });

    [Test]
    public void AFlowThatThrowsLetsGoOfTheStrip() => Run.Play(async () =>
    {
        const string Id = ChallengeTasksManager.MergeItems;
        // The log must hold one error naming this task, or TearDown fails the test.
        ExpectedErrors.Add(Id);
        DailyChallengeDataManager.Init();
        // Without its task, the flow over the board throws.
        DailyChallengeDataManager.TaskCollected += static id => DailyChallengeDataManager.CurrentChallenge!.Tasks.Remove(id);
        Unlock(FeatureNames.DailyTasks);
        await OpenWithAll();
        DailyChallengeDataManager.CompleteTask(Id, 1000);
        await Rest(0.5);
        // If the exception left the strip locked, no later refresh could change it. The task's
        // view must be gone from the scene too.
        Assert.That((Orders.CanBeUpdated, Scene.FindAll<DailyChallengeTaskView>().Count()), Is.EqualTo((true, 0)));
    });

    [Test]
    public void TheButterfliesWaitForTheirLessonToStart() => Run.Play(async () =>
    {
        // Taking the step away makes the lesson count as not done. Another lesson's start must not
        // bring the column; only the butterflies' own does.
        TutorialDataManager.RemoveTutorialStep(TutorialId.ButterflyEventLeaderboard);
        StartButterflies();
        await OpenWithAll();
        TrialLessons.Begin(TutorialId.BattlePass);
        await Rest(0.5);
        Assert.That(Entries, Is.EqualTo([Order]));
        TrialLessons.Begin(TutorialId.ButterflyEventLeaderboard);
        await Rest(0.5);
        Assert.That(Entries, Is.EqualTo([Column, Order]));
    });

    [Test]
    public void RewardsKeepAnEndedEventsEntry([Values] bool pageCloses) => Run.Play(async () =>
    {
        StartBakeOff();
        await TrialFlowers.StartAndGreet();
        await OpenWithAll();
        TrialBakeOff.Reach();
        var flowers = Orders.CurrencyFarmingEventTaskElement!;
        // Tells the entry that points are on their way. It must then outlive its event until the
        // matching completed call, just as the uncollected prize keeps the challenge's entry.
        flowers.OnApplyAnimationStarted();
        await TrialFlowers.WaitForTheEnd();
        Assert.That(Orders.MergeChallengeTaskElement, Is.Not.Null, "a prize is left");
        await Rest();
        Assert.That(Strip.Count, Is.EqualTo(3));
        if (pageCloses)
            Reopen();
        // After a reopening this is still the element taken before it, and the call must reach the
        // strip all the same. Once the prize is collected as well, only the order remains.
        flowers.OnApplyAnimationCompleted(1);
        MergeChallengeDataManager.CollectCurrentCheckPoint();
        await Rest();
        Assert.That(Entries, Is.EqualTo([Order]));
    });

    [Test]
    public void PointsFlyToThePassAndItsQuestsShowOverTheBoard() => Run.Play(async () =>
    {
        // The config is replaced by a single quest for 9 gems, so spending 4 must show 4/9.
        BattlePassConfig.Instance.FromJson("""{ "_tasks": { "GrindTasks": [{ "TicketType": "SpendGems", "Condition": 9 }] } }""");
        StartPass();
        await OpenWithAll();
        PlayerDataManager.Spend(4, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        await Player.See("4/9");
        var points = BattlePassConfig.GetLikes(6);
        PlayerDataManager.Receive(points, Currency.BPPoint, GamePlacement.Setup, CurrencyBarUpdateType.None);
        // The points received above are shown on the bar by this call. Enough points for 6 make
        // the pass show 7.
        await MainTopBar.Get(Currency.BPPoint)!.ApplyWithEffects(Vector3.Zero, LayerHelper.Page, points);
        Assert.That(Strip.Items[0].AllBelow<Text>().Select(static text => text.Value), Is.SupersetOf([$"{points}", "7"]));
    });

    /// <summary>
    /// Four regular orders are few enough and five are too many, while custom ones do not count: 4
    /// and 2 still bring the card. A cooldown of 59 seconds is too short for it to come.
    /// </summary>
    [TestCase(4, 0, 61, true)]
    [TestCase(5, 0, 61, false)]
    [TestCase(4, 2, 61, true)]
    [TestCase(0, 0, 59, false)]
    public void TheUnlockCardComesWhenThereIsLittleToDoForLong(int orders, int customOrders, int cooldown, bool comes) => Run.Play(async () =>
    {
        Unlock(FeatureNames.UnlockTasksSlotsRewarded);
        for (var i = 0; i < orders + customOrders; i++)
            TrialOrders.Add($"c{i + 2}").SlotType = i < orders ? TaskGenerationSystemConfig.SlotType.Regular : TaskGenerationSystemConfig.SlotType.Custom;
        AddCoolingSlot(cooldown);
        await Open("M5");
        Assert.That(Strip.Items.LastOrDefault() is UnlockSlotListElement, Is.EqualTo(comes));
        await Rest(3);
        await Orders.RefreshTasksList();
        // Of 61 seconds, 0.5 pass in Open and 3 in the rest, so 57.5 are left and 57 is shown. The
        // minute matters only for the card's arrival, not for its stay.
        if (comes)
            Assert.That(Strip.Items[^1].GetBelow<Text>()!.Value, Is.EqualTo(Texts.Merge.UnlockSlotElement.TimeLeft(TimeSpan.FromSeconds(57).ToTimerText())), "it stays below a minute");
    });

    [Test]
    public void OnlyAWholeVideoBringsTheEarliestOrder() => Run.Play(async () =>
    {
        Unlock(FeatureNames.UnlockTasksSlotsRewarded);
        // The manual slot has the shortest cooldown, yet a video must not spend itself on it. The
        // choice falls on the earliest of the other two.
        var (useless, first, second) = (AddCoolingSlot(300, TaskGenerationSystemDataManager.SlotTargetMode.Manual), AddCoolingSlot(600), AddCoolingSlot(900));
        await Open("M5");
        await Player.Tap("WatchNow");
        await Rest(0.5);
        Assert.That(Scene.FindFirst<PopupMessage>(), Is.Not.Null, "there is no video");

        TrialAds.SwitchOn();
        await Rest();
        await Player.Tap("WatchNow");
        await Rest(1);
        // The video is left before its end, so the slot must stay empty.
        await TrialAds.Leave(Player);
        await Rest();
        Assert.That(first.HasTask, Is.False);

        await Player.Tap("WatchNow");
        await TrialAds.Watch(Player);
        await Rest(2);
        Assert.That((useless.OnCooldown, first.HasTask, second.HasTask), Is.EqualTo((true, true, false)));
        Assert.That(Entries, Is.EqualTo([Order, nameof(UnlockSlotListElement)]));
        await Player.Tap("WatchNow");
        await TrialAds.Watch(Player);
        await Rest(2);
        // The second video fills the slot of 900 seconds. Only the manual one is still cooling
        // down, so the card has nothing to offer and leaves.
        Assert.That(Entries, Is.EqualTo([Order, Order]));
        AssertTidyRow();
    });

    /// <summary>
    /// Climbs from an image to the root of the look that holds it, and gives null when no parent
    /// has one of the two names. Several images of one look lead to the same object, which is why
    /// Looks drops duplicates before counting.
    /// </summary>
    private static SceneObject? LookAround(SceneObject? part) => part is null || part.Name is "TrialLook" or "Entry(Clone)" ? part : LookAround(part.Parent);
}
