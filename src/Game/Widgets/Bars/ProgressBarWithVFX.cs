namespace Lumora;

/// <summary>A bar with a sparkling edge that runs along the fill, and a flourish for its end.</summary>
public sealed class ProgressBarWithVFX : ProgressBarWithText
{
    private const float FlourishTime = 3.3f;

    [Stored] private Transform? _movingEdge;
    [Stored] private ParticleSystem _movingVfx = null!;
    [Stored] private ParticleSystem _finalVfx = null!;
    /// <summary>The edge's local x at 0 and at 1.</summary>
    [Stored] private float _startPosition, _finalPosition;
    /// <summary>The share of the bar at each end that the edge stays out of, at most a half.</summary>
    [Stored] private float _edgeIndent;
    [Stored] private float _finalDelay;
    /// <summary>The edge goes when the bar is full.</summary>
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
        // A system that is told to play sits out the frame, so not in every one.
        if (value > 0 && !_isStopped && !_movingVfx.IsEmitting)
        {
            _movingEdge.Object.SetActive(true);
            _movingVfx.Play();
        }
        _movingEdge.SetLocalPositionX(float.Lerp(_startPosition, _finalPosition, Math.Clamp(value, _edgeIndent, 1 - _edgeIndent)));
    }

    /// <summary>Fills the bar too.</summary>
    public void ClearMovingVfx()
    {
        if (Value < 1)
            Value = 1;
        if (_movingEdge != null)
            _movingEdge.Object.SetActive(false);
    }

    /// <summary>From then on the edge sparkles no more. Done when the flourish has had its time.</summary>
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
