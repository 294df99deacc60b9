using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A second generator of a kind is given: merged, the two make one that brings a second chain, and an order for that waits already.</summary>
public sealed class ParentUpgradeTutorialRunner : GeneratorTutorialRunner
{
    private sealed class SpawnParentStep(ParentUpgradeTutorialRunner lesson) : GiftStep(lesson)
    {
        protected override Person Speaker => Person.Dera;
        protected override string Words => Texts.MessageBox.Tutorials.NewCosmeticBag;
        protected override string TakenReport => TutorialStepName.Merge_collect_reward_collect_click;
    }

    private sealed class MergeParentsStep(ParentUpgradeTutorialRunner lesson) : PairStep(lesson)
    {
        public override void Prepare() => Begin().Forget();

        private async Task Begin()
        {
            if (FindPair(lesson._parent.Type, lesson._parent.Level) is not var (from, to) || !await Show(from, to))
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

    private sealed class DescriptionStep(ParentUpgradeTutorialRunner lesson) : Step(lesson)
    {
        /// <summary>In which the new generator is seen alone.</summary>
        private const double Pause = 0.7;

        public override void Prepare()
        {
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
                ParentType = lesson._parent.Type,
                ParentLevel = lesson._parent.Level + 1,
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

    private sealed class SpawnStep2(ParentUpgradeTutorialRunner lesson) : TapStep(lesson)
    {
        private const int Taps = 3;

        public override void Prepare()
        {
            OnStarted();
            Tap().Forget();
        }

        private async Task Tap()
        {
            if (lesson.FindGenerator(lesson._parent.Type, lesson._parent.Level + 1) is { } generator)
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

    private static readonly AnalyticsHelper _analytics = new(TutorialName.FTUE_parent_upgrade);

    /// <summary>What the upgraded generator gives first.</summary>
    [Stored] private string _customDropId = "";
    /// <summary>The one that is given, and the one on the board.</summary>
    [Stored] private TokenInfo _parent = new();
    /// <summary>The two chains that come out of the upgraded one.</summary>
    [Stored] private TokenType _mainDropType, _sideDropType;

    private MergeGrid? _grid;

    public override TutorialId Id => TutorialId.UpgradeParent;

    protected override AnalyticsHelper Analytics => _analytics;
    protected override bool IsDue => HasAnyParentsInReward();
    protected override bool CanBegin => TasksMechanics?.RewardsBlock is { Count: > 0 } gifts && IsParent(gifts.LastReward) && IsFieldReady;

    private bool IsFieldReady => Board.Grid.HasFree() && Board.Grid.FindAny(_parent.Type, _parent.Level) is not null;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new SpawnParentStep(this), new MergeParentsStep(this), new DescriptionStep(this), new SpawnStep2(this));
        Subscribe();
    }

    public override void Subscribe()
    {
        base.Subscribe();
        BasePage.OpenComplete += OnPageOpened;
        _grid = GameController?.Grid;
        _grid?.CellsCreated += OnCellsCreated;
    }

    public override void Unsubscribe()
    {
        base.Unsubscribe();
        BasePage.OpenComplete -= OnPageOpened;
        _grid?.CellsCreated -= OnCellsCreated;
    }

    protected override bool Concerns(TokenWrapper holder) => false;

    private bool HasAnyParentsInReward() => RewardsDataManager.Rewards.Exists(IsParent);
    private bool IsParent(RewardConfig.TokenConfig reward) => reward.TokenType == _parent.Type && reward.TokenLevel == _parent.Level;

    // Before the ledge is filled, so that it lies on top.
    private void OnCellsCreated()
    {
        if (MergeDataManager.FindAny(_parent.Type, _parent.Level) is not null)
            RewardsDataManager.MoveTokenToTop(_parent.Type, _parent.Level);
    }

    // There is one attempt. Without room, or without the first one, she finds out by herself.
    private void OnPageOpened(BasePage page)
    {
        if (page is not MergePage || GameController != Board || TutorialController.IsRunning || !IsDue || IsFieldReady)
            return;
        Unsubscribe();
        OnCompleted();
    }
}
