using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Where only what is lit can be touched, something must be. The game itself helps her only after five seconds.</summary>
public sealed class Deafness
{
    private const double Patience = 3, Interval = 0.5;

    private double _since, _next;

    /// <summary>After each frame.</summary>
    public void Check()
    {
        if (Clock.RealTime < _next)
            return;
        _next = Clock.RealTime + Interval;
        if (!TutorialHighLight.IsTutorialCameraEnabled || IsUnderWay || TutorialWatch.FindTouchable() is not null)
            _since = Clock.RealTime;
        else if (Clock.RealTime - _since > Patience)
            throw new Finding($"For {Patience} s nothing on the screen answers a touch. {SensiblePlayer.OnScreen}");
    }

    private static bool IsUnderWay => SensiblePlayer.IsHeldUp || SensiblePlayer.OpenSdkScreen != null || BasePage.OpenInProgress || Fade.Overlay != null || !InputManager.Enable;
}
