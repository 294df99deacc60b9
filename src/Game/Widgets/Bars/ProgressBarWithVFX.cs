namespace Lumora;

/// <summary>A bar with a sparkling edge that moves along the fill, and an effect for when it is full.</summary>
public sealed class ProgressBarWithVFX : ProgressBarWithText
{
    private const float FlourishTime = 3.3f;

    [Stored] private Transform? _movingEdge;
    [Stored] private ParticleSystem _movingVfx = null!;
    [Stored] private ParticleSystem _finalVfx = null!;
    /// <summary>The local x of the sparkling edge when the bar is empty.</summary>
    [Stored] private float _startPosition;
    /// <summary>The local x of the sparkling edge when the bar is full.</summary>
    [Stored] private float _finalPosition;
    /// <summary>The share of the bar at each end that the edge does not enter, at most 0.5.</summary>
    [Stored] private float _edgeIndent;
    [Stored] private float _finalDelay;
    /// <summary>Whether the edge disappears when the bar is full.</summary>
    [Stored] private bool _forceClearing;

    private Tween? _edgeMove;
    private bool _isStopped;

    public override void SetValue(float value, bool animated)
    {
        base.SetValue(value, animated);
        if (_movingEdge == null)
            return;
        _edgeMove?.Kill();
        var from = PreviousValue;
        if (animated)
            _edgeMove = Tween.Float(() => from, MoveEdge, value, Duration).OnCompleted(Arrive).EndWith(this);
        else
            Arrive();

        void Arrive()
        {
            MoveEdge(value);
            if (value == 1 && _forceClearing)
                ClearMovingVfx();
        }
    }

    public void MoveEdge(float value)
    {
        if (_movingEdge == null)
            return;
        // An effect that is started skips a frame, so it must not be started in every one.
        if (value > 0 && !_isStopped && !_movingVfx.IsEmitting)
        {
            _movingEdge.Object.SetActive(true);
            _movingVfx.Play();
        }
        _movingEdge.SetLocalPositionX(float.Lerp(_startPosition, _finalPosition, Math.Clamp(value, _edgeIndent, 1 - _edgeIndent)));
    }

    /// <summary>Removes the sparkling edge, and fills the bar if it is not full.</summary>
    public void ClearMovingVfx()
    {
        if (Value < 1)
            Value = 1;
        if (_movingEdge != null)
            _movingEdge.Object.SetActive(false);
    }

    /// <summary>Plays the effect for a full bar and stops the sparkling edge for good. The task completes when the effect has ended.</summary>
    public Task PlayCompleteVfx()
    {
        DelayedCall.Run(this, _finalDelay, () =>
        {
            _isStopped = true;
            _movingVfx.Stop();
            _finalVfx.Play();
        });
        return Wait.Seconds(FlourishTime, Alive).DoneWith(Alive);
    }
}
