using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>The lesson that leads to Brad's first episode, once the player has completed the episode before it and has the stars.</summary>
public sealed class Park2TutorialRunner : TutorialRunner
{
    private sealed class ExitFromMergeStep(Park2TutorialRunner lesson) : MentorStep(lesson.Id, Person.Zudo)
    {
        /// <summary>How long the player may look at the order's reward before the speech, in seconds.</summary>
        private const double Delay = 1.25;

        public override void Prepare()
        {
            OnStarted();
            CallToPhone().Forget();
        }

        private async Task CallToPhone()
        {
            Analytics.AutoIncrementStep("episode_notification_appear");
            await Wait.Seconds(Delay, WhileRunning);
            var speech = Speech(Texts.MessageBox.Tutorials.TapHereToChat, ChatEmotion.Normal, new(0, -2, 0));
            await LeadToPhone(speech, appeared: null, toPhone =>
            {
                Analytics.AutoIncrementStep("episode_notification_click");
                lesson._isOnWayToPhone = toPhone;
                OnCompleted();
            });
        }
    }

    /// <summary>The step that points at the phone's button on the main page, unless the player is already on the way to the phone.</summary>
    private sealed class PressChatButtonStep(Park2TutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            if (lesson._isOnWayToPhone)
            {
                OnCompleted();
                return;
            }
            TutorialDataManager.CompleteTutorialStep(TutorialId.Chat);
            BasePage.OpenComplete += OnPageOpened;
            WhileRunning.Register(() => BasePage.OpenComplete -= OnPageOpened);
        }

        private void OnPageOpened(BasePage page)
        {
            if (page is not MainPage home)
                return;
            BasePage.OpenComplete -= OnPageOpened;
            OnStarted();
            TutorialHighLight.SetTutorialCameraLayer();
            TutorialHand.DoPointTo(home.ChatButton).Forget();
            TutorialHighLight.SetTutorialButtonClick(home.ChatButton, () =>
            {
                TutorialHand.DoHide().Forget();
                OnCompleted();
            });
        }
    }

    private sealed class OpenPhoneStep(TutorialId lesson) : HighlightGoButtonStep(lesson, Person.Brad, overrideEpisodeAction: false)
    {
        public override void Prepare()
        {
            TutorialDataManager.CompleteTutorialStep(TutorialId.Gems);
            PhoneChatRunner.StaticComplete += OnDialogueCompleted;
            WhileRunning.Register(static () => PhoneChatRunner.StaticComplete -= OnDialogueCompleted);
            base.Prepare();
        }

        protected override void OnRowMissing() => OnCompleted();

        protected override void OnTapped()
        {
            Analytics.AutoIncrementStep("button_go_clicked");
            OnCompleted();
        }

        private static void OnDialogueCompleted()
        {
            PhoneChatRunner.StaticComplete -= OnDialogueCompleted;
            Analytics.AutoIncrementStep("dialogue_completed");
        }
    }

    private sealed class StoryStep(Park2TutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            OnStarted();
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            lesson.StayInStory();
            EpisodeConfig.StaticStarted += OnEpisodeStarted;
            EpisodeConfig.StaticCompleted += OnEpisodeCompleted;
            WhileRunning.Register(() =>
            {
                EpisodeConfig.StaticStarted -= OnEpisodeStarted;
                EpisodeConfig.StaticCompleted -= OnEpisodeCompleted;
            });
        }

        private static void OnEpisodeStarted(EpisodeConfig episode) => Analytics.AutoIncrementStep("episode_started");

        private void OnEpisodeCompleted(EpisodeConfig episode)
        {
            if (!lesson._goal.Is(episode))
                return;
            Analytics.AutoIncrementStep("episode_completed");
            OnCompleted();
        }
    }

    private const string EpisodeBefore = "EpisodeStory_1_1", EpisodeId = "EpisodeStory_1_2";
    private const string CountKey = "Park2TutorialRunner.CompletedTaskCount";
    private const int ReportedOrders = 3;

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_park_2);

    private EpisodeGoal _goal = null!;
    private TasksMechanics? _orders;
    private bool _isOnWayToPhone, _isBeginning;

    /// <summary>How many orders the player has delivered while earning the stars for the episode.</summary>
    public static int CompletedTaskCount
    {
        get => Preferences.GetInt(CountKey, 0);
        private set => Preferences.SetInt(CountKey, value);
    }

    public override TutorialId Id => TutorialId.Park2;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        _goal = new(Person.Brad, EpisodeId);
        if (!_goal.IsOpen)
        {
            OnSkip();
            return;
        }
        StoryManager.RunStarted += OnStoryStarted;
        // Brad is known once that episode has ended, even if the lesson about it was skipped.
        TutorialDependency.Add(TutorialId.Park1, () => EpisodeDependency.Create(EpisodeBefore, CheckStars));
    }

    public override void Subscribe() { }
    public override void Unsubscribe() { }

    private void CheckStars()
    {
        if (IsCompleted)
            return;
        if (_goal.HasStars)
        {
            PageSkipOpenRule<MainPage>.Skip(() => !IsCompleted && !TutorialController.IsRunning, OnStartFromMenu);
            return;
        }
        if ((_orders = TasksMechanics) is not { } orders)
            return;
        orders.TaskCompleted += OnTaskCompleted;
    }

    private void StopListening()
    {
        if (_orders is not { } orders)
            return;
        _orders = null;
        orders.TaskCompleted -= OnTaskCompleted;
    }

    private void OnTaskCompleted(TaskData task)
    {
        if (++CompletedTaskCount <= ReportedOrders)
            Analytics.AutoIncrementStep($"task_completed_{CompletedTaskCount}");
        if (!_isBeginning && !TutorialController.IsRunning && _goal.HasStars)
            Begin().Forget();
    }

    private async Task Begin()
    {
        _isBeginning = true;
        var isOnBoard = await EpisodeGoal.UntilBoardIsFree();
        _isBeginning = false;
        // The player may have found the episode without help.
        if (IsCompleted || TutorialController.IsRunning || !_goal.HasStars)
            return;
        StopListening();
        if (isOnBoard)
            Start([new ExitFromMergeStep(this)]);
        else
            CheckStars();
    }

    private void OnStartFromMenu(ViewParam? asked)
    {
        Start([]);
        BasePage.Open<MainPage>(new MainPage.MainPageParams().InPlaceOf(asked));
    }

    private void Start(List<TutorialStep> steps)
    {
        _isOnWayToPhone = false;
        Queue.Add([.. steps, new PressChatButtonStep(this), new OpenPhoneStep(Id), new StoryStep(this)]);
        Start();
    }

    // A player who finds the episode without help needs no lesson about it.
    private void OnStoryStarted(EpisodeConfig episode)
    {
        if (!_goal.Is(episode))
            return;
        StoryManager.RunStarted -= OnStoryStarted;
        if (IsRunning || IsCompleted)
            return;
        StopListening();
        OnSkip();
    }
}
