/*
 * Subscribes to the skeleton's animation state on start and turns the name of each clip event into
 * a sound; a name without a match stays silent.
 */
namespace Lumora.Heroine;

/// <summary>Plays the sounds that the events in Nola's clips ask for.</summary>
public sealed class NolaSounds : Component
{
    private AnimationState? _state;

    protected override void OnStart()
    {
        _state = Get<SkeletonAnimation>()!.State;
        _state.Event += OnClipEvent;
    }

    /// <summary>
    /// The state is still null if the component is destroyed before OnStart has run.
    /// </summary>
    protected override void OnDestroy() => _state?.Event -= OnClipEvent;

    private static void OnClipEvent(TrackEntry entry, ClipEvent e) => SoundOf(e.Name)?.PlaySound();

    private static SoundClip? SoundOf(string clipEvent) => clipEvent switch
    {
        "change_applause" => Sounds.Nola.happy_applause,
        "happy_yeah" => Sounds.Nola.happy_yeah,
        "happy_win" => Sounds.Nola.happy_win,
        _ => null,
    };
}
