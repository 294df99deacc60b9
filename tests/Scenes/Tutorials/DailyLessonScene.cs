using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about the daily challenge, when the first one begins.</summary>
public sealed class DailyLessonScene() : FreeLessonScene(TutorialId.MergeDailyTask)
{
    protected override void Prepare()
    {
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
        TrialOrders.Generator.DestroyAllSlots();
        foreach (var order in (string[])["c4 p5", "p3 c6", "c5 c5", "p4"])
            TrialOrders.Add(order);
        TrialBoard.Save("c1 p1 . c3 (p2) . [c2]", "M4 c2 . c1 . [p1] [c1]", ". p1 . . a2 c2 .");
    }
}
