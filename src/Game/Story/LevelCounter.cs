using Lumora.Data;

namespace Lumora.Story;

/// <summary>Gives the player's level during a story: the saved level, plus one for each story that was played inside the running one.</summary>
public static class LevelCounter
{
    private static int _subStoryCount;

    public static int Level => PlayerDataManager.Level + _subStoryCount;

    public static void AddSubStory() => _subStoryCount++;
    public static void ResetSubStory() => _subStoryCount = 0;
}
