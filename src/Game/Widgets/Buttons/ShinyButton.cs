namespace Lumora;

/// <summary>Punches and shines every few seconds until it is pressed, and again some time after it was let go.</summary>
public class ShinyButton : NiceUiButton
{
    private static readonly Color32 White = new(255, 255, 255, 255);
    private static readonly Color32 Transparent = new(255, 255, 255, 127);

    [Stored] private List<Transform> _punchScaleContainers = [];
    /// <summary>Shown with the material "Materials/Shine".</summary>
    [Stored] private Image _image = null!;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private ShinyPunch Punch => field ??= new(this, _punchScaleContainers, _image, _startShinePosition, _finishShinePosition, _shinyAngle, _punchRepeatDelay);

    public void StartPunch(float delay) => Punch.Start(delay);

    /// <summary>A sweep under way jumps to its end.</summary>
    public void StopPunch() => Punch.Stop((image, end) => image.SetShine(end, _shinyAngle));

    /// <summary>Pale and out of reach.</summary>
    public void SetLocked(bool isLocked)
    {
        StopPunch();
        Collider!.Enabled = !isLocked;
        _image.Color = isLocked ? Transparent : White;
    }

    public override void OnDown(InputPoint point)
    {
        StopPunch();
        base.OnDown(point);
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        StartPunch(_punchRepeatDelay);
    }

    protected override void OnWake() => Punch.ResetShine();
}
