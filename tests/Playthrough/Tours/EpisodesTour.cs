using Lumora.Data;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Every choice of every episode: the question, and what comes of each answer, the wrong ones first.</summary>
public static class EpisodesTour
{
    public const string Name = "Episodes";

    /// <summary>Seconds between the pictures of an answer.</summary>
    private const double Step = 2.5;
    /// <summary>Bucks for an outfit.</summary>
    private const int PocketMoney = 500;

    public static IEnumerable<EpisodeConfig> Episodes => EpisodeStorage.EpisodeList.Concat(EpisodeStorage.AdditionalStories).Where(static story => story.IsEpisode);

    private static bool IsOver => SensiblePlayer.Facing is not ChoicesPage || ChoicesScreen.IsAsking;

    public static async Task Show(Tour tour, EpisodeConfig episode)
    {
        var she = tour.She;
        PlayerDataManager.Receive(PocketMoney, Currency.Bucks, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.ApplyInstantly);
        StoryManager.RunStory(episode, -1);
        await SensiblePlayer.Await($"{episode.Id} does not begin", () => StoryManager.CurrentStory == episode);
        for (var choice = 1; await IsAsked(she); choice++)
        {
            var name = $"{Name}-{episode.Id}-{choice}";
            await Wait.Seconds(0.6, Game.Running);
            await tour.Take(name);
            // Only one winning answer can be seen in a run.
            var answers = ChoicesScreen.Options.Select(static option => option.Data).Where(static answer => !answer.IsAds).ToList();
            foreach (var index in answers.Where(static answer => !answer.IsCorrect).Append(answers.First(static answer => answer.IsCorrect)).Select(static answer => answer.Index))
            {
                if (!await IsAsked(she))
                    throw new Finding($"Choice {choice} of {episode.Id} is not asked again");
                var option = ChoicesScreen.Options.First(option => option.Data.Index == index);
                var outcome = option.Data.IsCorrect ? "right" : "wrong";
                await ChoicesScreen.Pick(she, option);
                for (var picture = 1; await GoesOn(); picture++)
                    await tour.Take($"{name}-{outcome}{index + 1}-{picture:00}");
            }
        }
    }

    /// <summary>She gets through chats, outfits and popups. False when the episode has ended instead.</summary>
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
