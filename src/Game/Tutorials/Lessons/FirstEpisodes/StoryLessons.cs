using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tutorials;

internal static class StoryLessons
{
    /// <summary>
    /// From here on the lesson leads through a story, out of which no way leads before its end. If the story breaks off, so does the
    /// lesson: nothing that it waits for would come, while nothing is saved.
    /// </summary>
    public static void StayInStory(this TutorialRunner lesson)
    {
        StoryManager.IsExitAllowed = false;
        StoryManager.Left += OnLeft;
        EpisodeConfig.StaticCompleted += OnCompleted;
        lesson.WhileRunning.Register(() =>
        {
            StoryManager.IsExitAllowed = true;
            StoryManager.Left -= OnLeft;
            EpisodeConfig.StaticCompleted -= OnCompleted;
        });

        // Who closes the game at the celebration has played the episode.
        static void OnCompleted(EpisodeConfig story) => BaseDataManager.SaveRestricted();
        void OnLeft(EpisodeConfig story, bool byUser) => TutorialController.GiveUp(lesson);
    }
}
