namespace Lumora;

/// <summary>A bar that fills from 0 to 1.</summary>
public class ProgressBar : Component
{
    [Stored] private Image _progressImage = null!;
    [Stored] private bool _animated = true;
    [Stored] private float _duration = 0.5f;

    private float _value;
    private Tween? _filling;

    public float Duration => _duration;

    public virtual float Value { get => _value; set => SetValue(value, _animated); }

    protected float FillWidth => _progressImage.Size.X;

    protected float PreviousValue { get; private set; }

    /// <summary>Sets the value. If the bar is still moving, it jumps to its previous value and moves on from there.</summary>
    public virtual void SetValue(float value, bool animated)
    {
        var replaced = _filling;
        (PreviousValue, _value) = (_value, value.Clamp01());
        _filling = animated ? _progressImage.DOFillAmount(PreviousValue, value, _duration) : null;
        if (!animated)
            _progressImage.FillAmount = value;
        // The old animation is killed last, because whoever waits for it may set the bar again.
        replaced?.Kill();
    }

    /// <summary>Waits until the present animation has ended or was replaced. If the bar does not move, the task is complete at once.</summary>
    public Task Ended(CancellationToken token) => _filling?.Ended(token) ?? Task.CompletedTask;
}
