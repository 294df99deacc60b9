using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson about a second generator, which waits among the gifts and is merged with the first one. Players who are elsewhere are led to
/// the board, and steps whose goal has been reached already are skipped.
/// </summary>
public sealed class Merge_3 : ParentPairTutorialRunner
{
    private sealed class OpenMenuStep(Merge_3 lesson, ViewParam? asked) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            OnStarted();
            BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = PointAtPlay }.InPlaceOf(asked));
        }

        private void PointAtPlay()
        {
            var play = BasePage.GetPage<MainPage>()!.PlayButton;
            TutorialMask.ShowAround(play.Collider!.Bounds).Forget();
            TutorialHand.DoPointTo(play).Forget();
            TutorialHighLight.SetTutorialButtonClick(play, () =>
            {
                TutorialHand.DoHide().Forget();
                TutorialMask.Hide().Forget();
                OnCompleted();
            });
        }
    }

    /// <summary>The step that moves the generator to the top of the gifts, or gives one if the player has none.</summary>
    private sealed class FindRewardStep(Merge_3 lesson) : Step(lesson)
    {
        private const double FlightTime = 0.5;

        public override void Prepare() => Find().Forget();

        private async Task Find()
        {
            await Wait.Until(() => BasePage.TopPage is MergePage { ViewState: ViewState.Open } && IsCalm(), WhileRunning);
            var (type, level) = lesson.Parent;
            if (!lesson._customData.HasKey(RewardedAddedKey) && !lesson.HasSecond())
            {
                lesson._customData.SetInt(RewardedAddedKey, 1);
                Board.RewardManager.AddReward(lesson._tokenRewardConfig);
                await Wait.Seconds(FlightTime, WhileRunning);
            }
            RewardsDataManager.MoveTokenToTop(type, level);
            TasksMechanics?.RewardsBlock?.UpdateRewards();
            if (!lesson.HasBoth && (TasksMechanics?.RewardsBlock is not { Count: > 0 } || !Grid.HasFree()))
                EndLesson();
            else
                OnCompleted();
        }
    }

    private const string RewardedAddedKey = "RewardedAdded";

    private static readonly AnalyticsHelper _analytics = new(TutorialName.Merge_3);

    [Stored] private TutorialId _id;
    /// <summary>The generator that the lesson gives.</summary>
    [Stored] private RewardConfig.TokenConfig _tokenRewardConfig = new(TokenType.Empty, 0);

    private TutorialCustomData _customData = null!;
    private TaskGenerationSystemDataManager? _orders;

    public override TutorialId Id => _id;

    protected override AnalyticsHelper Analytics => _analytics;
    protected override (TokenType Type, int Level) Parent => (_tokenRewardConfig.TokenType, _tokenRewardConfig.TokenLevel);
    protected override bool IsDue => true;
    protected override bool CanBegin => true;

    // The player may have placed and merged both generators without help.
    protected override bool HasBoth => IsMerged || Board.Grid.FindAll(Parent.Type, Parent.Level).Count >= 2;
    protected override bool IsMerged => Result is not null;
    protected override bool IsResultKnown => IsMerged && MergeDataManager.IsTokenUnlocked(SideDropType, 1);

    private string CompletedTaskCountKey => $"CompletedTaskCount_{_id}";

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        _customData = TutorialDataManager.GetCustomData("Merge_3");
        Queue.Add(new FindRewardStep(this), new SpawnParentStep(this), new MergeParentsStep(this), new DescriptionStep(this), new SpawnStep2(this));
        TutorialDependency.Add(TutorialController.GetPreviousTutorialId(Id), StartRunner);
    }

    public override void OnStarted()
    {
        base.OnStarted();
        // Delivered orders are only counted for the reports, until none is left.
        _orders = TaskDataManager;
        _orders.TaskCompleted += OnTaskCompleted;
    }

    protected override bool Concerns(TokenWrapper holder) => false;

    private void StartRunner()
    {
        Subscribe();
        PageSkipOpenRule<MainPage>.Skip(() => !IsCompleted && !TutorialController.IsRunning, StartFromMain);
        TryStart();
    }

    private void StartFromMain(ViewParam? asked)
    {
        Unsubscribe();
        TutorialStep[] steps = [new OpenMenuStep(this, asked), .. Queue];
        Queue.Clear();
        Queue.Add(steps);
        Start();
    }

    /// <summary>Whether the player has been given a second generator: on the board, in the storage, among the gifts, or merged.</summary>
    private bool HasSecond()
    {
        var (type, level) = Parent;
        return MergeDataManager.IsTokenUnlocked(type, level + 1)
            || MergeDataManager.GetTokens().Concat(MergeDataManager.StoredTokens).Count(token => token.Type == type && token.Level == level) > 1
            || RewardsDataManager.Rewards.Exists(reward => reward.TokenType == type && reward.TokenLevel == level);
    }

    private void OnTaskCompleted(TaskData task)
    {
        var count = _customData.GetInt(CompletedTaskCountKey) + 1;
        _customData.SetInt(CompletedTaskCountKey, count);
        _analytics.AutoIncrementStep($"task_completed_{count}");
        if (_orders!.GetTasks().Count == 0)
            _orders.TaskCompleted -= OnTaskCompleted;
    }
}
