/*
 * Plays the opening as a chain of stories that the game starts by itself, and checks which parts
 * count as told when one is skipped, broken off, fails to load or was completed before. BeginAt
 * sets the tutorial steps that decide where the chain begins, so it has to come before Run.Play.
 * Told then reads the same steps back as one string to compare.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>Tests of the opening, from the logo to the main page, as a new player is told it.</summary>
public class OpeningLessonTests : EpisodeTest
{
    /// <summary>
    /// The order is that of the telling, in which 0_2 comes before 0_1. BeginAt relies on it when
    /// it cuts the list.
    /// </summary>
    private static readonly TutorialId[] Parts = [IntroCartoonStory1, EpisodeStory_0_2, EpisodeStory_0_1, IntroCartoonStory2];

    /// <summary>
    /// Intersect leaves out lessons that are not part of the opening, and Order makes the text
    /// independent of how the set is stored.
    /// </summary>
    private static string Told => string.Join(' ', TutorialDataManager.Instance.Data.CompletedTutorialSteps.Intersect([Intro, Greeting, .. Parts]).Order());

    /// <summary>Lets the opening begin after so many of its parts, for a player who knows everything else.</summary>
    private static void BeginAt(int part)
    {
        TutorialId[] story = [Intro, Greeting, .. Parts];
        TrialLessons.Unlearn(story);
        // The 2 stands for Intro and Greeting, which precede the parts: BeginAt(1) marks
        // story[..3], that is both of them and the first film. For 0 even these two stay
        // unlearned.
        if (part > 0)
            TutorialDataManager.Instance.Data.CompletedTutorialSteps.UnionWith(story[..(part + 2)]);
    }

    [Test]
    public void TheFilmComesBeforeTheMainPageAndAClosedGameGoesOnWithTheNextPart()
    {
        TrialLessons.ForgetAll();
        Run.Play(async () =>
        {
            var (pages, splashes) = (new HashSet<string>(), 0);
            BasePage.OpenStart += page => pages.Add(page.Type.Name);
            await Until(static () => SkipPanel.ShowingTime > 0.3f);
            // Counting begins once the film is running, so a splash shown before that is not among
            // the expected one.
            Fade.ShowStarted += () => splashes += Fade.Overlay is SplashFadeRecyclable ? 1 : 0;
            await Player.Tap(new Vector2(Screen.Width / 2, 10));
            // The film may consist of several videos, so skipping is repeated until the story
            // changes or the panel is gone. Between two videos none may be found, and then the
            // click is left out.
            while (StoryManager.Story == EpisodeStorage.IntroCartoonStory1 && SkipPanel.ShowingTime > 0)
            {
                await Wait.Seconds(0.6, Game.Running);
                Scene.FindFirst<IntroCartoonVideo>()?.OnSkipClicked();
            }
            await Until(static () => BasePage.IsOpened<ChoicesPage>());
            Assert.That((StoryManager.Story, splashes), Is.EqualTo((EpisodeStorage.Episode_0_2, 1)));
            Assert.That(pages, Has.No.Member(nameof(MainPage)).And.No.Member(nameof(PhonePage)));
        }, limit: 100);

        // The game is closed in the middle of 0_2. Only the film is marked as told, so 0_2 must
        // begin again.
        Restart();
        Run.Play(static () => Until(static () => StoryManager.IsRunning), limit: 30);
        Assert.That((StoryManager.Story, Told), Is.EqualTo((EpisodeStorage.Episode_0_2, "Intro Greeting IntroCartoonStory1")));
    }

    [Test]
    public void APartThatBreaksOffCountsAsSeenAndTheLastLeadsToTheHall()
    {
        BeginAt(1);
        Run.Play(async () =>
        {
            foreach (var story in (EpisodeConfig[])[EpisodeStorage.Episode_0_2!, EpisodeStorage.Episode_0_1!, EpisodeStorage.IntroCartoonStory2!])
            {
                // The story has to be current and the fade gone before it is broken off, or the
                // call would hit the change between two parts.
                await Until(() => StoryManager.CurrentStory == story && Fade.Overlay == null);
                Assert.That(HouseManager.IsLoaded, Is.False);
                StoryManager.TransitionToMainMenu(byUser: false);
            }
            await Reach<MainPage>();
            Assert.That((Told, HouseManager.IsLoaded, BasePage.GetPage<MainPage>()!.SettingsButton.Object.Active, TutorialController.IsRunning),
                Is.EqualTo(("Intro Greeting IntroCartoonStory1 EpisodeStory_0_2 EpisodeStory_0_1 IntroCartoonStory2", true, true, false)));
        }, limit: 100);
    }

    [Test]
    public void APartWhoseLoadingIsGivenUpCountsAsSeen()
    {
        // The error has to be announced beforehand, because the overwritten reference leads to no
        // data and loading will report it.
        ExpectedErrors.Add("Lost");
        BeginAt(1);
        Json.Overwrite(EpisodeStorage.Episode_0_2!, """{ "_dataReferences": ["Lost"] }""");
        Run.Play(async () =>
        {
            await Until(static () => BaseMessageBox.Top is { ViewState: ViewState.Opened });
            await Player.Tap("Container/Close");
            await Until(static () => StoryManager.CurrentStory == EpisodeStorage.Episode_0_1 && Fade.Overlay == null);
            Assert.That(Told, Does.Contain("EpisodeStory_0_2"));
        }, limit: 60);
    }

    [Test]
    public void AStoryThatIsCompletedAlreadyIsNotToldAgain()
    {
        BeginAt(2);
        Run.Play(static () => Until(static () => StoryManager.IsRunning), limit: 30);
        foreach (var story in (EpisodeConfig[])[EpisodeStorage.Episode_0_1!, EpisodeStorage.IntroCartoonStory2!])
            NarrativeDataManager.CompleteStory(story);
        // The stories are completed behind the back of the running opening. Saving makes the
        // restarted game find them, and it must then mark the parts as told by itself.
        BaseDataManager.SaveRestricted();
        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That(Parts.All(TutorialController.IsStepCompleted));
    }

    [Test]
    public void AnOlderSaveWithAnOrderBehindItBeginsAtHome()
    {
        BeginAt(0);
        // One finished regular order is enough to send a player who was told nothing straight to
        // the main page, with all parts marked.
        GameService.MainGameContainer.TaskGenerationSystem.DataManager.Data.CompletedTasksCount[TaskGenerationSystemConfig.SlotType.Regular] = 1;
        Run.Play(Reach<MainPage>);
        Assert.That(Parts.All(TutorialController.IsStepCompleted));
    }
}
