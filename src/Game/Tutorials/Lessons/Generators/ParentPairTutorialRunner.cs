using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A lesson about a second generator of a kind. Merged with the first it makes a better one, which produces a second chain.</summary>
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
            // A tap on either generator would put new tokens in the way.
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
        /// <summary>How long the new generator is shown before it is explained, in seconds.</summary>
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

        /// <summary>Lights the order that asks for the second chain, or the first order if none does.</summary>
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

    /// <summary>The id of the list of tokens that the better generator produces first.</summary>
    [Stored] private string _customDropId = "";
    /// <summary>The main chain and the second chain that the better generator produces.</summary>
    [Stored] private TokenType _mainDropType, _sideDropType;

    /// <summary>Type and level of the two generators that are merged.</summary>
    protected abstract (TokenType Type, int Level) Parent { get; }

    /// <summary>Whether both generators have already been put on the board.</summary>
    protected virtual bool HasBoth => false;
    /// <summary>Whether the two generators have already been merged.</summary>
    protected virtual bool IsMerged => false;
    /// <summary>Whether the player already knows the better generator and both chains that it produces.</summary>
    protected virtual bool IsResultKnown => false;

    protected TokenType SideDropType => _sideDropType;
    protected TokenWrapper? Result => FindGenerator(Parent.Type, Parent.Level + 1);
}
