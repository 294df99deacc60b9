namespace Lumora.Story;

/// <summary>A layer that measures the camera's way from one of the camera's named points, or from the origin when it has no such point.</summary>
public sealed class ObsoletePositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private string _cameraTarget = ChoicesCameraController.InitPoint;

    public override void InitCamera(ChoicesCameraController cameraController) =>
        Offset = cameraController.GetPosition(_cameraTarget).GetValueOrDefault().AsVector2();
}
