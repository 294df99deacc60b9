using Lumora.Data;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of every choice in every episode: the question, and what follows each answer, the wrong ones first.</summary>
public static class EpisodesTour
{
    public const string Name = "Episodes";

    /// <summary>The time between the pictures of an answer, in seconds.</summary>
    private const double Step = 2.5;
    /// <summary>The bucks that the player gets for an outfit.</summary>
    private const int PocketMoney = 500;

    /// <summary>All episodes with choices. Those in the house have none.</summary>
    public static IEnumerable<EpisodeConfig> Episodes => EpisodeStorage.EpisodeList.Concat(EpisodeStorage.AdditionalStories)
        .Where(static story => story.IsEpisode && story.SceneReference.IsValid);

    /// <summary>The number of answers in the episode that ran last.</summary>
    private static int Answers => EpisodeConfig.ChoicesStageDatas.Sum(static choice => choice.Choices.Length);
    private static bool IsOver => SensiblePlayer.Facing is not ChoicesPage || ChoicesScreen.IsAsking;

    /// <summary>Plays an episode until no answer is left, because a right one ends its choice. The videos themselves are skipped.</summary>
    public static async Task Show(Tour tour, EpisodeConfig episode)
    {
        DebugConfig.ShowReward = false;
        var seen = new HashSet<(int Choice, int Answer)>();
        do
        {
            await tour.GoHome();
            await PlayOnce(tour, episode, seen);
        }
        while (seen.Count < Answers);
    }

    private static async Task PlayOnce(Tour tour, EpisodeConfig episode, HashSet<(int Choice, int Answer)> seen)
    {
        var (she, seenBefore) = (tour.She, seen.Count);
        PlayerDataManager.Receive(PocketMoney, Currency.Bucks, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.ApplyInstantly);
        StoryManager.RunStory(episode, -1);
        await SensiblePlayer.Await($"{episode.Id} does not begin", () => StoryManager.CurrentStory == episode);
        while (await IsAsked(she))
        {
            var choice = episode.StageController.CurrentStage is IntroVipStage stage ? stage.Index : ((DefaultChoiceStage)episode.StageController.CurrentStage).Index;
            var name = $"{Name}-{episode.Id}-{choice}";
            if (!seen.Any(answer => answer.Choice == choice))
            {
                await Wait.Seconds(0.6, Game.Running);
                await tour.Take(name);
            }
            var option = ChoicesScreen.Options.Where(option => !seen.Contains((choice, option.Data.Index))).MinBy(static option => option.Data.IsCorrect)
                ?? ChoicesScreen.Options.First(static option => option.Data.IsCorrect);
            var answer = option.Data;
            var outcome = $"{(answer.IsAds ? "video" : answer.IsCorrect ? "right" : "wrong")}{answer.Index + 1}";
            await ChoicesScreen.Pick(she, option);
            if (seen.Add((choice, answer.Index)))
                for (var picture = 1; await GoesOn(); picture++)
                    await tour.Take($"{name}-{outcome}-{picture:00}");
        }
        if (seen.Count == seenBefore)
            throw new Finding($"{episode.Id} offers only {seen.Count} of its {Answers} answers");
    }

    /// <summary>Plays on through chats, outfits and popups until the next choice. False when the episode has ended instead.</summary>
    private static async Task<bool> IsAsked(SensiblePlayer she)
    {
        await she.PlayUntil(static () => ChoicesScreen.IsAsking || !StoryManager.IsRunning);
        return StoryManager.IsRunning;
    }

    private static async Task<bool> GoesOn()
    {
        var end = Clock.RealTime + Step;
        await Wait.Until(() => IsOver || Clock.RealTime > end, Game.Running);
        return !IsOver;
    }
}
