using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game, with one order to go before the first episode: Zudo calls the player to the phone and dresses Nola. Then it is Brad's
/// turn.</summary>
public class FirstEpisodesScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        public FirstEpisodesScene Trial { get; set; } = null!;

        protected override void Begin()
        {
            HouseManager.Init();
            TrialBoard.Save(". . . . . . .", ". . . . . . .", ". . c3 c4 . c3 .", ". . M5 . . c5 .");
            Json.Overwrite(GameService.MainGameContainer.GameController!.MergeSettings, $$"""{ "_isChatNotificationEnabled": {{(Trial.HasInvitations ? "true" : "false")}} }""");
            TransitionManager.OpenPage<MainPage>();
        }

        // Orders and stars are set here, because the lessons look at both as they get ready.
        protected override Task Preload()
        {
            TaskSlotsTriggersConfig.TriggerActions.Remove("FirstOrder");
            foreach (var order in Trial.Orders)
                TrialOrders.Add(order, TrialOrders.Pays(2, Currency.Stars));
            PlayerDataManager.Set(Trial.Stars, Currency.Stars, CurrencyBarUpdateType.None);
            return base.Preload();
        }
    }

    public override double Limit => 400;

    /// <summary>Whether invitations to the phone appear on the board.</summary>
    protected virtual bool HasInvitations => true;
    protected virtual int Stars => 3;
    protected virtual string[] Orders => ["c3 c4"];

    /// <summary>The settings of lessons that take the place of the game's own, or null.</summary>
    protected virtual string? Lessons => null;

    protected virtual TutorialId[] Unknown => [TutorialId.Merge_2, TutorialId.Park1, TutorialId.Park2, TutorialId.Chat, TutorialId.Gems];

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn(Unknown);
        TriggerActionsDataManager.OnSlotChargesDepletedTriggerFired("LastManualOrder");
        if (Lessons is { } lessons)
            GameConfig.Instance.FromJson($$"""{ "_tutorialRunners": [{{lessons}}] }""");
        new SceneObject(nameof(Beginning)).Add<Beginning>().Trial = this;
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        PlayerDataManager.Set(3, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        Expect(!TutorialController.IsRunning, "no lesson while the player saves up");
        await player.Collect(TrialOrders.Generator.GetTasks()[0]);
        await Follow(player, TutorialId.Park1);
        Expect(PlayerDataManager.Stars == 0, "5 stars are spent");
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(TrialOrders.Generator.GetSlot("StarsSlot") is not null, "the orders that never end");

        var order = TrialOrders.Add("c5", TrialOrders.Pays(4, Currency.Stars));
        TransitionManager.OpenPage<MergePage>();
        await player.Collect(order);
        await Follow(player, TutorialId.Park2);
        Expect(StoryManager.IsExitAllowed, "a way out of stories");
    }

    /// <summary>Does what the hand shows, and goes on as a player would where nothing is pointed out.</summary>
    protected static async Task Follow(Player player, TutorialId last)
    {
        while (!TutorialController.IsStepCompleted(last) || TutorialController.IsRunning)
        {
            if (TutorialHighLight.IsTutorialCameraEnabled)
                await (TrialLessons.FindGesture(player)?.Invoke() ?? Task.CompletedTask);
            else if (BasePopup.Top is StoryCompletePopup { ViewState: ViewState.Opened, ButtonOk: { IsActiveAndEnabled: true } ok })
                await player.Tap(Player.PlaceOf(ok.Object));
            else if (TrialChoices.OffersOutfits)
                await player.TakeOutfit(0);
            else if (TrialChoices.IsAsking)
                await player.Pick(Array.FindIndex(TrialChoices.Options, static option => option.Data.IsCorrect));
            else if (BasePage.IsOpened<ChatPage>() && BasePopup.IsStackEmpty)
                await player.WinChat();
            await Wait.Seconds(0.3, Game.Running);
        }
    }
}

/// <summary>The first episodes without invitations: both times the way to the phone leads over the main page.</summary>
public sealed class NoInvitationScene : FirstEpisodesScene
{
    protected override bool HasInvitations => false;

    // The episodes themselves are passed over.
    protected override void Build()
    {
        base.Build();
        StoryManager.RunStarted += static episode => episode.StageController.AllComplete();
    }
}

/// <summary>A form of the lesson that the game does not use: first a present and a machine, without a way home. Then the player finds the episode
/// alone.</summary>
public sealed class MachineBeforeStoryScene : FirstEpisodesScene
{
    protected override string? Lessons => """
        {
          "$type": "Merge_2", "_id": "Merge_2", "_person": "Zudo", "_episodeId": "EpisodeStory_1_1", "_message": "MessageBox/Tutorials/LetsChat",
          "_spawnTokens": true, "_hideHomeButton": true, "_rewardConfig": { "TokenType": "Purse", "TokenLevel": 2 }
        },
        { "$type": "Park1TutorialRunner_NoHardStart", "_person": "Zudo", "_episodeId": "EpisodeStory_1_1" }
        """;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialHighLight.IsTutorialCameraEnabled, Game.Running);
        Expect(!TutorialController.IsRunning, "no lesson that holds the player for long");
        while (TutorialHighLight.IsTutorialCameraEnabled)
        {
            await (TrialLessons.FindGesture(player)?.Invoke() ?? Task.CompletedTask);
            await Wait.Seconds(0.3, Game.Running);
        }
        var board = GameService.CurrentGameContainer.GameController!;
        Expect(board.Grid.Holders.Count() >= 10 && board.RewardManager.HasRewards, "five new things, and a present");
        Expect(!BasePage.GetPage<MergePage>()!.HomeButton.Object.Active, "no way home");

        await player.Collect(TrialOrders.Generator.GetTasks()[0]);
        await Follow(player, TutorialId.Merge_2);
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(!TutorialController.IsRunning, "no lesson that leads on from here");
        await player.Tap(Player.PlaceOf(BasePage.GetPage<PhonePage>()!.PersonItems[0].ActionButton.Object));
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Park1, Game.Running);
        await Follow(player, TutorialId.Park1);
    }
}

/// <summary>A form of the lesson that the game does not use: a player who comes back with all stars is sent from the main page to the
/// board.</summary>
public sealed class StoryFromMainPageScene : FirstEpisodesScene
{
    protected override int Stars => 5;
    protected override string[] Orders => [];

    protected override string? Lessons => """
        {
          "$type": "Merge_2", "_id": "Merge_2", "_person": "Zudo", "_episodeId": "EpisodeStory_1_1", "_message": "MessageBox/Tutorials/LetsChat",
          "_startFromMainPage": true
        }
        """;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Merge_2 && BasePage.IsOpened<MainPage>(), Game.Running);
        await Follow(player, TutorialId.Merge_2);
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>(), Game.Running);
    }
}

/// <summary>The first episode for a player who closed the game on the way to it: on the main page only the phone can be tapped.</summary>
public sealed class BackToStoryScene : FirstEpisodesScene
{
    protected override int Stars => 5;
    protected override string[] Orders => [];
    protected override TutorialId[] Unknown => [TutorialId.Park1, TutorialId.Chat, TutorialId.Gems];

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>(), Game.Running);
        await Follow(player, TutorialId.Park1);
        Expect(!OfferManager.DisabledPopupOffersOnMainPage && BasePage.GetPage<MainPage>()!.ChatButton.Object.ActiveSelf, "the main page as it was");
    }
}
