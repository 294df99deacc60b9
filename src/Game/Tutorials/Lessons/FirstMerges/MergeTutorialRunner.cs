using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>
/// The shorter lesson about the first minutes on the board, where all tokens lie in known places: three merges make a generator, and what
/// it produces fills the first order.
/// </summary>
public sealed class MergeTutorialRunner : BaseMergeTutorialRunner
{
    private abstract class Step() : MentorStep(TutorialId.Merge, Person.Zudo);

    private sealed class MainPageStep() : PlayButtonStep(TutorialId.Merge, Person.Zudo, Analytics);

    private sealed class IntroStep : Step
    {
        public override void Prepare()
        {
            OnStarted();
            MergeDataManager.SetInitialLevel();
            TransitionManager.OpenPastRulesBehindFade<MergePage>(BoardParam(hidesHome: true, () =>
            {
                Grid.SetScrollEnabled(false);
                Analytics.AutoIncrementStep("merge_showed");
                OnCompleted();
            }));
        }
    }

    /// <summary>A step in which only one token can be dragged, and only onto one other.</summary>
    private abstract class BaseDragStep(string textKey, (int I, int J) from, (int I, int J) to, int number) : Step
    {
        public override void Prepare()
        {
            OnStarted();
            ShowPlace();
            SayAndAwait(TextLocalization.GetTranslations(textKey), async () =>
            {
                await MergeTutorialRunner_V2.DragTutorial(from, to, [Grid.Cells[from.I, from.J]], [Grid.Cells[to.I, to.J]]);
                Analytics.AutoIncrementStep($"tutorial_drag_{number}_complete");
            });
        }

        protected virtual void ShowPlace() { }
    }

    private sealed class DragStep() : BaseDragStep(Keys.MessageBox.Tutorials.LetsStartOnes, First, Second, 1)
    {
        protected override void ShowPlace() => TutorialMask.ShowAround(static () => BoundsOf(First, Second)).Forget();
    }

    private sealed class DragStep2() : BaseDragStep(Keys.MessageBox.Tutorials.KeepMerging, Second, Third, 2)
    {
        protected override void ShowPlace() => TutorialMask.MoveAround(static () => BoundsOf(Third, Second, Machine)).Forget();
    }

    private sealed class DragStep3() : BaseDragStep(Keys.MessageBox.Tutorials.BTWWeb, Third, Machine, 3);

    private sealed class SpawnFirstStep : Step
    {
        private const int Taps = 3;

        private int _tokensSpawned;

        public override void Prepare()
        {
            OnStarted();
            SayAndAwait(Texts.MessageBox.Tutorials.TapToProduce, AwaitTaps);
        }

        private async Task AwaitTaps()
        {
            var grid = Grid;
            if (grid.Cells[Machine.I, Machine.J].TokenWrapper is not { Token: GeneratorToken } machine)
            {
                // Without a generator the player would wait here for good, so the lesson goes on.
                Log.Error($"There is no machine at {Machine}");
                return;
            }
            _tokensSpawned = 0;
            machine.DragElement.CanDrag = false;
            PointOut();
            grid.Spawned += OnSpawned;
            using (WhileRunning.Register(() => grid.Spawned -= OnSpawned))
                await Wait.Until(() => _tokensSpawned >= Taps || !machine.HasToken, WhileRunning);
            grid.Spawned -= OnSpawned;
            MergeTutorialRunner_V2.ReleaseHand();
            machine.DragElement.CanDrag = true;
            TutorialHighLight.Unhighlight();

            void OnSpawned(Cell cell)
            {
                if (++_tokensSpawned <= Taps)
                    Analytics.AutoIncrementStep($"tutorial_click_{_tokensSpawned}_complete");
            }

            void PointOut()
            {
                MergeTutorialRunner_V2.DoPointGenerator(Machine);
                TutorialHighLight.Highlight(machine, MergeTutorialRunner_V2.GetHand());
            }
        }
    }

    /// <summary>The step in which the player merges freely until the ordered token is made.</summary>
    private sealed class MergeStep(string slotId) : Step
    {
        private static TaskTargetData? TargetOf(string slotId) => TaskDataManager.GetSlot(slotId) is { HasTask: true, TaskData.Targets: [var target, ..] } ? target : null;

