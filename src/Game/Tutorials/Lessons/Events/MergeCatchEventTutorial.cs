/*
 * Walks the player through the first run of the event as a queue of steps, each of which calls
 * OnCompleted when it is done. Prepare queues the invitation and the road of prizes, then listens
 * for the event's start and for opened popups. Both signals lead to OnEventStarted, which starts
 * the lesson only while the invitation is open on top, and adds the board and flow steps if
 * butterflies are on the field. The steps wait under WhileRunning, and their callbacks check it
 * before touching the screen, because a popup may answer after its step has ended.
 */
using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first Butterfly Count: it shows the road of prizes, a butterfly on the board, and how the event works.</summary>
public sealed class MergeCatchEventTutorial : TutorialRunner
{
    private sealed class ShowStartPopup(TutorialId lesson) : TutorialStep(lesson)
    {
        /// <summary>
        /// Null while the popup is still opening, is closing or lies under another one, so the step
        /// reacts only to an invitation that the player can press.
        /// </summary>
        private static MergeCatchEventStartPopup? Invitation => BasePopup.Top is MergeCatchEventStartPopup { ViewState: ViewState.Opened } popup ? popup : null;

        public override void Prepare()
        {
            OnStarted();
            Teach().Forget();
        }

        // A question of the game itself may take the popup's place, and the popup then opens again.
        private async Task Teach()
        {
            // Each pass makes a new twin for the popup now on top. If a question covers the
            // invitation, IsBeginPressed returns false and the loop waits; a reopened invitation
            // gives another pass, while an empty stack ends the loop without a press.
            while (Invitation is { } popup && !await IsBeginPressed(popup))
                await Wait.Until(static () => Invitation is not null || BasePopup.IsStackEmpty, WhileRunning);
            TutorialMask.Hide().Forget();
            OnCompleted();
        }

        // The button's own click would not lead to the road of prizes. An invisible copy over it takes the touch instead.
        private async Task<bool> IsBeginPressed(MergeCatchEventStartPopup popup)
        {
            var (twin, isPressed) = (TutorialUtils.DuplicateClickable(popup.BeginButton), false);
            TutorialMask.ShowInvitation(popup.BeginButton).Forget();
            twin.ClickOnce += () =>
            {
                isPressed = true;
                Remove();
                Analytics.Step(TutorialStepName.Butterfly_event_begin_button_clicked);
            };
            // Cancellation takes the twin away too, so it does not stay over the button if the
            // step ends during the wait.
            using (WhileRunning.Register(Remove))
                await Wait.Until(() => isPressed || Invitation != popup, WhileRunning);
            Remove();
            return isPressed;

            // May run after the press, on cancellation and after the wait, hence the null test.
            void Remove()
            {
                if (twin != null)
                    twin.Object.Destroy();
            }
        }
    }

    private sealed class ShowTrophyRoadPage(TutorialId lesson) : TutorialStep(lesson)
    {
        /// <summary>
        /// The back button is hidden as the popup opens, so the play button is the way on. If the
        /// popup is rejected or dropped, the step completes without having started, and the queue
        /// is not held up.
        /// </summary>
        public override void Prepare() => PopupManager.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam
        {
            IsUserCaused = false,
            Open = static () => BasePopup.Get<MergeCatchEventTrophyRoadPopup>()!.BackButton!.Hide(),
            Opened = OnTrophyRoadPopupOpened,
            Rejected = OnCompleted,
            Dropped = OnCompleted,
        }, closeLast: true);

