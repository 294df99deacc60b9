/*
 * Fades a finger picture in and out, and pulses it for the duration that DoShow is given.
 */
namespace Lumora.Merge;

/// <summary>A pulsing finger over a token that waits for a tap.</summary>
public sealed class TokenTapView : Component
{
    private const int HalfSwings = 6;

    [Stored] private Image _tapIcon = null!;

    public void DoShow(float duration)
    {
        Fade(1, 0.3f);
        _tapIcon.Transform.KillTweens();
        _tapIcon.Transform.LocalScale = Vector3.One;
        // The even count ends the pulse at scale 1; a duration of 3 gives half swings of 0.5
        // seconds.
        _tapIcon.Transform.DOScaleXY(1.05f, duration / HalfSwings).With(Eases.InOutSine).Loop(HalfSwings, LoopKind.Yoyo);
    }

    public void DoHide() => Fade(0, 0.15f);

    private void Fade(float alpha, float seconds)
    {
        _tapIcon.KillTweens();
        _tapIcon.DOFade(alpha, seconds);
    }
}
