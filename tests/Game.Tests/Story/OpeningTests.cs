/*
 * Tests the episodes of the opening from their stage lists to the finished ride or party. The
 * first tests build stages from the stored lists, once with the right data and once with data that
 * is missing or of the wrong kind. The later ones play an episode from home, fail on the way, win
 * and leave, and then look at what the player has gained.
 */
using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class OpeningTests : EpisodeTest
{
    /// <summary>
    /// Read inside the event handlers, so it tells what was on the screen at the moment of the
    /// event.
    /// </summary>
    private static string Told => (BasePage.IsOpened<EmptyPage>() ? "empty page, " : "") + (Scene.FindFirst<Blocker>() != null ? "blocked" : "free");

    /// <summary>
    /// Numbers are the indexes of choice stages, other stages appear by type name. Only the three
    /// choices count for the progress bar here, although the list has seven stages.
    /// </summary>
    [TestCase("0_1", "IntroStage0 PickOutfitStage CheckPointStage 1 2 3 IntroStage4", 3)]
    [TestCase("0_1_1", "IntroStage0 PickOutfitStage", 0)]
    [TestCase("0_1_2", "1 2 3 IntroStage4", 3)]
    [TestCase("0_2", "1 2", 2)]
    [TestCase("0_3", "1 2", 2)]
    public void AListHoldsItsStagesAndNothingElse(string name, string expected, int steps)
    {
        var (story, stages) = (Resources.Load<EpisodeConfig>($"Stories/EpisodeStory_{name}")!, new List<IStage>());
        // The data is handed over in the order of the references, since stages find theirs by
        // position.
        Resources.Load<CustomStoryStages>($"Stories/Opening/Stages_{name}")!
            .InitStages(story, stages, [.. story.DataReferences.Select(static data => Addressables.Load<BaseStageData>(data.Id).Result)]);
        Assert.That(string.Join(' ', stages.Select(static stage => stage switch
        {
            DefaultChoiceStage choice => $"{choice.Index}",
            IntroVipStage choice => $"{choice.Index}",
            _ => stage.GetType().Name,
        })), Is.EqualTo(expected));
        Assert.That(stages.Count(static stage => stage.IsInProgressBar), Is.EqualTo(steps));
    }

    /// <summary>
    /// The list of 0_2 needs two pieces of data. With one given, position 1 is empty; in the next
    /// case position 0 holds data of another kind.
    /// </summary>
    [TestCase("""["Episodes/0_2/Choice1"]""", "position 1")]
    [TestCase("""["MiniGames/PickOutfit/PartyStage", "Episodes/0_2/Choice1"]""", "position 0")]
    public void AListThatLacksItsDataLeadsHome(string datas, string fault) => Run.Play(async () =>
    {
        ExpectedErrors.Add(fault);
        await ReachHome();
        var story = new EpisodeConfig();
        Json.Overwrite(story, $$"""{ "_id": "Trial", "_sceneReference": "Episodes/0_2/Scene", "_dataReferences": {{datas}}, "_customStoryStages": "Stories/Opening/Stages_0_2" }""");
        StoryManager.RunStory(story, -1);
        // The fault shows up only while the story is loading, so leaving must wait for it.
        await Until(() => Run.Errors.Any());
        await Leave();
        // Single also proves that the fault is reported once and brings no further errors with it.
        Assert.That(Run.Errors.Single(), Does.Contain("Trial").And.Contain(fault));
    });

    [TestCase(true, "Blouse")]
    [TestCase(false, "Polka")]
    public void ThePartyGivesHerTheLooksAndANewPlayerWakesUpInHerOwn(bool isNew, string wears) => Run.Play(async () =>
    {
        var heard = new List<string>();
        // The handlers are attached before the episode starts, because the intro is over by the
        // time BeginDressing returns.
        IntroStage0.IntroStarted += () => heard.Add($"begins, {Told}");
        IntroStage0.IntroEnded += () => heard.Add($"ends, {Told}");
        await ReachHome();
        // Without this step the player counts as still being in the opening, which decides what
        // she wears afterwards.
        if (isNew)
            TutorialDataManager.RemoveTutorialStep(TutorialId.IntroCartoonStory2);
        await Start(EpisodeStorage.Episode_0_1!);
        var game = await Player.BeginDressing();
        Assert.That(heard, Is.EqualTo(["begins, empty page, free", "ends, empty page, blocked"]));
        foreach (var look in (int[])[1, 2, 1])
            await Player.PickLook(game, look);
        await Player.Tap("Done");
        await Until(static () => TrialChoices.IsAsking);
        await Fail(0);
        await Player.WinEpisode();
        await Leave();
        // The looks are hers in both cases. Only the suit she wears at the end differs.
        Assert.That(IsHers("Head/Hairstyles/Bun") && IsHers("Costumes/Polka"));
        Assert.That(SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit), Does.EndWith(wears));
    }, limit: 300);

    [TestCase("0_2")]
    [TestCase("0_3")]
    public void ACarIsRiddenToTheEndThroughItsMishaps(string name) => Run.Play(async () =>
    {
        await ReachHome();
        var story = Resources.Load<EpisodeConfig>($"Stories/EpisodeStory_{name}")!;
        await Start(story);
        await Until(static () => TrialChoices.IsAsking);
        await Fail(0);
        await Player.Pick(0);
        await Until(static () => TrialChoices.IsAsking);
        // The second question is failed as well, so the bar is read after one choice won and one
        // mishap.
        await Fail(0);
        Assert.That(TrialChoices.Bar, Is.EqualTo("go"));
        await Player.WinEpisode();
        await Leave();
        Assert.That(story.IsFinishedOnce);
    }, limit: 300);

    /// <summary>
    /// A name the storage does not know counts as not owned instead of throwing.
    /// </summary>
    private static bool IsHers(string skin) => SkinStorage.FindSkin(skin) is { } item && SkinDataManager.IsSkinPurchased(item.Category, skin);
}
