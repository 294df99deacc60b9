/*
 * Introduces the new friend on the way to the main page: the phone's button announces the contact,
 * then two speeches follow. Prepare sets up two dependencies: Park1 leads to Subscribe, which adds
 * a rule for transitions to the main page, and the friend's own episode skips the lesson. When the
 * rule starts, it is removed and the queue runs. The first step has to open the main page itself,
 * in place of the page that the rule held back.
 */
using Lumora.Localization;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson in which a new friend introduces himself, on the first main page after the first episode.</summary>
public sealed class NewContactTutorialRunner : TutorialRunner
{
    /// <summary>The step that waits while the phone's button announces the new contact.</summary>
    private sealed class AwaitAnimationStep(NewContactTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            OnStarted();
            Action goOn = () => Announce().Forget();
            // All three outcomes go on to Announce, so the step does not hang if the page is
            // rejected or dropped. The rule has already been removed here, but the field still
            // holds it, and with it the page that was asked for.
            BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = goOn, Rejected = goOn, Dropped = goOn }.InPlaceOf(lesson._pageRule?.Param));
        }

        private async Task Announce()
        {
            await BasePage.GetPage<MainPage>()!.ChatButton.TryShowNewContactView().WaitAsync(WhileRunning);
            OnCompleted();
        }
    }

    private sealed class BubblesStep(TutorialId lesson) : TutorialStep(lesson)
    {
        public override void Prepare()
        {
            OnStarted();
            // The second speech is opened by the end of the first, and its own end completes the
            // step.
            Tell(Person.Brad, ChatEmotion.Flirt, Texts.MessageBox.Tutorials.HiWeveMet,
                () => Tell(Person.Zudo, ChatEmotion.Happy, Texts.MessageBox.Tutorials.HesCuteFortunately, OnCompleted));
        }

        private void Tell(Person person, ChatEmotion emotion, string text, Action closed)
        {
            Say(new()
            {
                Person = person,
                Emotion = emotion,
                Text = text,
                Position = new(0, -2, 0),
                CloseOnClick = true,
                Opened = TutorialHighLight.HighlightMessageBox<MentorMessageBox>,
                Closed = End,
                Rejected = End,
                Dropped = End,
            });

            // Takes the light off the box before going on, because the next speech lights it again
            // when it opens.
            void End()
            {
                TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
                closed();
            }
        }
    }

    /// <summary>The new friend's own episode. Players who have completed it know him and need no introduction.</summary>
    private const string EpisodeId = "EpisodeStory_1_2";

    private BaseTutorialPageRule? _pageRule;

    /// <summary>
    /// The queue is built in the constructor because the first step needs the runner itself, which
    /// a property initializer cannot pass on.
    /// </summary>
    public NewContactTutorialRunner() => Queue = new(new AwaitAnimationStep(this), new BubblesStep(Id));

    public override TutorialId Id => TutorialId.NewContact;
    public override TutorialQueue Queue { get; }

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        TutorialDependency.Add(TutorialId.Park1, Subscribe);
        EpisodeDependency.Create(EpisodeId, () =>
        {
            // A lesson that is already being played goes on to its end, even if the episode is
            // completed meanwhile.
            if (IsRunning || IsCompleted)
                return;
            Unsubscribe();
            OnSkip();
        });
    }

    public override void Subscribe()
    {
        // Checked again, since the episode may have skipped the lesson before Park1 calls this.
        if (IsCompleted)
            return;
        _pageRule = new(() => !IsCompleted && !TutorialController.IsRunning);
        _pageRule.Started += OnStartedFromRule;
        TransitionManager.AddRule<MainPage>(_pageRule);
    }

    public override void Unsubscribe()
    {
        // Null if the episode is reported before Park1 has led to Subscribe; there is no rule to
        // remove then.
        if (_pageRule is null)
            return;
        _pageRule.Started -= OnStartedFromRule;
        TransitionManager.RemoveRule<MainPage>(_pageRule);
    }

    private void OnStartedFromRule()
    {
        Unsubscribe();
        Start();
    }
}
