namespace Lumora;

/// <summary>A button that punches and shines every few seconds to draw the player's attention. It stops when it is pressed, and starts again some
/// time after it is released.</summary>
public class ShinyButton : NiceUiButton
{
    private static readonly Color32 White = new(255, 255, 255, 255);
    private static readonly Color32 Transparent = new(255, 255, 255, 127);

    [Stored] private List<Transform> _punchScaleContainers = [];
    /// <summary>The image of the button, which must use the material "Materials/Shine".</summary>
    [Stored] private Image _image = null!;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private ShinyPunch Punch => field ??= new(this, _punchScaleContainers, _image, _startShinePosition, _finishShinePosition, _shinyAngle, _punchRepeatDelay);

    public void StartPunch(float delay) => Punch.Start(delay);

    /// <summary>Stops the punches. A sweep of light that is under way jumps to its end.</summary>
    public void StopPunch() => Punch.Stop((image, end) => image.SetShine(end, _shinyAngle));

    /// <summary>Makes the button half transparent and untouchable, or restores it.</summary>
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
