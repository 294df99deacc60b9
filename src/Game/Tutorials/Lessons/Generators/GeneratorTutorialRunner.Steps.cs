using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

public abstract partial class GeneratorTutorialRunner
{
    protected abstract class Step(GeneratorTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        protected GameController Board => lesson.Board;
        protected MergeGrid Grid => lesson.Board.Grid;

        protected void Report(string step) => lesson.Analytics.AutoIncrementStep(step);

        /// <summary>Ends the lesson without its remaining steps, because nothing further can be shown.</summary>
        protected void EndLesson()
        {
            lesson.Queue.Clear();
            OnCompleted();
        }
    }

    /// <summary>A step in which the player puts the topmost gift on the board. It is completed when the gift has landed.</summary>
    protected abstract class GiftStep(GeneratorTutorialRunner lesson) : Step(lesson)
    {
        protected abstract Person Speaker { get; }
        protected abstract string Words { get; }
        protected abstract string TakenReport { get; }

        public override void Prepare()
        {
            if (TasksMechanics is not { } orders)
            {
                Log.Error("Mechanics TasksMechanics not found. Force complete");
                OnCompleted();
            }
            else if (orders.RewardsBlock is not { } gifts)
            {
                Log.Error("Reward block not found. Force complete");
                OnCompleted();
            }
            else
            {
                Introduce(gifts, orders.TaskList).Forget();
            }
        }

        private async Task Introduce(TaskRewardsBlock gifts, TaskList strip)
        {
            await strip.ScrollTo(gifts).WaitAsync(WhileRunning);
            Action point = () => PointAt(gifts);
            Say(new()
            {
                Person = Speaker,
                Text = Words,
                Position = MentorPlace.Below(gifts.BoxCollider!.Bounds),
                Opened = point,
                Rejected = point,
                Dropped = point,
            });
        }

        private void PointAt(TaskRewardsBlock gifts)
        {
            TutorialMask.ShowAround(gifts.BoxCollider!.Bounds).Forget();
            TutorialHand.DoPointTo(gifts).Forget();
            TutorialHighLight.Highlight(gifts);
            TaskRewardsBlock.StaticClick += OnTaken;
            Board.BoardFilled += OnBoardFilled;
            WhileRunning.Register(StopWaiting);
        }

        private void OnTaken()
        {
            StopWaiting();
            Report(TakenReport);
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            TutorialHighLight.Unhighlight();
            BaseMessageBox.CloseLast();
            AwaitLanding().Forget();
        }

        private async Task AwaitLanding()
        {
            var (grid, hasLanded) = (Grid, false);
            grid.Spawned += OnSpawned;
            using (WhileRunning.Register(() => grid.Spawned -= OnSpawned))
                await Wait.Until(() => hasLanded && BaseMessageBox.Top == null, WhileRunning);
            grid.Spawned -= OnSpawned;
            OnCompleted();

            void OnSpawned(Cell cell) => hasLanded = true;
        }

        // Something has filled the last free cell, so the gift can no longer be taken.
        private void OnBoardFilled()
        {
            StopWaiting();
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            BaseMessageBox.CloseLast();
            EndLesson();
        }

        private void StopWaiting()
        {
            TaskRewardsBlock.StaticClick -= OnTaken;
            Board.BoardFilled -= OnBoardFilled;
        }
    }

    /// <summary>A step in which the player merges two equal tokens.</summary>
    protected abstract class PairStep(GeneratorTutorialRunner lesson) : Step(lesson)
    {
        /// <summary>Finds two equal tokens that can be merged now, as close as possible, or null. The first of them can be dragged.</summary>
        protected (TokenWrapper From, TokenWrapper To)? FindPair(TokenType type, int level)
        {
            var all = Grid.FindAll(type, level, includeLocked: true);
            var pairs = Grid.FindAll(type, level).SelectMany(from => all.Where(to => to != from && from.CanUpgrade(to)), static (from, to) => (From: from, To: to)).ToList();
            return pairs.Count == 0 ? null : pairs.MinBy(static pair => Math.Abs(pair.From.J - pair.To.J));
        }

