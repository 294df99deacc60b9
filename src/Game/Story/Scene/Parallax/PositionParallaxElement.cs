namespace Lumora.Story;

/// <summary>Measures the camera's way from a place.</summary>
public sealed class PositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private Vector2 _cameraTarget;

    public override void InitCamera(ChoicesCameraController cameraController) => Offset = _cameraTarget;
}
