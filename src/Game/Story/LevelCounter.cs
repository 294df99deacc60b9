using Lumora.Data;

namespace Lumora.Story;

/// <summary>The player's level, raised by one for each story played inside the running one.</summary>
public static class LevelCounter
{
    private static int _subStoryCount;

    public static int Level => PlayerDataManager.Level + _subStoryCount;

    public static void AddSubStory() => _subStoryCount++;
    public static void ResetSubStory() => _subStoryCount = 0;
}
