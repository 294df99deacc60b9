namespace Lumora.Online;

/// <summary>
/// Reports the frame rate of the first minute after a launch. If the remote configuration asks for it, a second report marks
/// launches with a low frame rate or too many long frames.
/// </summary>
internal sealed class FrameRateSampler(RCRuntimeDTO settings)
{
    private const float SampleSeconds = 60, SpikeSeconds = 0.1f;

    private float _seconds;
    private int _frames, _spikes;

    public void Count(float frameSeconds)
    {
        if (_seconds >= SampleSeconds)
            return;
        _seconds += frameSeconds;
        _frames++;
        if (frameSeconds >= SpikeSeconds)
            _spikes++;
        if (_seconds >= SampleSeconds)
            Report((int)MathF.Round(_frames / _seconds));
    }

    private void Report(int rate)
    {
        Pellkit.trackEvent("pk_fps", rate, _spikes, "", "");
        var isPoor = rate < settings.FpsTagMinRate || (settings.FpsTagMinSpikes > 0 && _spikes >= settings.FpsTagMinSpikes);
        if (settings.FpsTagEnabled == 1 && isPoor)
            Pellkit.trackEvent("pk_fps_tag", rate, _spikes, "", "");
    }
}
