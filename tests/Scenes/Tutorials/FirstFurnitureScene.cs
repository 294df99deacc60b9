using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game after the first merges: Dera sends the player for bucks, then shows what they buy.</summary>
public class FirstFurnitureScene : TestScene
{
    public override double Limit => 150;

    /// <summary>The bucks that the player gets for the three orders.</summary>
    protected virtual int Bucks => 100;

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn(TutorialId.House, TutorialId.Bucks, TutorialId.HouseMerge, TutorialId.Navigation, TutorialId.Decor);
        new SceneObject(nameof(FirstFurniture)).Add<FirstFurniture>();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.House, Game.Running);
        await Follow(player);
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        PlayerDataManager.Set(Bucks, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        await GoHome(player);

        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Decor, Game.Running);
        await Follow(player);
        Expect(new[] { TutorialId.House, TutorialId.Bucks, TutorialId.Navigation, TutorialId.Decor }.All(TutorialController.IsStepCompleted), "the lessons in the save");
        ExpectRoom();
    }

    protected virtual Task GoHome(Player player) => player.Tap("HomeButton");

    protected virtual void ExpectRoom()
    {
        Expect(BasePage.IsOpened<MergePage>(), "the board, where the next bucks are");
        Expect(HouseDataManager.GetCompletedTasksCount(Room.Hall) == 4, "a furnished half of the Hall");
        Expect(PlayerDataManager.Bucks == 0, "nothing left of the bucks");
    }

    /// <summary>Does what the lesson shows. Between its steps the player is free, and takes the dearest furniture.</summary>
    protected static async Task Follow(Player player)
    {
        while (TutorialController.IsRunning)
        {
            if (TrialLessons.FindGesture(player) is { } gesture)
                await gesture();
            else if (!TutorialHighLight.IsTutorialCameraEnabled && !Blocker.IsAnyShown)
                await PlayFreely(player);
            await Wait.Seconds(0.2, Game.Running);
        }
    }

    private static async Task PlayFreely(Player player)
    {
        if (BasePopup.Top is LevelUpPopup { ViewState: ViewState.Opened } level)
            level.Close();
        else if (BasePopup.Top is FlowPopup { ViewState: ViewState.Opened } flow)
            await player.Tap(Player.PlaceOf(flow.ButtonPlay.Object));
        else if (BasePage.TopPage is RoomPage { PreviewedTask: not null } page)
            await Choose(player, page.Panel.OptionButtons[2]);
    }

    private static async Task Choose(Player player, OptionElement card)
    {
        await player.Tap(Player.PlaceOf(card.PreviewButton.Object));
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap(Player.PlaceOf(card.Button!.Object));
    }
}

/// <summary>The lesson for a player who goes home before delivering anything, and is led back to the board.</summary>
public sealed class NoBucksYetScene : FirstFurnitureScene
{
    protected override int Bucks => 0;

    protected override void ExpectRoom() => Expect(HouseDataManager.GetCompletedTasksCount(Room.Hall) == 0, "the Hall as it was");
}

/// <summary>The lesson for a player whose one order has paid for two clean-ups, and for no sofa. The way home begins with the phone.</summary>
public sealed class NoBucksLeftScene : FirstFurnitureScene
{
    protected override int Bucks => 30;

    protected override Task GoHome(Player player)
    {
        TransitionManager.OpenPage<PhonePage>();
        return Task.CompletedTask;
    }

    protected override void ExpectRoom() => Expect(HouseDataManager.GetCompletedTasksCount(Room.Hall) == 2, "a tidy Hall");
}

/// <summary>The lesson for a player without bucks after the first job: the popup that says so leads to the board in the middle of the
/// lesson.</summary>
public sealed class BucksGoneScene : FirstFurnitureScene
{
    protected override Task GoHome(Player player)
    {
        RoomTask.Completed += static (_, _) => PlayerDataManager.Set(0, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        return base.GoHome(player);
    }

    protected override void ExpectRoom()
    {
        Expect(BasePage.IsOpened<MergePage>(), "the board, where the next bucks are");
        Expect(HouseDataManager.GetCompletedTasksCount(Room.Hall) == 1, "one job done");
    }
}

/// <summary>The form of the lesson for a game without a board: it goes on until the whole Hall is done.</summary>
public sealed class WholeHallScene : FirstFurnitureScene
{
    protected override int Bucks => 390;

    protected override void Build()
    {
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "HouseTutorialRunner" }, { "$type": "DecorTutorialRunner", "_withMerge": false }] }""");
        base.Build();
    }

    protected override void ExpectRoom() => Expect(Room.Hall.IsCompleted(), "a furnished Hall");
}

/// <summary>The welcome of a game that begins in the house: it ends on a board of the first day, from which no way leads home yet.</summary>
public sealed class WelcomeHomeScene : FirstFurnitureScene
{
    protected override void Build()
    {
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "HouseTutorialRunner_V2" }] }""");
        base.Build();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.House, Game.Running);
        await Follow(player);
        Expect(BasePage.IsOpened<MergePage>() && !BasePage.GetPage<MergePage>()!.HomeButton.Object.Active, "the board without its home button");
        Expect(TutorialController.IsStepCompleted(TutorialId.House), "the lesson in the save");
    }
}

public sealed class FirstFurniture : ShortStart
{
    protected override void Begin()
    {
        HouseManager.Init();
        TransitionManager.OpenPage<MainPage>();
    }
}
