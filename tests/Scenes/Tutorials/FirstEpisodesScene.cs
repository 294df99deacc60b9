using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The real game, with one order to go before the first episode: Zudo calls the player to her phone and dresses her. Then it is Brad's turn.</summary>
public class FirstEpisodesScene : TestScene
{
    protected sealed class Beginning : ShortStart
    {
        public static int Stars { get; set; } = 3;
        public static string[] Orders { get; set; } = ["c3 c4"];

        protected override void Begin()
        {
            HouseManager.Init();
            TrialBoard.Save(". . . . . . .", ". . . . . . .", ". . c3 c4 . c3 .", ". . M5 . . c5 .");
            TrialOrders.Generator.GetSlots().Clear();
            foreach (var order in Orders)
                TrialOrders.Add(order, TrialOrders.Pays(2, Currency.Stars));
            PlayerDataManager.Set(Stars, Currency.Stars, CurrencyBarUpdateType.ApplyInstantly);
            PlayerDataManager.Set(3, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
            TransitionManager.OpenPage<MainPage>();
        }
    }

    public override double Limit => 400;

    protected virtual TutorialId[] Unknown => [TutorialId.Merge_2, TutorialId.Park1, TutorialId.Park2, TutorialId.Chat, TutorialId.Gems];

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn(Unknown);
        TriggerActionsDataManager.OnSlotChargesDepletedTriggerFired("LastManualOrder");
        new SceneObject(nameof(Beginning)).Add<Beginning>();
    }

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(!TutorialController.IsRunning, "no lesson while she saves up");
        await player.Collect(TrialOrders.Generator.GetTasks()[0]);
        await Follow(player, TutorialId.Park1);
        Expect(PlayerDataManager.Stars == 0 && PlayerDataManager.Bucks == 0, "5 stars and 50 bucks are spent");
        await Wait.Until(static () => BasePage.IsOpened<PhonePage>() && !BasePage.OpenInProgress, Game.Running);
        Expect(TrialOrders.Generator.GetSlot("StarsSlot") is not null, "the orders that never end");

        var order = TrialOrders.Add("c5", TrialOrders.Pays(4, Currency.Stars));
        TransitionManager.OpenPage<MergePage>();
        await player.Collect(order);
        await Follow(player, TutorialId.Park2);
        Expect(StoryManager.IsExitAllowed, "a way out of stories");
    }

    /// <summary>As the hand does, and by herself where nothing is pointed out.</summary>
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
