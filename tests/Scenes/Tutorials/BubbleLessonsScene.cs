using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lessons about bubbles, with two on the board. The firework's is taught first, and an order waits for what is in the other.</summary>
public sealed class BubbleLessonsScene() : FreeLessonScene(TutorialId.FireworkBubble, TutorialId.Bubble)
{
    protected override void Prepare()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Gems);
        PlayerDataManager.Set(5, Currency.Gems, CurrencyBarUpdateType.None);
        TrialOrders.Generator.DestroyAllSlots();
        TrialOrders.Add("c7 p3");
        TrialBoard.Save("c1 c1 . c3 (p2) . [c2]", "M4 c2 . {c5} . [p1] [c1]", ". p1 . . . c2 .", ". . c4 . {CheckmarkFirework1} . .");
    }
}
