namespace Lumora.Story;

/// <summary>Starts particles in an episode's time.</summary>
public static class VfxUtils
{
    public sealed class BaseVfxData
    {
        public ParticleSystem? Vfx;
        public float Delay;

        /// <summary>The episode's clock, which the scene's <c>SetUpVfxs</c> sets. Without it nothing plays.</summary>
        public EpisodeTimeScaleManager? TimeScaleManager { get; set; }
    }

    public static void Play(this BaseVfxData vfxData)
    {
        if (vfxData.Vfx != null)
            vfxData.TimeScaleManager?.Delay(vfxData.Delay, () => vfxData.Vfx.Play()).Forget();
    }

    /// <summary>Plays the particles at once, without their delay.</summary>
    public static void PlayNow(this BaseVfxData vfxData)
    {
        if (vfxData.Vfx != null)
            vfxData.Vfx.Play();
    }

    public static void Stop(this BaseVfxData vfxData, bool isClear)
    {
        if (vfxData.Vfx != null)
            vfxData.Vfx.Stop(isClear);
    }
}
