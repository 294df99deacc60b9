using Lumora.Data;
using static Lumora.RoomCleaningAnimation;

namespace Lumora.House;

/// <summary>Plays the cloud of dust over a thing that is cleared away.</summary>
public static class RoomDust
{
    private const float PuffTime = 2.5f;
    /// <summary>How far in front of the cleared thing the dust lies, so that nothing else in the room covers it.</summary>
    private const float Nearer = 5;

    /// <summary>
    /// The number of particles for an area in square units. Over half the screen a full cloud would hide the room, so there it has fewer.
    /// </summary>
    public static int ParticleCount(float area) => area > 200 ? 20 : (int)Math.Clamp(0.45f * area, 5, 50);

    /// <summary>
    /// Plays the dust over a picture. In the default flow it is a puff that nobody waits for, in the other flows a scrubbing that takes its time.
    /// </summary>
    public static Task Play(SpriteRenderer over)
    {
        var (bounds, place) = (over.Bounds, over.Transform.Position);
        var area = bounds.Size.X * bounds.Size.Y;
        if (ConstantsConfig.IsDefaultFlow)
        {
            Puff(place, bounds.Size, area);
            return Task.CompletedTask;
        }
        if (Recycler.Get<RoomCleaningAnimation>() is not { } cleaning)
            return Task.CompletedTask;
        cleaning.Object.SetLayer(over.Object.Layer, withChildren: true);
        return cleaning.PlayAndRelease(place, bounds, area > 50 ? RoomCleaningAnimationType.Big : RoomCleaningAnimationType.Small);
    }

    private static void Puff(Vector3 place, Vector3 size, float area)
    {
        if (VFX.Get<ParticleSystem>("RoomDustVfx", place with { Z = place.Z - Nearer }) is not { } dust)
            return;
        dust.Transform.LocalScale = size with { Z = 1 };
        dust.Bursts[0] = new(ParticleCount(area));
        dust.Play();
        DelayedCall.Run(dust, PuffTime, () => VFX.Release(dust));
    }
}
