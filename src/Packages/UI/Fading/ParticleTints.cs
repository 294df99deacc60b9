using Engine;

namespace Velmoran.UI;

/// <summary>
/// Fades the particles in the air together with their ribbons, and those that are still to come. Each renderer gets a
/// material of its own for that, so that other effects of the same look stay as they are.
/// </summary>
internal static class ParticleTints
{
    private static readonly int[] Tints = [Shader.PropertyId("_Color"), Shader.PropertyId("_TintColor")];

    public static void SetAlpha(this ParticleSystem particles, float value)
    {
        foreach (var (material, tint) in TintsOf(particles))
            material.Properties.SetColor(tint, material.FindTint(tint)!.Value with { A = value });
    }

    public static IEnumerable<Tween> DOFade(this ParticleSystem particles, float endValue, float duration) =>
        TintsOf(particles).Select(t => Tween.Alpha(() => t.Material.FindTint(t.Tint)!.Value, c => t.Material.Properties.SetColor(t.Tint, c), endValue, duration).BindTo(particles));

    /// <summary>Returns the materials to fade with the name of their colour. Materials without such a colour are left out.</summary>
    private static IEnumerable<(Material Material, int Tint)> TintsOf(ParticleSystem particles)
    {
        Renderer[] drawn = particles.Get<ParticleTrails>() is { Enabled: true } trails ? [particles, trails] : [particles];
        return from renderer in drawn
               let material = renderer.Material!
               from tint in Tints.Where(t => material.FindTint(t) is not null).Take(1)
               select (material, tint);
    }
}
