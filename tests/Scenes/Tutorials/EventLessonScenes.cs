/*
 * Sets up two events and follows their lessons from the main page. Prepare runs before that page
 * opens, the inherited Play carries out the gestures that each lesson shows, and the overrides
 * then wait for the popup or page where the player should end up.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The player's first bake-off: the way to the board, and what the baker wants there.</summary>
public sealed class BakeOffLessonScene() : HomeLessonScene(TutorialId.MergeChallengeStart, TutorialId.MergeChallenge)
{
    protected override void Prepare()
    {
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
        // The old slots go first, so that the four orders below don't join earlier ones.
        TrialOrders.Generator.DestroyAllSlots();
        foreach (var order in (string[])["c4 p5", "p3 c6", "c5 c5", "p4"])
            TrialOrders.Add(order);
        TrialBoard.Save("c1 p1 . c3 (p2) . [c2]", "M4 c2 . c1 . [p1] [c1]", ". p1 . . a2 c2 .");
        TrialBakeOff.Start();
    }

    public override async Task Play(Player player)
    {
        // Returns only after MergeChallengeStart and then MergeChallenge are completed, in that
        // order.
        await base.Play(player);
        await Wait.Until(static () => BasePopup.Top is MergeChallengeProgressPopup { ViewState: ViewState.Opened }, Game.Running);
    }
}

/// <summary>The player's first picnic.</summary>
public sealed class PicnicLessonScene() : HomeLessonScene(TutorialId.AdditionalGrid)
{
    protected override void Prepare()
    {
        TrialShop.Unlock();
        TrialPicnic.Start(takesAll: false);
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => BasePage.IsOpened<EventMergePage>(), Game.Running);
    }
}
