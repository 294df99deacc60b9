using Lumora.Data;

namespace Lumora.Story;

/// <summary>An episode's own clock, which the player may wind forward where a stage allows it.</summary>
public sealed class EpisodeTimeScaleManager
{
    public const float TimescaleChangeDuration = 1;

    private const float FastForward = 5, NearEnough = 0.01f;

    private readonly HashSet<Tween> _tweens = [];
    private float _dynamicTimeScale = 1, _globalTimeScale = 1;
    private Tween? _timeScaleTween;
    private bool _isShowed, _isSkipAllowed;
    private int _rewindCounter;

    public event Action? ValueChanged;
    /// <summary>With the seconds for which it had been offered, and the number of this press in the episode.</summary>
    public static event Action<float, int>? RewindClicked;

    public float TimeScale => _globalTimeScale * _dynamicTimeScale;

    public void Init()
    {
        _timeScaleTween?.Kill();
        (_dynamicTimeScale, ValueChanged, _isShowed, _rewindCounter) = (1, null, false, 0);
        _globalTimeScale = StoryManager.ChoicesTimeScale;
        _isSkipAllowed = FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.EpisodesRewind);
        if (!_isSkipAllowed)
            return;
        SkipPanel.Hide();
        EpisodeRewindOverlay.Init(LayerHelper.Interactive, TimescaleChangeDuration);
    }

    /// <summary>After a press the button comes back only when the permission was withdrawn and given again.</summary>
    public void SetTimeScaleAllowed(bool isAllowed)
    {
        if (!_isSkipAllowed || isAllowed == _isShowed)
            return;
        _isShowed = isAllowed;
        if (isAllowed)
            SkipPanel.Show(OnSkipClick);
        else
            Wind(forward: false);
    }

    public void OnSkipClick()
    {
        var showingTime = SkipPanel.ShowingTime;
        Wind(forward: true);
        RewindClicked.Raise(showingTime, ++_rewindCounter);
    }

    public void LerpTimeScale(float target)
    {
        _timeScaleTween?.Kill();
        if (Math.Abs(target - _dynamicTimeScale) < NearEnough)
            UpdateDynamic(target);
        else
            _timeScaleTween = Tween.Float(() => _dynamicTimeScale, UpdateDynamic, target, TimescaleChangeDuration).With(Eases.OutQuad);
    }

    public void UpdateDynamic(float timeScale)
    {
        if (timeScale == _dynamicTimeScale)
            return;
        _dynamicTimeScale = timeScale;
        foreach (var tween in _tweens)
            tween.TimeScale = timeScale;
        ValueChanged.Raise();
    }

    /// <summary>Follows the fast-forward, but not the factor of the game's settings. Unloading ends it as cancelled.</summary>
    public async Task Delay(float delay, Action? action = null)
    {
        var tween = Tween.Progress(static _ => { }, delay);
        tween.TimeScale = _dynamicTimeScale;
        _tweens.Add(tween);
        await tween.Completed(Game.Running);
        _tweens.Remove(tween);
        action?.Invoke();
    }

    public void Unload()
    {
        _timeScaleTween?.Kill();
        var waiting = _tweens.ToList();
        _tweens.Clear();
        waiting.ForEach(static tween => tween.Kill());
        if (!_isSkipAllowed)
            return;
        _isSkipAllowed = false;
        EpisodeRewindOverlay.ReleaseEffect();
        SkipPanel.Hide();
    }

    private void Wind(bool forward)
    {
        SkipPanel.Hide();
        LerpTimeScale(forward ? FastForward : 1);
        EpisodeRewindOverlay.ToggleOverlayVisibility(forward, isAnimated: true);
    }
}
