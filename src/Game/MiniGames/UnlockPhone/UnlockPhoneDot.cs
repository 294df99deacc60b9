/*
 * Animates one dot and plays its tone. Init hands over the sounds, Select answers the player's
 * touch, and IntroAnimation plays the dot's part in the hint. Each of the animations first stops
 * the tweens still running on the gem and the highlight, so a new one can interrupt an old one at
 * any point.
 */
namespace Lumora.MiniGames;

/// <summary>A dot of the pattern. It lights up when it is touched or shown, each with its own tone.</summary>
public sealed class UnlockPhoneDot : Component
{
    private const float LightTime = 0.2f, DimTime = 0.15f, LitScale = 1.2f;
    private static readonly Color Cool = new(0.8f, 1, 1);

    [Stored] private Image _gem = null!, _highlight = null!;
    /// <summary>The pitch of the dot's tone, in semitones above the sound.</summary>
    [Stored] private int _tone;

    private SoundClip? _soundHint, _soundClick;

    public void Init(SoundClip? soundHint, SoundClip? soundClick)
    {
        (_soundHint, _soundClick) = (soundHint, soundClick);
        _gem.Color = Color.White;
        _highlight.Color = Color.White with { A = 0 };
    }

    public void Select()
    {
        Sing(_soundClick);
        HapticType.LightImpact.Vibrate();
        Quieten();
        _highlight.DOFade(1, LightTime);
        _gem.Transform.DOScaleXY(LitScale, LightTime).With(Eases.OutBack);
    }

    /// <summary>
    /// Lights the dot after the delay in seconds and dims it again. The task ends only after the
    /// dimming, so a caller can wait for the whole hint.
    /// </summary>
    public async Task IntroAnimation(float delay)
    {
        await Wait.Seconds(delay, Alive);
        Sing(_soundHint);
        HapticType.LightImpact.Vibrate();
        Quieten();
        await Task.WhenAll(
            _gem.Transform.DOScaleXY(LitScale, LightTime).Ended(Alive), _gem.DOColor(Cool, LightTime).Ended(Alive), _highlight.DOFade(1, LightTime).Ended(Alive));
        await Dim(DimTime, Eases.OutQuad);
    }

    public Task Restart()
    {
        Quieten();
        return Dim(LightTime, Eases.InBack);
    }

    private Task Dim(float time, Ease ease) => Task.WhenAll(
        _gem.Transform.DOScaleXY(1, time).With(ease).Ended(Alive), _gem.DOColor(Color.White, time).Ended(Alive), _highlight.DOFade(0, time).Ended(Alive));

    /// <summary>
    /// Without this, an older fade or scaling would go on changing the same values as the new one.
    /// </summary>
    private void Quieten()
    {
        _gem.KillTweens();
        _gem.Transform.KillTweens();
        _highlight.KillTweens();
    }

    private void Sing(SoundClip? sound)
    {
        // Twelve semitones double the pitch: a tone of 12 gives 2, 0 gives 1 and -12 gives 0.5.
        if (sound.PlaySound() is { } note)
            note.AudioSource.Pitch = MathF.Pow(2, _tone / 12f);
    }
}
