namespace Lumora;

/// <summary>Lets a group of things punch every few seconds, so that the player notices them.</summary>
public sealed class PunchScaleContainer : Component
{
    [Stored] private List<Transform> _punchScaleContainers = [];
    [Stored] private float _punchRepeatDelay = 3;
    [Stored] private float _maxScale = 1.1f;
    [Stored] private float _minScale = 0.95f;

    /// <summary>Once in each punch, when it begins to shrink.</summary>
    public event Action? Scaled;

    private Punch Punch => field ??= new(this, _punchScaleContainers);

    public void StartPunch(float delay) => Punch.Repeat(delay, _punchRepeatDelay, _maxScale, _minScale, () => Scaled.Raise());

    /// <summary>Ends as cancelled when the punch is stopped.</summary>
    public Task DoPunch() => Punch.Play(_maxScale, _minScale, () => Scaled.Raise());

    /// <param name="scale">Also stops a punch that plays now. Without it that one plays to its end, and the next ones follow.</param>
    public void StopPunch(bool scale)
    {
        if (scale || Punch.IsAtRest)
            Punch.Relax();
    }
}
