using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first furniture in the flow with missions. It begins in the room or, after a restart, at home.</summary>
public sealed class LinearFlowDecorTutorialRunner : TutorialRunnerWithDependency
{
    private sealed class OpenRoomPageStep : HouseStep
    {
        private const float SpeechHeight = -2;

        public OpenRoomPageStep(TutorialId lesson) : base(lesson, Analytics)
        {
            // The player is given the price of the mission, so that nothing delays the lesson.
            if (MissionsDataManager.GetCurrentMission()?.Price.GameResource is { Currency: not Currency.Unknown } price && !PlayerDataManager.IsEnough(price))
                PlayerDataManager.Set(price.Amount, price.Currency, CurrencyBarUpdateType.Apply);
        }

        public override void Prepare()
        {
            OnStarted();
            BasePopup.OpenComplete += OnPopupOpened;
            BasePage.OpenComplete += OnPageOpened;
            WhileRunning.Register(StopListening);
            PointAtMissions().Forget();
        }

        private async Task PointAtMissions()
        {
            await UntilCalm();
            var missions = BasePage.GetPage<MainPage>()!.MissionsButton;
            TutorialMask.ShowAround(missions.Collider!.Bounds).Forget();
            PointAt(missions, static () => TutorialMask.Hide().Forget());
        }

        private void OnPopupOpened(BasePopup popup)
        {
            if (popup is not MissionsToDoPopup list)
                return;
            BasePopup.OpenComplete -= OnPopupOpened;
            var go = list.GoButton.Collider!.Bounds;
            TutorialMask.ShowAround(go).Forget();
            TellToTap(list.GoButton, Texts.MessageBox.Tutorials.TapGoToComplete, ChatEmotion.Normal, MentorPlace.Beside(go, SpeechHeight), () =>
            {
                Report(TutorialStepName.FTUE_merge_todo_button_go_clicked);
                TutorialMask.Hide().Forget();
            });
        }

        private void OnPageOpened(BasePage page)
        {
            if (page is not RoomPage)
                return;
            StopListening();
            OnCompleted();
        }

        private void StopListening()
        {
            BasePopup.OpenComplete -= OnPopupOpened;
            BasePage.OpenComplete -= OnPageOpened;
        }
    }

    /// <summary>The step that waits until the mission's reward has landed. Touches reach everything meanwhile.</summary>
    private sealed class CollectRewardFurnitureStep(TutorialId lesson) : HouseStep(lesson, Analytics)
    {
        public override void Prepare()
        {
            OnStarted();
            MissionRewardCollectAction.RewardCollected += OnRewardCollected;
            WhileRunning.Register(StopListening);
        }

        private void OnRewardCollected()
        {
            StopListening();
            TutorialHighLight.SetTutorialCameraLayer();
            Tell(Texts.MessageBox.Tutorials.LetsCompleteWholeRoom, ChatEmotion.Normal, new(0, -2, 0), TutorialStepName.FTUE_linear_flow_decor_dera_msg_2_clicked, () =>
            {
                TutorialDataManager.CompleteTutorialStep(TutorialId.Gems);
                OnCompleted();
            });
        }

        private void StopListening() => MissionRewardCollectAction.RewardCollected -= OnRewardCollected;
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_linear_flow_decor);

    public override TutorialId Id => TutorialId.Decor;
    public override TutorialQueue Queue { get; } = [];
    /// <summary>Whether the game keeps saving. Once the cards are shown, the player may play for hours before the lesson ends.</summary>
    public override bool SavesOnTheWay => Queue.Current is SelectFurnitureStep or CollectRewardFurnitureStep;

    /// <summary>Whether the current mission is a room's task that can be begun from the list of missions.</summary>
    private static bool LeadsToRoom => MissionsDataManager.GetCurrentMission() is { MissionType: MissionType.RoomTask } mission
        && (mission.IsPurchased || mission.Price.GameResource.Currency != Currency.Unknown || mission.GetProgressData() is var (have, need) && have >= need);

    public override void Prepare()
    {
        if (!IsCompleted)
            TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    public override void Subscribe() => BasePage.OpenComplete += BasePageOnOpenComplete;
    public override void Unsubscribe() => BasePage.OpenComplete -= BasePageOnOpenComplete;

    private void BasePageOnOpenComplete(BasePage page)
    {
        if (page is not (RoomPage or MainPage) || TutorialController.IsRunning || !LeadsToRoom)
            return;
        Unsubscribe();
        if (page is MainPage)
            Queue.Add(new OpenRoomPageStep(Id));
        Queue.Add(new SelectFurnitureStep(Id, Analytics, freesScreen: true), new CollectRewardFurnitureStep(Id));
        Start();
    }
}
