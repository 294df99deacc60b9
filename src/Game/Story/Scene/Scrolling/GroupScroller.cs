/*
 * Copies its own speed and time scale to the scrollers in its list every frame, and also at once
 * in SetSpeed and at each update of its tween.
 */
namespace Lumora.Story;

/// <summary>Gives several scrollers one speed and one time scale.</summary>
public sealed class GroupScroller : BaseScroller
{
    [Stored] private List<BaseScroller> _scrollers = [];

    public override void SetSpeed(Vector2 speed)
    {
        base.SetSpeed(speed);
        HandOn();
    }

    public override Tween TweenSpeed(Vector2 speed, float duration)
    {
        // A scroller's own tween would write its speed against the group's.
        foreach (var scroller in _scrollers)
            scroller.Tween?.Kill();
        return base.TweenSpeed(speed, duration).OnUpdate(HandOn);
    }

    protected override void OnUpdate() => HandOn();

    private void HandOn()
    {
        foreach (var scroller in _scrollers)
        {
            scroller.CurrentTimeScale = CurrentTimeScale;
            scroller.SetSpeed(BaseSpeed);
        }
    }
}
