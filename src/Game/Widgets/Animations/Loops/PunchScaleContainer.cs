namespace Lumora;

/// <summary>Lets a group of things punch every few seconds, so that the player notices them.</summary>
public sealed class PunchScaleContainer : Component
{
    [Stored] private List<Transform> _punchScaleContainers = [];
    [Stored] private float _punchRepeatDelay = 3;
    [Stored] private float _maxScale = 1.1f;
    [Stored] private float _minScale = 0.95f;

    private Routine? _timer;

    /// <summary>Once in each punch, when it begins to shrink.</summary>
    public event Action? Scaled;

    private Punch Punch => field ??= new(this, _punchScaleContainers);

    public void StartPunch(float delay)
    {
        DelayedCall.Stop(_timer);
        _timer = DelayedCall.Run(this, delay, () => PunchAndRepeat().Forget());
    }

    /// <summary>Ends as cancelled when the punch is stopped.</summary>
    public Task DoPunch() => Punch.Play(_maxScale, _minScale, () => Scaled.Raise());

    /// <param name="scale">Also stops a punch that plays now. Without it that one plays to its end, and the next ones follow.</param>
    public void StopPunch(bool scale)
    {
        DelayedCall.Stop(_timer);
        if (scale)
            Punch.Relax();
    }

    private async Task PunchAndRepeat()
    {
        await DoPunch();
        StartPunch(_punchRepeatDelay);
    }
}
