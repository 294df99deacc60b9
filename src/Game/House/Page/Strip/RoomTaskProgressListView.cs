/*
 * Scrolls smoothly to a reward, and hands its items back to the pool when cleared.
 */
namespace Lumora.House;

/// <summary>The row of a room's rewards. Its items come from the <see cref="UIPool"/>.</summary>
public sealed class RoomTaskProgressListView : HorizontalListView
{
    private const float ScrollTime = 0.5f;

    public Task DoShow(int index, AnchorPosition anchorPosition)
    {
        // The unsigned comparison also rejects negative indexes, since -1 turns into a huge
        // number.
        if ((uint)index >= (uint)Count)
            return Task.CompletedTask;
        // Earlier movement must stop first, or it would pull the container against the new tween.
        ForgetMovement();
        Container.KillTweens();
        return Container.MoveLocalTo(ContainerPositionFor(index, anchorPosition), ScrollTime).With(Eases.InOutSine).Ended(Game.Running);
    }

    public override void Clear()
    {
        foreach (var item in Items)
            UIPool.Release(item);
        // Emptied before the base call, which thus finds no item that the pool already owns.
        Items.Clear();
        base.Clear();
    }
}
