using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about chests in the flow with missions: the first chest waits below a bag that was won later.</summary>
public sealed class ChestLessonScene() : FreeLessonScene(TutorialId.LootBox)
{
    protected override void Build()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        base.Build();
    }

    protected override void Prepare()
    {
        TrialBoard.Save("c1 c1 . c3 (p2) . [c2]", "M4 c2 . . . [p1] [c1]");
        var gifts = GameService.MainGameContainer.TaskRewardsDataManager;
        foreach (var gift in (string[])["L1", "P1", "c3"])
            gifts.TryAddReward(TrialOrders.Token(gift));
    }
}
