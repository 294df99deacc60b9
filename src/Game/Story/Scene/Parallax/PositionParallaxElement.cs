namespace Lumora.Story;

/// <summary>A layer of a set that shifts with the camera, depending on how far the camera is from a given place.</summary>
public sealed class PositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private Vector2 _cameraTarget;

    public override void InitCamera(ChoicesCameraController cameraController) => Offset = _cameraTarget;
}
