namespace Lumora.Story;

/// <summary>A spotlight of the club, which swings to both sides.</summary>
public sealed class IntroRotatedLight : Component
{
    /// <summary>How far the light swings to either side of straight down, in degrees.</summary>
    [Stored] private float _angle;
    [Stored] private float _duration;

    protected override void OnWake()
    {
        Transform.LocalAngles = new(0, 0, -_angle);
        Transform.TurnLocalTo(_angle, _duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}
