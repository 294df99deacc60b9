using Lumora.House;
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first furniture in the game without a board: Dera welcomes the player, and leads to the first task.</summary>
public sealed class MergelessDecorTutorialRunner : TutorialRunnerWithDependency
{
    private sealed class WelcomeStep(TutorialId lesson, ViewParam? asked) : HouseStep(lesson, Analytics)
    {
        public override void Prepare()
        {
            Report(TutorialStepName.Menu_house_dera_msg_prepare_1);
            Action greet = () => Greet().Forget();
            BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = greet }.InPlaceOf(asked));
        }

        private async Task Greet()
        {
            await UntilCalm();
            OnStarted();
            Report(TutorialStepName.Menu_house_dera_msg_show_1);
            Tell(Texts.MessageBox.Tutorials.YouNewOwner, ChatEmotion.Normal, Vector3.Zero, TutorialStepName.Menu_house_dera_msg_click_1, () =>
                Tell(Texts.MessageBox.Tutorials.LetsBuyNewFurniture, ChatEmotion.Normal, Vector3.Zero, TutorialStepName.Menu_house_dera_msg_click_2, () => PointAtPlay().Forget()));
        }

        private async Task PointAtPlay()
        {
            var play = BasePage.GetPage<MainPage>()!.PlayButton;
            play.SetLocked(false);
            play.Show();
            play.StartPunch(MainPage.PunchDelay);
            await TutorialMask.Show(play).WaitAsync(WhileRunning);
            BasePage.OpenComplete += OnPageOpened;
            WhileRunning.Register(StopListening);
            PointAt(play, () =>
            {
                Report(TutorialStepName.Menu_house_play_click);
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

        private void StopListening() => BasePage.OpenComplete -= OnPageOpened;
    }

    private sealed class OutroDialogueStep(TutorialId lesson) : HouseStep(lesson, Analytics)
    {
        public override void Prepare()
        {
            BasePage.OpenComplete += OnPageOpened;
            WhileRunning.Register(StopListening);
        }

        private void OnPageOpened(BasePage page)
        {
            StopListening();
            OnStarted();
            Tell(Texts.MessageBox.Tutorials.LetsCompleteWholeRoom, ChatEmotion.Normal, new(0, -2, 0), TutorialStepName.FTUE_linear_flow_decor_dera_msg_2_clicked, OnCompleted);
        }

        private void StopListening() => BasePage.OpenComplete -= OnPageOpened;
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_linear_flow_decor);

    public override TutorialId Id => TutorialId.Decor;
    public override TutorialQueue Queue { get; } = [];
    /// <summary>Whether the game keeps saving. The player may take time over the cards, or go to the shop.</summary>
    public override bool SavesOnTheWay => Queue.Current is SelectFurnitureStep;

    /// <summary>Whether the current mission is a room's task, to which the play button leads.</summary>
    private static bool IsRequired => MissionsDataManager.GetCurrentMission() is { MissionType: MissionType.RoomTask };

    public override void Prepare()
    {
        if (!IsCompleted)
            TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    public override void Subscribe() => PageSkipOpenRule<MainPage>.Skip(static () => IsRequired, StartRunner);
    public override void Unsubscribe() { }

    private void StartRunner(ViewParam? asked)
    {
        Queue.Add(new WelcomeStep(Id, asked), new SelectFurnitureStep(Id, Analytics, freesScreen: false), new OutroDialogueStep(Id));
        Start();
    }
}
