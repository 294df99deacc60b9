/*
 * Tweens the container to 0.9 on press and back to 1 on release, whatever scale it had before.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Lets a button give way under the finger.</summary>
public sealed class PressScale : Component, IPressable
{
    private const float Pressed = 0.9f;

    [Stored] private Transform _container = null!;

    public void OnDown(InputPoint point) => Scale(Pressed, 0.2);
    public void OnUp(InputPoint point) => Scale(1, 0.15);

    private void Scale(float end, double seconds)
    {
        // A quick release would otherwise leave two tweens pulling at the same scale.
        _container.KillTweens();
        _container.ScaleTo(new Vector2(end), seconds);
    }
}
