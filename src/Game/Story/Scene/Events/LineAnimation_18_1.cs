/*
 * Runs one shader value of the line's material from dark to lit in an endless sequence, driven by
 * stage events. The base class matches the stored entries to stage and state and hands them to
 * Execute, which starts, stops or resets the run. All three share one tween field, and the old
 * tween is killed before the value is set or run anew, so two tweens never write it at once.
 */
namespace Lumora.Story;

/// <summary>Lets light run along the line beside it, again and again. With each round the small circles on the line take the next colour.</summary>
[Needs(typeof(SpriteRenderer))]
public sealed class LineAnimation_18_1 : BaseEpisodeEvent<LineAnimation_18_1.LineExecutionState>
{
    public enum LineAction { Start = 1, Stop = 2, Reset = 3 }

    public sealed class LineExecutionState : EpisodeExecutionState
    {
        [Stored] private LineAction _action;

        public LineAction Action => _action;
    }

    private const float Dark = 0.3f, Lit = 1.1f, RunTime = 0.7f, Pause = 0.15f, EndTime = 0.5f;
    private const int MostColors = 4;

    /// <summary>The shader's property that says how far the light has come.</summary>
    private readonly int _materialCustomTimeID = Shader.PropertyId("_CustomTimeInput");

    [Stored] private Material _lineMaterial = null!;
    /// <summary>The small circles on the line.</summary>
    [Stored] private ParticleSystem[] _pss = [];
    [Stored] private Color[] _colors = [];

    private Tween? _lineTween;
    private int _colorCounter;

    public float Progress
    {
        get => _lineMaterial.Properties.GetFloat(_materialCustomTimeID);
        private set => _lineMaterial.Properties.SetFloat(_materialCustomTimeID, value);
    }

    public void StartAnimatingLine()
    {
        // Kills a running loop and begins from 0.3; a round then takes 0.15 + 0.7 + 0.15 = 1
        // second.
        Set(Dark);
        _lineTween = new Sequence()
            .Interval(Pause)
            .Append(RunTo(Lit, RunTime))
            .Interval(Pause)
            .Loop(-1)
            .OnLoop(UpdateSmallCirclesColor)
            .EndWith(this);
    }

    public void StopAnimatingLine()
    {
        // Only the loop ends here: the light still runs on from where it is to the end, and goes
        // dark after that.
        _lineTween?.Kill();
        _lineTween = RunTo(Lit, EndTime).EndWith(this).OnCompleted(() => Progress = Dark);
    }

    public void RestartLineAnimation() => Set(Dark);

    public void UpdateSmallCirclesColor()
    {
        // Without colours, the index and the remainder below would both fail.
        if (_colors.Length == 0)
            return;
        foreach (var circles in _pss)
        {
            if (circles == null)
            {
                _lineTween?.Kill();
                return;
            }
            circles.StartColor = _colors[_colorCounter];
        }
        // At most the first four colours take turns: six stored give 0, 1, 2, 3, 0, and two give
        // 0, 1, 0.
        _colorCounter = (_colorCounter + 1) % Math.Min(_colors.Length, MostColors);
    }

    // The asset is shared, so the line gets a material of its own.
    protected override void OnStart() => Get<SpriteRenderer>()!.SharedMaterial = _lineMaterial = new(_lineMaterial);

    /// <summary>
    /// A slice that begins with a stage sends no PreRestart, so its own state is translated and the
    /// same entries set up the line.
    /// </summary>
    protected override void OnEvent(int stage, EpisodeState state) =>
        base.OnEvent(stage, state == EpisodeState.IntroSliced ? EpisodeState.PreRestart : state);

    protected override void Execute(LineExecutionState entry)
    {
        switch (entry.Action)
        {
            case LineAction.Start: StartAnimatingLine(); break;
            case LineAction.Stop: StopAnimatingLine(); break;
            case LineAction.Reset: RestartLineAnimation(); break;
        }
    }

    private void Set(float progress)
    {
        _lineTween?.Kill();
        Progress = progress;
    }

    private Tween RunTo(float progress, float seconds) => Tween.Float(() => Progress, value => Progress = value, progress, seconds).With(Eases.OutQuad);
}
