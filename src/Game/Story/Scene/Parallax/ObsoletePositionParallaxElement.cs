namespace Lumora.Story;

/// <summary>
/// A layer of a set that shifts with the camera, depending on how far the camera is from one of its named points, or from the origin when it has no
/// such point.
/// </summary>
public sealed class ObsoletePositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private string _cameraTarget = ChoicesCameraController.InitPoint;

    public override void InitCamera(ChoicesCameraController cameraController) =>
        Offset = cameraController.GetPosition(_cameraTarget).GetValueOrDefault().AsVector2();
}
