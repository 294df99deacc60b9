using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The stories with which the game begins, in the order of its list of lessons.</summary>
public static class Opening
{
    /// <summary>The story that will take the place of the next main page, or null.</summary>
    public static EpisodeConfig? Next => TutorialController.Runners.OfType<StoryTutorialRunner>()
        .FirstOrDefault(static part => !part.IsCompleted) is { IsSelfRun: true, Story: { } story } ? story : null;

    /// <summary>Loads what follows a part of the opening while that part plays, so that the loading screen between them is short.</summary>
    internal static async Task ReadOn(StoryTutorialRunner part)
    {
        if (TutorialController.Runners.SkipWhile(runner => runner != part).ElementAtOrDefault(1) is StoryTutorialRunner { Story: { } story })
            await story.ReadAhead();
        else if (Game.Current.Options.Gpu is not null)
            await Resources.ReadAhead([BasePage.TypePath[typeof(MainPage)]], static () => Wait.NextFrame(Game.Running));
    }
}
