namespace Lumora;

/// <summary>Plays the punches of a shiny button, each with a sweep of light, until the button is pressed or stopped.</summary>
internal sealed class ShinyPunch(Component button, List<Transform> containers, Image image, float start, float finish, float angle, float pause)
{
    private readonly Punch _punch = new(button, containers);
    private Tween? _sweeps;

    public void ResetShine() => image.SetShine(start, angle);

    public void Start(float delay)
    {
        ResetShine();
        _sweeps?.Kill();
        _sweeps = image.RepeatShine(start, finish, delay, pause).EndWith(button);
        _punch.Repeat(delay, pause);
    }

    /// <param name="endSweep">Ends a sweep that is under way. It gets the position at which the sweep would end.</param>
    public void Stop(Action<Image, float> endSweep)
    {
        _sweeps?.Kill();
        if (!image.IsShineAt(start))
            endSweep(image, finish);
        _punch.Relax();
    }
}
