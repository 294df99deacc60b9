namespace Lumora.Story;

/// <summary>A layer that measures the camera's way from a given place.</summary>
public sealed class PositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private Vector2 _cameraTarget;

    public override void InitCamera(ChoicesCameraController cameraController) => Offset = _cameraTarget;
}
