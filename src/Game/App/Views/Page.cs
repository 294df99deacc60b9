namespace Lumora;

/// <summary>The base of the game's pages. Opening one removes the overlay that covers the screen.</summary>
public abstract class Page : BaseAddressablePage
{
    private enum Answer { Opened, Refused, Busy }

    [Stored] private BaseButton? _backButton;
    [Stored] private BaseUiAnimation? _popupAnimation;
    [Stored] private SoundClip? _pageOpenSound;
    [Stored] private SoundClip? _pageCloseSound;

    public BaseButton? BackButton => _backButton;

    /// <summary>Sets the templates of the loading page and the main page. It is called before the first scene loads.</summary>
    public static void Initialization() => (LoadingPagePath, MainPagePath) = ($"UI/Page/{nameof(LoadingPage)}", $"UI/Page/{nameof(MainPage)}");

    /// <summary>Opens a page and returns when it is open. It waits for a change of pages that is under way. If the page cannot open, it throws an
    /// <see cref="OperationCanceledException"/>.</summary>
    public static async Task OpenAsync<T>(ViewParam? param = null) where T : BasePage
    {
        param ??= new();
        var answer = new TaskCompletionSource<Answer>();
        param.Opened += () => answer.TrySetResult(Answer.Opened);
        param.Rejected += () => answer.TrySetResult(Answer.Refused);
        param.Dropped += () => answer.TrySetResult(OpenInProgress ? Answer.Busy : Answer.Refused);

        while (true)
        {
            if (OpenInProgress)
                await Wait.Until(static () => !OpenInProgress, Game.Running);
            if (IsOpen())
                return;
            Open<T>(param);
            var what = await answer.Task.WaitAsync(Game.Running);
            if (what == Answer.Opened)
                return;
            if (what == Answer.Refused && !IsOpen())
            {
                Log.Warning($"[Page] {typeof(T).Name} did not open, and what waited for it is cancelled");
                throw new OperationCanceledException();
            }
            answer = new();
        }

        static bool IsOpen() => Pages.TryGetValue(typeof(T), out var page) && page != null && page.ViewState == ViewState.Open;
    }

    public override void BackPressed()
    {
        if (_backButton != null)
            Close();
    }

    protected override void OnCreate()
    {
        if (_backButton != null)
            _backButton.Click += BackPressed;
        Name = Name.Replace("(Clone)", "");
    }

    protected override void PlayAnimationOpen(View? previousView)
    {
        Position2D = default;
        if (_popupAnimation != null)
            _popupAnimation.Hide();
        PlayThen(() => DoShow(previousView), CompleteAnimationOpen);
    }

    protected override void PlayAnimationClose(View? nextView) => PlayThen(() => DoHide(nextView), () =>
    {
        Position2D = new(1000);
        CompleteAnimationClose();
    });

    protected virtual Task DoShow(View? previousView)
    {
        _pageOpenSound.PlaySound();
        return Task.WhenAll(Fade.Hide(0.5f), _popupAnimation.DoShow());
    }

    protected virtual Task DoHide(View? nextView)
    {
        _pageCloseSound.PlaySound();
        return _popupAnimation.DoHide();
    }
}
