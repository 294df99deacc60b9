namespace Lumora;

/// <summary>The boxes of an area of the board tear open, one after the other.</summary>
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
    /// <summary>Comes before each box's own.</summary>
    [Stored] private float _vfxDelay;

    public void Play() => Tear(Alive).Forget();

    private async Task Tear(CancellationToken token)
    {
        await Wait.Seconds(_vfxDelay, token);
        foreach (var box in _boxesTearingEffects)
            box.Play(token).Forget();
    }
}
