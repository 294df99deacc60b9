namespace Lumora.Story;

/// <summary>A patch of light that sweeps over the club's floor, and shines brightest in the middle of its way.</summary>
public sealed class PartyFloorLight : Component
{
    [Stored] private float _distance;
    [Stored] private float _duration;

    protected override void OnWake()
    {
        if (Get<Image>() is not { } sprite)
            return;
        var (middle, fade) = (Transform.LocalPosition.X, sprite.Color.A);
        Transform.LocalPosition = Transform.LocalPosition with { X = middle - _distance };
        sprite.Color = sprite.Color with { A = 0 };
        Transform.MoveLocalXTo(middle + _distance, _duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
        sprite.DOFade(fade, _duration / 2).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}
