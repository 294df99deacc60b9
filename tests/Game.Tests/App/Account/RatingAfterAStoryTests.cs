/*
 * Leaves a story for the main menu, with or without a rating prompt falling due in it, and checks
 * that the popup opens only when due and that none remains available afterwards.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tests;

public class RatingAfterAStoryTests : EpisodeTest
{
    [Test]
    public void ADuePromptComesOnceTheWayHomeHasEnded([Values] bool isDue) => Run.Play(async () =>
    {
        await Start(await Prepare("1"));
        if (isDue)
            RateUsDataManager.RunTrigger("Moment");
        StoryManager.TransitionToMainMenu(byUser: true);
        await Until(static () => !StoryManager.IsRunning);
        await Reach<PhonePage>();
        await Wait.Seconds(2, Game.Running);
        Assert.That((BasePopup.IsOpen<RateUsPopup>(), RateUsDataManager.IsShowAvailable()), Is.EqualTo((isDue, false)));
    });
}
