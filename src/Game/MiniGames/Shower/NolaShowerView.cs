/*
 * Runs Nola's clips on a single animation track, together with the bubbles, water, notes and
 * sounds that belong to them. Init resets the state and starts the idle clip, and Open plays the
 * opening. ProgressChanged then starts Foam and Finish, at most once each between two calls of
 * Init. Since the clips share a track, a new one interrupts the old, and the waiting methods check
 * for this before they start a loop. Finish sets IsCompleted at its end, which lets the game end.
 */
using Lumora.Heroine;

namespace Lumora.MiniGames;

/// <summary>Nola in the bath: she is sooty, then covered with foam, then rinsed, and in the end she sings.</summary>
public sealed class NolaShowerView : BaseShowerView
{
    private const float Done = 0.99f;

    [Stored] private SkeletonAnimation _skeleton = null!;
    [Stored] private string _opening = "", _idle = "", _showFoam = "", _foam = "", _hideFoam = "", _happy = "", _karaoke = "";
    [Stored] private List<ParticleSystem> _foamBubbles = [];
    /// <summary>The notes that appear while Nola sings.</summary>
    [Stored] private List<ParticleSystem> _notes = [];
    [Stored] private List<ParticleSystem> _water = [];
    [Stored] private SoundClip? _soundRinse, _soundSong;
    /// <summary>The bathing suit, which is loaded with the game.</summary>
    [Stored] private BaseSkinItemData? _suit;
    [Stored] private SeparatedSkinData? _suitSkin;

    private bool _isFoamShowed, _isFinishAnimationStarted;

    public override void Init()
    {
        (_isFoamShowed, _isFinishAnimationStarted, IsCompleted) = (false, false, false);
        // Without a mix time the idle pose is taken at once, not blended from the clip that ran
        // before.
        Play(_idle, isLooping: true)?.MixDuration = 0;
    }

    public override async Task Open()
    {
        // The clip is looked up here first, so a missing opening is passed over without the error
        // that Play logs. The idle loop follows only if the opening was not interrupted, or it
        // would replace the newer clip.
        if (_skeleton.State.ContainsAnimation(_opening) && await _skeleton.SetAnimation(0, _opening, false).SetMix(0).Ended(Alive))
            Play(_idle, isLooping: true);
    }

    /// <summary>Dresses Nola in the bathing suit, with her own hair and face.</summary>
    public Task Dress()
    {
        foreach (var sound in (SoundClip?[])[_soundRinse, _soundSong])
            if (sound != null)
                sound.Prepare();
        if (_suitSkin != null)
            _suitSkin.InjectSkin(_skeleton);
        // The suit is put on a copy, so that the current look is not changed by the bath.
        var look = SkinModificationBuilder.Current.Copy();
        if (_suit != null)
            look.Change(_suit);
        return look.ApplyTo(_skeleton);
    }

    public override void ProgressChanged(float progress)
    {
        // This is tested first, so a report that jumps from 0 to 0.99 or more goes straight to the
        // finish and skips the foam.
        if (progress >= Done)
        {
            if (_isFinishAnimationStarted)
                return;
            _isFinishAnimationStarted = true;
            Finish().Forget();
        }
        else if (progress > 0 && !_isFoamShowed)
        {
            // Set before the clip starts, so that later reports do not begin it again.
            _isFoamShowed = true;
            Switch(_foamBubbles, true);
            Foam().Forget();
        }
    }

    private static void Switch(List<ParticleSystem> systems, bool isOn) => systems.ForEach(system =>
    {
        if (isOn)
            system.Play();
        else
            system.Stop();
    });

    private async Task Foam()
    {
        // If Finish has taken over meanwhile, this is false, and the foam loop does not replace
        // the rinsing clip.
        if (await PlayOnce(_showFoam))
            Play(_foam, isLooping: true);
    }

    /// <summary>
    /// The results of PlayOnce are ignored here: after a missing or interrupted clip the sequence
    /// moves on to its next step, so IsCompleted is still reached.
    /// </summary>
    private async Task Finish()
    {
        Switch(_foamBubbles, false);
        Switch(_water, true);
        _soundRinse.PlaySound();
        await PlayOnce(_hideFoam);
        Switch(_water, false);
        Switch(_notes, true);
        _soundSong.PlaySound();
        await PlayOnce(_karaoke);
        Switch(_notes, false);
        Play(_happy, isLooping: true);
        IsCompleted = true;
    }

    /// <summary>Plays a clip once. False if another clip has taken over. A missing clip counts as played.</summary>
    private async Task<bool> PlayOnce(string clip) => Play(clip, isLooping: false) is not { } entry || await entry.Ended(Alive);

    /// <summary>
    /// Replaces what runs on track 0, which makes a PlayOnce that is waiting there return false.
    /// </summary>
    private TrackEntry? Play(string clip, bool isLooping)
    {
        if (_skeleton.State.ContainsAnimation(clip))
            return _skeleton.SetAnimation(0, clip, isLooping);
        Log.Error($"{Name}: she has no clip {clip}", this);
        return null;
    }
}
