using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using static Lumora.Tutorials.TutorialMask;

namespace Lumora.Tutorials;

// This part of the class has the steps from the play button to the first order.
public sealed partial class MergeTutorialRunner_V2
{
    private sealed class MainPageStep(MergeTutorialRunner_V2 lesson) : PlayButtonStep(lesson.Id, lesson._person, Analytics);

    /// <summary>The step that opens the board as it was on the first day, without its home button.</summary>
    private sealed class IntroStep(MergeTutorialRunner_V2 lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            if (BasePage.IsOpened<MergePage>())
            {
                Begin();
                return;
            }
            if (ConstantsConfig.IsLinearFlow)
                TutorialDataManager.RemoveTutorialStep(TutorialId.Merge_2);
            MergeDataManager.SetInitialLevel();
            TaskDataManager.ResetAndSave();
            // The trigger that made the first order has already fired. This lets it fire again, as it does after its file was lost.
            TriggerActionsDataManager.Init();
            TransitionManager.OpenPastRulesBehindFade<MergePage>(BoardParam(hidesHome: true, Begin));
        }

        private void Begin()
        {
            Grid.SetScrollEnabled(false);
            Analytics.AutoIncrementStep("merge_showed");
            OnCompleted();
        }
    }

    private sealed class DragStep(MergeTutorialRunner_V2 lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            var place = MergeGrid.IsSmallField ? Lesson._smallFieldDragPosition : Lesson._defaultDragPosition;
            var (i, j) = ((int)place.X, (int)place.Y);
            ShowAround(() => BoundsOf((i, j), (i + 1, j)), margin: 0).Forget();
            SayAndAwait(Texts.MessageBox.Tutorials.LetsStartOnes, async () =>
            {
                await DragTutorial(Lesson._parentType, 1, includeBoxed: false);
                Analytics.AutoIncrementStep("tutorial_drag_1_complete");
            });
        }
    }

    private sealed class DragStep2(MergeTutorialRunner_V2 lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            LightAround(MergeGrid.IsSmallField ? 2 : 3, 4);
            SayAndAwait(Texts.MessageBox.Tutorials.KeepMerging, async () =>
            {
                await DragTutorial(Lesson._parentType, 2, includeBoxed: false);
                Analytics.AutoIncrementStep("tutorial_drag_2_complete");
            });
        }
    }

    private sealed class DragStep3(MergeTutorialRunner_V2 lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            SayAndAwait(Texts.MessageBox.Tutorials.BTWWeb, async () =>
            {
                await DragTutorial(Lesson._parentType, 3, includeBoxed: true);
                Analytics.AutoIncrementStep("tutorial_drag_3_complete");
            });
        }
    }

    /// <summary>A step that waits for three taps on the generator. A player who is quicker than the hand may produce more.</summary>
    private abstract class TapStep(MergeTutorialRunner_V2 lesson, int firstReport) : Step(lesson)
    {
        private const int Taps = 3, MachineLevel = 4;

        private int _tokensSpawned;
        private TokenWrapper? _wrapper;

        protected TokenWrapper? Machine => Grid.FindAny(Lesson._parentType, MachineLevel);

        protected async Task AwaitTaps()
        {
            var grid = Grid;
            _tokensSpawned = 0;
            _wrapper = Machine;
            if (_wrapper == null)
            {
                // Without a generator the player would wait here for good, so the lesson goes on.
                Log.Error($"There is no {Lesson._parentType} {MachineLevel} to tap");
                return;
            }
            _wrapper.DragElement.CanDrag = false;
            PointOut();
            grid.Spawned += OnSpawned;
            using (WhileRunning.Register(() => grid.Spawned -= OnSpawned))
                await Wait.Until(() => _tokensSpawned >= Taps || _wrapper is not { HasToken: true }, WhileRunning);
            grid.Spawned -= OnSpawned;
            ReleaseHand();
            if (_wrapper is { HasToken: true })
                _wrapper.DragElement.CanDrag = true;
            TutorialHighLight.Unhighlight();
        }

        private void OnSpawned(Cell cell)
        {
            if (++_tokensSpawned > Taps)
                return;
            Analytics.AutoIncrementStep($"tutorial_click_{firstReport + _tokensSpawned - 1}_complete");
            ReleaseHand();
            if (_tokensSpawned == Taps)
                return;
            TutorialHighLight.Unhighlight();
            PointOut();
        }

        private void PointOut()
        {
            DoPointGenerator((_wrapper!.I, _wrapper.J));
            TutorialHighLight.Highlight(_wrapper, GetHand());
        }
    }

    private sealed class SpawnStep(MergeTutorialRunner_V2 lesson) : TapStep(lesson, 1)
    {
        public override void Prepare()
        {
            OnStarted();
            SayAndAwait(Texts.MessageBox.Tutorials.TapToProduce, AwaitTaps);
        }
    }

    private sealed class Merge1Step(MergeTutorialRunner_V2 lesson) : Step(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            Merge().Forget();
        }

        private async Task Merge()
        {
            await DragTutorial(Lesson._mergeType, 1, includeBoxed: false);
            Analytics.AutoIncrementStep("tutorial_drag_4_complete");
            await DragTutorial(Lesson._mergeType, 2, includeBoxed: false);
            Analytics.AutoIncrementStep("tutorial_drag_5_complete");
            OnCompleted();
        }
    }

    private sealed class CompleteTaskStep(MergeTutorialRunner_V2 lesson) : FirstOrderStep(lesson.Id, lesson._person, Analytics)
    {
        protected override string Message => TextLocalization.GetTranslations(lesson._firstTaskMessage);

        protected override async Task Show(TasksMechanics orders, TaskListElement card)
        {
            await UntilReady(card);
            ShowCard(card).Forget();
            orders.SetScrollEnabled(false);
            if (!ConstantsConfig.IsLinearFlow)
                MainTopBar.StarsBar.DoShowForce().Forget();
        }

        protected override async Task LeadOn(TasksMechanics orders)
        {
            Hide().Forget();
            orders.SetScrollEnabled(true);
            await UntilPaid(Earned);
            OnCompleted();
        }

        // While the order cannot be delivered, its button does not react, and touches that reach only that would lock the player in.
        private async Task UntilReady(TaskListElement card)
        {
            if (card.IsCompleted)
                return;
            await Hide();
            Grid.SetDropEnabled(true);
            TutorialHighLight.ResetCameraLayer();
            await Wait.Until(() => card.IsCompleted, WhileRunning);
            TutorialHighLight.SetTutorialCameraLayer();
        }
    }

    /// <summary>Lights a cell and its neighbours.</summary>
    private static void LightAround(int i, int j) =>
        MoveAround(() => BoundsOf((i - 1, j - 1), (i + 1, j + 1)), margin: 0).Forget();

    /// <summary>Lights an order, and follows it while it slides into its place.</summary>
    internal static Task ShowCard(TaskListElement card) => ShowOn(card, card.ShownBounds, margin: 0.2f);
}
