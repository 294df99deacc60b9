namespace Lumora.Events;

/// <summary>The butterfly that sits on a thing of the board. Caught, it flies to the event's widget; at the end of the event, away.</summary>
public sealed class TokenButterflyView : Element, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    /// <summary>Seconds by which those of the same moment follow each other.</summary>
    private const float AdditionalDelayPerButterfly = 0.6f;
    private const float FlightTime = 1, FlightZ = -36, FlyingScale = 1.6f;

    private static float _additionalDuration;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private string[] _skins = [];
    [Stored] private string _initAnimationName = "", _appearAnimationName = "", _disappearAnimationName = "", _idleAnimationName = "";
    [Stored] private string[] _actionAnimationNames = [];
    /// <summary>Of the figure, at the end of its flight.</summary>
    [Stored] private float _rotation = -35;
    [Stored] private Vector3 _widgetOffset;

    // The turns take their entries up again, so a resting board makes no garbage.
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

    /// <summary>Done when it is there.</summary>
    /// <param name="targetIsWidget">Otherwise up and away, and so does one that comes after the end of the road.</param>
    public async Task PlayDisappearAnimation(bool targetIsWidget, int score)
    {
        var inUse = Alive;
        _isReleased = true;
        // The one that completes the road still counts there.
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
            // Also when it is cut, or later ones would fly ever longer.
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
        // They do not all flap at once.
        entry.TimeScale = Chance.Range(0.75f, 1.25f);
        entry.CompleteOnce += _ => next();
    }
}
