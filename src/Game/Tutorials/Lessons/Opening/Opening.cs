using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The stories that the game begins with, in the order of the game's list of lessons.</summary>
public static class Opening
{
    /// <summary>The one that takes the place of the next main page.</summary>
    public static EpisodeConfig? Next => TutorialController.Runners.OfType<StoryTutorialRunner>()
        .FirstOrDefault(static part => !part.IsCompleted) is { IsSelfRun: true, Story: { } story } ? story : null;

    /// <summary>While a story plays, what follows it is read, so that the curtain between them need not wait.</summary>
    internal static async Task ReadOn(StoryTutorialRunner part)
    {
        if (TutorialController.Runners.SkipWhile(runner => runner != part).ElementAtOrDefault(1) is StoryTutorialRunner { Story: { } story })
            await story.ReadAhead();
        else if (Game.Current.Options.Gpu is not null)
            await Resources.ReadAhead([BasePage.TypePath[typeof(MainPage)]], static () => Wait.NextFrame(Game.Running));
    }
}
