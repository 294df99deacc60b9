using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the list of missions: Dera points at it on the order strip, and then at the button that begins the first.</summary>
public sealed class MergeToDoTutorialRunner : TutorialRunnerWithDependency
{
    private const string BoardIsSet = "MergeToDoBoard";

    private sealed class IntroStep(TutorialId lesson) : TutorialStep(lesson)
    {
        public override void Prepare()
        {
            if (BasePage.IsOpened<MergePage>())
            {
                OnCompleted();
                return;
            }
            TransitionManager.OpenPastRulesBehindFade<MergePage>(new()
            {
                Open = static () =>
                {
                    // The board is laid out once, and only before the first order. A later start must not undo the player's progress.
                    if (ItemNotificationManager.Missions.Amount == 0 && !TutorialDataManager.HasKey(BoardIsSet) && TaskDataManager.GetCompletedTasksCountOverall() == 0)
                    {
                        TutorialDataManager.AddKey(BoardIsSet);
                        MergeDataManager.SetInitialLevel();
                    }
                    BasePage.GetPage<MergePage>()!.HomeButton.Hide();
                },
                Opened = OnCompleted,
                Closed = static () => BasePage.GetPage<MergePage>()!.HomeButton.Show(),
            });
        }
    }

    private sealed class ShowButtonStep(TutorialId lesson) : TutorialStep(lesson)
    {
        private MissionsTaskElement _missionsElement = null!;

        public override void Prepare()
        {
            OnStarted();
            WhileRunning.Register(StopListening);
            if (ItemNotificationManager.Missions.Amount > 0)
            {
                ShowButton().Forget();
                return;
            }
            // Until there is a mission the player goes on playing, with hints.
            TutorialHighLight.ResetCameraLayer();
            SoftTutorialManager.ForceStartForCurrentPage();
            ItemNotificationManager.Missions.ValueChanged += OnMissionsChanged;
        }

        private void OnMissionsChanged()
        {
            if (ItemNotificationManager.Missions.Amount == 0)
                return;
            ItemNotificationManager.Missions.ValueChanged -= OnMissionsChanged;
            ShowButton().Forget();
        }

        private async Task ShowButton()
        {
            // The reward that has brought the mission may still be flying to its counter.
            await Wait.Until(static () => BoardTutorialRunner.IsScreenFree() && BasePage.IsOpened<MergePage>()
                && TasksMechanics is { MissionsTaskElement: not null } && !MainTopBar.BucksBar.IsAnimationPlaying, WhileRunning);
            var orders = TasksMechanics!;
            _missionsElement = orders.MissionsTaskElement!;
            using (new BlockerScope(LayerHelper.MessageBox, true))
                await orders.TaskList.ScrollTo(_missionsElement).WaitAsync(WhileRunning);
            TutorialHighLight.SetTutorialCameraLayer();
            orders.SetScrollEnabled(false);
            BasePopup.OpenStart += OnPopupOpening;
            BasePopup.OpenComplete += OnPopupOpened;
            Tell(Texts.MessageBox.Tutorials.OpenNotepad, () =>
            {
                TutorialHighLight.Highlight(_missionsElement);
                TutorialHand.DoPointTo(_missionsElement).Forget();
                TutorialMask.ShowAround(_missionsElement.BoxCollider!.Bounds).Forget();
            });
        }

        private void OnPopupOpening(BasePopup popup)
        {
            if (popup is not MissionsToDoPopup)
                return;
            BasePopup.OpenStart -= OnPopupOpening;
            Analytics.AutoIncrementStep(TutorialStepName.FTUE_merge_todo_mission_element_clicked);
            TasksMechanics?.SetScrollEnabled(true);
            ParentMechanics.IsConsumingChargesEnabled = true;
            PutAway();
        }

        private void OnPopupOpened(BasePopup popup)
        {
            if (popup is not MissionsToDoPopup list)
                return;
            BasePopup.OpenComplete -= OnPopupOpened;
            var button = list.GoButton;
            TutorialMask.ShowAround(button.Collider!.Bounds).Forget();
            Tell(Texts.MessageBox.Tutorials.TapGoToComplete, () =>
            {
                TutorialHand.DoPointTo(button).Forget();
                TutorialHighLight.SetTutorialButtonClick(button, () =>
                {
                    Analytics.AutoIncrementStep(TutorialStepName.FTUE_merge_todo_button_go_clicked);
                    PutAway();
                    BasePopup.CloseAll(null);
                    OnCompleted();
                });
            });
        }

        private void Tell(string text, Action opened) => Say(new()
        {
            Person = Person.Dera,
            Text = text,
            Position = new(0, -2, 0),
            Opened = () =>
            {
                TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
                opened();
            },
            Closed = TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>,
            Rejected = opened,
            Dropped = opened,
        });

        private static void PutAway()
        {
            BaseMessageBox.CloseLast();
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            TutorialHighLight.Unhighlight();
        }

        private void StopListening()
        {
            ItemNotificationManager.Missions?.ValueChanged -= OnMissionsChanged;
            BasePopup.OpenStart -= OnPopupOpening;
            BasePopup.OpenComplete -= OnPopupOpened;
            TasksMechanics?.SetScrollEnabled(true);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_merge_todo);

    public override TutorialId Id => TutorialId.MergeToDo;
    public override TutorialQueue Queue { get; } = [];
    /// <summary>Whether the game keeps saving. The player may play for long until there is a mission.</summary>
    public override bool SavesOnTheWay => true;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new IntroStep(Id), new ShowButtonStep(Id));
        TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    public override void Subscribe()
    {
        if (BasePage.IsOpened<MergePage>())
            Start();
        else
            PageSkipOpenRule<MainPage>.Skip(Start);
    }

    public override void Unsubscribe() { }
}
