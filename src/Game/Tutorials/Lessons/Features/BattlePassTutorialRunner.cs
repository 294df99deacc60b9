/*
 * Takes the player from the season's invitation into the club and explains it in four queued
 * steps: opening it, taking a free reward, the tasks and the golden pass. Prepare fills the queue
 * and listens for popups; an invitation that has fully opened while no lesson runs starts the
 * queue. The steps share ClubStep, which runs Teach and completes the step when Teach returns. The
 * later steps need the club open on top and teach nothing without it. A season that finishes
 * meanwhile ends the lesson through EndEarly.
 */
using Lumora.Localization;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the Lantern Club: it leads there in the first season, and explains the club. It ends early with the season.</summary>
public sealed class BattlePassTutorialRunner : TutorialRunner
{
    /// <summary>
    /// Keeps start and completion paired for the steps below, which supply only Teach. Prepare is
    /// sealed so that a step cannot leave out either half.
    /// </summary>
    private abstract class ClubStep(TutorialId lesson) : HomeStep(lesson, Analytics, Person.Zudo)
    {
        /// <summary>
        /// Null while the club is still opening or closing, or while another popup covers it. The
        /// steps ask again after their waits, because the player may have closed it in between.
        /// </summary>
        protected static BattlePassPopup? Club => BasePopup.Top is BattlePassPopup { ViewState: ViewState.Opened } club ? club : null;

        public sealed override void Prepare()
        {
            // Comes before Play, because Play runs at once up to its first real wait. A Teach that
            // returns without waiting, as the tasks step does when the club is gone, completes the
            // step within this very call.
            OnStarted();
            Play().Forget();
        }

        protected abstract Task Teach();

        private async Task Play()
        {
            await Teach();
            // Reached only when Teach returns normally. A wait cancelled through WhileRunning
            // throws out of Teach, so a lesson that was ended early does not complete its step
            // here as well.
            OnCompleted();
        }
    }

    private sealed class OpenPopupStep(TutorialId lesson) : ClubStep(lesson)
    {
        private static SeasonStartPopup? Invitation => BasePopup.Top is SeasonStartPopup { ViewState: ViewState.Opened } popup ? popup : null;

        protected override async Task Teach()
        {
            HoldOffersBack();
            // A question of the game itself may take the invitation's place, and the invitation then opens again.
            while (Invitation is { Button: var button })
            {
                TutorialMask.ShowInvitation(button).Forget();
                // The callback is empty because the loop follows the popups and not the tap: what
                // counts is that the invitation leaves the top.
                PointAt(button, static () => { });
                // Ends for a press and equally for a popup that covers the invitation. Light, hand
                // and mask are taken away in both cases, so that nothing points at a hidden
                // button.
                await Wait.Until(static () => Invitation is null, WhileRunning);
                TutorialHighLight.Unhighlight();
                TutorialHand.DoHide().Forget();
                TutorialMask.Hide().Forget();
                // Three outcomes release this wait. With the club open or with no popup left, the
                // loop ends; with the invitation on top again, the loop runs once more and lights
                // the button of the popup that is open now.
                await Wait.Until(static () => Club is not null || Invitation is not null || BasePopup.IsStackEmpty, WhileRunning);
            }
            Report(TutorialStepName.Battle_pass_begin_button_clicked);
        }
    }

    private sealed class CollectRewardStep(TutorialId lesson) : ClubStep(lesson)
    {
        private const float ScrollTime = 1;

        protected override async Task Teach()
        {
            // The club is looked up only after this wait, since it could close in the meantime.
            await UntilCalm();
            if (Club is not { LevelsListView: { } list } club)
                return;
            // The light includes the ribbons above the rows, which reach down to the foot of the screen.
            Bounds Rows() => list.BoxCollider!.Bounds.Enclose(club.ActivateButton.Collider!.Bounds);
            await TutorialMask.ShowAround(Rows, margin: 0).WaitAsync(WhileRunning);
            // Brings the list to its first row before the speech, whose place is worked out from
            // Rows() after the scroll.
            await list.DoShow(0, ListView.AnchorPosition.StartListArea, ScrollTime, Eases.InOutSine).WaitAsync(WhileRunning);
            await TellAndWait(Texts.MessageBox.Tutorials.BattlePass.RewardsList, ChatEmotion.Happy, MentorPlace.Beside(Rows(), Rows().Center.Y), TutorialStepName.Battle_pass_rewards_dialog_clicked);
            // The club is asked for anew, as it may have closed during the speech. Without a
            // collectable free slot the step ends here, having only explained the list.
            if (Club?.FreeRewardSlot is { IsCollectable: true } slot)
                await Collect(slot);
        }

        private async Task Collect(BattlePassSlotView slot)
        {
            var card = slot.Bounds;
            await TutorialMask.MoveAround(card).WaitAsync(WhileRunning);
            // Set by the tap and not by the arrival of the reward, which is why a second wait
            // follows the first.
            var isTaken = false;
            TellToTap(slot.CollectButton, Texts.MessageBox.Tutorials.BattlePass.FirstReward, ChatEmotion.Happy, MentorPlace.Below(card), () =>
            {
                isTaken = true;
                Report(TutorialStepName.Battle_pass_free_reward_collected);
                TutorialMask.Hide().Forget();
            });
            await Wait.Until(() => isTaken, WhileRunning);
            // The reward flies to its counter.
            await UntilCalm();
        }
    }

