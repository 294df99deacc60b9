namespace Lumora.Story;

/// <summary>A light that sways to one side and back, by an angle that chance decides.</summary>
public sealed class LightRotator : Component
{
    private const float SmallestAngle = 30, LargestAngle = 60, Duration = 8;

    protected override void OnStart()
    {
        var angle = Chance.Range(SmallestAngle, LargestAngle) + Transform.Rotation.Z;
        var direction = Chance.Range(0, 2) * 2 - 1;
        Transform.TurnTo(angle * direction, Duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}
