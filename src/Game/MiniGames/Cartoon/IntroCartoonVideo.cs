using Lumora.Data;

namespace Lumora.MiniGames;

/// <summary>A film of several clips, with black at the cuts. Each skip ends one clip. The film completes once, whatever ends it.</summary>
public sealed class IntroCartoonVideo : Component
{
    public sealed class ClipStage
    {
        [Stored] private string _clipPath = "Video/";

        public string Path => _clipPath;
        public VideoClip? Clip => Resources.Load<VideoClip>(_clipPath);
    }

    private const float CutTime = 0.1f, SeekTime = 0.25f, FocusTime = 1;

    /// <summary>The black picture that covers the cuts. It lies on a layer whose camera does not move.</summary>
    [Stored] private Image _fade = null!;
    [Stored] private VideoPlayer _player = null!;
    [Stored] private ClipStage[] _clips = [];

    private bool _isPlayingClip, _isCompleted, _isVideoClipStarted;
    private Tween? _volumeTweener;

    /// <summary>Raised when a clip shows its first picture.</summary>
    public static event Action<IntroCartoonVideo>? Started;
    public static event Action<IntroCartoonVideo>? Skipped;
    public static event Action<IntroCartoonVideo>? Completed;

    public event Action? Complete;

    /// <summary>Whether the film is running: from <see cref="Show"/> until it completes.</summary>
    public bool IsShowing { get; private set; }

    /// <summary>Ends when the film shows a picture, or has completed without one.</summary>
    public Task WhenSeen => Wait.Until(() => _isVideoClipStarted || _isCompleted, Alive);

    /// <summary>Loads the first clip of the film, for which the loading screen waits. Call this on the template.</summary>
    public async Task Prepare()
    {
        if (_clips is [var first, ..])
            await Read(first, Game.Running);
    }

    public void Show() => Run().Forget();

    public void OnSkipClicked()
    {
        if (!IsShowing)
            return;
        Skipped.Raise(this);
        OnClipFinished();
    }

    protected override void OnWake()
    {
        _player.Started += OnClipStarted;
        _player.LoopPointReached += OnClipFinished;
        _player.ErrorReceived += OnError;
        _player.SeekCompleted += OnSeekCompleted;
        MainThreadHelper.ApplicationFocusChanged += OnFocusChanged;
    }

    protected override void OnDestroy()
    {
        MainThreadHelper.ApplicationFocusChanged -= OnFocusChanged;
        // Otherwise the clips would stay in memory until the game is closed.
        foreach (var clip in _clips)
            Resources.Forget(clip.Path);
    }

    // Something else is on the screen meanwhile, so the clip is loaded in small parts.
    private static async Task Read(ClipStage stage, CancellationToken token)
    {
        await Resources.ReadAhead([stage.Path], () => Wait.NextFrame(token));
        if (stage.Clip is { } clip)
            await clip.PreparePictures(token);
    }

    // The film completes whatever goes wrong, because the player would otherwise be left with a black screen.
    private async Task Run()
    {
        try
        {
            await Play();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e, this);
        }
        OnComplete();
    }

    private async Task Play()
    {
        IsShowing = true;
        Cover();
        for (var i = 0; i < _clips.Length && !_isCompleted; i++)
        {
            if (_clips[i].Clip is not { } clip)
            {
                Log.Error($"There is no clip {_clips[i].Path}", this);
                continue;
            }
            (_isVideoClipStarted, _isPlayingClip) = (false, true);
            _player.Clip = clip;
            _player.Volume = Application.HasFocus ? 1 : 0;
            _player.Play();
            if (i + 1 < _clips.Length)
                SetUp(_clips[i + 1]).Forget();
            await Wait.Until(() => !_isPlayingClip, Alive);
        }
    }

    private async Task SetUp(ClipStage next)
    {
        await Wait.Until(() => _isVideoClipStarted || !_isPlayingClip, Alive);
        await Read(next, Alive);
        // A skip may have started this clip already.
        if (next.Clip is { } clip && clip != _player.Clip)
            await _player.SetUp(clip);
    }

    private void Cover()
    {
        _fade.KillTweens();
        _fade.Color = Color.Black;
    }

    private Tween FadeTo(float alpha, float seconds) =>
        Tween.Alpha(() => _fade.Color, value => _fade.Color = value, alpha, seconds).BindTo(_fade);

    private void OnClipStarted()
    {
        if (_isVideoClipStarted)
            return;
        _isVideoClipStarted = true;
        _fade.KillTweens();
        FadeTo(0, CutTime);
        FadeTo(1, CutTime).After(_player.Length - CutTime);
        Started.Raise(this);
    }

    private void OnClipFinished()
    {
        Cover();
        _isPlayingClip = false;
        _player.Stop();
    }

    private void OnSeekCompleted()
    {
        FadeTo(0, SeekTime);
        FadeVolume(1, SeekTime);
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (!_isCompleted)
            FadeVolume(hasFocus ? 1 : 0, FocusTime);
    }

    private void FadeVolume(float volume, float seconds)
    {
        _volumeTweener?.Kill();
        _volumeTweener = Tween.Float(() => _player.Volume, value => _player.Volume = value, volume, seconds).BindTo(_player);
    }

    private void OnError(string message)
    {
        Log.Error(message, this);
        OnComplete();
    }

    private void OnComplete()
    {
        (_isCompleted, _isPlayingClip) = (true, false);
        _volumeTweener?.Kill();
        MainThreadHelper.ApplicationFocusChanged -= OnFocusChanged;
        if (!IsShowing)
            return;
        IsShowing = false;
        Complete.Raise();
        Completed.Raise(this);
        // In the other flows nothing else covers the screen before the next page.
        if (!ConstantsConfig.IsDefaultFlow && _fade != null)
            FadeTo(1, CutTime);
    }
}