    private sealed class ShowTasksStep(TutorialId lesson) : ClubStep(lesson)
    {
        protected override async Task Teach()
        {
            if (Club is not { } club)
                return;
            await TutorialMask.ShowAround(() => club.TasksBounds, margin: 0).WaitAsync(WhileRunning);
            await TellAndWait(Texts.MessageBox.Tutorials.BattlePass.TasksList, ChatEmotion.Normal, MentorPlace.Below(club.TasksBounds), TutorialStepName.Battle_pass_tasks_dialog_clicked);
        }
    }

    private sealed class ShowGoldenPassStep(TutorialId lesson) : ClubStep(lesson)
    {
        /// <summary>
        /// The depth of the button for the golden pass while it is lit: nearer than the speech, which closes by a tap anywhere else.
        /// </summary>
        private const float Front = -10;
        /// <summary>Where the hand stands on the button, so that the edge of the screen does not cut it off.</summary>
        private static readonly Vector2 HandOffset = new(-0.8f, -0.3f);

        /// <summary>
        /// Tells the two ways out of the speech apart: a tap on the golden pass button or a tap
        /// elsewhere. Teach reads it after the speech has ended.
        /// </summary>
        private bool _buttonClicked;

        protected override async Task Teach()
        {
            if (Club is not { ActivateButton: var button })
                return;
            // If the player has a ticket, its ribbon stands in the button's place.
            var (ticket, isOver) = (button.RecalculateBounds(), false);
            await TutorialMask.ShowAround(ticket, margin: 0.1f).WaitAsync(WhileRunning);
            // Closed, Rejected and Dropped all lead to End, so the wait below is also released
            // when the speech never gets to open.
            Say(new()
            {
                Person = Person.Zudo,
                Text = Texts.MessageBox.Tutorials.BattlePass.GoldenPass,
                Position = MentorPlace.Below(ticket),
                CloseOnClick = true,
                Opened = () =>
                {
                    TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
                    // An inactive button means that the ticket's ribbon is shown instead. The
                    // speech then stands alone, and can only end with _buttonClicked still false.
                    if (button.Object.ActiveSelf)
                        Offer(button);
                },
                Closed = End,
                Rejected = End,
                Dropped = End,
            });
            await Wait.Until(() => isOver, WhileRunning);
            TutorialHighLight.Unhighlight();
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            Report(_buttonClicked ? TutorialStepName.Battle_pass_activate_button_clicked : TutorialStepName.Battle_pass_golden_ticket_dialog_clicked);
            // The lesson opens this popup itself only if the speech ended without the button and
            // the club is still open on top.
            if (!_buttonClicked && Club is not null)
                BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.BattlePass });

            void End() => isOver = true;
        }

        /// <summary>
        /// Lifts the button in front of the speech and makes a tap on it close the speech. Called
        /// once the speech is open.
        /// </summary>
        private void Offer(BaseButton button)
        {
            var home = button.LocalPosition.Z;
            // The depth is set in world space, while the way back uses the local depth saved
            // above. That stays right even if the parent has moved by then.
            button.Transform.Position = button.Transform.Position with { Z = Front };
            // Tied to the lesson and not to the tap, so the button returns to its depth also when
            // the lesson is cut short.
            WhileRunning.Register(() => button.Transform.SetLocalPositionZ(home));
            TutorialHand.DoPointTo(button, HandOffset, 20).Forget();
            TutorialHighLight.SetTutorialButtonClick(button, () =>
            {
                // Set before the speech closes, because closing it releases the wait in Teach,
                // which then reads this flag.
                _buttonClicked = true;
                BaseMessageBox.CloseLast();
            });
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.BattlePass);

    public override TutorialId Id => TutorialId.BattlePass;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted || !BattlePassConfig.IsEnabled)
            return;
        // The order matters: the last three steps work inside the club that the first one leads
        // to.
        Queue.Add(new OpenPopupStep(Id), new CollectRewardStep(Id), new ShowTasksStep(Id), new ShowGoldenPassStep(Id));
        Subscribe();
    }

    public override void Subscribe() => BasePopup.OpenComplete += OnBasePopupOpenComplete;
    public override void Unsubscribe() => BasePopup.OpenComplete -= OnBasePopupOpenComplete;

    public override void OnStarted()
    {
        base.OnStarted();
        BattlePassDataManager.Finished += EndEarly;
        // Finished is an event outside this lesson, so the handler is removed with WhileRunning,
        // whether the lesson was completed or cut short.
        WhileRunning.Register(() => BattlePassDataManager.Finished -= EndEarly);
        Analytics.Step(TutorialStepName.Battle_pass_triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Battle_pass_completed);
    }

    private void OnBasePopupOpenComplete(BasePopup popup)
    {
        // The invitation to a season that has just ended closes at once.
        if (popup is not SeasonStartPopup { ViewState: ViewState.Opened } || TutorialController.IsRunning)
            return;
        // Given up before the start, so that the popups which the lesson itself brings up do not
        // come back to this handler.
        Unsubscribe();
        Start();
    }
}
