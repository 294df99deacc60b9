namespace Lumora;

/// <summary>Plays the effect of boxes that tear open on an area of the board, one after the other.</summary>
public sealed class BoxFieldUnlockVfx : Component
{
    public sealed class BoxTearingVfx
    {
        [Stored] private ParticleSystem _boxTearingVfx = null!;
        [Stored] private float _vfxDelay;

        internal async Task Play(CancellationToken token)
        {
            await Wait.Seconds(_vfxDelay, token);
            _boxTearingVfx.Play();
        }
    }

    [Stored] private List<BoxTearingVfx> _boxesTearingEffects = [];
    /// <summary>The delay before all effects, in seconds. Each box adds its own.</summary>
    [Stored] private float _vfxDelay;

    public void Play() => Tear(Alive).Forget();

    private async Task Tear(CancellationToken token)
    {
        await Wait.Seconds(_vfxDelay, token);
        foreach (var box in _boxesTearingEffects)
            box.Play(token).Forget();
    }
}
