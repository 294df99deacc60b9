using Lumora.Data;

namespace Lumora.Story;

/// <summary>The clock of an episode, which the player may wind forward where a stage allows it.</summary>
public sealed class EpisodeTimeScaleManager
{
    private readonly HashSet<Tween> _tweens = [];
    private readonly FastForward _fastForward;
    private float _globalTimeScale = 1;
    private bool _isSkipAllowed;
    private int _rewindCounter;

    public EpisodeTimeScaleManager()
    {
        _fastForward = new(OnSpeedChanged);
        _fastForward.Pressed += seconds => RewindClicked.Raise(seconds, ++_rewindCounter);
    }

    public event Action? ValueChanged;
    /// <summary>
    /// Raised when the player winds an episode forward, with the seconds for which this had been offered and the number of the press in the episode.
    /// </summary>
    public static event Action<float, int>? RewindClicked;

    public float TimeScale => _globalTimeScale * _fastForward.Speed;

    public void Init()
    {
        _fastForward.Stop();
        ValueChanged = null;
        _fastForward.Set(1);
        _rewindCounter = 0;
        _globalTimeScale = StoryManager.ChoicesTimeScale;
        _isSkipAllowed = FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.EpisodesRewind);
        if (!_isSkipAllowed)
            return;
        SkipPanel.Hide();
        EpisodeRewindOverlay.Init(LayerHelper.Interactive, FastForward.ChangeTime);
    }

    public void SetTimeScaleAllowed(bool isAllowed)
    {
        if (_isSkipAllowed)
            _fastForward.Offer(isAllowed);
    }

    public void OnSkipClick() => _fastForward.Press();
    public void UpdateDynamic(float timeScale) => _fastForward.Set(timeScale);

    /// <summary>
    /// Waits for some seconds of the episode's time. The wait follows the fast-forward, but not the speed in the game's settings. Unloading ends it
    /// as cancelled.
    /// </summary>
    public async Task Delay(float delay, Action? action = null)
    {
        var tween = Tween.Progress(static _ => { }, delay);
        tween.TimeScale = _fastForward.Speed;
        _tweens.Add(tween);
        await tween.Completed(Game.Running);
        _tweens.Remove(tween);
        action?.Invoke();
    }

    public void Unload()
    {
        _fastForward.Stop();
        var waiting = _tweens.ToList();
        _tweens.Clear();
        waiting.ForEach(static tween => tween.Kill());
        if (!_isSkipAllowed)
            return;
        _isSkipAllowed = false;
        EpisodeRewindOverlay.ReleaseEffect();
        SkipPanel.Hide();
    }

    private void OnSpeedChanged(float speed)
    {
        foreach (var tween in _tweens)
            tween.TimeScale = speed;
        ValueChanged.Raise();
    }
}
