using Lumora.Data;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Which story she means to play. She replays none.</summary>
public static class StoryPlay
{
    /// <summary>The first episodes have no free outfit. With less she would be sent to the board, and come straight back.</summary>
    private const int OutfitMoney = 50;

    /// <summary>Whose next part is free, bought or within her means; of several, the first on the phone.</summary>
    public static PersonConfig? Teller => !ConstantsConfig.IsDefaultFlow ? null : PersonManager.PersonDatas
        .Where(static config => config.Person.IsUnlocked() && config.Person.FindNextStory() is { IsLevelReached: true } story
            && (story.IsPurchased || story.RequiredStars <= PlayerDataManager.Stars) && (!story.IsEpisode || PlayerDataManager.Bucks >= OutfitMoney))
        .MinBy(static config => config.GetSortingOrder());

    public static bool IsWorthTheWay => Teller != null;

    public static bool LacksStars => PersonManager.Persons.Any(static person =>
        person.IsUnlocked() && person.FindNextStory() is { IsLevelReached: true, IsPurchased: false } story && story.RequiredStars > PlayerDataManager.Stars);
}
