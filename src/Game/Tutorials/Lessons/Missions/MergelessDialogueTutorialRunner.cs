using Lumora.Localization;
using Lumora.Meta;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The lesson that calls the player to the phone in the game without a board, when the next mission is a chat.</summary>
public sealed class MergelessDialogueTutorialRunner : TutorialRunnerWithDependency
{
    private sealed class DialogueStep(MergelessDialogueTutorialRunner lesson) : TutorialStep(lesson.Id)
    {
        public override void Prepare()
        {
            Action invite = Invite;
            BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = invite }.InPlaceOf(lesson._asked));
        }

        private void Invite()
        {
            OnStarted();
            Say(new()
            {
                Person = Person.Zudo,
                Emotion = ChatEmotion.Normal,
                Text = Texts.MessageBox.Tutorials.LetsChat,
                Position = Vector3.Zero,
                CloseOnClick = true,
                Opened = TutorialHighLight.HighlightMessageBox<MentorMessageBox>,
                Close = static () => Analytics.AutoIncrementStep(TutorialStepName.Menu_dialogue_zudo_msg_click_1),
                Closed = OnCompleted,
                Rejected = OnCompleted,
                Dropped = OnCompleted,
            });
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Dialogue);

    private ViewParam? _asked;

    public MergelessDialogueTutorialRunner() { }
    public MergelessDialogueTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    /// <summary>Whether the current mission is a chat. Episodes do not count, nor do stories that are missing from the catalogue.</summary>
    public static bool IsRequired => MissionsDataManager.GetCurrentMission() is { MissionType: MissionType.Episode } mission
        && EpisodeStorage.FindConfig(mission.MissionDataId) is { IsEpisode: false };

    public override TutorialId Id => TutorialId.Dialogue;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new DialogueStep(this));
        TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    /// <summary>Takes the place of the first main page that opens while the current mission is a chat.</summary>
    public override void Subscribe() => PageSkipOpenRule<MainPage>.Skip(static () => IsRequired, asked =>
    {
        _asked = asked;
        Start();
    });

    public override void Unsubscribe() { }
}
