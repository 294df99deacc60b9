namespace Lumora.Story;

/// <summary>Sets a scrolling part of the set in motion, or stops it.</summary>
public sealed class ObjectScrollerEpisodeEvent : BaseEpisodeEvent<ObjectScrollerEpisodeEvent.ObjectScrollerExecutionState>
{
    public sealed class ObjectScrollerExecutionState : EpisodeExecutionState
    {
        [Stored] private Vector2 _speed;
        [Stored] private float _tweenDuration;

        public Vector2 Speed => _speed;
        /// <summary>The seconds in which the part reaches its new speed. With 0 it has that speed at once.</summary>
        public float TweenDuration => _tweenDuration;
    }

    [Stored] private BaseScroller _scroller = null!;

    protected override void Execute(ObjectScrollerExecutionState entry)
    {
        if (entry.TweenDuration > 0)
            _scroller.TweenSpeed(entry.Speed, entry.TweenDuration);
        else
            _scroller.SetSpeed(entry.Speed);
    }
}
