/*
 * Passes each call on to the stored elements in array order, so that a caller can handle many
 * layers as one.
 */
namespace Lumora.Story;

/// <summary>All shifting layers of a set together.</summary>
public sealed class GroupParallaxElement : BaseParallaxElement
{
    [Stored] private BaseParallaxElement[] _elements = [];

    public override void SetPosition(Vector2 position)
    {
        foreach (var element in _elements)
            element.SetPosition(position);
    }

    public override void InitCamera(ChoicesCameraController cameraController) => Array.ForEach(_elements, e => e.InitCamera(cameraController));
    public override void ResetPosition() => Array.ForEach(_elements, static e => e.ResetPosition());
    /// <summary>
    /// The moves run side by side, so the task ends with the slowest one, or at once without
    /// elements.
    /// </summary>
    public override Task DoMove(Vector3 position, float duration, Ease easing) => Task.WhenAll(_elements.Select(e => e.DoMove(position, duration, easing)));
}
