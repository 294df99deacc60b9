namespace Lumora.Story;

/// <summary>A layer of a set that shifts with the camera. All positions are the camera's.</summary>
public abstract class BaseParallaxElement : Component
{
    public abstract void SetPosition(Vector2 position);
    public abstract void InitCamera(ChoicesCameraController cameraController);
    /// <summary>Puts the layer back to where its template has it.</summary>
    public abstract void ResetPosition();
    public abstract Task DoMove(Vector3 position, float duration, Ease easing);
}
