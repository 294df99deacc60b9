using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson that leads from the board to a person's episode. While the player earns its stars with orders, no lesson runs and everything
/// is saved. After the last order the person calls the player to the phone.
/// </summary>
public sealed partial class Merge_2 : TutorialRunnerWithDependency
{
    private sealed class StartFromMainPage(Merge_2 lesson, ViewParam? asked) : PlayButtonStep(lesson.Id, Person.Zudo, lesson._analytics)
    {
        public override void Prepare() => BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = base.Prepare }.InPlaceOf(asked));
    }

    private sealed class OpenMergePageStep(Merge_2 lesson, ViewParam? asked) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            OnStarted();
            var key = $"OpenMergePageStep.RewardedAdded_{TutorialId}";
            if (lesson.HasReward && Preferences.GetInt(key, 0) == 0 && RewardsDataManager.TryAddReward(lesson._rewardConfig!))
                Preferences.SetInt(key, 1);
            TransitionManager.OpenPastRulesBehindFade<MergePage>(MentorStep.BoardParam(lesson._hideHomeButton, OnCompleted).InPlaceOf(asked));
        }
    }

    private sealed class CompleteTasksStep(Merge_2 lesson) : MentorStep(lesson.Id, lesson._person)
    {
        public override void Prepare()
        {
            OnStarted();
            LeadOn().Forget();
        }

        private async Task LeadOn()
        {
            await UntilPaid(Currency.Stars);
            var speech = Speech(TextLocalization.GetTranslations(lesson._message), ChatEmotion.Normal, new(0, -2, 0));
            await LeadToPhone(speech, () => lesson._analytics.AutoIncrementStep("chat_notification_appear"), _ =>
            {
                lesson._analytics.AutoIncrementStep("button_notification_click");
                OnCompleted();
            });
        }
    }

    [Stored] private TutorialId _id;
    /// <summary>Whether the lesson first teaches taps on a generator.</summary>
    [Stored] private bool _spawnTokens;
    /// <summary>Whether a player who returns to the game with all stars is led from the main page to the board.</summary>
    [Stored] private bool _startFromMainPage;
    /// <summary>Part of the name under which the lesson reports, and under which it stores its data.</summary>
    [Stored] private string _taskPresetId = "";
    /// <summary>The person whose episode it is, and who calls the player to the phone.</summary>
    [Stored] private Person _person;
    [Stored] private string _episodeId = "";
    /// <summary>The text key of the call to the phone.</summary>
    [Stored] private string _message = "";
    /// <summary>Whether the home button is hidden on the board that the lesson opens.</summary>
    [Stored] private bool _hideHomeButton;
    /// <summary>A gift that the lesson puts among the others on the board, if any.</summary>
    [Stored] private RewardConfig.TokenConfig? _rewardConfig;

    private string _runnerId = "";
    private AnalyticsHelper _analytics = null!;
    private EpisodeGoal _goal = null!;
    private TasksMechanics? _orders;
    private bool _isBeginning;

    public Merge_2() { }
    public Merge_2(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    public override TutorialId Id => _id;
    public override TutorialQueue Queue { get; } = [];

    private TutorialCustomData CustomData => TutorialDataManager.GetCustomData(_runnerId);
    private string CompletedTaskCountKey => $"Merge_2.CompletedTaskCount_{_id}";
    private string IsRewardAddedKey => $"OpenMergePageStep.IsRewardAdded_{_id}";

    private bool HasReward => _rewardConfig is { TokenType: not TokenType.Empty };
    /// <summary>Whether the player has the stars and no order is left, which would keep the player in a lesson that saves nothing.</summary>
    private bool CanBegin => _goal.HasStars && TaskDataManager.GetTasks().Count == 0;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        _runnerId = $"{TutorialName.FTUE_merge}:{_taskPresetId}";
        _analytics = new(_runnerId);
        _goal = new(_person, _episodeId);
        if (_goal.IsOpen)
            TutorialDependency.Add(TutorialIdDependency, () => CheckStars().Forget());
        else
            OnSkip();
    }

    public override void Subscribe() { }
    public override void Unsubscribe() { }

    public override void OnStarted()
    {
        base.OnStarted();
        _analytics.AutoIncrementStep("started");
    }

    public override void OnCompleted()
    {
        _analytics.AutoIncrementStep("completed");
        StopListening();
        TutorialDataManager.RemoveCustomData(_runnerId);
        base.OnCompleted();
    }

    public override void OnSkip()
    {
        AddRewardBlock();
        base.OnSkip();
    }

    private async Task CheckStars()
    {
        var isOnBoard = BasePage.TopPage is MergePage;
        if (CanBegin)
        {
            if (isOnBoard)
                StartFromMerge();
            else
                PageSkipOpenRule<MainPage>.Skip(StartFromMain);
            return;
        }
        Listen();
        if (!isOnBoard)
            PageSkipOpenRule<MainPage>.Skip(OpenMergePage);
        else if (_orders is not null)
            await _orders.RefreshTasksList();
    }

    private void Listen()
    {
        BasePage.OpenComplete += OnPageOpened;
        if ((_orders = TasksMechanics) is not { } orders)
            return;
        orders.TaskCompleted += OnTaskCompleted;
    }

    private void StopListening()
    {
        BasePage.OpenComplete -= OnPageOpened;
        if (_orders is not { } orders)
            return;
        _orders = null;
        orders.TaskCompleted -= OnTaskCompleted;
    }

    private void OnTaskCompleted(TaskData task)
    {
        var count = CustomData.GetInt(CompletedTaskCountKey) + 1;
        CustomData.SetInt(CompletedTaskCountKey, count);
        _analytics.AutoIncrementStep($"task_completed_{count}");
        BeginOnBoard();
    }

    // The last stars may have come from elsewhere, or while the page was closing.
    private void OnPageOpened(BasePage page)
    {
        if (page is MergePage)
            BeginOnBoard();
    }

    private void BeginOnBoard()
    {
        if (!_isBeginning && !TutorialController.IsRunning && CanBegin)
            Begin().Forget();
    }

    // A player who has left the board meanwhile finds the lesson there later.
    private async Task Begin()
    {
        _isBeginning = true;
        var isOnBoard = await EpisodeGoal.UntilBoardIsFree();
        _isBeginning = false;
        if (!isOnBoard || IsCompleted || TutorialController.IsRunning || !CanBegin)
            return;
        if (_goal.IsOpen)
        {
            StartFromMerge();
            return;
        }
        // The player has found the episode without help.
        StopListening();
        OnSkip();
    }

    private void StartFromMerge()
    {
        StopListening();
        Queue.Add(new CompleteTasksStep(this));
        Start();
    }

    private void StartFromMain(ViewParam? asked)
    {
        if (_startFromMainPage)
            Queue.Add(new StartFromMainPage(this, asked));
        Queue.Add(new OpenMergePageStep(this, _startFromMainPage ? null : asked), new CompleteTasksStep(this));
        Start();
    }

    /// <summary>Opens the board in place of the main page while stars are still missing.</summary>
    private void OpenMergePage(ViewParam? asked)
    {
        AddRewardBlock();
        TransitionManager.OpenPageBehindFade<MergePage>(MentorStep.BoardParam(_hideHomeButton, TeachMachine).InPlaceOf(asked));
    }

    private void AddRewardBlock()
    {
        if (HasReward && CustomData.GetInt(IsRewardAddedKey) == 0 && RewardsDataManager.TryAddReward(_rewardConfig!))
            CustomData.SetInt(IsRewardAddedKey, 1);
    }
}
