using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game after the opening, for a new player: Zudo leads to the board, and home again.</summary>
public class FirstMergesScene : TestScene
{
    /// <summary>Settings of the lesson without its ways from and to the main page.</summary>
    protected const string OnTheBoard = """
        {
          "$type": "MergeTutorialRunner_V2", "_startFromMainPage": false, "_endOnMainPage": false, "_parentType": "CoffeeMachine", "_mergeType": "CoffeeToGo",
          "_person": "Zudo", "_firstTaskMessage": "MessageBox/Tutorials/SweetTask", "_defaultDragPosition": [3, 4], "_smallFieldDragPosition": [2, 4]
        }
        """;

    public override double Limit => 150;

    protected virtual TutorialId[] Unknown => [TutorialId.Merge];

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn(Unknown);
        new SceneObject(nameof(FirstMerges)).Add<FirstMerges>();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Merge, Game.Running);
        while (TutorialController.IsRunning)
        {
            await (TutorialHighLight.IsTutorialCameraEnabled ? Follow(player) : PlayFreely(player));
            await Wait.Seconds(0.2, Game.Running);
        }
        Expect(TutorialController.IsStepCompleted(TutorialId.Merge), "the lesson in the save");
        await ExpectEnd(player);
    }

    protected static Task Follow(Player player) => TrialLessons.FindGesture(player)?.Invoke() ?? Task.CompletedTask;

    /// <summary>Plays while the whole screen takes touches.</summary>
    protected virtual Task PlayFreely(Player player) => TrialLessons.FindGesture(player)?.Invoke() ?? player.MergeWhatIsThere();
    protected virtual Task ExpectEnd(Player player) => player.See("Play");
}

/// <summary>The shorter form of the lesson, which ends with the first order.</summary>
public sealed class ShortMergesScene : FirstMergesScene
{
    protected override void Build()
    {
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "MergeTutorialRunner", "_slotId": "FirstOrder" }] }""");
        TaskSlotsTriggersConfig.TriggerActions.Remove("SecondOrder");
        base.Build();
    }
}

/// <summary>The form of the lesson that opens in place of the main page, and ends with Zudo's invitation to the phone.</summary>
public sealed class MergesToPhoneScene : FirstMergesScene
{
    // The invitation is to the first episode. Once its lesson is known, the invitation would also need the bucks for an outfit.
    protected override TutorialId[] Unknown => [TutorialId.Merge, TutorialId.Park1];

    protected override void Build()
    {
        GameConfig.Instance.FromJson($$"""{ "_tutorialRunners": [{{OnTheBoard}}] }""");
        PlayerDataManager.Set(5, Currency.Stars, CurrencyBarUpdateType.None);
        base.Build();
    }

    protected override Task ExpectEnd(Player player) => Wait.Until(static () => BasePage.IsOpened<PhonePage>(), Game.Running);
}

/// <summary>The lesson in the flow with missions: the welcome ends on the board, where the lesson goes on until no order is left.</summary>
public class MergesBeforeMissionsScene : FirstMergesScene
{
    protected override TutorialId[] Unknown => [TutorialId.House, TutorialId.Merge];

    protected override void Build()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        GameConfig.Instance.FromJson($$"""{ "_tutorialRunners": [{ "$type": "HouseTutorialRunner_V2" }, {{OnTheBoard}}] }""");
        base.Build();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.House, Game.Running);
        while (TutorialController.CurrentTutorialId == TutorialId.House)
        {
            await Follow(player);
            await Wait.Seconds(0.2, Game.Running);
        }
        await base.Play(player);
    }

    // The player follows only the hints that every idle player gets.
    protected override Task PlayFreely(Player player) => TrialHints.Hand != null ? player.FollowHint() : Task.CompletedTask;

    protected override Task ExpectEnd(Player player)
    {
        Expect(BasePage.IsOpened<MergePage>(), "the board");
        return Task.CompletedTask;
    }
}

/// <summary>The lesson in the flow with missions, which ends early because the first mission is within reach.</summary>
public sealed class MergesUntilMissionScene : MergesBeforeMissionsScene
{
    protected override async Task PlayFreely(Player player)
    {
        if (ParentMechanics.IsConsumingChargesEnabled)
            return;
        // The first mission costs nothing.
        MissionsDataManager.CompleteCurrentMissionDebug();
        PlayerDataManager.Set(1, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        await Wait.Seconds(1, Game.Running);
        PlayerDataManager.Set(1000, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
    }

    protected override Task ExpectEnd(Player player)
    {
        Expect(GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetTasks().Count == 1, "the second order");
        return base.ExpectEnd(player);
    }
}

public sealed class FirstMerges : ShortStart
{
    protected override void Begin() => TransitionManager.OpenPage<MainPage>();
}