        public override void Prepare() => Free().Forget();

        private async Task Free()
        {
            await TutorialMask.Hide();
            OnStarted();
            var grid = Grid;
            foreach (var cell in grid.AllCells)
                cell.IsDropEnabled = cell.J is >= 3 and <= 6;
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            if (TargetOf(slotId) is not { } order)
            {
                // Without an order no merge would end this step, and meanwhile nothing is saved.
                Log.Error($"The slot \"{slotId}\" has no order to merge for");
                End();
                return;
            }
            grid.Merged += OnMerged;
            WhileRunning.Register(() => grid.Merged -= OnMerged);
            // The usual hints rest during this lesson, so its own hand shows the next pair.
            MergeTutorialRunner_V2.StartHand(order.TokenType, 1);

            void OnMerged(Cell from, Cell to)
            {
                if (to.TokenWrapper is not { HasToken: true, TokenData: var made } || TargetOf(slotId) is not { } wanted || made.Type != wanted.TokenType)
                    return;
                if (made.Level == wanted.Level)
                    End();
                else
                    MergeTutorialRunner_V2.StartHand(made.Type, made.Level);
            }

            void End()
            {
                MergeTutorialRunner_V2.StopListening();
                MergeTutorialRunner_V2.ReleaseHand();
                grid.Merged -= OnMerged;
                grid.SetDropEnabled(true);
                OnCompleted();
            }
        }
    }

    private sealed class CompleteTaskStep(MergeTutorialRunner lesson) : FirstOrderStep(TutorialId.Merge, Person.Zudo, Analytics)
    {
        protected override string Message => Texts.MessageBox.Tutorials.SweetTask;

        protected override async Task Show(TasksMechanics orders, TaskListElement card)
        {
            await MergeTutorialRunner_V2.ShowCard(card).WaitAsync(WhileRunning);
            MainTopBar.StarsBar.DoShowForce().Forget();
            foreach (var holder in card.Items.SelectMany(static target => Grid.FindAll(target.TokenType, target.Level)).Distinct())
                await TutorialMask.MoveAround(() => BoundsOf((holder.I, holder.J))).WaitAsync(WhileRunning);
        }

        protected override bool IsDone => TaskDataManager.GetTasks().Count == 0;

        protected override void OnCollected()
        {
            base.OnCollected();
            TutorialHighLight.ResetCameraLayer();
        }

        // The lesson is recorded and saved here, so that closing the game now does not begin it anew.
        protected override async Task LeadOn(TasksMechanics orders)
        {
            TutorialHighLight.SetTutorialCameraLayer();
            Analytics.AutoIncrementStep("complete_task_click_2");
            await UntilPaid(Currency.Stars);
            lesson.CompleteSteps();
            BaseDataManager.SaveRestricted();
            if (lesson.EndsOnMainPage)
                await LeadHome(() => End("button_home_click"));
            else
                await LeadToPhone(Speech(Texts.MessageBox.Tutorials.LetsChat, ChatEmotion.Normal, new(0, -2, 0)),
                    static () => Analytics.AutoIncrementStep("chat_notification_appear"), _ => End("button_notification_click"));
        }

        private void End(string report)
        {
            Analytics.AutoIncrementStep(report);
            Analytics.AutoIncrementStep("completed");
            OnCompleted();
        }
    }

    /// <summary>
    /// The cells between which the player drags tokens, by column and row: from the first to the second, to the third, and to that of the machine.
    /// </summary>
    private static readonly (int I, int J) First = (3, 4), Second = (4, 4), Third = (2, 4), Machine = (3, 5);

    /// <summary>The slot of the order strip that has the first order.</summary>
    [Stored] private string _slotId = "";

    public MergeTutorialRunner() { }
    public MergeTutorialRunner(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    protected override void Fill(bool startFromMainPage)
    {
        if (startFromMainPage)
            Queue.Add(new MainPageStep());
        Queue.Add(new IntroStep(), new DragStep(), new DragStep2(), new DragStep3(), new SpawnFirstStep(), new MergeStep(_slotId), new CompleteTaskStep(this));
    }
}
