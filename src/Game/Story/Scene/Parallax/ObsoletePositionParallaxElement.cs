namespace Lumora.Story;

/// <summary>Measures the camera's way from one of its named points, or without that point from the origin.</summary>
public sealed class ObsoletePositionParallaxElement : ShiftingParallaxElement
{
    [Stored] private string _cameraTarget = ChoicesCameraController.InitPoint;

    public override void InitCamera(ChoicesCameraController cameraController) =>
        Offset = cameraController.GetPosition(_cameraTarget).GetValueOrDefault().AsVector2();
}
