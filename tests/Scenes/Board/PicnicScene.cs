using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>The beach picnic from its first minute on: she taps the grill, merges two mushrooms, and Baron gets his pepper.</summary>
public sealed class PicnicScene : TestScene
{
    private static GameController Board => AdditionalGridEventDataManager.GameContainer!.GameController!;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EventMergePage>() && !BasePage.OpenInProgress, Game.Running);
        await player.TapCell(3, 4);
        await player.TapCell(3, 4);
        await Wait.Seconds(1, Game.Running);
        var mushrooms = Board.Grid.FindAll(TokenType.GrilledVegies, 1).FindAll(static holder => holder.TokenData.Modifier is null);
        Expect(mushrooms.Count == 2, "one more mushroom");
        await player.DragCell((mushrooms[0].I, mushrooms[0].J), (mushrooms[1].I, mushrooms[1].J));
        await player.Collect(TrialOrders.Generator.GetSlot("BaronsSlot")!.TaskData!);
        await Wait.Until(static () => AdditionalGridEventDataManager.CurrentLevel == 2, Game.Running);
        await Wait.Seconds(3, Game.Running);
        Expect(Board.At(0, 7).TokenData.Modifier is not PlayerLevelLockTokenModifier, "the next row has opened");
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(PicnicStart)).Add<PicnicStart>();
}

public sealed class PicnicStart : ShortStart
{
    protected override void Begin()
    {
        TrialShop.Unlock();
        TrialPicnic.Start();
        TransitionManager.OpenPage<EventMergePage>();
    }
}
