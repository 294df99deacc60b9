using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game, whose board waits for one lesson. In the test run the player does what the lesson shows.</summary>
public abstract class BoardLessonScene(TutorialId lesson) : TestScene
{
    public override double Limit => 120;

    protected static GameController Board => GameService.CurrentGameContainer.GameController!;
    protected static TaskRewardsDataManager Gifts => GameService.CurrentGameContainer.TaskRewardsDataManager;

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn(lesson);
        new SceneObject(nameof(BoardLesson)).Add<BoardLesson>().Place = this;
    }

    /// <summary>Prepares the game before the lessons begin to wait for their moments.</summary>
    protected internal virtual void Prepare() { }
    protected internal abstract void LayOut();
    protected internal virtual void Open() => TransitionManager.OpenPage<MergePage>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        await Begin(player);
        await Follow(player, () => TutorialController.IsStepCompleted(lesson));
        Expect(IsAsTaught, "the board as the lesson leaves it");
    }

    protected virtual Task Begin(Player player) => Task.CompletedTask;
    protected virtual bool IsAsTaught => true;

    protected static async Task Follow(Player player, Func<bool> until)
    {
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
    }

    protected static int Count(string token) => TrialOrders.Token(token) is var wanted ? Board.Grid.AmountOfItems(wanted.TokenType, wanted.TokenLevel) : 0;

    protected static void LayOut(string gifts, params string[] rows)
    {
        TrialBoard.Save(rows);
        foreach (var gift in gifts.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Gifts.TryAddReward(TrialOrders.Token(gift));
    }
}

public sealed class BoardLesson : ShortStart
{
    public BoardLessonScene Place { get; set; } = null!;

    protected override Task Preload()
    {
        Place.Prepare();
        return base.Preload();
    }

    protected override void Begin()
    {
        Place.LayOut();
        Place.Open();
    }
}

/// <summary>The lesson about the handbag: a coin purse is paid, and with those on the board it becomes a handbag.</summary>
public sealed class HandbagLessonScene() : BoardLessonScene(TutorialId.PurseTutorial)
{
    // On the lower half the gift could land out of the player's sight, and the lesson would be over.
    protected override void Build()
    {
        ConstantsConfig.Instance.FromJson("""{ "_enableSecondField": false }""");
        base.Build();
    }

    protected internal override void LayOut() => LayOut("P2", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . . . .", "(P3) P2 . . . . c3", ". . . M4 . . .");
    protected override bool IsAsTaught => Count("P4") == 1 && Count("a1") >= 5;
}

/// <summary>The lesson about the shopping bags: paper bags become the first of them, a generator of a new chain.</summary>
public sealed class ShoppingBagsLessonScene() : BoardLessonScene(TutorialId.SecondParent)
{
    protected internal override void LayOut() => LayOut("", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . . P4 .", ". . S3 . . . c3", ". . (S3) M4 . . .");
    protected override Task Begin(Player player) => player.DragCell((2, 3), (2, 4));
}

/// <summary>The lesson about the carpet bag: a second handbag is paid, and the two become one, which makes what the last order wants.</summary>
public sealed class CarpetBagLessonScene() : BoardLessonScene(TutorialId.UpgradeParent)
{
    protected internal override void LayOut()
    {
        LayOut("P4 E1", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . . P4 .", ". . S4 . . . c3", ". . . M4 . . .");
        TrialOrders.Generator.GetSlots().Clear();
        TrialOrders.Add("c4 p2");
        TrialOrders.Add("k3");
        TrialOrders.Add("TravelTrivia2", TrialOrders.Pays(40, Currency.Bucks));
    }

    protected override bool IsAsTaught => Count("P5") == 1 && Count("TravelTrivia1") >= 2;
}

/// <summary>The lesson about the toaster: the first one rests until a box has shown what it does.</summary>
public sealed class ToasterLessonScene() : BoardLessonScene(TutorialId.AutoParent)
{
    protected internal override void LayOut() => LayOut("", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . T3 T3 P4 .", ". . . . . . c3");
    protected override Task Begin(Player player) => player.DragCell((3, 2), (4, 2));
    protected override bool IsAsTaught => Count("t2") > 0;
}

/// <summary>The lesson about the storage, which comes before it opens for the first time.</summary>
public sealed class StorageLessonScene() : BoardLessonScene(TutorialId.MergeStorage)
{
    protected internal override void LayOut()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);
        LayOut("", "c1 . . c3 (p2) . [c2]", ". c2 . . . P4 .");
    }

    protected override Task Begin(Player player) => player.Tap("Storage/Button");

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => BasePopup.Top is StoragePopup { ViewState: ViewState.Opened }, Game.Running);
    }
}

/// <summary>The lesson about the swap cupboard, when the first one is won.</summary>
public sealed class CupboardLessonScene() : BoardLessonScene(TutorialId.TokenRecycler)
{
    protected internal override void LayOut() => LayOut("Recycler1", "c1 . . c3 (p2) . [c2]", ". c2 . . . P4 .");
    protected override Task Begin(Player player) => player.Tap("TaskRewardsBlock");
}

/// <summary>The lesson that leads home: Dera points there with the last of the first orders for bucks.</summary>
public sealed class WayHomeLessonScene() : BoardLessonScene(TutorialId.HouseMerge)
{
    protected internal override void Prepare()
    {
        TrialOrders.Add("c2 c3", TrialOrders.Pays(35, Currency.Bucks));
        TrialOrders.Generator.GetSlots()[^1].Id = "BucksOrder3";
    }

    protected internal override void LayOut() => LayOut("", "c1 . . c3 (p2) . [c2]", ". c2 . . . M4 .");
    protected override Task Begin(Player player) => player.Collect(TrialOrders.Generator.GetSlot("BucksOrder3")!.TaskData!);

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Follow(player, static () => BasePage.IsOpened<MainPage>());
        Expect(!TutorialHighLight.IsTutorialCameraEnabled, "a main page that takes touches");
    }
}

/// <summary>The lesson about the list of missions: the player plays until the next job can be paid, and is shown where it is listed.</summary>
public sealed class ToDoLessonScene() : BoardLessonScene(TutorialId.MergeToDo)
{
    protected override void Build()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "MergeToDoTutorialRunner" }] }""");
        base.Build();
    }

    protected internal override void LayOut()
    {
        HouseManager.Init();
        MissionsDataManager.CompleteCurrentMissionDebug();
        TrialOrders.Generator.GetSlots().Clear();
        TrialOrders.Add("M1", TrialOrders.Pays(10, Currency.Bucks));
        TrialOrders.Add("p4");
    }

    // The main page is asked for, and the lesson opens the board in its place.
    protected internal override void Open() => TransitionManager.OpenPage<MainPage>();

    protected override async Task Begin(Player player)
    {
        Expect(ItemNotificationManager.Missions.Amount == 0 && !TutorialHighLight.IsTutorialCameraEnabled, "a board without guidance until there is a job");
        var orders = TrialOrders.Generator.GetTasks();
        await player.Collect(orders[0]);
        await player.LookAt(orders[1]);
        Expect(ItemNotificationManager.Missions.Amount > 0 && !TutorialHighLight.IsTutorialCameraEnabled, "a lesson that waits until the player has looked");
        await player.Tap("Shut");
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => BasePage.IsOpened<RoomPage>() && !BasePage.OpenInProgress, Game.Running);
    }
}