        private void OnTrophyRoadPopupOpened()
        {
            var popup = BasePopup.Get<MergeCatchEventTrophyRoadPopup>()!;
            // The step may have ended while the popup was opening. The back button is already
            // hidden by then and must be shown again, or the player would be left without it.
            if (WhileRunning.IsCancellationRequested)
            {
                popup.BackButton!.Show();
                return;
            }
            OnStarted();
            // Gives the back button back when the step ends, however that happens. The popup may
            // be gone by then.
            WhileRunning.Register(() =>
            {
                if (popup != null)
                    popup.BackButton!.Show();
            });
            TutorialMask.Show(popup.PlayButton).Forget();
            // The button itself leads to the board after this callback.
            TutorialHighLight.SetTutorialButtonClick(popup.PlayButton, () =>
            {
                Analytics.Step(TutorialStepName.Butterfly_event_play_button_clicked);
                TutorialMask.Hide().Forget();
                OnCompleted();
            });
        }
    }

    private sealed class ShowRandomTokenWithButterfly(TutorialId lesson) : BoardStep(lesson, static () => GameService.MainGameContainer.GameController!)
    {
        protected override async Task Teach()
        {
            await Wait.Until(BoardTutorialRunner.IsScreenFree, WhileRunning);
            // The road of prizes may not have opened or not have led to the board, and the last butterfly may have gone meanwhile.
            if (!BasePage.IsOpened<MergePage>() || MergeCatchEventManager.GetRandomTokenWithButterflyData().Key is not { } chosen || Board.Grid.Cells[chosen.I, chosen.J].TokenWrapper is not { } holder)
                return;
            // The token is held before the scroll, since the mask and the speech are placed by its
            // position.
            HoldInPlace(holder);
            await Board.Grid.ShowRow(holder.J).WaitAsync(WhileRunning);
            // Scrolling takes time, so the holder may now be empty or carry another token than the
            // chosen one.
            if (!holder.HasToken || holder.TokenData != chosen)
                return;
            TutorialMask.Show(new(holder.Position2D, Vector2.Zero, withScale: true, TutorialMask.MaskShape.Square), Board.Grid.CellOf(holder).Transform, 0.15f, Board.Grid.Transform.WorldScale.X).Forget();
            await Tell(Texts.MessageBox.Tutorials.ButterflyEvent.FirstButterfly, MentorPlace.Above(holder));
            Analytics.Step(TutorialStepName.Butterfly_event_first_dialog_clicked);
            TutorialMask.Hide().Forget();
        }
    }

    private sealed class ShowFlow(TutorialId lesson) : TutorialStep(lesson)
    {
        public override void Prepare() => Show().Forget();

        private async Task Show()
        {
            await Wait.Until(static () => !BaseMessageBox.IsCloseValid, WhileRunning);
            if (MergeCatchEventManager.CurrentContent is not { } content)
            {
                OnCompleted();
                return;
            }
            // Closing has two stages: PutOut removes the highlight as the popup begins to close,
            // and the step completes only once it is closed.
            PopupManager.Open<FlowPopup>(new FlowPopup.Param { FlowType = content.FlowType, Opened = Light, Close = PutOut, Closed = OnCompleted, Rejected = OnCompleted, Dropped = OnCompleted }, closeLast: false);
        }

        private void Light()
        {
            if (WhileRunning.IsCancellationRequested)
                return;
            OnStarted();
            var popup = BasePopup.Get<FlowPopup>()!;
            TutorialHighLight.Highlight(popup.BackButton!, popup.ButtonPlay);
        }

        private void PutOut()
        {
            // If the step was ended from elsewhere, the closing popup must not be counted as a
            // press of the play button.
            if (WhileRunning.IsCancellationRequested)
                return;
            Analytics.Step(TutorialStepName.Butterfly_event_flow_play_button_clicked);
            TutorialHighLight.Unhighlight();
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.ButterflyEvent);

    public override TutorialId Id => TutorialId.ButterflyEvent;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowStartPopup(Id), new ShowTrophyRoadPage(Id));
        Subscribe();
    }

    // The popup starts the first run, so either of the two events may come first.
    public override void Subscribe()
    {
        MergeCatchEventManager.EventStarted += OnEventStarted;
        BasePopup.OpenComplete += OnPopupOpenComplete;
    }

    public override void Unsubscribe()
    {
        MergeCatchEventManager.EventStarted -= OnEventStarted;
        BasePopup.OpenComplete -= OnPopupOpenComplete;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Butterfly_event_triggered);
    }

    public override void OnCompleted()
    {
        // Pairs with the subscription in OnEventStarted; without it, the event's later end would
        // call EndEarly on a completed lesson.
        MergeCatchEventManager.EventCompleted -= EndEarly;
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Butterfly_event_completed);
    }

    private void OnPopupOpenComplete(BasePopup popup) => OnEventStarted();

    private void OnEventStarted()
    {
        // Whichever signal comes first may find a condition unmet and return; the subscriptions
        // stay, so the other can still start the lesson.
        if (!MergeCatchEventManager.IsRunning || BasePopup.Top is not MergeCatchEventStartPopup { ViewState: ViewState.Opened } || TutorialController.IsRunning)
            return;
        Unsubscribe();
        MergeCatchEventManager.EventCompleted += EndEarly;
        // The count is read here because Prepare may run before the event does. With 0 butterflies
        // the queue keeps its two steps; with 3 it has four. They must be added before Start.
        if (MergeCatchEventManager.ButterfliesOnFieldCount > 0)
            Queue.Add(new ShowRandomTokenWithButterfly(Id), new ShowFlow(Id));
        Start();
    }
}
