using Lumora.Data;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Which story the player means to play. None is played twice.</summary>
public static class StoryPlay
{
    /// <summary>The person whose next part is free, paid for or affordable. Of several, the first on the phone.</summary>
    public static PersonConfig? Teller => !ConstantsConfig.IsDefaultFlow ? null : PersonManager.PersonDatas
        .Where(static config => config.Person.IsUnlocked() && config.Person.FindNextStory() is { IsLevelReached: true } story
            && (story.IsPurchased || story.RequiredStars <= PlayerDataManager.Stars) && HasSomethingToWear(story))
        .MinBy(static config => config.GetSortingOrder());

    public static bool IsWorthTheWay(SensiblePlayer she) => !she.AwaitsContent && Teller != null;

    public static bool LacksStars => ConstantsConfig.IsLinearFlow ? MissionPlay.Lacks(Currency.Stars) : PersonManager.Persons.Any(static person =>
        person.IsUnlocked() && person.FindNextStory() is { IsLevelReached: true, IsPurchased: false } story && story.RequiredStars > PlayerDataManager.Stars);

    // Without an outfit the episode would send the player to the board, and back at once.
    private static bool HasSomethingToWear(EpisodeConfig story) => story.ChoiceSuitSkinDataset.Count == 0
        || story.ChoiceSuitSkinDataset.Any(static set => set.IsEpisodeFree || set.IsPurchased || (!set.IsEpisodeAd && set.EpisodePrice <= PlayerDataManager.Bucks));
}
