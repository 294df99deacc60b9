using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Scenes.TrialOrders;

namespace Lumora.Scenes;

/// <summary>The merge page with orders of every shape. Merge the cups, collect, and tap the cushion.</summary>
public sealed class StripScene : TestScene
{
    private TaskGenerationSystemDataManager.TaskData _cups = null!, _cake = null!;

    protected override void Build()
    {
        Resources.Load<SceneObject>("UI/TopBar/MainTopBar")!.Copy();
        StartupManager.InitOnLoad();
        TopBarScene.UnlockAll();
        MainTopBar.ApplyInstantly();
        TrialBoard.Save("[c1] [p1] (c4) . . [a2] [a3]", "(p2) . c3 c3 p5 . (a1)", ". p3 . M5 . p6 p6", ". c1 c1 . a2 a2");
        Generator.DestroyAllSlots();
        Add("p3 c8", Pays(310, Currency.Bucks), person: TaskPerson.Brad);
        _cups = Add("c4 p5", Pays(3, Currency.Stars), person: TaskPerson.Afro_Girl);
        _cake = Add("p7", Pays(35, Currency.Bucks), Pays(3, "P2"), TaskPerson.Rich_Senior_Woman);
        Add("a3 c2 k4", Pays(12_345, Currency.Bucks), Pays(1, Currency.Stars), TaskPerson.Baron);
        Add("a5", Pays(2, "M3"), person: TaskPerson.Raccoon);
        BasePage.Open<MergePage>();
    }

    public override async Task Play(Player player)
    {
        await Wait.Seconds(1, Game.Running);
        await player.DragCell((2, 1), (3, 1));
        await player.Collect(_cups);
        await Wait.Seconds(2.5, Game.Running);
        Expect(PlayerDataManager.IsEnough(3, Currency.Stars), "the order has paid its stars");

        await player.DragCell((5, 2), (6, 2));
        await player.Collect(_cake);
        await Wait.Seconds(3, Game.Running);
        await player.Tap("TaskRewardsBlock");
        Expect(GameService.MainGameContainer.GameController!.Grid.FindAll(TokenType.Purse, 2) is [_], "one of the three purses lies on the board");
    }
}
