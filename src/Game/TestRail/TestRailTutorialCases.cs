namespace Lumora.TestRail;

/// <summary>Lists which test case covers which lesson.</summary>
public static class TestRailTutorialCases
{
    /// <summary>The test cases by the class names of the lessons' runners.</summary>
    public static readonly IReadOnlyDictionary<string, string> Cases = new Dictionary<string, string>
    {
        ["IntroCartoonStory1TutorialRunner"] = "434734",
        ["MergeTutorialRunner_V2"] = "434735",
        ["EpisodeStory_0_2TutorialRunner"] = "434736",
        ["Merge_2"] = "434737",
        ["EpisodeStory_0_1_1TutorialRunner"] = "434738",
        ["EpisodeStory_0_1_2TutorialRunner"] = "434739",
        ["IntroCartoonStory2TutorialRunner"] = "434740",
        ["HouseTutorialRunner"] = "434741",
        ["Merge_3"] = "434742",
        ["Merge_3_CompeteTasks"] = "434743",
        ["DecorTutorialRunner"] = "434744",
        ["Park1TutorialRunner_NoHardStart"] = "434745",
        ["TikTokGameTutorialRunner"] = "434746",
        ["SkinsTutorialRunner"] = "434747",
        ["MergeStorageTutorialRunner"] = "434748",
        ["ParentTutorialRunner"] = "434749",
        ["BubbleTutorialRunner"] = "434750",
        ["NoEnergyTutorialRunner"] = "434751",
        ["LootBoxTutorialRunner"] = "434752",
        ["MergeParentTutorialRunner"] = "434753",
        ["MergeBoxesUnlockTutorialRunner"] = "434754",
        ["NewParentPieceTutorialRunner"] = "434755",
        ["CoffeeBeanTutorialRunner"] = "434756",
        ["CoffeeMachineTutorialRunner"] = "434757",
        ["AutoParentTutorialRunner"] = "434758",
        ["DailyTaskRunner"] = "434759",
        ["FireworkBubbleTutorialRunner"] = "434760",
        ["PowerupBubbleTutorialRunner"] = "434761",
    };

    /// <summary>Returns the test case of a lesson, or null if it has none.</summary>
    public static string? GetCaseId(string runnerName) => Cases.GetValueOrDefault(runnerName);
}
