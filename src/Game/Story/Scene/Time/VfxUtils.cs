namespace Lumora.Story;

/// <summary>Particles that begin on an episode's clock.</summary>
public static class VfxUtils
{
    public sealed class BaseVfxData
    {
        public ParticleSystem? Vfx;
        public float Delay;

        /// <summary>Set by the scene's <c>SetUpVfxs</c>. Without it nothing plays.</summary>
        public EpisodeTimeScaleManager? TimeScaleManager { get; set; }
    }

    public static void Play(this BaseVfxData vfxData)
    {
        if (vfxData.Vfx != null)
            vfxData.TimeScaleManager?.Delay(vfxData.Delay, () => vfxData.Vfx.Play()).Forget();
    }

    /// <summary>Whatever its delay, and on no clock.</summary>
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
