namespace Lumora.Events;

/// <summary>
/// The butterfly that sits on a token. When caught it flies to the event's widget, and at the end of the event it flies off the screen.
/// </summary>
public sealed class TokenButterflyView : Element, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>
    /// How much longer each butterfly flies than the one before when several are caught at once, in seconds. This makes them arrive one by one.
    /// </summary>
    private const float AdditionalDelayPerButterfly = 0.6f;
    private const float FlightTime = 1, FlightZ = -36, FlyingScale = 1.6f;

    private static float _additionalDuration;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private string[] _skins = [];
    [Stored] private string _initAnimationName = "", _appearAnimationName = "", _disappearAnimationName = "", _idleAnimationName = "";
    [Stored] private string[] _actionAnimationNames = [];
    /// <summary>The butterfly's rotation at the end of its flight, in degrees.</summary>
    [Stored] private float _rotation = -35;
    [Stored] private Vector3 _widgetOffset;

    // The track entry of each animation, which is used again and again, so that a board at rest allocates nothing.
    private readonly Dictionary<string, TrackEntry> _turns = [];
    private bool _isReleased;

    public void OnReceived()
    {
        _isReleased = false;
        if (_skins.Length > 0)
            _animation.Wear(_skins[Chance.Range(0, _skins.Length)]);
        Play(_appearAnimationName, RunIdleLoop);
    }

    public void OnReleased()
    {
        _isReleased = true;
        _animation.SetAnimation(0, _initAnimationName, loop: false);
        _animation.Transform.LocalAngles = Vector3.Zero;
    }

    /// <summary>Lets the butterfly fly away from its token. The task ends when it has arrived.</summary>
    /// <param name="targetIsWidget">Whether to fly to the event's widget. Otherwise, and after the last reward, the butterfly leaves the screen.</param>
    public async Task PlayDisappearAnimation(bool targetIsWidget, int score)
    {
        var inUse = Alive;
        _isReleased = true;
        // Decided before the widget is updated, because the butterfly that completes the last level still flies there.
        targetIsWidget &= !TrophyRoadWidget.IsAllRewardsCollected;
        if (targetIsWidget)
            await EventsWidgetsPanel.Update<TrophyRoadWidget>(_additionalDuration);
        inUse.ThrowIfCancellationRequested();
        targetIsWidget &= TrophyRoadWidget.Element != null;

        var seconds = FlightTime + _additionalDuration;
        _additionalDuration += AdditionalDelayPerButterfly;
        _animation.SetAnimation(0, _disappearAnimationName, loop: true);
        Transform.SetPositionZ(FlightZ);
        var start = Transform.Position;
        var target = targetIsWidget ? GetWidgetButterflyTargetPosition() + _widgetOffset : GetRandomButterflyTargetPosition();
        target.Z = FlightZ + (targetIsWidget ? _widgetOffset.Z : 0);
        var way = target.X - start.X;
        Vector3[] path = [target, new(start.X + 0.8f * way, start.Y - 1.5f, target.Z), new(start.X + 0.4f * way, start.Y, target.Z)];

        var flight = new Sequence()
            .Append(Transform.MoveAlong(PathKind.Bezier, path, seconds).With(Eases.InCubic))
            .Join(Transform.DOScaleXY(FlyingScale, seconds))
            .Join(_animation.Transform.TurnLocalTo(_rotation, seconds))
            .OnCompleted(() =>
            {
                if (targetIsWidget)
                    TrophyRoadWidget.OnButterflyFlightCompleted(score);
            })
            // Also called when the flight is cut short. Otherwise all later flights would take longer.
            .OnKilled(static () => _additionalDuration = MathF.Max(0, _additionalDuration - AdditionalDelayPerButterfly))
            .BindTo(this);
        await flight.Ended(inUse);
    }

    private Vector3 GetWidgetButterflyTargetPosition()
    {
        var (anchor, place) = (TrophyRoadWidget.Anchor.Position, _animation.Transform.LocalPosition);
        return new(
            anchor.X + MathF.Abs(TrophyRoadWidget.HiddenPositionX) + TrophyRoadWidget.ButterflyImage.Transform.LocalPosition.X - place.X - 0.5f,
            TrophyRoadWidget.Container.Position.Y - place.Y - 0.3f,
            anchor.Z);
    }

    private Vector3 GetRandomButterflyTargetPosition() => Transform.Position + new Vector3(Chance.Range(-3f, 3f), 30, 0);

    private void RunIdleLoop()
    {
        if (!_isReleased)
            Play(_idleAnimationName, () => Play(_actionAnimationNames[Chance.Range(0, _actionAnimationNames.Length)], RunIdleLoop));
    }

    private void Play(string clip, Action next)
    {
        if (_isReleased)
            return;
        var entry = _turns[clip] = _turns.TryGetValue(clip, out var played) ? _animation.State.Repeat(played) : _animation.SetAnimation(0, clip, loop: false);
        // A random speed, so that the butterflies do not all move at once.
        entry.TimeScale = Chance.Range(0.75f, 1.25f);
        entry.CompleteOnce += _ => next();
    }
}
