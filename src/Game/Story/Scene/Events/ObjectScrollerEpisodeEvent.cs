namespace Lumora.Story;

/// <summary>Sets a part of the set going, or stops it.</summary>
public sealed class ObjectScrollerEpisodeEvent : BaseEpisodeEvent<ObjectScrollerEpisodeEvent.ObjectScrollerExecutionState>
{
    public sealed class ObjectScrollerExecutionState : EpisodeExecutionState
    {
        [Stored] private Vector2 _speed;
        [Stored] private float _tweenDuration;

        public Vector2 Speed => _speed;
        /// <summary>With 0 it has its new speed at once.</summary>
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
