using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tutorials;

internal static class StoryLessons
{
    /// <summary>
    /// Keeps the player in the lesson's story until its end. If the story breaks off, the lesson ends too: nothing that it waits for would
    /// come, and nothing would be saved.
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

        // Saving here means that closing the game during the celebration does not lose the completed episode.
        static void OnCompleted(EpisodeConfig story) => BaseDataManager.SaveRestricted();
        void OnLeft(EpisodeConfig story, bool byUser) => TutorialController.GiveUp(lesson);
    }
}
