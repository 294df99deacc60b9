/*
 * Runs the two intro stories one after the other in a new game and prints, for each, its frame
 * times and texture memory. Both share one game, so the second starts with whatever textures the
 * first has left.
 */
using Engine;
using Lumora.Playthrough;
using Lumora.Story;

namespace Lumora.Benchmarks;

/// <summary>Times a new player's cartoons, with their cuts. What comes before the first picture lies behind the curtain.</summary>
internal static class CartoonPlay
{
    public static void Run()
    {
        using var game = new TimedGame(seed: 1);
        game.Play(SensiblePlayer.Look);
        Console.WriteLine($"Textures before: {game.TextureBytes / 1e6:0} MB");
        foreach (var story in new[] { EpisodeStorage.IntroCartoonStory1!, EpisodeStorage.IntroCartoonStory2! })
        {
            var most = 0L;
            game.Play(async () =>
            {
                StoryManager.RunStory(story, -1);
                await SensiblePlayer.Await($"{story.Id} does not begin", static () => StoryManager.IsRunning);
                // The loop's last part runs after the awaited frame, so the peak also covers the
                // frame in which the story ends.
                for (; StoryManager.IsRunning; most = Math.Max(most, game.TextureBytes))
                    await Wait.NextFrame(Game.Running);
                await Wait.RealSeconds(2, Game.Running);
            });
            Figures.Heading(story.Id);
            Figures.Frames("A frame outside the closed curtain, ms", game.Frames.FindAll(static frame => !frame.IsCovered), 33);
            // Covered frames are counted as sixtieths of a second: 90 of them print as 1.5 s.
            Console.WriteLine($"Closed curtain {game.Frames.Count(static frame => frame.IsCovered) / 60.0:0.0} s, textures at most {most / 1e6:0} MB, then {game.TextureBytes / 1e6:0}");
        }
    }
}
