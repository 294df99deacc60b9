using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A list from top to bottom that can scroll to an element by itself. Nothing can be touched until it is there.</summary>
public class ScrollableListView : VerticalListView
{
    private const int BlockerLayer = 13;
    private const float ShortestTime = 0.25f;
    /// <summary>An element that is nearer to its place than this, in units, counts as being there already.</summary>
    private const float ShortestWay = 0.1f;

    private Tween? _tween;

    /// <param name="onComplete">Not called when there is no such element, or when something else moves the list meanwhile.</param>
    public Task DoShow(int index, AnchorPosition anchorPosition, float duration, Ease ease, Action? onComplete = null) =>
        (uint)index < (uint)Count ? Scroll(GetNewPosition(index, anchorPosition), duration, ease, onComplete) : Task.CompletedTask;

    /// <summary>Scrolls to an element. A longer way takes more time, up to <paramref name="maxDuration"/> in seconds.</summary>
    public Task DoCalculatedShow(int index, AnchorPosition anchorPosition, float maxDuration, Ease ease, Action? onComplete = null)
    {
        if ((uint)index >= (uint)Count)
            return Task.CompletedTask;
        var target = GetNewPosition(index, anchorPosition);
        var time = MathF.Sqrt(0.1f * Vector3.Distance(Container.LocalPosition, target));
        return Scroll(target, time < ShortestTime ? ShortestTime : MathF.Min(time, maxDuration), ease, onComplete);
    }

    public Task Scroll(Vector3 position, float duration, Ease ease, Action? onComplete = null) =>
        MoveContainer(PositionHandle(position), duration, ease, onComplete).DoneWith(Alive);

    /// <summary>Returns where the container stands when the element is at the anchor, or as near to it as the list goes.</summary>
    public Vector3 GetNewPosition(int index, AnchorPosition anchorPosition) => ContainerPositionFor(index, anchorPosition);

    public override void Show(int index, AnchorPosition anchorPosition)
    {
        _tween?.Kill();
        base.Show(index, anchorPosition);
    }

    public override void Clear()
    {
        _tween?.Kill();
        base.Clear();
    }

    /// <summary>Puts all elements in their places again, after some have changed their size.</summary>
    public void RecalculatePositions()
    {
        var y = MaxY - TopIndent;
        foreach (var item in Items)
        {
            var half = item.Height / 2;
            var place = y - half;
            if (item == FloatingElement)
                FloatingElementPositionOffset = FloatingElementPositionOffset with { Y = -place };
            else
                item.LocalPosition = item.LocalPosition with { Y = place };
            y = place - half - Space;
        }
    }

    /// <summary>Returns the first element whose middle lies between two heights of the screen, of which 0 is the lower edge, or -1.</summary>
    public int GetNearestItemIndex(float minScreenPointY, float maxScreenPointY)
    {
        for (var i = 0; i < Count; i++)
        {
            var place = Items[i].Position;
            // A popup that is not on screen yet is measured where it will be.
            if (place.X > View.Parking.X / 2)
                place -= View.Parking;
            var height = CameraManager.GetCamera(Items[i].Object, true)!.WorldToViewport(place).Y;
            if (height >= minScreenPointY && height < maxScreenPointY)
                return i;
        }
        return -1;
    }

    private async Task MoveContainer(Vector3 target, float duration, Ease ease, Action? onComplete)
    {
        using var input = new BlockerScope(BlockerLayer, true);
        StopScrolling();
        var way = target - Container.LocalPosition;
        if ((way.Y > 0 && BottomLimitReached) || (way.Y < 0 && TopLimitReached) || way.Length() < ShortestWay)
        {
            onComplete?.Invoke();
            return;
        }
        _tween?.Kill();
        _tween = Container.MoveLocalTo(target, duration).With(ease);
        if (await _tween.Ended(Alive))
            onComplete?.Invoke();
    }
}
