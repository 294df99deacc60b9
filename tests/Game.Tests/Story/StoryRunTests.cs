/*
 * Runs small made-up stories through StoryManager in the played game and checks their whole
 * course: loading, stages, restart, failure, completion, leaving and errors. Prepare waits for the
 * main page, puts an entry in the configs and builds a story of stage a, a checkpoint and stage b;
 * Start runs it and returns once it is playing. Stages and event handlers write into the shared
 * _heard, which Hear waits on and Heard reads and empties, so a check sees only what came since
 * the last.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class StoryRunTests : PlayedGameTest
{
    private readonly List<string> _heard = [];

    /// <summary>
    /// The cast relies on the checkpoint passing by itself, so that the current stage is a or b.
    /// </summary>
    private static NotedStage Stage => (NotedStage)StoryManager.CurrentStory!.StageController.CurrentStage;

    [Test]
    public void ARunTellsOfEachStepInOrder() => Run.Play(async () =>
    {
        var story = await Prepare("""{ "_personToUnlock": "Kris", "_slices": [{}] }""");
        // GetEvents yields static events as well as instance ones, and for a static event the
        // target is ignored. The handler must match the event's type, hence the two forms.
        foreach (var e in typeof(EpisodeConfig).GetEvents())
            e.AddEventHandler(story, e.EventHandlerType == typeof(Action) ? () => _heard.Add(e.Name) : (EpisodeConfig _) => _heard.Add(e.Name));
        // The note holds the story's state at that moment, to prove that completion is saved
        // before Kris is unlocked.
        PersonManager.PersonUnlocked += person => _heard.Add($"{person} after saving: {story.IsFinishedOnce}");
        await Start(story, 0);
        // The checkpoint is not counted among the stages, and RestartCount already stands at 1 in
        // the first run.
        Assert.That((story.TotalStages, story.RestartCount, Screen.MaySleep), Is.EqualTo((2, 1, false)));
        Assert.That(Heard(), Is.EqualTo("LoadingStarted, StaticLoadingStarted, LoadingCompleted, StaticLoadingCompleted, Inited, StaticInited, a start, Started, StaticStarted"));

        Stage.Win();
        // The checkpoint lies between a and b, so only b is taken back.
        story.RestartStory();
        await Hear("b restart False");
        Assert.That(Heard(), Is.EqualTo("b start, Restarted, StaticRestarted, b back, b prepare False, b restart False"));

        Stage.Lose();
        await Player.TryAgain();
        await Hear("b restart True");
        Assert.That(Heard(), Is.EqualTo("Failed, StaticFailed, b prepare True, b restart True"));
        Assert.That((story.RestartCount, StoryManager.UseSaveHerCount), Is.EqualTo((2, 1)));

        Stage.Win();
        await Reach<PhonePage>();
        Assert.That(Heard(), Is.EqualTo("StaticComplete, Completed, Kris after saving: True, StaticCompleted, Unloaded, StaticUnloaded"));
        Assert.That((story.IsCompletedOnce, StoryManager.IsRunning, StoryManager.Story == null, Screen.MaySleep), Is.EqualTo((true, false, true, true)));
    });

    [TestCase(GameFlowType.Default, 0)]
    [TestCase(GameFlowType.Linear, 7 + 7 + 20)]
    public void OnlyTheLastSliceUnlocksAndOnlyTheLinearFlowPays(GameFlowType flow, int paid) => Run.Play(async () =>
    {
        var story = await Prepare("""{ "_personToUnlock": "Kris", "_slices": [{ "RewardCurrency": "Gems", "RewardAmount": 7 }, { "RewardCurrency": "Gems", "RewardAmount": 9 }] }""");
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        var gems = PlayerDataManager.Gems;
        foreach (var slice in new[] { 0, 0, 1 })
        {
            // Checked before each run, so both runs of slice 0 are shown to leave Kris locked.
            Assert.That(Person.Kris.IsUnlocked(), Is.False);
            // Slice 0 pays its 7 on both runs. Slice 1 brings the 20 set here and not its own 9,
            // so the linear total is 7 + 7 + 20 = 34.
            if (slice == 1)
                StoryManager.SetMissionReward(new() { GameResource = new() { CurrencyType = Currency.Gems, CurrencyAmount = 20 } });
            await Start(story, slice);
            Stage.Win();
            Stage.Win();
            await Player.Celebrate();
            // The next round may start only when the old story, the fade and the page change are
            // all over.
            await Wait.Until(static () => !StoryManager.IsRunning && Fade.Progress is null && !BasePage.OpenInProgress, Game.Running);
            Assert.That(BasePage.TopPage, flow == GameFlowType.Default ? Is.InstanceOf<PhonePage>() : Is.InstanceOf<MainPage>());
        }
        Assert.That((Person.Kris.IsUnlocked(), PlayerDataManager.Gems - gems), Is.EqualTo((true, paid)));
    });

    [Test]
    public void WhoLeavesKeepsOnlyTheOutfitHeTook() => Run.Play(async () =>
    {
        var story = await Prepare("""{ "_personToUnlock": "Kris" }""");
        var (taken, seen) = (SkinManager.SetData("Tennis").MainItem, SkinManager.SetData("Duck").MainItem);
        await Start(story, 0);
        Assert.That(story.SliceIndex, Is.EqualTo(-1), "a story without slices is run whole");
        story.Rewards!.Add(new UseSkinReward([taken]));
        story.Rewards.Add(new UnlockSkinReward([seen]));

        StoryManager.IsExitAllowed = false;
        StoryManager.ExitFromEpisode();
        Assert.That(SkinDataManager.IsSkinPurchased(taken.Category, taken.Skin), Is.False);

        StoryManager.IsExitAllowed = true;
        // With the house unloaded first, the last check shows that leaving by a custom transition
        // does not load it again.
        HouseManager.Unload();
        StoryManager.CustomTransitionToMainMenu += () => _heard.Add("elsewhere");
        StoryManager.ExitFromEpisode();
        await Hear("elsewhere");
        Assert.That(SkinDataManager.IsSkinSelected(taken.Category, taken.Skin) && !SkinDataManager.IsSkinUnlocked(seen.Category, seen.Skin));
        Assert.That(new[] { story.IsFinishedOnce, Person.Kris.IsUnlocked(), StoryManager.IsRunning, HouseManager.IsLoaded }, Is.All.False);
    });

    [Test]
    public void ASecondStoryIsRefusedWhileOneLoads() => Run.Play(async () =>
    {
        var story = await Prepare("{}");
        StoryManager.RunStory(story, -1);
        StoryManager.StartNextStory(Person.Zudo);
        await Hear("a start");
        // A second is left for the refused story to turn up late.
        await Wait.Seconds(1, Game.Running);
        Assert.That(StoryManager.CurrentStory, Is.SameAs(story));
        Assert.That(Run.Log.Count(static line => line.Text.Contains("is refused")), Is.EqualTo(1));
    });

    [Test]
    public void AnErrorInAStageIsLoggedAndLeadsHomeFromBehindTheSplash([Values] bool atOnce) => Run.Play(async () =>
    {
        ExpectedErrors.Add("Jammed");
        await Reach<MainPage>();
        var story = TrialStory.Of(episode => [new JammedStage(episode, atOnce)]);
        StoryManager.RunStory(story, -1);
        await Reach<PhonePage>();
        await GoHome();
        Assert.That((Run.Errors.Count(), story.IsFinishedOnce, StoryManager.IsRunning), Is.EqualTo((1, false, false)));
    });

    private async Task<EpisodeConfig> Prepare(string entry)
    {
        await Reach<MainPage>();
        _heard.Clear();
        EpisodeConfigs.Instance.FromJson($$"""{ "_configs": { "_dictionary": [["Trial", {{entry}}]] } }""");
        return TrialStory.Of(episode => [new NotedStage(episode, "a", _heard), new CheckPointStage(episode), new NotedStage(episode, "b", _heard)]);
    }

    private static async Task Start(EpisodeConfig story, int slice)
    {
        StoryManager.RunStory(story, slice);
        await Wait.Until(() => story.IsPlaying, Game.Running);
        await Fade.Hide(0);
    }

    /// <summary>
    /// A note already in the list ends the wait at once, so empty the list with Heard before
    /// waiting for a repeat.
    /// </summary>
    private Task Hear(string what) => Wait.Until(() => _heard.Contains(what), Game.Running);

    private string Heard()
    {
        var all = string.Join(", ", _heard);
        _heard.Clear();
        return all;
    }

    private sealed class JammedStage(EpisodeConfig episode, bool atOnce) : BaseStage(episode)
    {
        /// <summary>
        /// With atOnce the exception leaves Start before Follow is called; otherwise it arrives
        /// later, in the task that Follow was given.
        /// </summary>
        public override void Start() => Follow(atOnce ? throw new InvalidOperationException("Jammed") : Play());

        private async Task Play()
        {
            // Disposed as the exception passes, so that the block on input does not outlive the
            // failed stage.
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            await Wait.Seconds(0.2, Episode.WhileLoaded);
            throw new InvalidOperationException("Jammed");
        }
    }
}
