/*
 * Plays trial episodes made of outfit and option choices and checks how they are cut into slices,
 * how failure, restart and videos change the progress, and how scenes are loaded and replaced. A
 * test prepares a story from a string with one character per choice, O for an outfit, and optional
 * slice sizes, starts it, and follows TrialChoices until a question is open. Its Bar has a letter
 * per segment: g for a passed one, o for an open one and r for a failed one.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class ChoiceStageTests : EpisodeTest
{
    private static IEnumerable<(int Index, float X)> Row => TrialChoices.Options.Select(static option => (option.Data.Index, MathF.Round(option.LocalPosition.X, 3)));

    /// <summary>
    /// Sizes 2, 3 and 0 cut the seven choices into 0 to 1, 2 to 4 and 5 to 6, the zero taking the
    /// rest. A slice with a successor ends with the intro of the next choice, and that successor
    /// skips it; slice -1 is the whole list.
    /// </summary>
    [TestCase(-1, "Preload C0 C1 C2 C3 C4 C5 C6", 0)]
    [TestCase(0, "Preload C0 C1 Intro2", 0)]
    [TestCase(1, "Sliced2 Skipped2 C3 C4 Intro5", 1)]
    [TestCase(2, "Sliced5 Skipped5 C6", 4)]
    public void SlicesCutTheList(int slice, string stages, int green) => Run.Play(async () =>
    {
        var story = await Prepare("1231231", 2, 3, 0);
        ExpectedErrors.Add("no intro");
        await Start(story, slice);
        Assert.That(string.Join(' ', story.Stages.Where(static stage => stage is not CheckPointStage).Select(static stage => stage switch
        {
            PreloadSlicedEpisodeStage sliced => $"Sliced{sliced.Stage}",
            SkippedIntroChoiceStage choice => $"Skipped{choice.Index}",
            DefaultChoiceStage choice => $"C{choice.Index}",
            IntroOnlyChoiceStage intro => $"Intro{intro.Index}",
            _ => "Preload",
        })), Is.EqualTo(stages));
        await Until(static () => TrialChoices.IsAsking);
        // An option choice is worth three points, so seven make 21. An outfit choice adds none:
        // "O123" has a total of 9.
        Assert.That((TrialChoices.Bar, story.GetChoicesProgress().Total, Run.Errors.Count()), Is.EqualTo((new string('g', green).PadRight(7, 'o'), 21, slice == 2 ? 1 : 0)));
    });

    [Test]
    public void AWrongPickIsReplayedWithoutThatOptionAndFallingBackKeepsEarlierSlices() => Run.Play(async () =>
    {
        var story = await Prepare("O123", 2, 2);
        // The slice starts after the outfit choice, so the suit has to be set by hand here.
        NarrativeDataManager.SetSkinId(story, "Tennis");
        await Start(story, 1);
        await Until(static () => TrialChoices.IsAsking);
        Assert.That(SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit), Does.EndWith("Tennis"));
        Assert.That(Row, Is.EqualTo([(0, -5.05f), (1, 0f), (2, 5.05f)]));
        await Player.Pick(1);

        // Not awaited at once, because the red segment shows while the failure plays; afterwards
        // the segment is open again and the wrong option is gone.
        var failing = Fail(0);
        await Until(static () => TrialChoices.Bar == "ggr");
        await failing;
        Assert.That(TrialChoices.Bar, Is.EqualTo("ggo"));
        Assert.That(Row, Is.EqualTo([(1, -2.525f), (2, 2.525f)]));

        story.RestartStory();
        // The question from before the restart may still be open, so its end is awaited first;
        // else the next wait would return too early.
        await Until(static () => !TrialChoices.IsAsking);
        await Until(static () => TrialChoices.IsAsking);
        // The restart goes back to choice 2, where the slice begins, and keeps the one segment won
        // before it.
        Assert.That((TrialChoices.Bar, ((DefaultChoiceStage)story.StageController.CurrentStage).Index), Is.EqualTo(("goo", 2)));
        await Player.WinEpisode();
        Assert.That((TrialChoices.Bar, story.GetChoicesProgress()), Is.EqualTo(("ggg", (3, 9))));
    });

    [Test]
    public void TheThirdOptionCostsAWholeVideoAndARestrictedOneIsNotShown() => Run.Play(async () =>
    {
        var story = await Prepare("O1");
        ChoicesReplacementConfig.Instance.FromJson("""{ "_restrictedChoices": { "_dictionary": [["Trial", [{ "_stageIndex": 0, "_choices": [0] }]]] } }""");
        TrialAds.SwitchOn();
        Earn(50);
        await Start(story);
        await Player.TakeOutfit(0);
        await Player.Pick(1);
        await TrialAds.Leave(Player);
        await Until(static () => Scene.FindFirst<PopupMessage>() != null);
        Assert.That((TrialChoices.IsAsking, story.GetChoicesProgress()), Is.EqualTo((true, (0, 3))));

        await Wait.Seconds(0.5, Game.Running);
        await Player.Pick(1);
        await TrialAds.Watch(Player);
        await Until(static () => TrialChoices.Bar == "g");
        await Wait.Seconds(0.3, Game.Running);
        // Option 0 is restricted, so two options are left, and just the chosen one bears a visible
        // mark.
        Assert.That(TrialChoices.Options.Select(static option => option.Object.Find("Pop/Button/Face/Mark")!.Get<Image>()!.Color.A), Is.EqualTo([0, 1]));
    });

    [Test]
    public void TheSceneCanBeWoundForwardExceptWhileThePlayerChooses() => Run.Play(async () =>
    {
        var story = await Prepare("O12");
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind);
        Earn(50);
        await Start(story);
        await Player.TakeOutfit(0);
        await Until(IsOffered);
        await Until(static () => TrialChoices.IsAsking);
        Assert.That(IsOffered(), Is.False);
        await Player.Pick(1);
        // No wait here: the panel must be back as soon as the pick is made.
        Assert.That(IsOffered());
    });

    [Test]
    public void TheIntroWithWhichALaterSliceOpensCannotBeWoundForward() => Run.Play(async () =>
    {
        var story = await Prepare("O12", 2, 1);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind);
        await Start(story, slice: 1);
        await Until(static () => BasePage.IsOpened<EmptyPage>());
        var (start, wasOffered) = (Clock.Time, false);
        await Until(() =>
        {
            wasOffered |= IsOffered();
            return TrialChoices.IsAsking;
        });
        // More than a second must have passed, or the intro might not have played and the missing
        // offer would prove nothing.
        Assert.That((Clock.Time - start > 1, wasOffered), Is.EqualTo((true, false)));
    });

    [Test]
    public void MoreChoicesThanSegmentsAndAnEpisodeWithoutEnoughOutfitsPlayOn() => Run.Play(async () =>
    {
        var story = await Prepare("O" + new string('1', 11));
        Json.Overwrite(story, """{ "_choiceSuitSkinDataset": ["Looks/Sets/Tennis"] }""");
        ExpectedErrors.Add("1 outfits");
        await Start(story);
        await Player.WinEpisode();
        // Eleven option choices share a bar of ten segments, and the shortage of outfits is logged
        // once.
        Assert.That((TrialChoices.Bar, Run.Errors.Count()), Is.EqualTo((new string('g', 10), 1)));
    });

    [Test]
    public void AReplayBorrowsTheSceneAndAnotherEpisodeReplacesIt() => Run.Play(async () =>
    {
        var story = await Prepare("O1");
        await Start(story);
        await Until(static () => TrialChoices.OffersOutfits);
        var scene = story.SceneLoader!.Scene;
        await Start(story);
        Assert.That((story.SceneLoader!.Scene == scene, story.SceneLoader.WasLoadedBefore), Is.EqualTo((true, true)));
        await Until(static () => !TrialChoices.OffersOutfits);
        await Until(static () => TrialChoices.OffersOutfits);

        var other = TrialStory.FunRun("O2", "Other");
        await Start(other);
        await Until(() => other.SceneLoader!.IsLoaded);
        // The variable still holds its reference; a destroyed scene compares equal to null.
        Assert.That((scene == null, Scene.FindAll<BaseEpisodeScene>().Count()), Is.EqualTo((true, 1)));
    });

    [Test]
    public void ASceneThatFailsIsAskedForAgainAndOneThatComesTooLateGoesBack() => Run.Play(async () =>
    {
        var story = await Prepare("O1");
        Json.Overwrite(story, """{ "_sceneReference": "Sets/Cave/Set" }""");
        ExpectedErrors.Add("is no episode's scene");
        await Start(story);
        await Player.See("Retry");
        await Wait.Seconds(1, Game.Running);
        await Player.Tap("Retry");
        // The retry loads the same wrong reference, so a second error shows that it was really
        // tried.
        await Until(() => Run.Errors.Count() == 2);
        Assert.That(Scene.FindFirst<GroupParallaxElement>(), Is.Null);

        var late = new StorySceneLoader(new("Episodes/1_1/Scene"), story);
        var loading = late.Load(withInit: true);
        // Unloading before the load is done must cancel it. The test polls IsCompleted, because
        // awaiting a cancelled task throws.
        late.UnLoad();
        await Until(() => loading.IsCompleted);
        Assert.That((loading.IsCanceled, Scene.FindFirst<BaseEpisodeScene>() == null), Is.EqualTo((true, true)));
    });

    private static bool IsOffered() => Scene.FindFirst<SkipPanel>() != null;
}
