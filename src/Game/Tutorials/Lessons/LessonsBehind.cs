using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// Records lessons that the player no longer needs, judged by other saved data. Old or damaged saves have no record of some lessons, and a
/// new version would take back all orders that wait for these.
/// </summary>
public static class LessonsBehind
{
    /// <param name="IsBehind">Whether saved data show that the player is past these lessons.</param>
    /// <param name="AskedOnce">Whether the proof counts only at a save's first start with this lesson, because its fact can come true before the
    /// lesson has been taught.</param>
    /// <param name="Lessons">The lessons that are recorded together.</param>
    public readonly record struct Proof(Func<bool> IsBehind, bool AskedOnce, params TutorialId[] Lessons)
    {
        public bool IsDue => Lessons.Any(static id => !TutorialDataManager.IsTutorialStepCompleted(id)) && !(AskedOnce && TutorialDataManager.HasKey(Key));
        public string Key => $"Asked{(int)Lessons[0]}";
    }

    /// <summary>
    /// For each lesson, how saved data prove that the player is past it. Lessons that are short enough to be taught to everybody are left out.
    /// </summary>
    public static List<Proof> Proofs { get; } =
    [
        new(static () => GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall() > 0, AskedOnce: false,
            TutorialId.Intro, TutorialId.Greeting, TutorialId.IntroCartoonStory1, TutorialId.EpisodeStory_0_2, TutorialId.EpisodeStory_0_1, TutorialId.IntroCartoonStory2),
        new(static () => HasHad(TokenType.CoffeeMachine, 4), AskedOnce: false, TutorialId.Merge),
        new(static () => GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall() >= 3, AskedOnce: false, TutorialId.House, TutorialId.Bucks),
        new(static () => GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall() >= 5, AskedOnce: false, TutorialId.HouseMerge),
        new(static () => HouseDataManager.GetCompletedTasksCount(Room.Hall) > 0, AskedOnce: false, TutorialId.Navigation, TutorialId.Decor),
        new(static () => PlayerDataManager.Level >= 2, AskedOnce: false, TutorialId.Gems),
        new(static () => NarrativeDataManager.IsStoryCompleted("EpisodeStory_1_1"), AskedOnce: false, TutorialId.Park1, TutorialId.Chat, TutorialId.Bucks, TutorialId.Gems),
        new(static () => NarrativeDataManager.IsStoryCompleted("EpisodeStory_1_2"), AskedOnce: false, TutorialId.Park2, TutorialId.Chat, TutorialId.Gems),
        new(static () => HasHad(TokenType.ShoppingBag, 4), AskedOnce: true, TutorialId.SecondParent),
        new(static () => HasHad(TokenType.Purse, 5), AskedOnce: true, TutorialId.UpgradeParent),
        // Older versions paid this reward in the middle of the Hall.
        new(static () => HouseDataManager.IsRewardCollected(Room.Hall, "Hall-Generator"), AskedOnce: false, TutorialId.NewPurseParentPiece),
        new(static () => HasHad(TokenType.Toaster, 4), AskedOnce: true, TutorialId.AutoParent),
        new(static () => Room.LivingRoom.IsUnlocked(), AskedOnce: true, TutorialId.MergeStorage),
        new(static () => HasHad(TokenType.Recycler, 1), AskedOnce: true, TutorialId.TokenRecycler),
        new(static () => TokensConfig.Lockers.Any(static area => GameService.MainGameContainer.MergeDataManager.IsGridUnlocked(area.Room)), AskedOnce: true, TutorialId.MergeBoxesUnLock),
        // A chest that is counting down would be closed again until its lesson.
        new(static () => HasHad(TokenType.LootBox), AskedOnce: true, TutorialId.LootBox),
        new(static () => PlayerDataManager.Level >= 4, AskedOnce: true, TutorialId.Bubble, TutorialId.Gems),
        new(static () => HasHad(TokenType.CheckmarkFirework) || HasHad(TokenType.LevelDownFirework), AskedOnce: true, TutorialId.FireworkBubble),
        new(static () => PlayerDataManager.Level >= 6, AskedOnce: true, TutorialId.MergeDailyTask),
        // The player keeps the sort button and the counter of gems.
        new(static () => GameService.MainGameContainer.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall() > 0, AskedOnce: true, TutorialId.FieldSorting, TutorialId.Gems),
        new(static () => HasHad(TokenType.CoffeeMachine, 5), AskedOnce: false, TutorialId.Merge_3),
        new(static () => NarrativeDataManager.IsStoryCompleted("EpisodeStory_1_2"), AskedOnce: false, TutorialId.NewContact),
        new(static () => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Look), AskedOnce: true, TutorialId.Skins),
        new(static () => PlayerDataManager.Level >= 3, AskedOnce: true, TutorialId.Parent),
        new(static () => HasHad(TokenType.DailyMergePowerUpBox), AskedOnce: true, TutorialId.PowerupBubble),
        new(static () => HasHad(TokenType.EspressoMachine), AskedOnce: true, TutorialId.CoffeeMachine),
        new(static () => HasHad(TokenType.CoffeeBeans), AskedOnce: true, TutorialId.CoffeeBeans),
        new(static () => ShopDataManager.GetPurchaseData(ShopCategoryType.Boosters) is not null, AskedOnce: true, TutorialId.ShopBoosters),
        // The Lantern Club would close until its lesson. The player may have lanterns, since they also come from the board.
        new(static () => BattlePassDataManager.CurrentProgress > 0, AskedOnce: true, TutorialId.BattlePass),
        // The player is in the middle of the event.
        new(static () => MergeChallengeDataManager.IsStartScreenShown, AskedOnce: true, TutorialId.MergeChallengeStart, TutorialId.MergeChallenge),
        new(static () => AdditionalGridEventDataManager.IsStartScreenSeen, AskedOnce: true, TutorialId.AdditionalGrid),
        // The butterflies are already on the order strip, and the last place in the cup may still have to be paid.
        new(static () => MergeCatchEventDataManager.Window is not null, AskedOnce: true, TutorialId.ButterflyEvent, TutorialId.ButterflyEventLeaderboard),
        new(static () => ChampionsCupEventDataManager.LastEndDate > DateTime.MinValue, AskedOnce: true, TutorialId.ChampionsCupEvent),
    ];

    /// <summary>Records all lessons that the player is proved to be past. It runs at every start, before anything waits for a lesson.</summary>
    public static void Record()
    {
        foreach (var proof in Proofs.FindAll(static proof => proof.IsDue))
        {
            if (proof.IsBehind())
                Complete(proof.Lessons);
            if (proof.AskedOnce)
                TutorialDataManager.AddKey(proof.Key);
        }

        List<TutorialRunner> lessons = [.. GameConfig.GetTutorialRunners()];
        // An entry of the order strip that has come proves the lesson for which it waits, even if it waits only since this version.
        foreach (var (id, entry) in TaskSlotsTriggersConfig.TriggerActions)
            if (TriggerActionsDataManager.HasFired(id))
                foreach (var awaited in entry.TriggerDatas.OfType<TutorialCompleteTriggerData>())
                    Complete(lessons.FirstOrDefault(lesson => lesson.Id == awaited.Id)?.Teaches ?? [awaited.Id]);
        // If a lesson that waits for the one before it is recorded, the player is past all lessons before it in the list.
        var last = lessons.FindLastIndex(static lesson => lesson is TutorialRunnerWithDependency && TutorialDataManager.IsTutorialStepCompleted(lesson.Id));
        foreach (var lesson in lessons[..Math.Max(last, 0)])
            Complete(lesson.Teaches);
        // In the other flows this lesson may have been learned in the default flow, where it has other further ids, or been recorded before its end.
        if (last >= 0 && !ConstantsConfig.IsDefaultFlow)
            Complete(lessons[last].Teaches);
    }

    private static void Complete(IEnumerable<TutorialId> lessons)
    {
        foreach (var id in lessons.Where(static id => !TutorialDataManager.IsTutorialStepCompleted(id)))
            TutorialDataManager.CompleteTutorialStep(id);
    }

    private static bool HasHad(TokenType type) => Enumerable.Range(1, TokensConfig.GetMaxLevel(type)).Any(level => HasHad(type, level));
    private static bool HasHad(TokenType type, int level) => GameService.MainGameContainer.MergeDataManager.IsTokenUnlocked(type, level);
}
