/*
 * Runs operations of the episode's scene by key and lists them on the screen. The table _keys
 * holds key, text and action together: OnUpdate runs its actions and Draw shows its texts, so a
 * new entry needs no other change. The keys 1 to 3 set _stage, which the later actions read. The
 * object must also carry a DefaultEpisodeScene.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Lists what each key does to the episode's scene on the same object, and does it.</summary>
public sealed class EpisodeKeys : Component
{
    private const int LineHeight = 22;

    /// <summary>
    /// Filled in the constructor, because a field's initializer cannot use the instance members
    /// that the actions need.
    /// </summary>
    private readonly (Key Key, string Text, Action Do)[] _keys;
    /// <summary>
    /// Stays between 1 and 3, as OfStage uses it as an index.
    /// </summary>
    private int _stage = 1;
    private bool _mayWind, _isShown = true;

    public EpisodeKeys() => _keys =
    [
        (Key.D1, "1  stage 1", () => _stage = 1),
        (Key.D2, "2  stage 2", () => _stage = 2),
        (Key.D3, "3  stage 3", () => _stage = 3),
        (Key.S, "S  change of suit", () => ChangeSuit().Forget()),
        (Key.I, "I  intro", () => Play("Intro")),
        (Key.L, "L  left answer", () => Play("L")),
        (Key.R, "R  right answer", () => Play("R")),
        (Key.A, "A  answer for a video", () => Play("AD")),
        (Key.B, "B  pre-restart", () => OfStage<Action>(Played.PreRestart1, Played.PreRestart2, Played.PreRestart3)()),
        (Key.N, "N  restart", () => OfStage<Func<Task>>(Played.Restart1, Played.Restart2, Played.Restart3)().Forget()),
        (Key.P, "P  pose for the stage", Pose),
        (Key.C, "C  the stage's camera point, or follow again", SwitchCamera),
        (Key.F, "F  allow or end fast-forward", () => Played.SetTimeScaleAllowed(_mayWind = !_mayWind)),
        (Key.H, "H  hide this list", () => _isShown = !_isShown),
    ];

    private DefaultEpisodeScene Played => Get<DefaultEpisodeScene>()!;

    protected override void OnEnable() => Overlay.Drawing += Draw;
    protected override void OnDisable() => Overlay.Drawing -= Draw;

    protected override void OnUpdate()
    {
        // Keys pressed in the same frame act in the order of the table, so a new stage counts for
        // the actions after it. Hiding the list does not switch the keys off.
        foreach (var (key, _, what) in _keys)
            if (Input.WentDown(key))
                what();
    }

    /// <summary>
    /// Takes one value per stage, in order: stage 2 gives each[1].
    /// </summary>
    private T OfStage<T>(params T[] each) => each[_stage - 1];

    private void Play(string part)
    {
        // Stops the sounds of the part before, but lets the music go on. The new part's name ends
        // in the stage, as in "L2".
        Played.StopSounds(stopMusic: false);
        TrialEpisode.Play(Played, part + _stage, static () => Log.Info("reaction")).Forget();
    }

    private async Task ChangeSuit()
    {
        Played.Restart();
        await Played.TransitionToChangeSuit();
        await Played.Nola!.NolaView.SuitReaction(toIdle: true);
    }

    private void Pose()
    {
        // Each shot whose name begins with L gives one answer: 1 if it loses, otherwise 0. They
        // are set before the intro's pose.
        TrialEpisode.SetRightAnswers(Get<Cast>()!.Staging!.Shots.Where(static shot => shot.Name[0] == 'L').Select(static left => left.Loses ? 1 : 0));
        Played.InitIntro(_stage);
    }

    private void SwitchCamera()
    {
        Played.DoFollowTarget = !Played.DoFollowTarget;
        Played.Move($"Stage{_stage}");
    }

    private void Draw()
    {
        // Counts up from the bottom, with one line left free there: of 14 entries, the last is 44
        // below the screen's height and the first 330.
        for (var i = 0; _isShown && i < _keys.Length; i++)
            Overlay.Label(new(12, Screen.Height - (_keys.Length - i + 1) * LineHeight, Screen.Width, LineHeight), _keys[i].Text, 16, new(0.3f, 0.1f, 0.2f));
    }
}
