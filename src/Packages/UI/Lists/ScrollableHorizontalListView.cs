using Engine;

namespace Velmoran.UI;

/// <summary>A list from left to right that can scroll to an element by itself.</summary>
public class ScrollableHorizontalListView : HorizontalListView
{
    private const int BlockerLayer = 13;

    /// <summary>Scrolls to an element. Nothing can be touched until it is there.</summary>
    public Task DoShow(int index, AnchorPosition anchorPosition, float duration, Ease ease) =>
        (uint)index < (uint)Count ? Scroll(index, anchorPosition, duration, ease).DoneWith(Alive) : Task.CompletedTask;

    private async Task Scroll(int index, AnchorPosition anchorPosition, float duration, Ease ease)
    {
        using var input = new BlockerScope(BlockerLayer, true);
        var target = ContainerPositionFor(index, anchorPosition);
        IsPressed = false;
        ForgetMovement();
        await Container.MoveLocalTo(target, duration).With(ease).Ended(Alive);
    }
}
