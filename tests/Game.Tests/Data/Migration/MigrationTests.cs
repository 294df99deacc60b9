/*
 * Older saves are built by filling the managers' data by hand, then MigrationManager converts them
 * and the managers are asked what the player now has. Where a test calls Restart, what it reads
 * afterwards has to come from saved data and not from memory. A full start takes three steps,
 * bundled in the local Migrate; several tests call MigrationManager.Migrate alone, which converts
 * the records but leaves the migration due. Pie levels are written relative to the end of the
 * chain, so the expectations hold whatever its length.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>Tests the migration of records as older layouts and catalogues would have left them.</summary>
public class MigrationTests : BoardDataTest
{
    private static int Last => TokensConfig.GetMaxLevel(TokenType.Pie);
    /// <summary>
    /// Gives the level relative to Last and appends the custom data, so a reward one below the end
    /// with the data "!" reads "Pie:-1!".
    /// </summary>
    private static IEnumerable<string> Gifts => Main.TaskRewardsDataManager.Rewards.Select(static gift => $"{gift.TokenType}:{gift.TokenLevel - Last}{gift.CustomData}");

    /// <summary>
    /// Levels above the end are paid out by doubling: an uncovered Pie(2) gives 4 rewards of the
    /// last level, a stored Pie(1) gives 2, and Pie(9) gives 64 where doubling alone would reach
    /// 512. Bubbled tokens are not paid out and stay in their place.
    /// </summary>
    [Test]
    public void WhatLiesAboveTheEndOfItsChainBecomesAsMuchOfTheLastLevel()
    {
        Lay(Pie(2), Pie(2, new BubbleTokenModifier()), Pie(0), Pie(9));
        Store(Pie(1));
        Store(Pie(1, new BubbleTokenModifier()));
        Board.SaveState();
        Main.TaskRewardsDataManagerOld.Rewards.AddRange([new() { TokenType = TokenType.Pie, Level = Last + 1 }, new() { TokenType = TokenType.Pie, Level = Last - 1, CustomData = "!" }]);
        Main.TaskRewardsDataManagerOld.Save();

        // The second round migrates the result of the first and must change nothing: there are
        // still 4 + 64 + 2 + 3 = 73 rewards, not a second share.
        for (var start = 0; start < 2; start++)
        {
            Version.PreviousConfigVersion = "7";
            MigrationManager.Migrate();
            Assert.That(Board.GetTokens().Where(static token => token.Type == TokenType.Pie && token.J == 0).Select(static token => token.Level - Last), Is.EqualTo([-1, 0]));
            Assert.That(Board.StorageData.Tokens.Select(static cell => (cell.IndexInStorage, cell.Token.Level - Last)), Is.EqualTo([(0, 1)]));
            // The last three entries come from the old reward list: the one below the end keeps
            // its level and data, and the one at Last + 1 becomes two of the last level.
            Assert.That(Gifts, Is.EqualTo([.. Enumerable.Repeat("Pie:0", 4 + 64 + 2), "Pie:-1!", "Pie:0", "Pie:0"]));
            Restart();
        }
        Assert.That(Main.TaskRewardsDataManagerOld.Rewards, Is.Empty);
    }

    [Test]
    public void AChainThatTheCatalogueLacksStaysInTheRecords()
    {
        // First throws if the catalogue has levels for all types, so this test needs at least one
        // type without them.
        var gone = Enum.GetValues<TokenType>().First(static type => type != TokenType.Empty && TokensConfig.FindLevelsConfig(type) is null);
        Lay(new TokenData { Type = gone, Level = 2 });
        Store(new() { Type = gone, Level = 3 });
        Main.TaskRewardsDataManagerOld.Rewards.Add(new() { TokenType = gone, Level = 1 });
        MigrationManager.Migrate();
        Assert.That((Board.GetTokens()[0].Level, Board.StoredTokens.Single().Level, Main.TaskRewardsDataManagerOld.Rewards.Count, Gifts.Count()), Is.EqualTo((2, 3, 1, 0)));
    }

    /// <summary>
    /// The catalogue decides which state a token carries: the coffee machine loses its eater state
    /// and gets a parent state, and the pie loses its parent state. Bubble and ice are covers and
    /// stay.
    /// </summary>
    [Test]
    public void StatesFollowTheCatalogueAndCoversStay()
    {
        var empty = Token(TokenType.CoffeeMachine, 4);
        ((ParentTokenModifier)empty.Modifier!).ChargesLeft = 1;
        var boxed = new TokenData { Type = TokenType.CoffeeMachine, Level = 4, Modifiers = [new BubbleTokenModifier(), new EaterTokenModifier()] };
        Lay(empty, boxed, Token(TokenType.Pie, 2, new IceCubeTokenModifier()), Token(TokenType.Pie, 3, new ParentTokenModifier()));
        MigrationManager.Migrate();
        Assert.That(Board.GetTokens().Select(static token => string.Join(' ', token.Modifiers.Select(static state => state.GetType().Name))),
            Is.EqualTo(["ParentTokenModifier", "BubbleTokenModifier ParentTokenModifier", "IceCubeTokenModifier", ""]));
        // A state that already fits must not be created anew, or a nearly used up machine would
        // get its charges back.
        Assert.That(((ParentTokenModifier)empty.Modifier!).ChargesLeft, Is.EqualTo(1));
    }

    [Test]
    public void RoomsAndLooksThatLieInOneFileGetTheirOwn()
    {
        HouseDataManager.Instance.Data.RoomDatas[Room.Kitchen] = new() { IsUnlocked = true };
        HouseDataManager.Instance.Save();
        SkinDataManager.Instance.Data.SkinCategories.Add(new() { Category = SkinCategory.Hair, SelectedSkin = "Bob" });
        SkinDataManager.Instance.Save();
        // The first restart makes the migration work from the saved files, the second shows that
        // its result was saved too.
        Restart();
        MigrationManager.Migrate();
        Restart();
        Assert.That((HouseDataManager.IsRoomUnlocked(Room.Kitchen), SkinDataManager.IsSkinSelected(SkinCategory.Hair, "Bob")), Is.EqualTo((true, true)));
        Assert.That(HouseDataManager.Instance.Data.RoomDatas.Count + SkinDataManager.Instance.Data.SkinCategories.Count, Is.Zero);
    }

    /// <summary>
    /// The null entry makes the step of the looks throw. The completed story shows that another
    /// step still ran, and the version stays due so that the next start repeats the migration.
    /// </summary>
    [Test]
    public void AStepThatFailsIsTriedAgainAndHoldsUpNeitherTheOthersNorTheStart()
    {
        NarrativeDataManager.CompleteStory(EpisodeStorage.FindConfig("EpisodeStory_2_1")!);
        SkinDataManager.Instance.Data.SkinCategories.Add(null!);
        Migrate();
        Assert.That(Run.Errors.Single(), Does.Contain("[Migration] SkinDataManager.Migrate"));
        Assert.That(NarrativeDataManager.IsStoryCompleted("EpisodeDialogue_2_1"));
        Assert.That(IsDue);

        Restart();
        Migrate();
        Assert.That((Run.Errors.Any(), IsDue), Is.EqualTo((false, false)));
    }

    /// <summary>
    /// Stopping after the first of the three steps in the local Migrate must not record the new
    /// version.
    /// </summary>
    [Test]
    public void WhoClosesTheGameBeforeTheOrdersHadTheirShareMigratesAgain()
    {
        MigrationManager.Migrate();
        Restart();
        Assert.That(IsDue);
        Migrate();
        Assert.That(IsDue, Is.False);
    }

    [Test]
    public void ALostBoardLeavesTheAlbumItsFinds()
    {
        CollectionsDataManager.Instance.Data.SpawnedTokens.Add(new() { Type = TokenType.Pie, SpawnedLevels = [1, 2] });
        CollectionsDataManager.Instance.Save();
        Restart();
        MigrationManager.Migrate();
        Assert.That(CollectionsDataManager.SpawnedTokens[TokenType.Pie], Is.EquivalentTo([1, 2]));
    }

    /// <summary>Migrates the save of a player who has seen the opening and never played on the board.</summary>
    [Test]
    public void InTheFlowWithMissionsTheFirstLessonsAreStillTaughtAfterAnUpdate()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        TrialLessons.ForgetAll();
        foreach (var id in (TutorialId[])[TutorialId.IntroCartoonStory1, TutorialId.IntroCartoonStory2, TutorialId.EpisodeStory_0_2])
            TutorialDataManager.CompleteTutorialStep(id);
        MigrationManager.Migrate();
        // The three completed steps make the migration mark Bucks as completed too, while House
        // must stay open to be taught.
        Assert.That(TutorialDataManager.Instance.Data.CompletedTutorialSteps, Has.No.Member(TutorialId.House).And.Member(TutorialId.Bucks));
    }

    /// <summary>
    /// Reading this runs Version.Init first, so the answer reflects a fresh look at the versions.
    /// </summary>
    private static bool IsDue
    {
        get
        {
            Version.Init();
            return Version.PreviousConfigVersion != Version.CurrentConfigVersion;
        }
    }

    /// <summary>
    /// Runs the steps in the order of a start. Finish comes last because after it the migration no
    /// longer counts as due.
    /// </summary>
    private static void Migrate()
    {
        MigrationManager.Migrate();
        StartupManager.InitOnLoad();
        MigrationManager.Finish();
    }

    private static TokenData Pie(int above, BaseTokenModifier? cover = null) => new() { Type = TokenType.Pie, Level = Last + above, Modifiers = cover is null ? [] : [cover] };
}
