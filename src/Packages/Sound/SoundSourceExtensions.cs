/*
 * Fades a source's volume; callers kill the source's running tweens beforehand.
 */
using Engine;

namespace Velmoran;

public static class SoundSourceExtensions
{
    public static Tween FadeTo(this SoundSource source, float volume, float seconds) =>
        Tween.Float(() => source.Volume, v => source.Volume = v, volume, seconds).BindTo(source);
}
