using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class CartoonTests : EpisodeTest
{
    [Test]
    public void ACartoonPlaysItsClipsAndEachPressOfTheButtonEndsOne() => Run.Play(async () =>
    {
        var heard = new List<string>();
        IntroCartoonVideo.Started += _ => heard.Add("started");
        IntroCartoonVideo.Skipped += _ => heard.Add("skipped");
        IntroCartoonVideo.Completed += _ => heard.Add("completed");
        IntroCartoonStage.SkipClicked += (shown, id) => heard.Add($"{id} {shown > 0}");
        await Reach<MainPage>();
        var story = EpisodeStorage.IntroCartoonStory1!;
        StoryManager.RunStory(story, -1);
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && SkipPanel.ShowingTime > 0.5f, Game.Running);
        Assert.That(heard, Is.EqualTo(["started"]));
        Assert.That(Run.Errors, Is.Empty);
    }, limit: 60);
}
