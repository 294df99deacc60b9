using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Checks that something can be touched while a lesson allows only what is lit. The game itself helps the player only after five
/// seconds.</summary>
public sealed class Deafness
{
    private const double Patience = 3, Interval = 0.5;

    private double _since, _next;

    /// <summary>Fails if nothing on the screen has answered a touch for some seconds. Called after each frame.</summary>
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