        /// <summary>Scrolls to a pair of tokens. False if they cannot be seen together.</summary>
        protected async Task<bool> Show(TokenWrapper from, TokenWrapper to)
        {
            // A gift may have landed in the other half of the board. The lower token is then moved next to the upper one.
            var (moved, other) = to.J > from.J && !to.IsDisabled ? (to, from) : (from, to);
            if (Math.Abs(from.J - to.J) >= MergeGrid.MinGridHeight && Grid.GetClosestFree(other.I, other.J) is { } near)
                Grid.Move(Grid.CellOf(moved), near);
            await Grid.ShowRow(from.J).WaitAsync(WhileRunning);
            await Grid.ShowRow(to.J).WaitAsync(WhileRunning);
            return Grid.IsInView(from) && Grid.IsInView(to);
        }

        /// <summary>Waits until the player has merged a pair of tokens. Nothing else can be moved meanwhile.</summary>
        protected Task AwaitMerge(TokenWrapper from, TokenWrapper to) =>
            MergeTutorialRunner_V2.DragTutorial(from.Index, to.Index, [Grid.CellOf(from), Grid.CellOf(to)]).WaitAsync(WhileRunning);
    }

    /// <summary>A step in which Zudo introduces a generator, and the button that tells more about it.</summary>
    protected abstract class InfoStep(GeneratorTutorialRunner lesson) : Step(lesson)
    {
        protected static BaseButton InfoButton => GameController!.InfoPanel.TokenInfo.IconButton;

        /// <summary>Shows a speech about a generator until the player taps anywhere. A tap on the generator, too, only closes the speech.</summary>
        protected async Task Introduce(TokenWrapper generator, string words, string tapReport, Action closed)
        {
            await Grid.ShowRow(generator.J).WaitAsync(WhileRunning);
            if (Board.SelectedToken != generator)
                Board.SelectedToken = generator;
            Say(new()
            {
                Person = Person.Zudo,
                Text = words,
                Position = MentorPlace.Above(generator, isTapped: true),
                CloseOnClick = true,
                Opened = () =>
                {
                    TutorialMask.ShowAround(generator.DragElement.BoxCollider!.Bounds, margin: 0).Forget();
                    TutorialHand.DoPointTo(generator).Forget();
                    TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
                },
                Close = () =>
                {
                    Report(tapReport);
                    TutorialHand.DoHide().Forget();
                },
                Closed = End,
                Rejected = End,
                Dropped = End,
            });

            void End()
            {
                TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
                closed();
            }
        }

        protected static void PointAtInfo(Action tapped)
        {
            var button = InfoButton;
            TutorialMask.MoveAround(button.Collider!.Bounds).Forget();
            TutorialHand.DoPointTo(button).Forget();
            TutorialHighLight.SetTutorialButtonClick(button, () =>
            {
                TutorialHand.DoHide().Forget();
                TutorialMask.Hide().Forget();
                tapped();
            });
        }
    }

    /// <summary>A step in which the player taps a generator.</summary>
    protected abstract class TapStep(GeneratorTutorialRunner lesson) : Step(lesson)
    {
        /// <summary>Waits until the generator has produced the wanted number of tokens, or can produce no more.</summary>
        protected async Task AwaitTaps(TokenWrapper generator, int wanted, Action<int>? made = null)
        {
            var (grid, token, count) = (Grid, generator.TokenData, 0);
            var isOver = !CanProduce();
            await grid.ShowRow(generator.J).WaitAsync(WhileRunning);
            generator.DragElement.CanDrag = false;
            // The first tap on a token only selects it, so the generator is selected beforehand.
            if (Board.SelectedToken != generator)
                Board.SelectedToken = generator;
            MergeTutorialRunner_V2.DoPointGenerator(generator.Index);
            TutorialHighLight.Highlight(generator, MergeTutorialRunner_V2.GetHand());
            grid.Spawned += OnSpawned;
            grid.StateChanged += OnStateChanged;
            using (WhileRunning.Register(StopListening))
                await Wait.Until(() => count >= wanted || isOver, WhileRunning);
            StopListening();
            MergeTutorialRunner_V2.ReleaseHand();
            TutorialHighLight.Unhighlight();

            bool CanProduce() => generator.HasToken && generator.TokenData == token && generator.Token is TokenParent { HasCharges: true }
                && grid.HasFree() && Board.MergeDataManager.EnergyController.HasEnergy;
            void OnStateChanged() => isOver |= !CanProduce();
            void OnSpawned(Cell cell)
            {
                count++;
                made?.Invoke(count);
            }
            void StopListening()
            {
                grid.Spawned -= OnSpawned;
                grid.StateChanged -= OnStateChanged;
            }
        }
    }
}
