namespace Lumora.Heroine;

/// <summary>Plays the sparkling effects around Nola when her look changes.</summary>
public sealed class NolaVfxView : Component
{
    private const float EffectTime = 2, FirstMoment = 0.02f, HeadHeight = 15, BodyHeight = 3.4f, Depth = -4;

    /// <summary>The point between Nola's feet, above which the effects appear.</summary>
    [Stored] private Transform _vfxContainer = null!;

    /// <summary>Starts the chosen effects, with a single sound however many they are.</summary>
    public void ChangeSkinVfx(bool useHeadVfx, bool useBodyVfx, bool useClothVfx, bool useHeadVfxWithSmiles, bool resetBodyVfx)
    {
        if (useHeadVfx)
            PlayChangeHeadVFX();
        if (useBodyVfx)
            PlayChangeBodyVFX();
        if (useClothVfx)
            PlayChangeClothVFX();
        if (useHeadVfxWithSmiles)
            PlayChangeHeadVFXWithSmiles();
        if (resetBodyVfx)
            PlayResetBodyVFX();
        if (useHeadVfx || useBodyVfx || useClothVfx || useHeadVfxWithSmiles || resetBodyVfx)
            Sounds.Nola.choose_look.PlaySound();
    }

    public void PlayChangeHeadVFX() => Play("ChangeHeadVfx", HeadHeight);
    public void PlayChangeHeadVFXWithSmiles() => Play("ChangeHeadVfxWithSmiles", HeadHeight);
    public void PlayChangeBodyVFX() => Play("ChangeBodyVfx", BodyHeight);
    public void PlayChangeClothVFX() => Play("ChangeClothVfx", BodyHeight);
    public void PlayResetBodyVFX() => Play("ResetBodyVfx", BodyHeight);

    private void Play(string key, float height)
    {
        // Nola is smaller in episodes than at home, and so are her effects.
        var scale = Math.Abs(_vfxContainer.WorldScale.Y);
        if (VFX.Get<ParticleSystem>(key, _vfxContainer.Position + new Vector3(0, height * scale, Depth)) is not { } effect)
            return;
        effect.Transform.LocalScale = new(scale, scale, 1);
        effect.Object.SetLayer(Object.Layer, withChildren: true);
        effect.Play();
        // The new look may be on her already, and must not be seen before the effect.
        effect.MoveOn(FirstMoment);
        DelayedCall.Run(EffectTime, () => VFX.Release(effect));
    }
}
