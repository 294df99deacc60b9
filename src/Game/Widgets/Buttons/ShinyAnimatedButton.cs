namespace Lumora;

/// <summary>A <see cref="ShinyButton"/> with an animation for being pressed. Without an image it neither punches nor shines.</summary>
public class ShinyAnimatedButton : AnimatedUiButton
{
    [Stored] private List<Transform> _punchScaleContainers = [];
    /// <summary>The image of the button, which must use the material "Materials/Shine".</summary>
    [Stored] private Image? _image;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private ShinyPunch? Punch => _image == null ? null
        : field ??= new(this, _punchScaleContainers, _image, _startShinePosition, _finishShinePosition, _shinyAngle, _punchRepeatDelay);

    public void StartPunch(float delay) => Punch?.Start(delay);

    /// <summary>Stops the punches. A sweep of light that is under way plays to its end.</summary>
    public void StopPunch() => Punch?.Stop(static (image, end) => image.DOShine(end));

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

    protected override void OnWake() => Punch?.ResetShine();
}
