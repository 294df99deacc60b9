/*
 * Plays lessons of other flows in the real game, starting on the main page. The base class writes
 * the flow and its lesson runners into the configs, takes the given lessons out of the save, and
 * adds a Beginning that calls the subclass's Prepare before the page opens. Each subclass then
 * plays its lesson, with Follow for the gestures that the lesson asks for and Take for choosing
 * furniture in the room. The state that Prepare leaves, such as the current mission, decides what
 * the lesson finds.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game on its main page, with the first lessons of another flow.</summary>
public abstract class MissionLessonScene(string flow, string lessons, params TutorialId[] unknown) : TestScene
{
    private sealed class Beginning : ShortStart
    {
        public MissionLessonScene Trial { get; set; } = null!;

        protected override void Begin()
        {
            // Comes before Prepare, so that an override which completes missions finds the house
            // already initialised.
            HouseManager.Init();
            Trial.Prepare();
            TransitionManager.OpenPage<MainPage>();
        }
    }

    public override double Limit => 120;

    protected override void ShowCameras() { }

    protected override void Build()
    {
        // With two dollar signs, single braces stay part of the JSON and only double ones are
        // filled in. The lessons land inside an array, so the argument must be one or more JSON
        // objects with commas between them.
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        GameConfig.Instance.FromJson($$"""{ "_tutorialRunners": [{{lessons}}] }""");
        TrialLessons.Unlearn(unknown);
        new SceneObject(nameof(Beginning)).Add<Beginning>().Trial = this;
    }

    protected virtual void Prepare() { }

    /// <summary>
    /// Asks for a gesture again and again until the condition holds. The condition is tested first,
    /// so a lesson that has not started yet counts as over if the caller waits for IsRunning to be
    /// false: callers must see the lesson begin before that.
    /// </summary>
    protected static async Task Follow(Player player, Func<bool> isDone)
    {
        while (!isDone())
        {
            if (TrialLessons.FindGesture(player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
    }

    /// <summary>
    /// Chooses a piece of furniture as a player does, by previewing the card and then confirming
    /// it. Cards count from 0.
    /// </summary>
    protected static async Task Take(Player player, int card)
    {
        // The test for the open page comes first, because the page may be null before that. The
        // highlight shows that the lesson has reached the choice.
        await Wait.Until(static () => BasePage.IsOpened<RoomPage>() && TutorialHighLight.IsHighlighted(BasePage.GetPage<RoomPage>()!.Panel.Object) && !Blocker.IsAnyShown, Game.Running);
        var panel = BasePage.GetPage<RoomPage>()!.Panel;
        await player.Tap(Player.PlaceOf(panel.OptionButtons[card].PreviewButton.Object));
        // The confirm button is tapped only when no box or blocker is left over from the preview.
        await Wait.Until(static () => BaseMessageBox.Top == null && !Blocker.IsAnyShown, Game.Running);
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap(Player.PlaceOf(panel.SelectButton.Object));
    }
}

/// <summary>The lesson about furniture for a player who comes back to the game. The dearest sofa is refused, and the reward of the free one flies in
/// at home.</summary>
public sealed class MissionSofaScene() : MissionLessonScene("Linear", """{ "$type": "LinearFlowDecorTutorialRunner" }""", TutorialId.Decor, TutorialId.Gems)
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Decor, Game.Running);
        // Taken before any sofa is chosen, as the base for the check of the mission's reward.
        var likes = PlayerDataManager.GetQuantity(Currency.Likes);
        await Follow(player, BasePage.IsOpened<RoomPage>);
        await Take(player, card: 2);

        await Wait.Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened }, Game.Running);
        await Wait.Seconds(3, Game.Running);
        await player.Tap("Close");
        // The hand's return shows that the lesson offers the choice again after the refusal.
        await Wait.Until(static () => TrialHints.Hand != null, Game.Running);
        await Take(player, card: 1);

        await Follow(player, static () => !TutorialController.IsRunning);
        Expect(TutorialController.IsStepCompleted(TutorialId.Decor) && TutorialController.IsStepCompleted(TutorialId.Gems), "both lessons in the save");
        // More likes alone would not do: the reward must also no longer be waiting to be
        // collected.
        Expect(PlayerDataManager.GetQuantity(Currency.Likes) > likes && MissionsDataManager.UncollectedReward is null, "the mission's reward");
        Expect(BasePage.GetPage<RoomPage>()!.Panel.SelectButton.Object.Layer == LayerHelper.Page, "a button that takes touches again");
    }
}

/// <summary>The lesson about furniture without a board: the popup that refuses a sofa leads nowhere, and the player can take another.</summary>
public sealed class BoardlessSofaScene() : MissionLessonScene("Mergeless", """{ "$type": "MergelessDecorTutorialRunner" }""", TutorialId.Decor)
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Decor, Game.Running);
        await Follow(player, BasePage.IsOpened<RoomPage>);
        await Take(player, card: 2);

        await Wait.Until(static () => BasePopup.Top is FlowPopup { ViewState: ViewState.Opened }, Game.Running);
        await Wait.Seconds(3, Game.Running);
        // Taps the popup's play button, where the scene with a board taps Close. The room must
        // still be open afterwards.
        await player.Tap(Player.PlaceOf(BasePopup.Get<FlowPopup>()!.ButtonPlay.Object));
        await Wait.Until(static () => TrialHints.Hand != null, Game.Running);
        Expect(BasePage.IsOpened<RoomPage>(), "the room");
        await Take(player, card: 0);
        await Follow(player, static () => !TutorialController.IsRunning);
        Expect(BasePage.IsOpened<MainPage>() && TutorialController.IsStepCompleted(TutorialId.Decor), "the main page behind the lesson");
    }
}

/// <summary>The lesson about chats without a board: the next mission is one, and Zudo calls.</summary>
public sealed class BoardlessChatScene() : MissionLessonScene("Mergeless", """{ "$type": "MergelessDialogueTutorialRunner" }""", TutorialId.Dialogue)
{
    protected override void Prepare()
    {
        // Skips ahead until the lesson's own condition holds, so the flow must have a mission
        // ahead that calls for it.
        while (!MergelessDialogueTutorialRunner.IsRequired)
            MissionsDataManager.CompleteCurrentMissionDebug();
    }

    public override async Task Play(Player player)
    {
        // Waiting for the invitation makes sure the lesson has begun. Otherwise Follow could find
        // no lesson running and return at once.
        await player.See(Localization.Texts.MessageBox.Tutorials.LetsChat);
        await Follow(player, static () => !TutorialController.IsRunning);
        await player.Tap(Player.PlaceOf(BasePage.GetPage<MainPage>()!.PlayButton.Object));
        await Wait.Until(static () => StoryManager.IsRunning, Game.Running);
    }
}

/// <summary>The lesson about trends, to which a mission leads: only the video that fits can be picked.</summary>
public sealed class MissionTrendScene() : MissionLessonScene("Linear", """{ "$type": "MergelessTikTokGameTutorialRunner" }""", TutorialId.TikTokGame)
{
    protected override void Prepare()
    {
        while (MissionsDataManager.GetCurrentMission() is not { MissionType: MissionType.ZIRO })
            MissionsDataManager.CompleteCurrentMissionDebug();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        await player.Tap(Player.PlaceOf(BasePage.GetPage<MainPage>()!.MissionsButton.Object));
        await Wait.Until(static () => BasePopup.Top is MissionsToDoPopup { ViewState: ViewState.Opened }, Game.Running);
        await player.Tap(Player.PlaceOf(BasePopup.Get<MissionsToDoPopup>()!.GoButton.Object));
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.TikTokGame, Game.Running);
        var panel = BasePage.GetPage<TikTokPage>()!.ChoicesPanelView;
        // The array fixes the parents as they are before the lesson moves a card. A lazy query
        // would read them only at the final comparison and would match itself.
        var homes = panel.Items.Select(static card => card.Object.Parent).ToArray();
        // A static lambda cannot capture the player, so a new one is passed. It serves only to ask
        // whether a gesture exists, and the gesture is not made here.
        await Wait.Until(static () => TutorialController.IsStepCompleted(TutorialId.TikTokGame) || TrialLessons.FindGesture(new()) is not null, Game.Running);
        // The step is saved while the lesson still runs, so the picks below happen inside the
        // lesson.
        await Follow(player, static () => TutorialController.IsStepCompleted(TutorialId.TikTokGame));
        await Wait.Seconds(0.5, Game.Running);

        await player.Tap(Player.PlaceOf(panel.Items.First(static card => card.Object.ActiveSelf && !card.Data.IsCorrect).Object));
        await Wait.Seconds(0.5, Game.Running);
        Expect(TutorialController.IsRunning && !panel.IsLocked, "the wrong video cannot be picked");
        await player.Tap(Player.PlaceOf(panel.Items.First(static card => card.Object.ActiveSelf && card.Data.IsCorrect).Button.Object));
        // Checked right after the tap, with no wait between: the pick itself must end the lesson
        // and put the cards back, in the same order.
        Expect(!TutorialController.IsRunning && panel.Items.Select(static card => card.Object.Parent).SequenceEqual(homes), "the card in its panel again");
        // The pattern also accepts null, so having no current mission counts as having moved on.
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && MissionsDataManager.GetCurrentMission() is not { MissionType: MissionType.ZIRO }, Game.Running);
    }
}
