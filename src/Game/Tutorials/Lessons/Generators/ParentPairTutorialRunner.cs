using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A second generator of a kind is given: merged, the two make one that brings a second chain, and an order for that waits already.</summary>
public abstract class ParentPairTutorialRunner : GeneratorTutorialRunner
{
    protected sealed class SpawnParentStep(ParentPairTutorialRunner lesson) : GiftStep(lesson)
    {
        protected override Person Speaker => Person.Dera;
        protected override string Words => Texts.MessageBox.Tutorials.NewCosmeticBag;
        protected override string TakenReport => TutorialStepName.Merge_collect_reward_collect_click;

        public override void Prepare()
        {
            if (lesson.HasBoth)
                OnCompleted();
            else
                base.Prepare();
        }
    }

    protected sealed class MergeParentsStep(ParentPairTutorialRunner lesson) : PairStep(lesson)
    {
        public override void Prepare() => Begin().Forget();

        private async Task Begin()
        {
            if (lesson.IsMerged)
            {
                OnCompleted();
                return;
            }
            if (FindPair(lesson.Parent.Type, lesson.Parent.Level) is not var (from, to) || !await Show(from, to))
            {
                EndLesson();
                return;
            }
            // A tap on either would bring things into the way.
            Board.IsGeneratorEnabled = false;
            Say(new()
            {
                Person = Person.Dera,
                Text = Texts.MessageBox.Tutorials.LetsMergeTwo,
                Position = MentorPlace.ClearOf(0, from.DragElement.BoxCollider!.Bounds, to.DragElement.BoxCollider!.Bounds),
                Opened = () => Merge(from, to).Forget(),
                Closed = OnCompleted,
                Rejected = EndLesson,
                Dropped = EndLesson,
            });
        }

        private async Task Merge(TokenWrapper from, TokenWrapper to)
        {
            await AwaitMerge(from, to);
            Board.IsGeneratorEnabled = true;
            Report(TutorialStepName.Merge_collect_reward_merged);
            BaseMessageBox.CloseLast();
        }
    }

    protected sealed class DescriptionStep(ParentPairTutorialRunner lesson) : Step(lesson)
    {
        /// <summary>In which the new generator is seen alone.</summary>
        private const double Pause = 0.7;

        public override void Prepare()
        {
            if (lesson.IsResultKnown)
            {
                OnCompleted();
                return;
            }
            OnStarted();
            Describe().Forget();
        }

        private async Task Describe()
        {
            await Wait.Seconds(Pause, WhileRunning);
            await HighlightTask();
            MessageBoxManager.Open<TutorialRareTokenInfoBox>(new TutorialRareTokenInfoBox.TutorialRareTokenInfoBoxParam
            {
                Person = Person.Dera,
                Text = TextLocalization.GetTranslations("MessageBox/TutorialToken/TwoKinds"),
                Position = new(0, -4, 0),
                TokenType = lesson._mainDropType,
                TokenTypeB = lesson._sideDropType,
                ParentType = lesson.Parent.Type,
                ParentLevel = lesson.Parent.Level + 1,
                CloseOnClick = true,
                Opened = () =>
                {
                    Report(TutorialStepName.FTUE_merge_token_info_showed);
                    TutorialHighLight.HighlightMessageBox<TutorialRareTokenInfoBox>();
                },
                Close = () =>
                {
                    Report(TutorialStepName.FTUE_merge_token_info_close_click);
                    TutorialMask.Hide().Forget();
                },
                Closed = End,
                Rejected = End,
                Dropped = End,
            });
        }

        /// <summary>The order that asks for the second chain, or else the first one.</summary>
        private async Task HighlightTask()
        {
            if (TasksMechanics is not { } orders || orders.TaskList.TaskListElements is not [var first, ..] cards)
                return;
            var card = cards.Find(card => card.Items.Exists(target => target.TokenType == lesson._sideDropType)) ?? first;
            await orders.TaskList.ScrollTo(card).WaitAsync(WhileRunning);
            MergeTutorialRunner_V2.ShowCard(card).Forget();
        }

        private void End()
        {
            TutorialHighLight.UnhighlightMessageBox<TutorialRareTokenInfoBox>();
            OnCompleted();
        }
    }

    protected sealed class SpawnStep2(ParentPairTutorialRunner lesson) : TapStep(lesson)
    {
        private const int Taps = 3;

        public override void Prepare()
        {
            if (lesson.IsResultKnown)
            {
                OnCompleted();
                return;
            }
            OnStarted();
            Tap().Forget();
        }

        private async Task Tap()
        {
            if (lesson.Result is { } generator)
            {
                if (TokensConfig.CustomDropsConfig.GetCustomDrop(lesson._customDropId) is { } drop)
                    ((ParentTokenModifier)generator.TokenData.Modifier!).CustomDropQueue = [.. drop];
                await AwaitTaps(generator, Taps);
            }
            else
            {
                Log.Error("Token not found");
            }
            OnCompleted();
        }
    }

    /// <summary>What the better generator gives first.</summary>
    [Stored] private string _customDropId = "";
    /// <summary>The two chains that come out of it.</summary>
    [Stored] private TokenType _mainDropType, _sideDropType;

    /// <summary>The one that is given, and the one on the board.</summary>
    protected abstract (TokenType Type, int Level) Parent { get; }

    /// <summary>What the lesson need not teach: the gift is on the board, the two are merged, and she has had something of the second chain out of the new one.</summary>
    protected virtual bool HasBoth => false;
    protected virtual bool IsMerged => false;
    protected virtual bool IsResultKnown => false;

    protected TokenType SideDropType => _sideDropType;
    protected TokenWrapper? Result => FindGenerator(Parent.Type, Parent.Level + 1);
}
