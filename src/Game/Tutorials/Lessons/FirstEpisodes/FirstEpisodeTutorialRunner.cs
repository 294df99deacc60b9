using Lumora.Online;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first episode of the player's own, with Nola's first outfit. It ends when the episode has been celebrated.</summary>
public abstract partial class FirstEpisodeTutorialRunner : TutorialRunnerWithDependency
{
    /// <summary>The step that waits while the player reads the chat or skips it.</summary>
    protected sealed class DialogueStep(FirstEpisodeTutorialRunner lesson, EpisodeConfig? started = null) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            OnStarted();
            lesson._isInStory = true;
            lesson.StayInStory();
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            BasePage.CloseComplete += OnPageClosed;
            StoryManager.RunStarted += OnStoryStarted;
            WhileRunning.Register(StopWaiting);
            if (started != null)
                OnStoryStarted(started);
        }

        private void OnStoryStarted(EpisodeConfig episode)
        {
            StoryManager.RunStarted -= OnStoryStarted;
            if (!episode.Stages.Exists(static stage => stage is PhoneChatStage))
                End();
        }

        private void OnPageClosed(BasePage page)
        {
            if (page is ChatPage)
                End();
        }

        private void End()
        {
            StopWaiting();
            OnCompleted();
        }

        private void StopWaiting()
        {
            BasePage.CloseComplete -= OnPageClosed;
            StoryManager.RunStarted -= OnStoryStarted;
        }
    }

    /// <summary>The step that waits until the episode is completed and celebrated. The player makes its choices without help.</summary>
    protected sealed class StoryStep(FirstEpisodeTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        private bool _isCompleted;

        public override void Prepare()
        {
            OnStarted();
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            EpisodeConfig.StaticCompleted += OnStoryCompleted;
            BasePopup.OpenComplete += OnPopupOpened;
            BasePopup.CloseComplete += OnPopupClosed;
            WhileRunning.Register(() =>
            {
                EpisodeConfig.StaticCompleted -= OnStoryCompleted;
                BasePopup.OpenComplete -= OnPopupOpened;
                BasePopup.CloseComplete -= OnPopupClosed;
            });
        }

        private void OnStoryCompleted(EpisodeConfig episode) => _isCompleted = true;

        private void OnPopupOpened(BasePopup popup)
        {
            if (popup is StoryCompletePopup)
                Analytics.Step("complete_page_showed");
        }

        private void OnPopupClosed(BasePopup popup)
        {
            if (_isCompleted && popup is StoryCompletePopup)
                OnCompleted();
        }
    }

    protected static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_park_1);

    [Stored] private Person _person;
    [Stored] private string _episodeId = "";

    private bool _isInStory;

    protected FirstEpisodeTutorialRunner() { }
    protected FirstEpisodeTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.Park1;
    public override TutorialQueue Queue { get; } = [];

    // On the way to the story the game keeps saving. A story that is cut off begins anew, and its price is given back.
    public override bool SavesOnTheWay => !_isInStory;

    internal EpisodeGoal Goal { get; private set; } = null!;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Goal = new(_person, _episodeId);
        if (!Goal.IsOpen)
        {
            OnSkip();
            return;
        }
        // The reports must be ready before the episode starts, because the lesson may join only when it has been loaded.
        _ = new FTUE_freeplay_1_Analytics(EpisodeConfig.GetEpisodeData(_person, _episodeId)!);
        Arm();
    }

    public override void Subscribe() => TutorialHighLight.ResetCameraLayer();
    public override void Unsubscribe() { }

    public override void OnCompleted()
    {
        _isInStory = false;
        TutorialDataManager.CompleteTutorialStep(TutorialId.Chat);
        Analytics.Step("completed");
        base.OnCompleted();
    }

    protected abstract void Arm();

    /// <summary>Creates the steps through the episode. Unless it has just started, they wait for its next start.</summary>
    protected TutorialStep[] StorySteps(EpisodeConfig? started = null) => [new DialogueStep(this, started), new ChoiceSkinStep(this), new StoryStep(this)];

    /// <summary>Lets the lesson begin when the player starts the episode without being led there.</summary>
    protected void JoinStory()
    {
        StoryManager.RunStarted += OnStoryStarted;

        void OnStoryStarted(EpisodeConfig episode)
        {
            if (IsCompleted)
                StoryManager.RunStarted -= OnStoryStarted;
            else if (!IsRunning && Goal.Is(episode))
                Begin(StorySteps(episode));
        }
    }

    protected void Begin(params IEnumerable<TutorialStep> steps)
    {
        Queue.Clear();
        Queue.Add(steps);
        Start();
    }
}
