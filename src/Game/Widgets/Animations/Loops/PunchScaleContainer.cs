namespace Lumora;

/// <summary>Lets a group of objects punch every few seconds to draw the player's attention.</summary>
public sealed class PunchScaleContainer : Component
{
    [Stored] private List<Transform> _punchScaleContainers = [];
    [Stored] private float _punchRepeatDelay = 3;
    [Stored] private float _maxScale = 1.1f;
    [Stored] private float _minScale = 0.95f;

    /// <summary>Raised once in each punch, when the objects begin to shrink.</summary>
    public event Action? Scaled;

    private Punch Punch => field ??= new(this, _punchScaleContainers);

    public void StartPunch(float delay) => Punch.Repeat(delay, _punchRepeatDelay, _maxScale, _minScale, () => Scaled.Raise());

    /// <summary>Plays one punch. It throws an <see cref="OperationCanceledException"/> if the punch is stopped.</summary>
    public Task DoPunch() => Punch.Play(_maxScale, _minScale, () => Scaled.Raise());

    /// <param name="scale">Whether to stop a punch that is playing. Otherwise that one plays to its end, and further ones follow.</param>
    public void StopPunch(bool scale)
    {
        if (scale || Punch.IsAtRest)
            Punch.Relax();
    }
}
